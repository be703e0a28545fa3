#pragma once

#include "client/IQuitGuard.h"
#include "net/login/sso/SsoScreenStarter.h"

#include <functional>

namespace quelt {

class FieldVerificatorsController;
class KeyboardsController;
class LoginNet;
class LoginV3;

// The one door to an account. A screen that needs one asks for it first:
//
//     LoginStarter::WhenSignedIn([] { FriendsListStart::Open(); });
//
// The way back from there leads to the screen that asked, whether or not somebody had to sign in.
class LoginStarter : public SsoScreenStarter, public IQuitGuard {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<LoginV3> view;
    platform::Handle<LoginNet> net;
    platform::Handle<FieldVerificatorsController> loginVerificator;
    // For forms with keys of their own; may be missing.
    platform::Handle<KeyboardsController> keyboardsController;

    // Shows the login screen. `onSuccess` runs once somebody has signed in or made an account, as a rule to
    // open what asked for it; it must hold no components, for their scene is gone by then. The next screen
    // that is pushed takes the place of the login screen and of the one below it. `hasWorkBelow` is for
    // SignInAbove.
    static void Open(std::function<void()> onSuccess, bool hasWorkBelow = false);
    // For players who may be signed in already: then `onSuccess` runs at once. Otherwise the next screen that
    // is pushed lies where it would have been without a login, so `onSuccess` need not know of one. What
    // somebody has left open whose session has expired is for nobody else: who signs in instead comes to the
    // lobby.
    static void WhenSignedIn(std::function<void()> onSuccess, bool hasWorkBelow = false);
    // For a screen that cannot go on because the session has expired. After the sign-in it is opened anew,
    // and who turns away there goes past it.
    static void SignInAndReturn();
    // Takes off so many screens; the one below them stays also for who turns away. For screens with something
    // to lose.
    static void SignInAbove(int screensToPop);
    static void StartScene(std::function<void()> onSuccess);
    // For the scene opened by itself.
    void OpenInEditor() { StartScene({}); }

    // Whoever closes the window may have something to lose on the screen below.
    bool AllowsQuit(const Leaving& leaving) override;

private:
    bool hasWorkBelow_ = false;
};

} // namespace quelt
