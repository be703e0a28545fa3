// Games that are saved and restored in the middle, with the real cards.
#include "cards/Deck.h"
#include "engine/GamePhase.h"
#include "engine/Scenario.h"
#include "engine/StateSnapshot.h"
#include "foundation/Errors.h"
#include "support/RandomPlayer.h"

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

using namespace QueltServerCore;

namespace {

// The cards are loaded at the first call and then shared by the tests below, so the reference
// stays valid for as long as they run.
const CardLibrary& library() {
    static const CardLibrary cards(std::make_shared<OrvelXmlLoader>());
    return cards;
}

// The same seed gives the same scenario. Its parity picks the type of game: seed 1 is an AI game,
// seed 2 a Realtime one.
Scenario randomDecks(int seed) {
    Scenario scenario;
    scenario.Seed = seed;
    scenario.GameType = seed % 2 ? GameType::AI : GameType::Realtime;
    scenario.Players = {{"Ann"}, {"Bob"}};
    return scenario;
}

// The scenario is taken by value, so the caller's own still begins a new game after this. The
// state goes through JSON text, so writing and reading the snapshot are tested along with
// restoring it.
GameContext restored(Scenario scenario, const GameState& state) {
    scenario.Start = Scenario::Begin::StartSnapshotGame;
    scenario.Snapshot = StateSnapshotExtensions::ToSnapshot(state, 1).ToJson();
    return scenario.Begun(library());
}

// Plays a game and its restored twin side by side with the same moves. Anything that a snapshot
// loses shows up later as a difference between the two descriptions.
TEST(Snapshot, ARestoredGameGoesOnExactlyAsTheOriginal) {
    int restores = 0;
    for (int seed = 1; seed <= 12; ++seed) {
        const Scenario scenario = randomDecks(seed);
        GameContext game = scenario.Begun(library());
        RandomPlayer players(seed);
        std::optional<GameContext> twin;
        for (int i = 0; !game.State.GameEnded(); ++i) {
            // The first chance is at i = 24, then 49, 74 and so on. A state that is not complete
            // is passed over, and an older twin then plays on.
            if (i % 25 == 24 && StateSnapshotExtensions::IsComplete(game.State)) {
                twin = restored(scenario, game.State);
                ++restores;
            }
            // A twin made at i = 24 is first compared at i = 25, after both games have made one
            // move.
            if (twin && i % 5 == 0) {
                ASSERT_EQ(DescribeState(twin->State).dump(1), DescribeState(game.State).dump(1))
                    << "seed " << seed << ", move " << i;
            }
            // The move is chosen once, from the original game, and played in both. Asking the
            // player a second time for the twin could give another move.
            const GameMovePtr move = players.NextMove(game);
            game = move->ProcessMove(game);
            if (twin) twin = move->ProcessMove(*twin);
        }
    }
    // Without this the test would also pass if no state was ever complete and nothing was
    // restored.
    EXPECT_GT(restores, 20);
}

TEST(Snapshot, KeepsWhatWaitsForTheEndOfTheTurn) {
    const GameContext game = randomDecks(1).Begun(library());
    for (const char* kind : {"Turn", "FinalTask", "Serith"}) {
        StateSnapshot snapshot = StateSnapshotExtensions::ToSnapshot(game.State, 1);
        const int card = snapshot.Cards.front().Id;
        // This replaces whatever effects were there, so the one read back below comes from this
        // entry. The source must be a card that the snapshot holds.
        snapshot.Effects = {{kind, 100, 1, card, EffectQueueEnum::DelayedEndOfTurnEffect}};
        GameState state = game.State;
        StateSnapshotExtensions::FromSnapshot(state, snapshot);
        const SnapshotEffect kept = StateSnapshotExtensions::ToSnapshot(state, 1).Effects.back();
        EXPECT_EQ(kept.EffectType, kind);
        EXPECT_EQ(kept.SourceId, card);
    }
}

TEST(Snapshot, WithImpossibleNumbersIsRefused) {
    const GameContext game = randomDecks(1).Begun(library());
    auto json = nlohmann::ordered_json::parse(StateSnapshotExtensions::ToSnapshot(game.State, 1).ToJson());
    // The smallest 32-bit number is still a good seed, so a large negative number alone is no
    // reason to refuse.
    json["RandomSeed"] = -2147483648;
    EXPECT_NO_THROW(StateSnapshot::FromJson(json.dump()));
    // The largest 32-bit number leaves no room to count on. It is refused while the JSON is read,
    // before a state is touched.
    json["NextEffectId"] = 2147483647;
    EXPECT_THROW(StateSnapshot::FromJson(json.dump()), zub::FormatError);
}

TEST(Snapshot, WithCardsAndPlayersThatCannotBeIsRefused) {
    const Scenario scenario = randomDecks(1);
    const GameContext game = scenario.Begun(library());
    const StateSnapshot whole = StateSnapshotExtensions::ToSnapshot(game.State, 1);
    // Each call damages a fresh copy and restores into a fresh state, so one case can't spoil the
    // next.
    const auto restore = [&](const std::function<void(StateSnapshot&)>& damage) {
        StateSnapshot snapshot = whole;
        damage(snapshot);
        GameState state = game.State;
        StateSnapshotExtensions::FromSnapshot(state, snapshot);
    };
    const auto token = [](int id, int owner) {
        return SnapshotCardData{id, "wolf_token", owner, CardLocation::InPlay, CardPosition::Prepared};
    };
    const auto property = [](int owner) {
        return SnapshotProperty{owner, "Airborne", -1, "Internal", false, BuffTiming::TillEndOfTurn};
    };
    // Ids below NextCardId count as given out. If next is 61, raising the counter to 63 makes 61
    // the id of a card that is gone, which is allowed. The same property with the counter left at
    // 61 is refused below.
    const int next = whole.NextCardId;
    // The owner of the property has been in the game, and has left it.
    restore([&](StateSnapshot& s) { s.NextCardId += 2, s.CardProperties = {property(next)}; });
    // Each entry breaks one thing. Where a token gets a new id, the counter is raised with it, so
    // that only the owner 2 is wrong: the players are 0 and 1.
    const std::function<void(StateSnapshot&)> damages[] = {
        [&](StateSnapshot& s) { s.CardProperties = {property(-1)}; },
        [&](StateSnapshot& s) { s.CardProperties = {property(next)}; },
        [&](StateSnapshot& s) { s.PlayerProperties = {property(2)}; },
        [&](StateSnapshot& s) { s.Cards.push_back(token(-1, 0)); },
        [&](StateSnapshot& s) { s.NextCardId += 1, s.Cards.push_back(token(next, 2)); },
        [&](StateSnapshot& s) { s.NextCardId = 50'000'000; },
        [&](StateSnapshot& s) { s.P1Data.Banished = {next}; },
        [&](StateSnapshot& s) {
            s.CardBuffs = {{"", "ControllerBuff", 1, "", -1, {}, false, 0, 0, 7}};
        }};
    // The difference of the two addresses is the index of the case, which tells in a message which
    // damage was let through.
    for (const auto& damage : damages)
        EXPECT_THROW(restore(damage), zub::FormatError) << "damage " << &damage - damages;
}

TEST(Snapshot, DoesNotHoldCardsThatNoDeckBrings) {
    Scenario scenario = randomDecks(1);
    scenario.Start = Scenario::Begin::StartGame;
    scenario.Board = BoardSetup{false, {}, {}};
    // The scenario is captured by reference, so each call sees the changes made to it since the
    // last one.
    const auto isComplete = [&] {
        GameContext game = scenario.Begun(library());
        // The triggers at the beginning are played out first, so that the answer depends on the
        // cards and not on a pending trigger.
        RandomPlayer players(1);
        while (game.State.ResolvingTriggers()) game = players.NextMove(game)->ProcessMove(game);
        return StateSnapshotExtensions::IsComplete(game.State);
    };
    EXPECT_TRUE(isComplete());
    scenario.Board->P2InPlay = {{"wolf_token", CardPosition::Prepared}};
    EXPECT_TRUE(isComplete());
    // With this deck the player brings only ice_drake, so the sea_titan put on the board comes
    // from nowhere that a snapshot could name. The token above needs no deck.
    scenario.Players[1].Deck = std::make_shared<DeckOptions>(Deck({{"ice_drake", "regular", 30}}));
    scenario.Board->P2InPlay = {{"sea_titan", CardPosition::Prepared}};
    EXPECT_FALSE(isComplete());
}

} // namespace
