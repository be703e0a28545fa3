/*
 * Plays through the older ways to sign in: by name and password, through the store's account, and
 * by a registration page that the server sends. A test prepares replies, fills in the form that
 * appears and checks the posted body, the session and the screen on top. What asked for the login
 * passes a callback, which runs once the session is signed in. StoreClient answers at once, so its
 * ticket needs no waiting.
 */
#include "CallFixture.h"
#include "client/LoginInfo.h"
#include "net/login/legacy/LoginV2.h"
#include "net/login/legacy/SteamCreateAccountV2.h"
#include "net/login/legacy/SteamLoginV2.h"
#include "platform/core/PlatformServices.h"
#include "platform/ui/InputField.h"
#include "shell/popups/InfoPopupV2.h"
#include "uikit/markup/MarkupComponents.h"

using namespace quelt;
using platform::AccountService;

namespace {

// The avatar is named twice, Owl in the profile and Stag in "avatar2"; the test of the first login
// expects Stag to win.
constexpr const char* granted =
    R"({"result": "ok", "login": {"id": 7, "name": "Marla", "token2": "right", "isdeveloper": false},
        "profile": {"avatar": "avatars/Owl"}, "avatar2": "Stag"})";

// A store client that answers at once.
class StoreClient : public AccountService {
public:
    bool IsRunning() const override { return true; }
    std::string DisplayName() const override { return "Marla"; }
    void RequestTicket(std::function<void(const Ticket&)> then) override { then({"OK", "ticket"}); }
    void Pump() override {}
};

class OlderLogin : public CallFixture {
protected:
    OlderLogin() {
        RegisterMarkupComponents();
        Session = platform::Object::Make("Session")->Add<LoginInfo>();
        Session->Owner().SurviveLoads();
        OpenScreens({"Home", "Friends"});
    }
    // This also removes the StoreClient that one of the tests installs, so later tests do not meet
    // it.
    ~OlderLogin() override { platform::PlatformServices::Replace(std::unique_ptr<AccountService>()); }
    // What asked for the login is opened now.
    std::function<void()> OpenFriends() {
        return [this] {
            Noted.push_back("signed in");
            Nav2Manager::Instance()->PushScreen("Friends");
        };
    }
    platform::Handle<LoginInfo> Session;
};

} // namespace

TEST_F(OlderLogin, SignsInWithNameAndPassword) {
    // This reply says "ok" but has no "login" part, so it must end in an error and leave the
    // session signed out.
    Answer("/Profiles/Login", {200, R"({"result": "ok", "profile": {}})"});
    LoginV2::Login(OpenFriends());
    for (const bool isGranted : {false, true}) {
        ASSERT_TRUE(RunUntil([] { return IsOnTop("LoginTest"); }));
        Frames(4);
        Get<platform::InputField>("User").SetText("Marla");
        Get<platform::InputField>("Password").SetText("long password");
        Click("SignIn");
        // The second round has the full reply and shows no box, so it leaves before waiting for
        // one.
        if (isGranted) break;
        ASSERT_TRUE(RunUntil([] { return static_cast<bool>(platform::Find<InfoPopupV2>()); }));
        Frames(4);
        EXPECT_EQ(platform::Find<InfoPopupV2>()->_text->PlainText(), "Unable to parse result");
        EXPECT_FALSE(Session->IsLoggedIn());
        // The box has to be closed before the form can be used again.
        PressKey(platform::Key::Return);
        Answer("/Profiles/Login", {200, granted});
    }
    ASSERT_TRUE(RunUntilNoted());
    EXPECT_EQ(Asked().back().Body, "Username=Marla&Password=long%20password");
    EXPECT_EQ(Session->UserToken(), "right");
    EXPECT_EQ(Session->Profile().UserAvatar, "Stag");
    ASSERT_TRUE(RunUntil([] { return IsOnTop("Friends"); }));
    // Home, Friends and the Friends that the callback pushed make three, so the login screen is
    // gone.
    EXPECT_EQ(Nav2Manager::Instance()->Stack().size(), 3u);

    // The session is signed in already, so the callback runs inside the call, without a single
    // frame. "signed in" is still there from the first login, hence the joined text.
    LoginV2::Login(Note("at once"));
    EXPECT_EQ(Notes(), "signed in at once");
}

TEST_F(OlderLogin, SignsInWithTheAccountOfTheStore) {
    platform::PlatformServices::Replace(std::make_unique<StoreClient>());
    // The account is known to the store but not linked, and this error leads to the form that
    // links it.
    Answer("/Profiles/SteamLogin", {200, R"({"result": "err", "message": "Not linked"})"});
    Answer("/Profiles/SteamLink", {200, granted});
    SteamLoginV2::Login(OpenFriends());
    ASSERT_TRUE(RunUntil([] { return static_cast<bool>(platform::Find<InfoPopupV2>()); }));
    EXPECT_EQ(Asked().back().Body, "authTicket=dGlja2V0");
    Frames(4);
    PressKey(platform::Key::Return);
    EXPECT_FALSE(Get<platform::Button>("Link").IsInteractable());
    Get<platform::InputField>("User").SetText("Marla");
    // Spaces alone do not count as a password, so the button stays off until "long" is entered.
    Get<platform::InputField>("Password").SetText("  ");
    EXPECT_FALSE(Get<platform::Button>("Link").IsInteractable());
    Get<platform::InputField>("Password").SetText("long");
    Click("Link");
    ASSERT_TRUE(RunUntilNoted());
    // The link sends the same ticket again, now together with the name and password.
    EXPECT_EQ(Asked().back().Body, "authTicket=dGlja2V0&Username=Marla&Password=long");
    EXPECT_TRUE(Session->IsLoggedIn());
}

TEST_F(OlderLogin, TheTicketTravelsWithThePageForm) {
    // The page's field arrives empty and is filled by the client with the ticket given to
    // CreateAccount.
    Answer(
        "/account/steamregister",
        {200, R"(<column><inputfield name="SteamAuthTicket"/><button name="OkButton" text="OK"/></column>)"});
    SteamCreateAccountV2::CreateAccount(Top(), "ticket");
    ASSERT_TRUE(RunUntil([] { return static_cast<bool>(platform::Find<platform::InputField>()); }));
    Frames(4);
    EXPECT_EQ(platform::Find<platform::InputField>()->Text(), "ticket");
    Click("OkButton");
    EXPECT_TRUE(RunUntil([] { return IsOnTop("Friends"); }));
}
