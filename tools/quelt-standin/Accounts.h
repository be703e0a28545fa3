#pragma once

#include "Calls.h"

#include <deque>

namespace standin {

struct Account {
    int Id = 0;
    std::string Name;
    // Empty for one that is known by its token alone, from before a restart: it takes the next one given.
    std::string Password;
    bool IsDeveloper = false;
    std::string Avatar = "MurderousNecromancer";
    std::string Playmat = "good1";

    std::string Token() const;
};

// Who can sign in. Tokens are made from the names, so a restart signs nobody out.
class Accounts {
public:
    Accounts();
    // Signing in and up.
    void Register(Calls& calls);

    Account* Named(std::string_view name);
    Account* WithToken(const std::string& token);
    Account* WithId(const std::string& id);

private:
    Account& Add(const std::string& name, const std::string& password);
    Account& SignIn(const std::string& name, const std::string& password);
    Account& SignUp(const std::string& name, const std::string& password);

    // Addresses of accounts stay.
    std::deque<Account> accounts_;
    // Accounts of other platforms, as they prove themselves, by name of ours.
    std::map<std::string, std::string> links_;
};

} // namespace standin
