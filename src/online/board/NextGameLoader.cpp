/*
 * Takes the player from one game or draft to the next that the server names. A click asks the quit
 * guards, AskServer fetches the reply, and Open sorts it: a game, a draft, or nothing to go on
 * with. Game and draft are both read and checked while the old screen still shows. Only then does
 * FadeAction darken it and run the step that changes screens.
 */
#include "online/board/NextGameLoader.h"

#include "client/IQuitGuard.h"
#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "foundation/Logging.h"
#include "foundation/ObjectExtensions.h"
#include "foundation/Text.h"
#include "gamecontrol/BattleboardStartPoint.h"
#include "net/diag/TelemetrySaver.h"
#include "net/login/LoginStarter.h"
#include "net/rtnet/NetworkHelpers.h"
#include "net/rtnet/OnlineGameItem.h"
#include "net/rtnet/OnlineMoves.h"
#include "net/www/WwwCall.h"
#include "net/www/WwwCallPopupV2.h"
#include "online/gloamdraft/core/GloamDraftLogic.h"
#include "online/gloamdraft/DraftNetworkGame.h"
#include "online/gloamdraft/DraftRecords.h"
#include "online/gloamdraft/DraftStartPoint.h"
#include "online/ListGameItem.h"
#include "online/MatchOnItsWay.h"
#include "online/PlayOnlineScreenStarter.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Tween.h"
#include "platform/ui/Button.h"
#include "platform/ui/CanvasGroup.h"
#include "shell/nav/Nav2Screen.h"
#include "shell/popups/InfoPopupV2.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace quelt {

using platform::CanvasGroup;
using platform::Required;
using zub::Field;
using Json = nlohmann::ordered_json;

namespace {

// Of the handles only transitionFade may be missing: FadeAction then goes on without a fade.
const zub::Member members[] = {
    Required(Field<&NextGameLoader::screen>("screen")),
    Field<&NextGameLoader::transitionFade>("transitionFade"),
    Required(Field<&NextGameLoader::nextGameData>("nextGameData")),
    Required(Field<&NextGameLoader::infoPopup>("infoPopup")),
    Required(Field<&NextGameLoader::wwwPopup>("wwwPopup")),
    Required(Field<&NextGameLoader::btn>("btn")),
    platform::Operation<&NextGameLoader::NextGameClick>("NextGameClick"),
};

constexpr double fadeSeconds = 0.5;

// Empty when the reply has no such thing.
std::string textIn(const Json& reply, const char* member) {
    std::string text;
    if (const auto found = reply.find(member); found != reply.end())
        zub::TypeOf<std::string>().FromJson(&text, *found);
    return text;
}

} // namespace

const zub::MemberTable NextGameLoader::Members{"NextGameLoader", &Component::Members, members};

void NextGameLoader::NextGameClick() {
    // A move that is still on its way goes first.
    if (IQuitGuard::AllAllowQuit({"", "Next game", [this] { AskServer(); }})) AskServer();
}

void NextGameLoader::AskServer() {
    // Off while the request runs, so that a second click can't ask twice.
    btn->SetInteractable(false);
    wwwPopup->Show(
        *nextGameData, std::make_shared<WwwRun>(nextGameData->Generate()),
        [this](const Json& reply) { Open(reply); }, "Loading next game...", false,
        [] {
            if (LoginInfo::HasExpired()) LoginStarter::SignInAndReturn();
        });
}

void NextGameLoader::Open(const Json& reply) {
    // Missing and empty are not the same. With neither member in the reply, this screen is left;
    // with a member that is there but empty, the player stays, and the last line makes the button
    // usable again.
    if (!reply.contains("gameData") && !reply.contains("draftData")) return screen->NavManager->PopScreen();
    const std::string game = textIn(reply, "gameData"), draft = textIn(reply, "draftData");
    if (!game.empty()) return OpenGame(game);
    // A game goes before a draft if both have text. A draft needs its gameItem as well: at throws
    // when that is missing.
    if (!draft.empty()) return OpenDraft(ListGameItem(reply.at("gameItem")), draft);
    btn->SetInteractable(true);
}

void NextGameLoader::OpenGame(const std::string& gameData) {
    // Unlike all else that is about one game, this has no salt: the client can't know yet which one it is.
    const auto text = NetworkHelpers::DecryptAes(gameData, QueltClientConfig::networkKey().Salt(0));
    // A failed decryption comes back as a result and is not thrown. The player, the log and the
    // server are told, and the old screen stays.
    if (text.IsException()) {
        const std::string message = zub::MessageOf(text.Exception());
        zub::ZubLogger::LogError(message);
        infoPopup->Show({.text = message, .button1Text = "OK"});
        TelemetrySaver::SaveTraceOnServer(message, zub::StackOf(text.Exception()),
                                          "NextGameLoader.GameMovesLoaded");
        return;
    }
    const OnlineGameItem game = OnlineGameItem::OfReply(zub::ObjectExtensions::ParseJson(text.Value()));
    // The moves are read while the capture is made, before the fade, and not when the action runs.
    StartRoutine(FadeAction([game, moves = OnlineMoves::OfGameReply(text.Value())] {
        // Set before the push, so that the new board takes the place of this one and the way back
        // doesn't grow with each game.
        Nav2Manager::Instance()->SetupPop(1);
        MatchOnItsWay::Lead(OnlineMatch::Game(game.GameId),
                            [&] { BattleboardStartPoint::PushOnlineBoard(game, moves); });
    }));
}

void NextGameLoader::OpenDraft(const ListGameItem& item, const std::string& draftData) {
    const auto moves = zub::ObjectExtensions::DeSerializeJson<DraftLoadMoves>(draftData).moves;
    // A draft with an end move among its moves has nothing left to play, so this screen is left.
    if (std::ranges::any_of(moves, &GloamDraftLogic::IsEndMove)) return screen->NavManager->PopScreen();
    // Before the screen goes dark.
    DraftNetworkGame::CheckMoves(moves);
    const bool isRealtime = zub::EqualsIgnoreCase(item.Timing, zub::ToText(GameTiming::RealTime));
    // Copies what it needs: item refers to a temporary made in Open, which is gone before the fade
    // has ended.
    StartRoutine(FadeAction([id = item.DraftId, name = item.OppName, isRealtime, moves] {
        // Without a game number the draft leads to no board, and nothing is opened.
        const auto openGame = [](std::optional<int> game) {
            // The board and the screen from which the first one was opened.
            if (game) PlayOnlineScreenStarter::OpenOnlineGame(*game, 2);
        };
        Nav2Manager::Instance()->SetupPop(1);
        DraftStartPoint::PushOnline(id, name, isRealtime, openGame, moves);
    }));
}

// The action is taken by value, so that it lives in the routine until the fade is over.
zub::Routine NextGameLoader::FadeAction(std::function<void()> action) {
    if (transitionFade) {
        // Made transparent before it is switched on, or an alpha left from before could show for a
        // moment.
        transitionFade->SetAlpha(0);
        transitionFade->Owner().SetActive(true);
        const platform::Tween fade = platform::Animate(
            platform::Change(*transitionFade, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, 1.f), fadeSeconds);
        co_await fade;
    }
    action();
}

} // namespace quelt
