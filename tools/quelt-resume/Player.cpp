#include "Player.h"

#include "ai/LegalMoves.h"
#include "ai/RandomAi.h"
#include "ai/VaskAi2.h"
#include "cards/XmlLoaders.h"
#include "foundation/ObjectExtensions.h"
#include "foundation/Settings.h"
#include "foundation/Text.h"
#include "gamecontrol/saves/LocalGame.h"
#include "gamecontrol/saves/SaveGameRepository.h"

#include <cstdlib>
#include <fmt/core.h>
#include <nlohmann/json.hpp>
#include <unistd.h>

using namespace QueltServerCore;
using namespace quelt;

namespace {

class Table {
public:
    Table(const Scenario& start, int attempt, int descriptor)
        : start_(start), descriptor_(descriptor), person_(start.Seed * 100 + attempt) {}

    void Play(bool mayBegin) {
        const auto saved = SaveGameRepository::LoadGame(SaveGameRepository::VsAiAdress);
        if (!saved && !mayBegin) return tell("none");
        StartBattleboardDetails details = saved ? resume(*saved) : begin();
        if (!details.ReplayData.Error.empty()) return tell("error " + details.ReplayData.Error);

        GameContext game(details.ReplayData.State);
        if (details.ReplayData.Moves.empty()) details.startup(game);
        for (const GameMovePtr& move : details.ReplayData.Moves) carryOut(*move, game);
        tell("at " + Fingerprint(game.State));
        while (!game.State.GameEnded()) {
            const GameMovePtr move = decide(game);
            carryOut(*move, game);
            const bool isOpp = game.State.ActingPlayer().PlayerId() == 1;
            details.SaveGameAction(move, isOpp, game.State, [] {});
            tell("seen " + recordOf(*move));
        }
        tell("over " + Fingerprint(game.State));
        details.EndGameAction(game.State.WinnerId(), game.State.EndGameReason());
    }

    void tell(const std::string& line) const {
        const std::string text = line + "\n";
        if (write(descriptor_, text.data(), text.size()) < 0) _exit(1);
    }

private:
    const Scenario& start_;
    int descriptor_;
    // Another one after each kill, so that the player thinks again.
    RandomAi person_;
    std::shared_ptr<IXmlLoader> loader_ = std::make_shared<OrvelXmlLoader>();

    static std::string recordOf(const GameMove& move) {
        return zub::ReplaceAll(SaveGameRepository::BuildMoveJson(move), "\n", "");
    }

    StartBattleboardDetails resume(const AiSaveGame& saved) const {
        for (const GameMovePtr& move : saved.GameMoves.Moves) tell("saved " + recordOf(*move));
        return LocalGame::ResumeAi(saved, {}, loader_);
    }

    StartBattleboardDetails begin() const {
        return LocalGame::StartAi(zub::ZubRandom(start_.Seed),
                                  LocalGame::AgainstAi({}, start_.Players[0].Deck, start_.Players[1].Deck),
                                  {}, AiGameType::Constructed, loader_);
    }

    static void carryOut(const GameMove& move, GameContext& game) {
        game = move.ProcessMove(game);
        game.ClearActions();
    }

    GameMovePtr decide(const GameContext& game) {
        if (game.State.ActingPlayer().PlayerId() == 0) return LegalMoves::NextMove(person_, game);
        VaskAi2 computer(1, 0);
        return LegalMoves::NextMove(computer, game);
    }
};

} // namespace

std::string Fingerprint(const GameState& state) {
    return fmt::format("{:x}", std::hash<std::string>{}(DescribeState(state).dump()));
}

void PlaySavedGame(const std::filesystem::path& folder, const Scenario& start, bool mayBegin, int attempt,
                   int descriptor) {
    setenv("QUELT_DATA", folder.c_str(), 1);
    zub::Settings::Open(folder);
    Table table(start, attempt, descriptor);
    try {
        table.Play(mayBegin);
    } catch (const std::exception& error) {
        table.tell(std::string("error ") + error.what());
    }
}
