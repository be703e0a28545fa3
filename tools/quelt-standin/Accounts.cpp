#include "Accounts.h"

#include "foundation/Text.h"
#include "Secrets.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace standin {

namespace {

constexpr std::string_view tokenStart = "standin-token-of-";
constexpr std::size_t mostTokens = 8;
// Of passwords; everybody knows those of developers.
constexpr int costForPlayers = 1 << 14, costForDevelopers = 2;

// The same after every restart, and above those of the accounts that are always there.
int idOf(const std::string& name) {
    std::uint32_t sum = 2166136261u;
    for (const unsigned char c : zub::ToLower(name)) sum = (sum ^ c) * 16777619u;
    return 1000 + static_cast<int>(sum % 1'000'000'000u);
}

// Accounts for developers and tests begin with more, so that there is something to see.
void beginAsPlayer(Account& account) {
    account.Gold = 200;
    account.Gems = 5;
    account.GoldenTickets = 0;
    account.Constructed = account.Draft = account.Random = {};
}

} // namespace

Accounts::Accounts(bool isForPlayers, Ledger& ledger) : isForPlayers_(isForPlayers) {
    isForPlayers ? AddCrowd() : AddDevelopers();
    ledger.Keep(
        "Accounts",
        [this](Ledger::Page& page) {
            for (const Account& account : accounts_) page.Write(std::to_string(account.Id), account);
        },
        [this](const std::string& id, const Json& kept) {
            Account* account = WithId(id);
            *(account ? account : &accounts_.emplace_back()) = kept.get<Account>();
        });
    ledger.Keep("Links", links_);
}

void Accounts::AddDevelopers() {
    const std::pair<const char*, const char*> known[] = {
        {"Ann", "lamplight"}, {"Bob", "harbour"}, {"Cora", "mosswood"}, {"Dan", "ninebells"}};
    int id = 0;
    for (const auto& [name, password] : known) Add(name, password).Id = ++id;
    Account &ann = accounts_[0], &bob = accounts_[1], &cora = accounts_[2], &dan = accounts_[3];
    ann.Foils = {{"ice_drake", 2},   {"time_walker", 1}, {"steel_golem", 3}, {"zombie_apocalypse", 1},
                 {"wolf_s_bite", 1}, {"amnesia", 2},     {"erase", 3},       {"angel_of_the_gate", 1}};
    bob.Avatar = "Knight";
    bob.Gold = 300;
    bob.GoldenTickets = 0;
    cora.Avatar = "ElfQueen";
    cora.Playmat = "wild1";
    cora.Gold = 48000;
    cora.Gems = 900;
    dan.IsDeveloper = true;
    AddCrowd();
    for (std::size_t i = 1; i < 11; ++i) ann.Friends.push_back(accounts_[i].Id);
    bob.Friends = {ann.Id, cora.Id};
}

// Those who are only heard of: friends, and names on the leaderboards.
void Accounts::AddCrowd() {
    constexpr const char* names[] = {
        "Corvane",     "Hobb",      "Old Ferrant", "Pell & Sons", "Sedge", "Tamsin Low", "Ysolde",
        "Bramblewick", "Quiet One", "Maud",        "Nib",         "Oswin", "Petrel",     "Rook",
        "Sable",       "Thessaly",  "Umber",       "Vetch",       "Wren",  "Yarrow",     "Zeb",
        "Aldous",      "Briar",     "Cob",         "Dunstan",     "Eider", "Fennimore",  "Gull",
        "Hester Vane", "Ivo",       "Captain Jib", "Katla"};
    constexpr const char* avatars[] = {"Count", "DwarfKing",   "Wizard", "Monk",
                                       "Wolf",  "Swordswoman", "Mermaid"};
    int place = 0;
    for (const char* name : names) {
        Account& account = Add(name, "");
        account.IsAbsent = true;
        account.Avatar = avatars[static_cast<std::size_t>(place) % std::size(avatars)];
        const auto rank = [place](int level) { return Rank{level, 0, place * 7 % (level + 1)}; };
        account.Constructed = rank(12 - place / 3);
        account.Draft = rank(1 + place * 5 % 9);
        account.Random = rank(1 + place * 3 % 11);
        account.Wins = 3 + place * 37 % 212;
        account.Losses = 3 + place * 23 % 140;
        account.ArenaWins = 90 - place * 2;
        account.BestArenaStreak = 9 - place / 4;
        ++place;
    }
}

Account* Accounts::Named(std::string_view name) {
    const auto account = std::ranges::find_if(
        accounts_, [&](const Account& candidate) { return zub::EqualsIgnoreCase(candidate.Name, name); });
    return account == accounts_.end() ? nullptr : &*account;
}

Account* Accounts::WithToken(const std::string& token) {
    if (isForPlayers_) {
        const std::string digest = DigestOf(token);
        const auto owner = std::ranges::find_if(accounts_, [&](const Account& candidate) {
            return std::ranges::find(candidate.TokenDigests, digest) != candidate.TokenDigests.end();
        });
        return owner == accounts_.end() ? nullptr : &*owner;
    }
    if (!token.starts_with(tokenStart) || token.size() == tokenStart.size()) return nullptr;
    const std::string name = token.substr(tokenStart.size());
    Account* account = Named(name);
    if (!account) account = &Add(name, "");
    account->IsAbsent = false;
    return account;
}

Account* Accounts::WithId(const std::string& id) {
    const auto account = std::ranges::find(accounts_, zub::TryParseInt(id), &Account::Id);
    return account == accounts_.end() ? nullptr : &*account;
}

Account& Accounts::Kept(const Json& id) {
    Account* account = WithId(id.dump());
    if (!account) throw std::runtime_error("One of the players has gone");
    return *account;
}

std::string Accounts::TokenFor(Account& account) const {
    if (!isForPlayers_) return std::string(tokenStart) + account.Name;
    std::string token = RandomToken();
    if (account.TokenDigests.size() == mostTokens) account.TokenDigests.erase(account.TokenDigests.begin());
    account.TokenDigests.push_back(DigestOf(token));
    return token;
}

Account& Accounts::Add(const std::string& name, const std::string& password) {
    int id = idOf(name);
    while (WithId(std::to_string(id))) ++id;
    accounts_.push_back({id, name, password.empty() ? "" : ProofOf(password)});
    return accounts_.back();
}

std::string Accounts::ProofOf(const std::string& password) const {
    return standin::ProofOf(password, isForPlayers_ ? costForPlayers : costForDevelopers);
}

Account& Accounts::SignIn(const std::string& name, const std::string& password) {
    Account* account = Named(name);
    if (account && account->Password.empty() && !isForPlayers_) account->Password = ProofOf(password);
    if (!account || password.empty() || !IsPassword(password, account->Password))
        throw Refused(401, "The username or password is wrong.");
    return *account;
}

Account& Accounts::SignUp(const std::string& name, const std::string& password) {
    if (name.empty() || password.empty()) throw Refused(400, "Please enter a username and a password.");
    if (Named(name)) throw Refused(409, "This username is already taken. Please choose another one.");
    Account& account = Add(name, password);
    if (isForPlayers_) beginAsPlayer(account);
    return account;
}

Json Accounts::Welcome(Account& account) const {
    return {{"login",
             {{"id", account.Id},
              {"name", account.Name},
              {"token2", TokenFor(account)},
              {"isdeveloper", account.IsDeveloper}}},
            {"profile",
             {{"UserId", account.Id},
              {"UserName", account.Name},
              {"UserAvatar", "avatars/" + account.Avatar},
              {"UserPlaymat", "playmats/" + account.Playmat},
              {"DraftLevel", account.Draft.Level},
              {"DraftStreak", account.Draft.Streak},
              {"ConstructedLevel", account.Constructed.Level},
              {"ConstructedStreak", account.Constructed.Streak},
              {"RandomLevel", account.Random.Level},
              {"RandomStreak", account.Random.Streak},
              {"GemsCount", account.Gems},
              {"GoldCount", account.Gold},
              {"GoldenTicketsCount", account.GoldenTickets},
              {"DeckSlotCount", account.DeckSlots}}}};
}

void Accounts::Register(Calls& calls) {
    calls.Add("POST /Profiles/RemoteLogin", [this](const Request& request) {
        return JsonReply(Welcome(SignIn(request.FormValue("username"), request.FormValue("password"))));
    });
    // The older login screen's.
    calls.Add("POST /Profiles/Login", [this](const Request& request) {
        try {
            return OkReply(Welcome(SignIn(request.FormValue("Username"), request.FormValue("Password"))));
        } catch (const Refused& refusal) {
            throw Failed(refusal.what());
        }
    });
    calls.Add("POST /Profiles/Register", [this](const Request& request) {
        const Json body = ParseJson(request.Body);
        const Json& login = body.at("register");
        const Json& sso = body.at("sso");
        Account& account = SignUp(login.at("username"), login.at("password"));
        if (!sso.is_null()) links_[DigestOf(sso.dump())] = account.Name;
        return JsonReply(Welcome(account));
    });
    // Nothing here can check what accounts of other platforms prove themselves with.
    if (isForPlayers_) return;
    calls.Add("POST /Profiles/SsoLogin", [this](const Request& request) {
        const auto link = links_.find(DigestOf(ParseJson(request.Body).at("sso").dump()));
        Account* account = link == links_.end() ? nullptr : Named(link->second);
        if (!account) throw Refused(461, "This platform account is not linked to any account.");
        return JsonReply(Welcome(*account));
    });
    calls.Add("POST /Profiles/Link", [this](const Request& request) {
        const Json body = ParseJson(request.Body);
        const Json& login = body.at("login");
        Account& account = SignIn(login.at("username"), login.at("password"));
        links_[DigestOf(body.at("sso").dump())] = account.Name;
        return JsonReply(Welcome(account));
    });
}

} // namespace standin
