#include "player/login/AccountForm.h"

#include "core/text/Text.h"
#include "core/text/ZR_DirtyWordsCheck.h"
#include "ui/message/ZR_Message.h"

namespace accountform {

static constexpr std::string_view digits = "0123456789";
static constexpr std::string_view letters = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789";

bool isFine(std::initializer_list<Check> checks)
{
    for (const Check& check : checks) {
        if (!check.isWrong) continue;
        if (check.emptied) check.emptied->setText("");
        ZR_Message::box(check.title ? getText(check.title) : "", getText(check.text));
        return false;
    }
    return true;
}

bool hasBlank(std::string_view text) { return text.find(' ') != text.npos; }
bool hasForbiddenWord(std::string_view text) { return ZR_DirtyWordsCheck::getInstance()->checkDatabuf(text); }
bool isPlain(std::string_view password) { return password.find_first_not_of(letters) == password.npos; }

bool isPhone(std::string_view number)
{
    if (number.empty()) return true;
    const size_t first = number.front() == '+' ? 1 : 0;
    return number.size() >= 6 && number.size() <= 15 &&
           number.find_first_not_of(digits, first) == number.npos;
}

void LoginFields::fill(const Ref<EditBox>& name, const Ref<EditBox>& password)
{
    m_name = name;
    m_password = password;
    m_remembered = accounts::remembered();
    name->setText(m_remembered.name);
    if (!m_remembered.password.empty()) password->setText("11111111");
    password->onBegan = [this] {
        if (!std::exchange(m_remembered.password, "").empty()) m_password->setText("");
    };
}

std::optional<accounts::Account> LoginFields::read()
{
    const auto name = m_name->text(), password = m_password->text();
    if (!isFine({{name.empty(), 10000013}, {hasBlank(name), 10000015}, {password.empty(), 10000016}}))
        return {};
    const bool isRemembered = name == m_remembered.name && !m_remembered.password.empty();
    return accounts::Account{name, isRemembered ? m_remembered.password : accounts::digest(password)};
}

}
