#include "Arena.h"

#include "cards/CardDatabaseV2.h"
#include "cards/Deck.h"
#include "cards/DeckVerificationScript.h"
#include "foundation/Text.h"
#include "foundation/ZubRandom.h"
#include "online/gloamdraft/core/DraftPool.h"
#include "Queue.h"

#include <algorithm>
#include <fmt/core.h>

namespace standin {

using namespace QueltServerCore;

namespace {

constexpr int lossesOfRun = 3;

constexpr const char* ownDeck = "Constructed";
constexpr const char* draft = "GloamDraft";
constexpr const char* sealed = "ExtendedSealConstructed";

// As clients number them.
enum State {
    NoArena,
    HasFreeRun,
    HasChest,
    CanStartGame,
    InQueue,
    GameInProgress,
    DraftInProgress,
    RunEnded
};
enum Action { NoAction, OpenChest, StartRun, JoinQueue, JoinGame, JoinDraft, CantAfford };

struct Format {
    const char* Name;
    const char* Description;
    const char* Message;
    // Its games are of this type.
    const char* GameType;
    // For decks that are built for the arena; clients get it, too.
    const char* Rules;
};

constexpr Format formats[] = {
    {ownDeck, "Your own deck against all comers.", "Win as often as you can: the third defeat ends your run.",
     "Constructed", ""},
    {sealed, "Build a deck from cards dealt only to you.",
     "Choose at least thirty of the cards you were dealt. The third defeat ends your run.", "Sealed",
     R"(function checkDeck(deck)
    return newResults().Add(rules.MinCards(deck, 30))
end

function getSealedPool(mulligan)
    local base = deck.Expansions("coreset", "bramble").X(1)
    local good = base.OfAli("good").Shuffle().Take(15)
    local evil = base.OfAli("evil").Shuffle().Take(15)
    local sage = base.OfAli("sage").Shuffle().Take(15)
    local wild = base.OfAli("wild").Shuffle().Take(15)
    return good.Add(evil, sage, wild)
end
)"},
    {"ExtendedConstructed", "Build a deck just for the arena, from these card sets.",
     "No more than two copies of any card. The third defeat ends your run.", "Constructed",
     R"(function checkDeck(deck)
    return newResults().Add(rules.MinCards(deck, 30)).Add(rules.MaxNum(deck, 2))
end

function getPool()
    return deck.Expansions("coreset", "bramble").X(2)
end
)"},
    {draft, "Draft your deck card by card.", "The third defeat ends your run.", draft, ""},
};

const Format& formatNamed(const std::string& name) {
    const auto format = std::ranges::find(formats, name, &Format::Name);
    if (format == std::end(formats)) throw Refused(400, "The arena has no such format.");
    return *format;
}

Reply refusal(const char* result, const std::string& sentence) {
    return {400, Json{{"Result", result}, {"Error", sentence}}.dump()};
}

std::string dealtPool() {
    zub::ZubRandom random;
    const auto deal = DeckVerificationScript::GetSealedPool(
        DeckVerificationScript::Init(formatNamed(sealed).Rules), false, quelt::RangeOf(random));
    return Deck(deal(Library().Database->Cards(), [](const std::string&) { return 0; })).ToJson();
}

bool isValid(const std::string& rules, const std::string& deck) {
    if (rules.empty()) return true;
    return !deck.empty() && DeckVerificationScript::GetValidator(DeckVerificationScript::Init(rules))(
                                Deck::FromJson(deck), Library().Database->Cards())
                                .Ok();
}

bool isWithin(const Deck& pool, const Deck& deck) {
    const auto copies = [](const Deck& cards, const std::string& id) {
        int count = 0;
        for (const DeckItem& item : cards.Items) count += item.Name == id ? item.Count : 0;
        return count;
    };
    return std::ranges::all_of(
        deck.Items, [&](const DeckItem& item) { return copies(deck, item.Name) <= copies(pool, item.Name); });
}

// The more wins, the more of it.
std::vector<Loot> lootFor(const Account& player, int wins) {
    constexpr const char* foils[] = {"steel_golem", "ice_drake", "time_walker", "gold_dragon"};
    const std::string foil = foils[std::min<std::size_t>(wins, std::size(foils) - 1)];
    std::vector<Loot> loot{{Loot::Gold, "gold", 30 + 25 * wins}, {Loot::Foil, foil, 1}};
    if (wins > 2) loot.push_back({Loot::Gem, "gem", wins});
    return Chests::UsefulTo(player, loot);
}

} // namespace

Arena::Arena(Games& games, Drafts& drafts, Wishes& wishes, Channels& channels, Chests& chests,
             Accounts& accounts, double patience, Ledger& ledger)
    : games_(games), drafts_(drafts), wishes_(wishes), channels_(channels), chests_(chests),
      accounts_(accounts), patience_(patience) {
    ledger.Keep("ArenaRuns", runs_);
    ledger.Keep("LastArenaRun", lastNumber_);
    games_.OnEnd([this](const GameEnd& end) {
        TakeResult(*end.Winner, end.Game, true);
        TakeResult(*end.Loser, end.Game, false);
    });
}

Arena::Run& Arena::Of(const Account& player) {
    Run& run = runs_[player.Id];
    if (!run.Number) Begin(run, formats[0].Name, 0);
    Follow(run, player);
    // After the chest comes the next format.
    if (!run.Chest.empty() && !chests_.IsFull(player, run.Chest)) {
        const std::size_t next = &formatNamed(run.Format) - formats + 1;
        Begin(run, formats[next % std::size(formats)].Name, run.Gems ? 0 : 5);
    }
    return run;
}

void Arena::Begin(Run& run, const std::string& format, int gems) {
    run = {.Number = ++lastNumber_, .Format = format, .Gems = gems};
    if (format == sealed) run.Pool = dealtPool();
}

void Arena::Offer(const Account& player, const std::string& format, int gems) {
    Begin(runs_[player.Id], format.empty() ? "" : formatNamed(format).Name, gems);
}

bool Arena::IsFreeFor(const Account& player) {
    const Run& run = Of(player);
    return !run.Format.empty() && !run.HasBegun && !run.Gems;
}

Arena::Run& Arena::Meant(const Request& request, const Account& caller) {
    Run& run = Of(caller);
    if (request.QueryValue("run") != std::to_string(run.Number)) throw Refused(409, "This run is over.");
    return run;
}

void Arena::Follow(Run& run, const Account& player) {
    // Asking shows whose time is up.
    IsPlaying(run);
    if (!run.Draft || drafts_.IsRunning(run.Draft)) return;
    const int draft = std::exchange(run.Draft, 0);
    // One that could not go on has neither winner nor loser.
    if (!drafts_.Has(draft)) return;
    run.Game = drafts_.GameOf(draft);
    if (!run.Game) Count(run, player, drafts_.WinnerOf(draft) == &player);
}

Reply Arena::Found(const Run& run) {
    return QueueReply(QueueStatus::InGame, run.Draft ? 0 : run.Game, run.Draft);
}

void Arena::TakeResult(const Account& player, int game, bool hasWon) {
    const auto found = runs_.find(player.Id);
    if (found == runs_.end()) return;
    Run& run = found->second;
    if (run.Draft && drafts_.GameOf(run.Draft) == game) {
        run.Draft = 0;
        run.Game = game;
    }
    if (run.Game == game) Count(run, player, hasWon);
}

void Arena::Count(Run& run, const Account& player, bool hasWon) {
    ++(hasWon ? run.Wins : run.Losses);
    Account& account = accounts_.Own(player);
    account.ArenaWins += hasWon;
    account.BestArenaStreak = std::max(account.BestArenaStreak, run.Wins);
    if (run.Losses == lossesOfRun) run.Chest = chests_.Fill(player, lootFor(player, run.Wins));
}

void Arena::StartGame(const Account& first, const Account& second, const std::string& deck) {
    GameStart start{.Type = formatNamed(Of(first).Format).GameType,
                    .Decks = {Of(first).Deck, second.IsAbsent ? deck : Of(second).Deck},
                    .Computers = {false, second.IsAbsent},
                    .IsOfArena = true};
    const bool isDraft = start.Type == draft;
    const int match = isDraft ? drafts_.Start(first, second, false, start.Computers)
                              : games_.Start(first, second, std::move(start));
    for (const auto& [player, other] : {std::pair(&first, &second), {&second, &first}}) {
        if (!player->IsAbsent) {
            Run& run = Of(*player);
            run.WaitsSince.reset();
            (isDraft ? run.Draft : run.Game) = match;
        }
        channels_.NotifyOfMatch(*player,
                                (isDraft ? "Arena: your draft with " : "Arena: your game against ") +
                                    other->Name + " has begun.",
                                match);
    }
}

void Arena::FindOpponent(const Account& player) {
    if (!Of(player).WaitsSince) throw Refused(409, player.Name + " is not waiting in the arena.");
    const Wish opponent = wishes_.OfAbsent();
    StartGame(player, *opponent.Player, opponent.Deck);
}

Reply Arena::Index(const Request&, Account& caller) {
    const Run& run = Of(caller);
    if (run.Format.empty())
        return JsonReply({{"action", NoAction}, {"state", NoArena}, {"message", "The arena is closed."}});
    const Format& format = formatNamed(run.Format);
    const auto path = [&](const char* call) { return fmt::format("/Arena/{}?run={}", call, run.Number); };
    const bool canPay = caller.Gems >= run.Gems;
    struct Step {
        State Is;
        Action Next;
        std::string Path;
    };
    const Step step = !run.Chest.empty() ? Step{HasChest, OpenChest, path("Chest")}
                      : run.Draft        ? Step{DraftInProgress, JoinDraft, ""}
                      : IsPlaying(run)   ? Step{GameInProgress, JoinGame, ""}
                      : run.WaitsSince   ? Step{InQueue, JoinQueue, path("Join")}
                      : run.HasBegun     ? Step{CanStartGame, JoinQueue, path("Join")}
                      : canPay           ? Step{run.Gems ? RunEnded : HasFreeRun, StartRun, path("Start")}
                                         : Step{RunEnded, CantAfford, path("Start")};
    return JsonReply(
        {{"arenaFormat", run.Format},
         {"message", step.Next == CantAfford  ? fmt::format("You have {} gems.", caller.Gems)
                     : step.Next == JoinQueue ? fmt::format("{} won, {} lost so far.", run.Wins, run.Losses)
                                              : format.Message},
         {"arenaDescription", format.Description},
         {"action", step.Next},
         // Without rules any card will do.
         {"Expansions", *format.Rules ? Json{"coreset", "Bramble"} : Json::array()},
         {"actionUrl", step.Path},
         {"leaveUrl", path("Leave")},
         {"entryFee", run.Gems ? Json(fmt::format("{} gem", run.Gems)) : Json()},
         {"prizes", {"gold", "randomFoil"}},
         {"gems", caller.Gems},
         {"state", step.Is},
         {"gameId", step.Next == JoinGame ? Json(run.Game) : Json()},
         {"draftId", run.Draft ? Json(run.Draft) : Json()},
         {"currentStreak", run.Wins},
         {"bestStreak", caller.BestArenaStreak},
         {"totalWins", caller.ArenaWins},
         {"leaderboardUrl", "/Profiles/ArenaLeaderboardList"},
         {"deckValid", *format.Rules ? Json(isValid(format.Rules, run.Deck)) : Json()},
         {"saveDeckUrl", path("SaveDeck")},
         {"getDeckUrl", path("Deck")}});
}

Reply Arena::Start(const Request& request, Account& caller) {
    Run& run = Meant(request, caller);
    if (run.HasBegun) return refusal("AlreadyStarted", "Your run has already begun.");
    if (caller.Gems < run.Gems)
        return refusal("CantAfford", fmt::format("A run costs {} gems. You have {}.", run.Gems, caller.Gems));
    if (run.Format == ownDeck) run.Deck = wishes_.DeckIn(request.FormValue("deckslotid"), ownDeck, caller);
    if (!isValid(formatNamed(run.Format).Rules, run.Deck))
        return refusal("InvalidDeck", "Your arena deck breaks the rules.");
    caller.Gems -= run.Gems;
    run.HasBegun = true;
    return OkReply();
}

Reply Arena::Join(const Request& request, Account& caller) {
    Run& run = Meant(request, caller);
    if (!run.HasBegun || !run.Chest.empty()) return refusal("NoRun", "You have no run in the arena.");
    if (HasMatch(run)) return Found(run);
    run.AskedAt = Time::now();
    if (!run.WaitsSince) run.WaitsSince = run.AskedAt;
    for (auto& [player, other] : runs_) {
        if (player == caller.Id || !other.WaitsSince || other.Format != run.Format ||
            run.AskedAt - other.AskedAt > LongestSilence)
            continue;
        StartGame(*accounts_.WithId(std::to_string(player)), caller);
        return Join(request, caller);
    }
    if (run.AskedAt - *run.WaitsSince < patience_) return QueueReply(QueueStatus::InQueue);
    FindOpponent(caller);
    return Join(request, caller);
}

Reply Arena::Leave(const Request& request, Account& caller) {
    Run& run = Meant(request, caller);
    if (HasMatch(run)) return Found(run);
    run.WaitsSince.reset();
    return QueueReply(QueueStatus::LeftQueue);
}

Reply Arena::ShowDeck(const Request& request, Account& caller) {
    const Run& run = Meant(request, caller);
    const std::string rules = formatNamed(run.Format).Rules;
    const auto record = [](const std::string& deck) {
        return Json::parse(deck.empty() ? DeckText({}) : deck);
    };
    return JsonReply({{"deckValidationRules", rules},
                      {"deck", record(run.Deck)},
                      {"sealedPool", run.Pool.empty() ? Json() : record(run.Pool)},
                      {"isValid", isValid(rules, run.Deck)}});
}

Reply Arena::SaveDeck(const Request& request, Account& caller) {
    Run& run = Meant(request, caller);
    if (run.HasBegun) return refusal("RunInProgress", "You cannot change your deck during a run.");
    const std::string deck = DeckText(CardsIn(request));
    if (!run.Pool.empty() && !isWithin(Deck::FromJson(run.Pool), Deck::FromJson(deck)))
        return refusal("InvalidDeck", "Your deck has cards that were not dealt to you.");
    run.Deck = deck;
    return OkReply();
}

void Arena::Register(Calls& calls) {
    const std::pair<const char*, Reply (Arena::*)(const Request&, Account&)> known[] = {
        {"GET /Arena/Index", &Arena::Index},        {"GET /Arena/Start", &Arena::Start},
        {"POST /Arena/Start", &Arena::Start},       {"GET /Arena/Join", &Arena::Join},
        {"GET /Arena/Leave", &Arena::Leave},        {"GET /Arena/Deck", &Arena::ShowDeck},
        {"POST /Arena/SaveDeck", &Arena::SaveDeck},
    };
    for (const auto& [call, serve] : known) calls.AddForPlayers(call, std::bind_front(serve, this));
    const auto player = [this](const Request& request) -> const Account& {
        const Account* account = accounts_.Named(request.FormValue("player"));
        if (!account) throw Refused(404, "There is no such player.");
        return *account;
    };
    calls.Add("POST /standin/arena", [this, player](const Request& request) {
        const std::string gems = request.FormValue("gems");
        Offer(player(request), request.FormValue("format"), gems.empty() ? 0 : zub::ParseInt(gems));
        return OkReply();
    });
    calls.Add("POST /standin/opponent", [this, player](const Request& request) {
        FindOpponent(player(request));
        return OkReply();
    });
    calls.AddForPlayers("GET /Arena/Chest", [this](const Request& request, const Account& caller) {
        const Run& run = Meant(request, caller);
        if (run.Chest.empty()) throw Refused(404, "There is no chest for you yet.");
        return JsonReply(chests_.FilledRecord(caller, run.Chest));
    });
}

} // namespace standin
