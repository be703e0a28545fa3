#include "StandIn.h"

#include "Activity.h"
#include "Ads.h"
#include "Arena.h"
#include "Campaigns.h"
#include "Chests.h"
#include "Control.h"
#include "Cosmetics.h"
#include "foundation/Text.h"
#include "Levels.h"
#include "Profiles.h"
#include "Quests.h"
#include "Reports.h"
#include "Store.h"
#include "Tournaments.h"

#include <fmt/core.h>
#include <random>

namespace standin {

namespace {

// Developers get bug reports with pictures of the screen. What players send is short, but for reports of
// invalid moves with their log, and longer ones could keep the server busy for minutes.
constexpr std::uint64_t largestBody = 64 << 20, largestBodyOfPlayers = 256 << 10;

constexpr const char* rubbish = "<html>~~ \x01 { \"result\": ";

// Of the messages of online games.
zub::Aes128Key makeKey(bool isForPlayers) {
    if (!isForPlayers) return {11, 22, 33, 44};
    std::random_device random;
    const auto word = [&] { return static_cast<std::int32_t>(random()); };
    return {word(), word(), word(), word()};
}

} // namespace

// Belongs to the thread of the network.
struct StandIn::State {
    // Who does something else for players gets `Options.IsForPlayers`; whose things last, `Lasting`.
    const StandInOptions Options;
    Ledger Lasting{Options.DataFile};
    const zub::Aes128Key Key = makeKey(Options.IsForPlayers);
    Accounts Players{Options.IsForPlayers, Lasting};
    Decks PlayersDecks{Options.IsForPlayers, Lasting};
    Store Shop{Options.IsForPlayers, Lasting};
    Chests Loot{Options.IsForPlayers, Lasting};
    standin::Failures Failures;
    Calls Known{[this](const Request& request) { return Players.WithToken(request.Header("auth")); }};
    std::vector<Request> Asked;
    Channels Listeners{Net, Failures};
    Games Running{Key, Players, Listeners, Net, [this] { return Url("ws"); }, Lasting};
    Drafts Drafting{Players, Running, Listeners, Net, Options.IsForPlayers, Lasting};
    Matches All{Running, Drafting};
    Wishes WishedFor{Players, Running, Drafting, PlayersDecks, Listeners};
    Queue Waiting{All, WishedFor, Net, Options.IsForPlayers ? std::optional(Options.Patience) : std::nullopt,
                  Lasting};
    Challenges Proposed{Players, WishedFor, Listeners, Options.IsForPlayers, Lasting};
    Quests Errands{Running, Options.IsForPlayers, Lasting};
    Arena Pit{Running, Drafting, WishedFor, Listeners, Loot, Players, Options.Patience, Lasting};
    Tournaments Cups{Players,
                     Running,
                     Drafting,
                     WishedFor,
                     Listeners,
                     Net,
                     [this] { return Url("http"); },
                     Options.IsForPlayers,
                     Lasting};
    // The last one, so that its thread ends first.
    Wire Net;

    explicit State(StandInOptions options);
    std::string Url(const char* scheme) const { return fmt::format("{}://127.0.0.1:{}", scheme, Net.Port()); }
    Account& Player(const std::string& name);
    Account* PlayerOfSocket(const Request& request);
    Answer Serve(const Request& request);
    Reply DoCall(const Request& request);

