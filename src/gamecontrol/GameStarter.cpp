/*
 * Starts and resumes local games against the computer, both single games and campaign games.
 * LocalGame prepares the details, open adds the computer's input and the warning about failed
 * saves, and BattleboardStartPoint shows the board. Single games also pass through openAgainstAi,
 * which reports their end. During play the board calls RunAi for the opponent's moves, which are
 * computed in the background.
 */
#include "gamecontrol/GameStarter.h"

#include "ai/LegalMoves.h"
#include "ai/VaskAi2.h"
#include "board/ui/AiBattleboard.h"
#include "cards/XmlLoaders.h"
#include "client/LoginInfo.h"
#include "engine/GameContext.h"
#include "foundation/BackgroundInvoke.h"
#include "foundation/Logging.h"
#include "gamecontrol/BattleboardStartPoint.h"
#include "gamecontrol/saves/SaveGameRepository.h"
#include "net/diag/ZubTelemetry.h"
#include "net/notifications/QueltNotificationsManager.h"
#include "platform/core/scene/SceneManager.h"
#include "shell/popups/InfoPopupV2.h"

namespace quelt {

using namespace QueltServerCore;

namespace {

std::shared_ptr<IXmlLoader> loader() {
    return std::make_shared<OrvelXmlLoader>();
}

void tellOfUnsavedGame() {
    // Without a notifications manager in the scene the warning is dropped.
    if (const auto alerts = platform::Find<QueltNotificationsManager>())
        alerts->OnNotification(
            ZubNotification::From("The game can't be saved any more. Is the disk full?", ""));
}

// The last step for every game started here. It replaces any opponent input already in the
// details, and the save handler is in place before the board is pushed.
void open(StartBattleboardDetails details) {
    SaveGameRepository::OnUnsaved = tellOfUnsavedGame;
    details.oppInput = GameStarter::RunAi;
    BattleboardStartPoint::PushBoard(std::move(details));
}

// A game against the computer. Its end is a usage event.
void openAgainstAi(StartBattleboardDetails details) {
    // The previous action is moved into the new one, which calls it after reporting. It is called
    // without a check, so the details must already have one. A winnerId of 0 is reported as Win 1,
    // any other as Win 0.
    details.EndGameAction = [end = std::move(details.EndGameAction)](int winnerId, EndGameReason reason) {
        TrackUsage("AiGameEnd", {}, {{"Count", 1}, {"Win", winnerId == 0 ? 1 : 0}});
        end(winnerId, reason);
    };
    open(std::move(details));
}

} // namespace

LocalGame::Person GameStarter::LocalPlayer() {
    LocalGame::Person person;
    // Signed out, the player is a default Person. Signed in, its default avatar and playmat still
    // fill in for those the profile lacks.
    if (!LoginInfo::IsSignedIn()) return person;
    const platform::Handle<LoginInfo> session = LoginInfo::Instance();
    const UserProfile& profile = session->Profile();
    return {session->Username(), profile.UserAvatar.value_or(person.Avatar),
            profile.UserPlaymat.value_or(person.Playmat)};
}

void GameStarter::RunAi(const GameState& state, platform::Component& host,
                        StartBattleboardDetails::MoveCallback onMove,
                        StartBattleboardDetails::ErrorCallback onError) {
    // Shared, because the thinking display and the background task both use this AI after the
    // function has returned.
    const auto player = std::make_shared<VaskAi2>(1, 0);
    const auto sign = platform::Find<AiBattleboard>();
    // The display is optional; without an AiBattleboard the AI plays all the same.
    if (sign) sign->ShowThinking([player] { return player->Diagnostic(); });
    zub::BackgroundInvoke(
        host, [player, state] { return LegalMoves::NextMove(*player, GameContext(state)); },
        [sign, onMove = std::move(onMove)](GameMovePtr move) {
            // The display is hidden before the move is handed on.
            if (sign) sign->HideThinking();
            onMove(std::move(move));
        },
        std::move(onError));
}

void GameStarter::StartAi(zub::ZubRandom rand, const LocalGame::Players& players, LocalGame::Moves moves,
                          AiGameType aiGameType) {
    openAgainstAi(LocalGame::StartAi(rand, players, std::move(moves), aiGameType, loader()));
}

void GameStarter::LoadSavedGame(const AiSaveGame& game) {
    openAgainstAi(LocalGame::ResumeAi(game, LocalPlayer(), loader()));
}

void GameStarter::ResumeGameIfNeeded(const platform::Handle<InfoPopupV2>& popup,
                                     const std::string& startNewText, const std::function<void()>& startNew) {
    const std::optional<AiSaveGame> saved = LocalGame::SavedAiGame();
    // With nothing to resume, the new game starts at once and the popup is never shown.
    if (!saved) return startNew();
    popup->Show({.text = "You have previous game in progress.\nDo you wish to resume it?",
                 .button1Text = "Yes, resume",
                 .button1Click =
                     [popup, game = *saved] {
                         // A saved game that fails to load is logged, and the same popup then
                         // shows the message with a single OK button. The saved game is not
                         // forgotten here.
                         try {
                             LoadSavedGame(game);
                         } catch (...) {
                             zub::ZubLogger::LogException(std::current_exception());
                             popup->Show({.text = LocalGame::CannotGoOn, .button1Text = "OK"});
                         }
                     },
                 .button2Text = startNewText,
                 .button2Click =
                     [popup, startNew] {
                         // The old game is forgotten before the new one starts, so that this
                         // cannot remove what the new game has saved.
                         LocalGame::ForgetAiGame();
                         startNew();
                         // The handle is tested because startNew has already run and may have
                         // taken the popup's scene away.
                         if (popup) popup->Close();
                     }});
}

void GameStarter::StartCampaign(zub::ZubRandom rand, const LocalGame::Players& players,
                                LocalGame::Moves moves, LocalGame::SaveCallback save,
                                LocalGame::EndCallback endGame, const BoardSetup& boardSetup) {
    // Calls open directly, so campaign games send no AiGameEnd event.
    open(LocalGame::StartCampaign(rand, players, std::move(moves), std::move(save), std::move(endGame),
                                  boardSetup, loader()));
}

// Takes the players by value, since it marks the first one as the beginner whatever the caller had
// set.
void GameStarter::LoadSavedCampaignGame(const AiSaveGame& game, LocalGame::Players players,
                                        LocalGame::SaveCallback save, LocalGame::EndCallback endGame,
                                        const BoardSetup& boardSetup) {
    constexpr const char* key = SaveGameRepository::CampaignAdress;
    players[0].IsFirst = true;
    // A game without moves is stored as a whole first, before SaveMove is called for the same key.
    if (game.GameMoves.Moves.empty()) SaveGameRepository::SaveGame(key, game);
    // Wraps the caller's callback: each move goes into the repository first, and then the caller
    // gets it along with the continuation. The key needs no capture because it is a constant.
    const auto saveBoth = [save = std::move(save)](GameMovePtr move, bool isOpp, const GameState& state,
                                                   StartBattleboardDetails::Continuation onEnd) {
        SaveGameRepository::SaveMove(key, *move);
        save(move, isOpp, state, std::move(onEnd));
    };
    // The seed is the generator's whole state, so the saved moves meet the same random numbers as
    // when they were first played.
    StartCampaign(zub::ZubRandom(game.Seed), players, game.GameMoves.Moves, saveBoth, std::move(endGame),
                  boardSetup);
}

} // namespace quelt
