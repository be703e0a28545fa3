#include "StandIn.h"

#include "Accounts.h"
#include "Control.h"
#include "foundation/Text.h"
#include "Wire.h"

namespace standin {

namespace {

constexpr const char* rubbish = "<html>~~ \x01 { \"result\": ";

} // namespace

// Belongs to the thread of the network.
struct StandIn::State {
    Accounts Players;
    Decks PlayersDecks;
    standin::Failures Failures;
    Calls Known{[this](const Request& request) { return Players.WithToken(request.Header("auth")); }};
    std::vector<Request> Asked;
    Wire Net;

    explicit State(const StandInOptions& options);
    Answer Serve(const Request& request);
};

StandIn::State::State(const StandInOptions& options)
    : PlayersDecks(options.DataFile),
      Net(options.Port, {[this](const Request& request) { return Serve(request); },
                         [](ChannelId, const Request&) {}, [](ChannelId) {}}) {
    Players.Register(Known);
    PlayersDecks.Register(Known);
    RegisterControl(Known, Failures);
    Net.Start();
}

Answer StandIn::State::Serve(const Request& request) {
    if (request.Target.starts_with(controlPath)) return {Known.Serve(request)};
    Asked.push_back(request);
    const std::optional<Failure> failure = Failures.ForRequest(request.Target);
    if (!failure) return {Known.Serve(request)};
    switch (failure->What) {
    case Failure::Silent:
        return {{}, Answer::Way::Withheld};
    case Failure::Dropped:
        return {{}, Answer::Way::Dropped};
    case Failure::Lost:
        return {Known.Serve(request), Answer::Way::Dropped};
    case Failure::Late:
        return {Known.Serve(request), Answer::Way::Sent, failure->Seconds};
    case Failure::Refused:
        return {{failure->Status, failure->Sentence, "text/plain"}};
    default:
        return {{200, rubbish}};
    }
}

StandIn::StandIn(StandInOptions options) : state_(std::make_unique<State>(options)) {}
StandIn::~StandIn() = default;

int StandIn::Port() const {
    return state_->Net.Port();
}

std::string StandIn::Url() const {
    return "http://127.0.0.1:" + std::to_string(Port());
}

std::string StandIn::SocketUrl() const {
    return "ws://127.0.0.1:" + std::to_string(Port());
}

const char* StandIn::NetworkKey() {
    return "11 22 33 44";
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
    std::vector<Request> some;
    state_->Net.Do([&] {
        for (const Request& request : state_->Asked)
            if (zub::ToLower(request.Target).find(zub::ToLower(addressPart)) != std::string::npos)
                some.push_back(request);
    });
    return some;
}

void StandIn::ForgetRequests() {
    state_->Net.Do([&] { state_->Asked.clear(); });
}

std::string StandIn::TokenOf(const std::string& player) const {
    return Account{.Name = player}.Token();
}

std::vector<DeckSlot> StandIn::DecksOf(const std::string& player) const {
    std::vector<DeckSlot> decks;
    state_->Net.Do([&] { decks = state_->PlayersDecks.Of(player); });
    return decks;
}

} // namespace standin
