#include "player/login/AccountForm.h"

#include "core/text/Text.h"
#include "core/text/ZR_DirtyWordsCheck.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>

namespace accountform {

static constexpr std::string_view digits = "0123456789";
static constexpr std::string_view letters = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789";

bool isFine(std::span<const Check> checks)
{
    const auto wrong = std::ranges::find(checks, true, &Check::isWrong);
    if (wrong == checks.end()) return true;
    if (wrong->emptied) wrong->emptied->setText("");
    ZR_Message::box(wrong->title ? getText(wrong->title) : "", getText(wrong->text));
    return false;
}

static bool hasBlank(std::string_view text) { return text.find(' ') != text.npos; }
static bool isPlain(std::string_view password)
{
    return password.find_first_not_of(letters) == password.npos;
}
bool hasForbiddenWord(std::string_view text) { return ZR_DirtyWordsCheck::getInstance()->checkDatabuf(text); }

bool isPhone(std::string_view number)
{
    if (number.empty()) return true;
    const size_t first = number.front() == '+' ? 1 : 0;
    return number.size() >= 6 && number.size() <= 15 &&
           number.find_first_not_of(digits, first) == number.npos;
}

// Whoever may make an account can log in with it afterwards.
std::optional<accounts::Account> Form::read() const
{
    const auto typed = [](const EditBox* field) { return field ? field->text() : std::string(); };
    const auto who = typed(name), word = typed(password), before = typed(old), number = typed(phone);
    const Check checks[] = {
        {who.empty(), 10000013},
        {hasBlank(who), again ? 10000018 : 10000015},
        {phone && hasForbiddenWord(who), 10000020, 10000019},
        {old && before.empty(), 10000032},
        {hasBlank(before), 10000021},
        {word.empty(), old ? 10000033 : 10000016},
        {again && hasBlank(word), 10000021},
        {again && !isPlain(word), 10000022, 10000019},
        {again && typed(again).empty(), 10000023},
        {!isPhone(number), 10000859, 0, phone},
        {again && word != typed(again), 10000024},
        {old && word == before, 10000031},
    };
    if (!isFine(checks)) return {};
    return accounts::Account{who, accounts::digest(word)};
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

std::optional<accounts::Account> LoginFields::read() const
{
    auto account = Form{m_name, m_password}.read();
    if (account && !m_remembered.password.empty()) account->password = m_remembered.password;
    return account;
}

}
