#pragma once

#include "core/net/Refusal.h"
#include "engine/Object.h"

#include <functional>
#include <string>

// The login service, where the player has his accounts. Each question shows the wait box until it is answered, and tells
// the player what has gone wrong; `then` hears of success alone, and not once its window has gone.
namespace accounts {

struct Account {
    std::string name;
    std::string password; // a digest: what the player types never leaves the game
};
std::string digest(std::string_view password);

using Then = std::function<void()>;

constexpr int Silence = -2; // in place of a result: the service can't be reached, or talks nonsense
constexpr Refusal unknownAccount[] = {
    {Silence, 10000025}, {1, 10000034}, {2, 10000035}, {3, 10000027}, {Refusal::Other, 10000025}};

// Afterwards ZR_ServerList knows who he is and where he can play.
void logIn(const Account& account, Object* window, Then then, std::span<const Refusal> why = unknownAccount);
void logInByPlatform(const std::string& session, Object* window, Then then);

// The servers alone, for who isn't logged in yet.
void askServers(Object* window, Then then);

void makeGuest(Object* window,
               std::function<void(const std::string& name, const std::string& password)> then);
void create(const Account& account, const std::string& phone, Object* window, Then then);
void changePassword(const Account& account, const std::string& newPassword, Object* window, Then then);
// Makes the guest who is playing the owner of a new account.
void bindGuest(const Account& account, const std::string& phone, Object* window, Then then);

// Puts the server that he enters on top of his list.
void reportServer();

// The player's own account that was used last on this device; without a name when there is none.
Account remembered();
void remember(const Account& account);
// The one that he comes back with: his own, or without a name the platform's, once he has chosen that.
Account lastUsed();
void choosePlatform();

}
