#include "Accounts.h"

#include "Decks.h"
#include "foundation/Text.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace standin {

namespace {

constexpr std::string_view tokenStart = "standin-token-of-";

// The same after every restart, and above those of the accounts that are always there.
int idOf(const std::string& name) {
    std::uint32_t sum = 2166136261u;
    for (const unsigned char c : zub::ToLower(name)) sum = (sum ^ c) * 16777619u;
    return 1000 + static_cast<int>(sum % 1'000'000'000u);
}

Json loginReply(const Account& account) {
    return {{"login",
             {{"id", account.Id},
              {"name", account.Name},
              {"token2", account.Token()},
              {"isdeveloper", account.IsDeveloper}}},
            {"profile",
             {{"UserId", account.Id},
              {"UserName", account.Name},
              {"UserAvatar", "avatars/" + account.Avatar},
              {"UserPlaymat", "playmats/" + account.Playmat},
              {"DraftLevel", 3},
              {"DraftStreak", 1},
              {"ConstructedLevel", 7},
              {"ConstructedStreak", 2},
              {"RandomLevel", 5},
              {"RandomStreak", 0},
              {"GemsCount", 120},
              {"GoldCount", 12500},
              {"GoldenTicketsCount", 2},
              {"DeckSlotCount", Decks::SlotsOfPlayer}}}};
}

} // namespace

std::string Account::Token() const {
    return std::string(tokenStart) + Name;
}

Accounts::Accounts() {
    const std::pair<const char*, const char*> known[] = {
        {"Ann", "lamplight"}, {"Bob", "harbour"}, {"Cora", "mosswood"}, {"Dan", "ninebells"}};
    int id = 0;
    for (const auto& [name, password] : known) Add(name, password).Id = ++id;
    accounts_[1].Avatar = "Knight";
    accounts_[2].Avatar = "ElfQueen";
    accounts_[2].Playmat = "wild1";
    accounts_[3].IsDeveloper = true;
}

Account* Accounts::Named(std::string_view name) {
    const auto account = std::ranges::find_if(
        accounts_, [&](const Account& candidate) { return zub::EqualsIgnoreCase(candidate.Name, name); });
    return account == accounts_.end() ? nullptr : &*account;
}

Account* Accounts::WithToken(const std::string& token) {
    if (!token.starts_with(tokenStart) || token.size() == tokenStart.size()) return nullptr;
    const std::string name = token.substr(tokenStart.size());
    Account* account = Named(name);
    return account ? account : &Add(name, "");
}

Account* Accounts::WithId(const std::string& id) {
    const auto account = std::ranges::find(accounts_, zub::TryParseInt(id), &Account::Id);
    return account == accounts_.end() ? nullptr : &*account;
}

Account& Accounts::Add(const std::string& name, const std::string& password) {
    accounts_.push_back({idOf(name), name, password});
    return accounts_.back();
}

Account& Accounts::SignIn(const std::string& name, const std::string& password) {
    Account* account = Named(name);
    if (account && account->Password.empty()) account->Password = password;
    if (!account || password.empty() || account->Password != password)
        throw Refused(401, "This user name and password do not fit together.");
    return *account;
}

Account& Accounts::SignUp(const std::string& name, const std::string& password) {
    if (name.empty() || password.empty()) throw Refused(400, "An account needs a name and a password.");
    if (Named(name)) throw Refused(409, "This user name is taken already. Please choose another one.");
    return Add(name, password);
}

void Accounts::Register(Calls& calls) {
    calls.Add("POST /Profiles/RemoteLogin", [this](const Request& request) {
        return JsonReply(loginReply(SignIn(request.FormValue("username"), request.FormValue("password"))));
    });
    // The older login screen's.
    calls.Add("POST /Profiles/Login", [this](const Request& request) {
        try {
            return OkReply(loginReply(SignIn(request.FormValue("Username"), request.FormValue("Password"))));
        } catch (const Refused& refusal) {
            throw Failed(refusal.what());
        }
    });
    calls.Add("POST /Profiles/SsoLogin", [this](const Request& request) {
        const auto link = links_.find(Json::parse(request.Body).at("sso").dump());
        if (link == links_.end()) throw Refused(461, "This platform account is not linked to any account.");
        return JsonReply(loginReply(*Named(link->second)));
    });
    calls.Add("POST /Profiles/Link", [this](const Request& request) {
        const Json body = Json::parse(request.Body);
        const Json& login = body.at("login");
        const Account& account = SignIn(login.at("username"), login.at("password"));
        links_[body.at("sso").dump()] = account.Name;
        return JsonReply(loginReply(account));
    });
    calls.Add("POST /Profiles/Register", [this](const Request& request) {
        const Json body = Json::parse(request.Body);
        const Json& login = body.at("register");
        const Json& sso = body.at("sso");
        const Account& account = SignUp(login.at("username"), login.at("password"));
        if (!sso.is_null()) links_[sso.dump()] = account.Name;
        return JsonReply(loginReply(account));
    });
}

} // namespace standin