    // From outside: does something with the state, and gives the result.
    template <class Work>
    auto With(Work work) {
        std::invoke_result_t<Work> result;
        Net.Do([&] { result = work(); });
        return result;
    }
};

StandIn::State::State(StandInOptions options)
    : Options(std::move(options)),
      Net(Options.Port, Options.IsForPlayers ? largestBodyOfPlayers : largestBody,
          {[this](const Request& request) { return Serve(request); },
           [this](ChannelId id, const Request& request) {
               // His token may have been given up since he was let in.
               if (const Account* player = PlayerOfSocket(request)) Listeners.Open(id, request, *player);
           },
           [this](ChannelId id) { Listeners.Close(id); },
           // Tried again with the next one.
           [this] { Lasting.Save(); }}) {
    const auto url = [this] { return Url("http"); };
    CountLevels(Running, Players);
    Players.Register(Known);
    PlayersDecks.Register(Known);
    Shop.Register(Known);
    Loot.Register(Known);
    RegisterProfiles(Known, Players);
    Listeners.Register(Known);
    Running.Register(Known);
    Drafting.Register(Known);
    All.Register(Known);
    Waiting.Register(Known);
    Proposed.Register(Known);
    Pit.Register(Known);
    Cups.Register(Known);
    Errands.Register(Known);
    RegisterActivity(Known, All, Waiting, Proposed, Pit, Loot);
    RegisterCosmetics(Known);
    RegisterCampaigns(Known, Lasting);
    RegisterReports(Known, url);
    RegisterAds(Known, url, Options.IsForPlayers);
    RegisterControl(Known, Failures, Listeners, All, Drafting,
                    [this](const std::string& name) -> Account& { return Player(name); });
    if (Options.IsForPlayers) Known.Remove(controlPath);
    Net.Start();
}

Account& StandIn::State::Player(const std::string& name) {
    Account* player = Players.Named(name);
    if (!player) throw Refused(404, "There is no player named \"" + name + "\".");
    return *player;
}

// Clients name themselves by their token, or for some channels by their id.
Account* StandIn::State::PlayerOfSocket(const Request& request) {
    const std::string id = request.QueryValue("userid");
    return id.empty() ? Players.WithToken(request.QueryValue("token")) : Players.WithId(id);
}

Reply StandIn::State::DoCall(const Request& request) {
    Reply reply = request.IsWebSocket
                      ? Known.Guard([&] { return Listeners.Admit(request, PlayerOfSocket(request)); })
                      : Known.Serve(request);
    // What clients are told is never lost again.
    return Lasting.Save() ? reply : Reply{504, "The server cannot write to its disk.", "text/plain"};
}

Answer StandIn::State::Serve(const Request& request) {
    // Browsers name the page that a request comes from; other programs do not.
    if (!request.Header("origin").empty()) return {{403, "Web pages have no business here.", "text/plain"}};
    if (Options.IsForPlayers || request.Target.starts_with(controlPath)) return {DoCall(request)};
    Asked.push_back(request);
    const std::optional<Failure> failure = Failures.ForRequest(request.Target);
    if (!failure) return {DoCall(request)};
    switch (failure->What) {
    case Failure::Silent:
        return {{}, Answer::Way::Withheld};
    case Failure::Dropped:
        return {{}, Answer::Way::Dropped};
    case Failure::Lost:
        return {DoCall(request), Answer::Way::Dropped};
    case Failure::Late:
        return {DoCall(request), Answer::Way::Sent, failure->Seconds};
    case Failure::Refused:
        return {{failure->Status, failure->Sentence, "text/plain"}};
    default:
        return {{200, rubbish}};
    }
}

StandIn::StandIn(StandInOptions options) : state_(std::make_unique<State>(std::move(options))) {}
StandIn::~StandIn() = default;

int StandIn::Port() const {
    return state_->Net.Port();
}

std::string StandIn::Url() const {
    return state_->Url("http");
}

std::string StandIn::SocketUrl() const {
    return state_->Url("ws");
}

std::string StandIn::NetworkKey() const {
    const zub::Aes128Key& key = state_->Key;
    return fmt::format("{} {} {} {}", key.k1(), key.k2(), key.k3(), key.k4());
}

void StandIn::AddFailure(const Failure& failure) {
    state_->Net.Do([&] { state_->Failures.Add(failure); });
}

void StandIn::ClearFailures() {
    state_->Net.Do([&] { state_->Failures.Clear(); });
}

void StandIn::SeedFailures(unsigned seed) {
    state_->Net.Do([&] { state_->Failures.Seed(seed); });
}

std::vector<Request> StandIn::Requests(const std::string& addressPart) const {
    return state_->With([&] {
        std::vector<Request> some;
        for (const Request& request : state_->Asked)
            if (zub::ToLower(request.Target).find(zub::ToLower(addressPart)) != std::string::npos)
                some.push_back(request);
        return some;
    });
}

void StandIn::ForgetRequests() {
    state_->Net.Do([&] { state_->Asked.clear(); });
}

std::string StandIn::TokenOf(const std::string& player) const {
    return state_->With([&] { return state_->Players.TokenFor(state_->Player(player)); });
}

std::vector<DeckSlot> StandIn::DecksOf(const std::string& player) const {
    return state_->With([&] { return state_->PlayersDecks.Of(player); });
}

Account StandIn::AccountOf(const std::string& player) const {
    return state_->With([&] { return state_->Player(player); });
}

void StandIn::ChangeAccount(const std::string& player, const std::function<void(Account&)>& change) {
    state_->Net.Do([&] { change(state_->Player(player)); });
}

void StandIn::ChangeOffersIn(double seconds) {
    state_->Net.Do([&] { state_->Shop.ChangeIn(seconds); });
}

int StandIn::StartGame(const std::string& first, const std::string& second, GameStart start) {
    return state_->With([&] {
        return state_->Running.Start(state_->Player(first), state_->Player(second), std::move(start));
    });
}

std::vector<StoredMove> StandIn::MovesOf(int game) const {
    return state_->With([&] { return state_->Running.MovesOf(game); });
}

int StandIn::StartDraft(const std::string& first, const std::string& second, bool isAsync) {
    return state_->With(
        [&] { return state_->Drafting.Start(state_->Player(first), state_->Player(second), isAsync); });
}

std::string StandIn::StateOf(int match) const {
    return state_->With([&] { return state_->All.StateOf(match); });
}

void StandIn::PassTime(int match, double seconds) {
    state_->Net.Do([&] { state_->All.PassTime(match, seconds); });
}

void StandIn::OfferRun(const std::string& player, const std::string& format, int gems) {
    state_->Net.Do([&] { state_->Pit.Offer(state_->Player(player), format, gems); });
}

void StandIn::FindOpponent(const std::string& player) {
    state_->Net.Do([&] { state_->Pit.FindOpponent(state_->Player(player)); });
}

void StandIn::MoveTournamentOn(int id) {
    state_->Net.Do([&] { state_->Cups.MoveOn(id); });
}

int StandIn::Notify(const std::string& player, const std::string& message, const std::string& extra) {
    return state_->With([&] { return state_->Listeners.Notify(state_->Player(player), message, extra); });
}

int StandIn::SendRadar(const std::string& message) {
    return state_->With([&] { return state_->Listeners.SendRadar(message); });
}

} // namespace standin
