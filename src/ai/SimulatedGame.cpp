/*
 * Lets two computer players play a game, writes down each move, and can then play the written game
 * again to see whether the same states come out. Play asks the player to act for a move, records
 * it, executes it on the game in place and, if told to, keeps a copy of the state. states_[i] is
 * thus the state after i moves, and Verify steps through that list by index, so Play(true) has to
 * come first. States are compared by a few cheap facts, and by their full JSON description where
 * those do not settle it.
 */
#include "ai/SimulatedGame.h"

#include "ai/ComputerPlayers.h"
#include "ai/LegalMoves.h"
#include "ai/VaskAi2.h"
#include "engine/GamePhase.h"
#include "engine/StateSnapshot.h"
#include "foundation/Errors.h"

#include <algorithm>
#include <ctime>
#include <fmt/core.h>
#include <nlohmann/json.hpp>
#include <tuple>

namespace QueltServerCore {

namespace {

using Json = nlohmann::ordered_json;

// No game takes so many moves: one that does stands still.
constexpr std::size_t endless = 10000;

// Of this thread: what else the machine does must not count.
double processorMilliseconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    // Seconds and nanoseconds together in milliseconds: 2 s and 500000000 ns give 2500.
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

// The tuple holds copies, so it may outlive the local `data`.
auto cardFacts(const GameCard& card, const GameState& state) {
    const CardData data = card.BareCardData(state);
    return std::tuple(data.Id, data.StringId, data.Location, data.OwnerId, data.ControllerId, data.Position,
                      data.Offense, data.Defense, data.Damage, data.Properties);
}

auto playerFacts(const GamePlayer& player, const GameState& state) {
    return std::tuple(player.Health, player.Gold, player.GoodGold, player.SageGold, player.WildGold,
                      player.EvilGold, player.TurnNumber,
                      state.PlayerProperties.AllPropertyIds(player.PlayerId()));
}

auto stateFacts(const GameState& state) {
    return std::tuple(state.Phase().Name(), state.CurrentPlayerId(), state.InitiativePlayerId(),
                      state.ResolvingPlayerId(), state.WinnerId(), state.EndGameReason(), state.Random.Seed,
                      state.PeekNextCardId(), state.PeekNextEffectId());
}

// The quick answer for most moves. False only means that one must look closer.
bool areSurelyEqual(const GameState& a, const GameState& b) {
    // Waiting triggers and counters are not among the facts compared below, so a state that has
    // either goes to the full comparison.
    const auto isSimple = [](const GameState& state) {
        return !state.ResolvingTriggers() && state.Counters.IsEmpty();
    };
    const auto sameCard = [&](const GameCard& x, const GameCard& y) {
        return cardFacts(x, a) == cardFacts(y, b);
    };
    const auto samePlayer = [&](const GamePlayer& x, const GamePlayer& y) {
        return playerFacts(x, a) == playerFacts(y, b);
    };
    // Players and cards are compared in order, and lists of different length are unequal. The same
    // cards in another order therefore also lead to the closer look.
    return isSimple(a) && isSimple(b) && stateFacts(a) == stateFacts(b) &&
           std::ranges::equal(a.Players(), b.Players(), samePlayer) &&
           std::ranges::equal(a.AllCards(), b.AllCards(), sameCard);
}

// What stands on the table from the start has taken card ids before the decks are dealt, so a snapshot does
// not find its cards. Such games are saved by their moves alone.
bool beginsWithCards(const Scenario& start) {
    return start.Board && !(start.Board->P1InPlay.empty() && start.Board->P2InPlay.empty());
}

// The first value in which the two differ, with the way to it.
std::string firstDifference(const Json& expected, const Json& found, const std::string& path = "") {
    // An empty text means no difference, here and in the callers. For {"a":1,"b":2} against
    // {"a":1,"b":3} the result is "/b: 2 became 3".
    if (expected == found) return {};
    // Goes down only where both sides have the same type and size, since the loop moves through
    // them in step, by place and not by key. For arrays the index serves as the key.
    if (expected.is_structured() && expected.type() == found.type() && expected.size() == found.size()) {
        const auto others = found.items();
        auto other = others.begin();
        for (const auto& [key, value] : expected.items()) {
            if (const std::string inner = firstDifference(value, other.value(), path + "/" + key);
                !inner.empty())
                return inner;
            ++other;
        }
    }
    // Reached by plain values, by containers of unequal type or size, and by objects whose values
    // agree while their keys do not. Each side is cut to 200 characters.
    return fmt::format("{}: {} became {}", path, expected.dump().substr(0, 200), found.dump().substr(0, 200));
}

std::string firstDifference(const GameState& expected, const GameState& found) {
    return areSurelyEqual(expected, found) ? ""
                                           : firstDifference(DescribeState(expected), DescribeState(found));
}

} // namespace

// `start` is moved away first, so the game must begin from record_. That works because record_ is
// declared before game_ in the class.
SimulatedGame::SimulatedGame(Scenario start, const CardLibrary& library, const Players& players)
    : record_(std::move(start)), library_(library), game_(record_.Begun(library, false)) {
    for (std::size_t seat : {0, 1}) {
        // With seed 7 the players get 7 and 8, so two of the same kind do not draw the same
        // numbers.
        players_[seat] = MakeComputerPlayer(players[seat], record_.Seed + static_cast<int>(seat));
        isTimed_[seat] = players[seat] != "random";
    }
}

int SimulatedGame::Turns() const {
    return game_.State.Players()[0].TurnNumber + game_.State.Players()[1].TurnNumber;
}

// The acting player's id serves as the index of the seat. The callback sorts failures: a search
// without a candidate is merely counted, any other error is kept with the number of the move being
// decided, which is 5 when four are recorded.
GameMovePtr SimulatedGame::nextMove() {
    const auto seat = static_cast<std::size_t>(game_.State.ActingPlayer().PlayerId());
    const double start = isTimed_[seat] ? processorMilliseconds() : 0;
    IQueltAi& player = *players_[seat];
    const GameMovePtr move = LegalMoves::NextMove(player, game_, [this](const std::exception& error) {
        if (dynamic_cast<const NoMoveFoundError*>(&error))
            ++helped_;
        else
            failedDecisions_.push_back({static_cast<int>(record_.Moves.size()) + 1,
                                        fmt::format("the player failed: {}", error.what())});
    });
    if (isTimed_[seat]) decisionMilliseconds_.push_back(static_cast<float>(processorMilliseconds() - start));
    return move;
}

void SimulatedGame::Play(bool keepStates) {
    if (keepStates) states_.push_back(game_.State);
    GameMovePtr move;
    try {
        while (!game_.State.GameEnded() && record_.Moves.size() < endless) {
            // Cleared so that the handler below can tell a failed decision from a move that failed
            // while it was executed.
            move = nullptr;
            move = nextMove();
            // Recorded before it is executed, so that a move that throws is in the record too.
            record_.Moves.push_back(move);
            move->Execute(game_);
            if (keepStates) states_.push_back(game_.State);
        }
        if (!game_.State.GameEnded()) failure_ = {static_cast<int>(endless), "The game does not end"};
    } catch (const std::exception& error) {
        // Both kinds of failure get the same number. With four moves recorded, a decision that
        // throws gives 4 + 1; a fifth move that throws is already counted and gives 5.
        const int number = static_cast<int>(record_.Moves.size()) + (move ? 0 : 1);
        failure_ = {number, fmt::format("{}: {}", move ? move->Kind() : "decision", error.what())};
    }
}

std::optional<SimulatedGame::Problem> SimulatedGame::Verify() const {
    // Written and read again, so that the records are tested too. Against a computer player no move counts
    // as another player's, so here both are people.
    Scenario copy = Scenario::FromJson(record_.ToJson());
    for (Scenario::Player& player : copy.Players) player.IsAi = false;
    // From the start first. The snapshot is tried only when this replay agrees throughout.
    if (const auto problem = replay(copy, 0)) return problem;
    const std::optional<std::size_t> middle = snapshotMove();
    if (!middle || beginsWithCards(copy)) return {};
    copy.Start = Scenario::Begin::StartSnapshotGame;
    // The copy keeps its whole list of moves, so the replay has to begin at index `middle`, the
    // first move made after the snapshot.
    copy.Snapshot = StateSnapshotExtensions::ToSnapshot(states_[*middle], static_cast<int>(*middle)).ToJson();
    auto problem = replay(copy, *middle);
    if (problem) problem->Text = fmt::format("From the snapshot after move {}: {}", *middle, problem->Text);
    return problem;
}

// The first state of the second half that fits into a snapshot.
std::optional<std::size_t> SimulatedGame::snapshotMove() const {
    // The last state is left out so that at least one move remains to be played: of 11 states,
    // those at 5 to 9 are tried.
    for (std::size_t i = states_.size() / 2; i + 1 < states_.size(); ++i)
        if (StateSnapshotExtensions::IsComplete(states_[i])) return i;
    return {};
}

std::optional<SimulatedGame::Problem> SimulatedGame::replay(const Scenario& start,
                                                            std::size_t firstMove) const {
    // Counts the moves made so far, and so is also the index of the state to expect and of the
    // next move.
    std::size_t step = firstMove;
    try {
        GameContext game = start.Begun(library_);
        while (true) {
            const std::string difference = firstDifference(states_[step], game.State);
            if (!difference.empty()) return Problem{static_cast<int>(step), difference};
            if (step + 1 == states_.size()) return {};
            // Sent through its text form, which tests that form and gives a copy whose sender can
            // be set without touching the record.
            std::shared_ptr<GameMove> move = GameMove::Deserialize(GameMove::Serialize(*start.Moves[step]));
            move->SenderIdx = game.State.ActingPlayer().PlayerId() + 1;
            // Raised before the move is checked, so that a problem carries the move's number: the
            // move at index 4 is number 5.
            ++step;
            if (const auto valid = move->MoveValid(game, false); valid != MoveValidationResult::Valid)
                return Problem{static_cast<int>(step),
                               fmt::format("{} is refused: {}", move->Kind(), zub::ToText(valid))};
            game = move->ProcessMove(game);
            game.ClearActions();
        }
    } catch (const std::exception& error) {
        return Problem{static_cast<int>(step), fmt::format("played again: {}", error.what())};
    }
}

} // namespace QueltServerCore
