// Move records, as a server or another player could send them, played in running games.
#include "JsonInput.h"
#include "RunningGames.h"

using namespace QueltServerCore;

namespace {

const GameContext& gameOf(int number) {
    return RunningGames()[static_cast<unsigned>(number) % RunningGames().size()];
}

// A move that fits its game, with the number of the game in it.
std::string example(unsigned seed) {
    const int number = static_cast<int>(seed % RunningGames().size());
    const GameMovePtr move = RandomPlayer(static_cast<int>(seed)).NextMove(gameOf(number));
    auto record = nlohmann::ordered_json::parse(GameMove::Serialize(*move));
    record["game"] = number;
    return record.dump();
}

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
    static const std::vector<std::string> before = [] {
        std::vector<std::string> texts;
        for (const GameContext& game : RunningGames()) texts.push_back(DescribeState(game.State).dump());
        return texts;
    }();
    const GameContext& game = gameOf(numberIn(record));
    try {
        const auto move = GameMove::Deserialize(record);
        GameMove::Deserialize(GameMove::Serialize(*move));
        move->SenderIdx = game.State.ActingPlayer().PlayerId() + 1;
        move->MoveValid(game, false);
        PlayOn(move->ProcessMove(game), 6);
    } catch (const std::exception&) {
    }
    // A move changes nothing but its own copy of the game.
    if (DescribeState(game.State).dump() != before[&game - RunningGames().data()]) std::abort();
    return 0;
}
