#pragma once

#include "engine/nodes/EditBox.h"
#include "player/data/Accounts.h"

// What a player types about his accounts, looked over before it is sent.
namespace accountform {

struct Check {
    bool isWrong;
    int text; // says so
    int title = 0;
    EditBox* emptied = nullptr;
};
// Tells the player about the first thing that is wrong.
bool isFine(std::initializer_list<Check> checks);

bool hasBlank(std::string_view text);
bool hasForbiddenWord(std::string_view text);
bool isPlain(std::string_view password); // letters and digits alone
bool isPhone(std::string_view number);   // which he needn't give

// An account to log in with, filled in as this device remembers it. Dots stand for its password until it is typed anew.
class LoginFields
{
public:
    void fill(const Ref<EditBox>& name, const Ref<EditBox>& password);
    std::optional<accounts::Account> read(); // nothing when something is wrong, which the player is told

private:
    Ref<EditBox> m_name, m_password;
    accounts::Account m_remembered;
};

}
