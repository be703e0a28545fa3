// Move records, as a server or another player could send them, played in running games.
#include "engine/GameMoveExtensions.h"
#include "JsonInput.h"
#include "RunningGames.h"

using namespace QueltServerCore;

namespace {

// The number may come from a mutated record and be negative. The cast makes the remainder a valid
// index: with ten games, -1 becomes 4294967295 and selects game 5.
const GameContext& gameOf(int number) {
    return RunningGames()[static_cast<unsigned>(number) % RunningGames().size()];
}

// An answer that a play could bring along, about any two cards.
std::string exampleInput(const GameState& state, zub::ZubRandom& random) {
    const auto card = [&] {
        return state.AllCards()[static_cast<std::size_t>(random.Range(int(state.AllCards().size())))];
    };
    // Both draws are independent, so a card can be set to damage itself.
    const GameCard first = card(), second = card();
    // All five kinds are built for each call and one is picked, so the state needs at least one
    // card whichever is chosen.
    const EffectInputPtr inputs[] = {
        std::make_shared<TargetedEffectInput>(std::vector{EffectTarget(first, state)}, 0),
        std::make_shared<ChoiceEffectInput>(random.Range(3), 0),
        std::make_shared<AssignDamageEffectInput>(
            std::vector{DamageAssignment{first.Id, second.Id, TargetType::Card, 2, {DamageType::Normal}}}),
        std::make_shared<ResolveEffectInput>(state.PeekNextEffectId(), "x"),
        std::make_shared<ResolveStackedEffectInput>(std::vector{state.PeekNextEffectId()}, "x")};
    return GameMoveExtensions::Serialize(inputs[random.Range(int(std::size(inputs)))].get());
}

// A move that fits its game, with the number of the game in it.
std::string example(unsigned seed) {
    const int number = static_cast<int>(seed % RunningGames().size());
    zub::ZubRandom random(static_cast<int>(seed));
    const GameState& state = gameOf(number).State;
    const GameMovePtr move = RandomPlayer(static_cast<int>(seed)).NextMove(gameOf(number));
    auto record = nlohmann::ordered_json::parse(GameMove::Serialize(*move));
    // Adds two more answers on average, behind those the move already has.
    if (record.contains("Inputs"))
        while (random.Range(3)) record["Inputs"].push_back(exampleInput(state, random));
    if (record.contains("Input") && random.Range(2)) record["Input"] = exampleInput(state, random);
    record["game"] = number;
    return record.dump();
}

// Parsing without exceptions turns malformed text into a value that is no object. That, a missing
// number and a fraction such as 1.5 all lead to game 0.
int numberIn(std::string_view record) {
    const auto json = nlohmann::ordered_json::parse(record, nullptr, false);
    return json.is_object() && json.contains("game") && json["game"].is_number_integer()
               ? json["game"].get<int>()
               : 0;
}

} // namespace

extern "C" std::size_t LLVMFuzzerCustomMutator(std::uint8_t* data, std::size_t size, std::size_t maxSize,
                                               unsigned seed) {
    return JsonInput::Mutate(data, size, maxSize, seed, example);
}

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    const std::string_view record(reinterpret_cast<const char*>(data), size);
    // Taken once, before the first move is played, so a change that any later run leaves behind
    // shows up against it.
    static const std::vector<std::string> before = [] {
        std::vector<std::string> texts;
        for (const GameContext& game : RunningGames()) texts.push_back(DescribeState(game.State).dump());
        return texts;
    }();
    // This must stay a reference into RunningGames, because the check at the end computes the
    // game's index from its address.
    const GameContext& game = gameOf(numberIn(record));
    try {
        const auto move = GameMove::Deserialize(record);
        // Run for its own sake: what was read must be writable and readable again.
        GameMove::Deserialize(GameMove::Serialize(*move));
        // The sender counts from one, so player 0 sends as 1. Whatever the record said is
        // overwritten by the player whose turn it is.
        move->SenderIdx = game.State.ActingPlayer().PlayerId() + 1;
        // The verdict is ignored on purpose of coverage: moves found invalid are processed as
        // well.
        move->MoveValid(game, false);
        PlayOn(move->ProcessMove(game), 6);
    } catch (const std::exception&) {
    }
    // A move changes nothing but its own copy of the game.
    if (DescribeState(game.State).dump() != before[&game - RunningGames().data()]) std::abort();
    return 0;
}
