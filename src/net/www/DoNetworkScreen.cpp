#include "net/www/DoNetworkScreen.h"

#include "cards/Deck.h"
#include "client/LoginInfo.h"
#include "net/login/LoginStarter.h"
#include "net/www/DeckForm.h"
#include "net/www/WwwCall.h"
#include "net/www/WwwCallPopupV2.h"
#include "platform/core/scene/SceneManager.h"
#include "shell/nav/Nav2Screen.h"
#include "shell/popups/InfoPopupV2.h"

#include <nlohmann/json.hpp>

namespace quelt {

using platform::Required;
using platform::WebPairs;
using zub::Field;
using This = DoNetworkScreen;
using Json = nlohmann::ordered_json;

namespace {

const zub::Member members[] = {
    Required(Field<&This::_screen>("_screen")),
    Required(Field<&This::_wwwCallPopup>("_wwwCallPopup")),
    Required(Field<&This::_infoPopup>("_infoPopup")),
    Required(Field<&This::_saveConstructedDeckCall>("_saveConstructedDeckCall")),
    Required(Field<&This::_saveSealedDeckCall>("_saveSealedDeckCall")),
    Required(Field<&This::_getAvatarsCall>("_getAvatarsCall")),
    Required(Field<&This::_getPlaymatsCall>("_getPlaymatsCall")),
    Required(Field<&This::_setAvatarCall>("_setAvatarCall")),
    Required(Field<&This::_setPlaymatCall>("_setPlaymatCall")),
    Required(Field<&This::_wwwLoginCall>("_wwwLoginCall")),
    Required(Field<&This::_concedeCall>("_concedeCall")),
};

std::string textOf(const Json& json) {
    return json.is_string() ? json.get<std::string>() : json.dump();
}

} // namespace

const zub::MemberTable This::Members{"DoNetworkScreen", &Component::Members, members};

const This::Operation This::savingConstructed_{&This::_saveConstructedDeckCall, "Saving",
                                               "There was an error while saving deck", 2};
const This::Operation This::savingSealed_{&This::_saveSealedDeckCall, "Saving",
                                          "There was an error while saving deck", 2};
const This::Operation This::gettingAvatars_{&This::_getAvatarsCall, "Fetching avatars...",
                                            "There was an error while loading avatars", 1};
const This::Operation This::gettingBattleboards_{&This::_getPlaymatsCall, "Fetching battleboards...",
                                                 "There was an error while loading battleboards", 1};
const This::Operation This::settingAvatar_{&This::_setAvatarCall, "Setting avatar",
                                           "There was an error while setting avatar", 1};
const This::Operation This::settingPlaymat_{&This::_setPlaymatCall, "Setting battleboard",
                                            "There was an error while setting playmat", 1};
const This::Operation This::loggingIn_{&This::_wwwLoginCall, "Logging in", nullptr, 1};
const This::Operation This::concedingDraft_{&This::_concedeCall, "Processing draft concede",
                                            "There was an error while conceding draft", 1};

void This::SaveDeck(const Nav2Screen& screen, int slotNumber, std::string deckName, OnlineGameType gameType,
                    const QueltServerCore::Deck& deck) {
    if (gameType == OnlineGameType::Constructed)
        Push(screen, savingConstructed_, DeckForm(slotNumber, deckName, deck));
    if (gameType == OnlineGameType::Sealed)
        Push(screen, savingSealed_,
             WebPairs{{"deckslotid", std::to_string(slotNumber)},
                      {"deckname", std::move(deckName)},
                      {"deckcards", deck.ToJson()}});
}

void This::SetAvatar(const Nav2Screen& screen, std::string name) {
    Push(screen, settingAvatar_, WebPairs{{"avatar", std::move(name)}});
}

void This::SetPlaymat(const Nav2Screen& screen, std::string name) {
    Push(screen, settingPlaymat_, WebPairs{{"playmat", std::move(name)}});
}

void This::ConcedeDraft(const Nav2Screen& screen, int draftId) {
    Push(screen, concedingDraft_, WebPairs{{"draftid", std::to_string(draftId)}});
}

void This::GetAvatars(const Nav2Screen& screen, NamesAction onReceived) {
    GetNames(screen, gettingAvatars_, "avatars", std::move(onReceived));
}

void This::GetBattleboards(const Nav2Screen& screen, NamesAction onReceived) {
    GetNames(screen, gettingBattleboards_, "playmats", std::move(onReceived));
}

void This::Login(const Nav2Screen& screen, std::string userName, std::string password,
                 WwwCallPopup::ReplyAction onSuccess) {
    Push(screen, loggingIn_, WebPairs{{"Username", std::move(userName)}, {"Password", std::move(password)}},
         std::move(onSuccess));
}

void This::GetNames(const Nav2Screen& screen, const Operation& operation, const char* member,
                    NamesAction onReceived) {
    const auto read = [member, onReceived](const Json& reply) {
        Names names;
        for (const Json& name : reply.at(member)) names.push_back(textOf(name));
        Nav2Manager::Instance()->SetupPop(1);
        try {
            onReceived(names);
        } catch (...) {
            // This screen stays, to tell what has failed.
            Nav2Manager::Instance()->SetupPop(-1);
            throw;
        }
    };
    Push(screen, operation, {}, read);
}

void This::Push(const Nav2Screen& screen, const Operation& operation, std::optional<WebPairs> form,
                WwwCallPopup::ReplyAction onSuccess) {
    screen.NavManager->PushScreen("DoNetworkScreen", [=, &operation](Nav2Screen&) {
        if (const auto network = platform::Find<DoNetworkScreen>()) network->Do(operation, form, onSuccess);
    });
}

void This::Do(const Operation& operation, const std::optional<WebPairs>& form,
              WwwCallPopup::ReplyAction onSuccess) {
    if (!onSuccess) onSuccess = [this](const Json&) { _screen->PopScreens(2); };
    const WwwCall& call = *(this->*operation.Call);
    const auto run = std::make_shared<WwwRun>(
        call.Generate(form ? std::optional(platform::EncodeForm(*form)) : std::nullopt));
    _wwwCallPopup->Show(call, run, std::move(onSuccess), operation.Title, false,
                        [this, &operation] { TellError(operation); });
}

void This::TellError(const Operation& operation) {
    if (LoginInfo::HasExpired()) return LoginStarter::SignInAbove(1);
    const auto goBack = [this, &operation] { _screen->PopScreens(operation.ScreensBackAfterError); };
    if (operation.ErrorText)
        _infoPopup->Show({.text = operation.ErrorText, .button1Text = "OK", .button1Click = goBack});
    else
        goBack();
}

} // namespace quelt
