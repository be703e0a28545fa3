#pragma once

#include "client/OnlineGameType.h"
#include "net/www/WwwCallPopup.h"
#include "platform/core/WebForm.h"

#include <vector>

namespace QueltServerCore {
class Deck;
}

namespace quelt {

class InfoPopupV2;
class Nav2Screen;
class WwwCall;
class WwwCallPopupV2;

// A screen that does one thing on the server while the player waits, and then leads back or on. The screen
// that asks gives itself as the first argument. Failures are told here; nothing is tried again.
class DoNetworkScreen : public platform::Component {
public:
    using Names = std::vector<std::string>;
    using NamesAction = std::function<void(const Names&)>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<Nav2Screen> _screen;
    platform::Handle<WwwCallPopupV2> _wwwCallPopup;
    platform::Handle<InfoPopupV2> _infoPopup;
    platform::Handle<WwwCall> _saveConstructedDeckCall;
    platform::Handle<WwwCall> _saveSealedDeckCall;
    platform::Handle<WwwCall> _getAvatarsCall;
    platform::Handle<WwwCall> _getPlaymatsCall;
    platform::Handle<WwwCall> _setAvatarCall;
    platform::Handle<WwwCall> _setPlaymatCall;
    platform::Handle<WwwCall> _wwwLoginCall;
    platform::Handle<WwwCall> _concedeCall;

    // Changes lead back to the screen below the one that asked.
    static void SaveDeck(const Nav2Screen& screen, int slotNumber, std::string deckName,
                         OnlineGameType gameType, const QueltServerCore::Deck& deck);
    static void SetAvatar(const Nav2Screen& screen, std::string name);
    static void SetPlaymat(const Nav2Screen& screen, std::string name);
    static void ConcedeDraft(const Nav2Screen& screen, int draftId);
    // The names of what the player owns. The next screen that is pushed takes the place of this one.
    static void GetAvatars(const Nav2Screen& screen, NamesAction onReceived);
    static void GetBattleboards(const Nav2Screen& screen, NamesAction onReceived);
    // `onSuccess` gets the reply and leads on.
    static void Login(const Nav2Screen& screen, std::string userName, std::string password,
                      WwwCallPopup::ReplyAction onSuccess);

private:
    struct Operation {
        platform::Handle<WwwCall> DoNetworkScreen::*Call;
        const char* Title;
        // What has failed; without one the popup's own message is enough.
        const char* ErrorText;
        int ScreensBackAfterError;
    };
    static const Operation savingConstructed_, savingSealed_, gettingAvatars_, gettingBattleboards_,
        settingAvatar_, settingPlaymat_, loggingIn_, concedingDraft_;

    // Opens the screen; a form makes the call a post. Without `onSuccess` it goes back two screens.
    static void Push(const Nav2Screen& screen, const Operation& operation,
                     std::optional<platform::WebPairs> form, WwwCallPopup::ReplyAction onSuccess = {});
    static void GetNames(const Nav2Screen& screen, const Operation& operation, const char* member,
                         NamesAction onReceived);
    void Do(const Operation& operation, const std::optional<platform::WebPairs>& form,
            WwwCallPopup::ReplyAction onSuccess);
    void TellError(const Operation& operation);
};

} // namespace quelt
