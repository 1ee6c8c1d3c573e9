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
bool isFine(std::span<const Check> checks);

bool hasForbiddenWord(std::string_view text);
bool isPhone(std::string_view number); // which he needn't give

// What every form about an account asks for, as far as it has such fields.
struct Form {
    EditBox* name;
    EditBox* password;
    EditBox* again = nullptr; // of a new password
    EditBox* phone = nullptr; // of a new account
    EditBox* old = nullptr;   // the password until now

    std::optional<accounts::Account> read() const; // nothing when something is wrong, which he is told
};

// An account to log in with, filled in as this device remembers it. Dots stand for its password until it is typed anew.
class LoginFields
{
public:
    void fill(const Ref<EditBox>& name, const Ref<EditBox>& password);
    std::optional<accounts::Account> read() const;

private:
    Ref<EditBox> m_name, m_password;
    accounts::Account m_remembered;
};

}
