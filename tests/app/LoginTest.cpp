// Accounts as a player meets them: the real screens, against the small game server for tests.
#include "client/LoginInfo.h"
#include "foundation/Settings.h"
#include "gamecontrol/GameStarter.h"
#include "GameFixture.h"
#include "net/login/NetworkPopup.h"
#include "net/login/sso/SsoRegistration.h"
#include "platform/core/PlatformServices.h"
#include "platform/ui/Button.h"
#include "platform/ui/InputField.h"
#include "platform/ui/Label.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/TextMesh.h"
#include "platform/ui/Toggle.h"
#include "quelt-standin/StandIn.h"
#include "support/TemporaryFolder.h"

#include <cstdlib>
#include <nlohmann/json.hpp>

using namespace platform;
using namespace quelt;
using standin::Failure;
using testing::HasSubstr;
using testing::IsEmpty;
using Json = nlohmann::json;

namespace {

class LoginTest : public GameFixture {
protected:
    LoginTest() {
        setenv("QUELT_GAME_SERVER", Server.Url().c_str(), 1);
        IsWatched = false;
    }
    ~LoginTest() override {
        unsetenv("QUELT_GAME_SERVER");
        PlatformServices::Replace(std::unique_ptr<AccountService>());
        zub::Settings::Close();
    }

    // Also until boxes have opened.
    template <class Condition>
    bool Until(Condition condition, double seconds = 10) {
        const bool hasHappened = GameFixture::Until(condition, seconds);
        Frames(20, 0.02);
        return hasHappened;
    }
    static std::string Top() { return Nav2Manager::Instance()->TopItem().Name; }
    static std::string Stack() {
        std::string names;
        for (const auto& item : Nav2Manager::Instance()->Stack()) names += item.Name + " ";
        return names;
    }
    std::string TextOf(std::string_view name) { return Get<TextMesh>(name).PlainText(); }

    void Fill(std::string_view field, const std::string& text) {
        Click(field);
        Get<InputField>(field).SetText("");
        Type(text);
    }
    void OpenLogin() {
        Click("Online");
        Wait("LoginTest3");
    }
    void EnterAccount(const std::string& name, const std::string& password) {
        Fill("User", name);
        Fill("Password", password);
    }
    // What the box says, which is closed then.
    std::string Told(const char* box) {
        if (!Until([&] { return IsShown(box); })) return "nothing";
        const std::string words = TextOf(std::string(box) + "/Box/Text/Words");
        PressKey(Key::Return);
        Frames(5, 0.05);
        EXPECT_FALSE(IsShown(box));
        return words;
    }
    // Past the licence.
    void OpenNewAccount() {
        Click("Register");
        Wait("EULAScreen");
        Click("Agree");
        Click("Continue");
        Wait("CreateAccount");
    }
    void FillNewAccount(const std::string& name, const std::string& password, const std::string& again,
                        const std::string& email) {
        EnterAccount(name, password);
        Fill("Again", again);
        Fill("Email", email);
    }

    static LoginInfo& Session() { return *LoginInfo::Instance(); }

    StandIn Server;
};

TEST_F(LoginTest, WhoSignsInGetsWhereHeWantedWithHisOwnLooks) {
    OpenLogin();
    EnterAccount("Bob", "harbour");
    PressKey(Key::Return);
    ASSERT_TRUE(Until([] { return Session().IsLoggedIn(); }));
    Wait("PlayOnline2");
    EXPECT_EQ(Stack(), "Start LobbyScreen PlayOnline2 ");
    const LocalGame::Person player = GameStarter::LocalPlayer();
    EXPECT_EQ(player.Name + player.Avatar + player.Playmat, "BobKnightgood1");

    const auto requests = Server.Requests("RemoteLogin");
    ASSERT_EQ(requests.size(), 1u);
    EXPECT_EQ(requests[0].Body, "username=Bob&password=harbour");
    EXPECT_EQ(requests[0].Header("coreversion"), "69");
    EXPECT_EQ(requests[0].Headers.count("auth"), 0u);

    // Nobody is asked twice.
    PressKey(Key::Escape);
    Wait("LobbyScreen");
    Click("Online");
    Wait("PlayOnline2");
    EXPECT_THAT(Errors, IsEmpty());
}

TEST_F(LoginTest, WhatWentWrongIsTold) {
    struct Case {
        Failure Fault;
        const char* Message;
    };
    const Case cases[] = {
        {{.Address = "nowhere"}, "The username or password is wrong."},
        {{.What = Failure::Silent}, "Request timeout. Please check your connection and try again."},
        {{.What = Failure::Dropped}, "Server returned nothing. Please check your connection and try again."},
        {{.What = Failure::Rubbish}, "Unable to parse result. Please try again later."},
        {{.What = Failure::Refused, .Sentence = "We are back at <b>noon</b>."},
         "We are back at <b>noon</b>."},
        {{.What = Failure::Refused, .Status = 502, .Sentence = "<html>Bad gateway</html>"},
         "The server has a problem. Please try again later (502)."},
    };
    OpenLogin();
    EnterAccount("Ann", "wrong1");
    Find("Login").InChildren<NetworkPopup>(Search::All)->Timeout = 1;
    for (const Case& one : cases) {
        Server.ClearFailures();
        Server.AddFailure(one.Fault);
        Click("SignIn");
        EXPECT_THAT(Told("Told"), HasSubstr(one.Message));
        EXPECT_THAT(TextOf("Error"), HasSubstr(one.Message));
        EXPECT_FALSE(Session().IsLoggedIn());
    }
    EXPECT_EQ(Get<InputField>("User").Text() + Get<InputField>("Password").Text(), "Annwrong1");

    unsetenv("QUELT_GAME_SERVER");
    Click("SignIn");
    EXPECT_THAT(Told("Told"), HasSubstr("No game server is set up"));
    setenv("QUELT_GAME_SERVER", "http://127.0.0.1:1", 1);
    Click("SignIn");
    EXPECT_THAT(Told("Told"), HasSubstr("Please check your connection and try again."));

    // Typing takes the old complaint away.
    Fill("Password", "lamplight");
    EXPECT_EQ(TextOf("Error"), "");
}

TEST_F(LoginTest, WhatIsCalledOffStaysSo) {
    Server.AddFailure({.What = Failure::Late, .Seconds = 0.4});
    OpenLogin();
    EnterAccount("Ann", "lamplight");
    for (const bool byKey : {false, true}) {
        Click("SignIn");
        Frames(20, 0.02);
        ASSERT_TRUE(IsShown("Wait"));
        byKey ? PressKey(Key::Escape) : Click("Wait/Box/Buttons/Cancel");
        EXPECT_FALSE(IsShown("Wait"));
        EXPECT_FALSE(GameFixture::Until([] { return Session().IsLoggedIn(); }, 0.7));
        EXPECT_FALSE(IsShown("Told"));
        EXPECT_EQ(Get<InputField>("User").Text() + Get<InputField>("Password").Text(), "Annlamplight");
        EXPECT_EQ(TextOf("Error"), "");
        EXPECT_EQ(Top(), "LoginTest3");
    }
    EXPECT_THAT(Errors, IsEmpty());
}

TEST_F(LoginTest, ANewAccountIsSignedIn) {
    OpenLogin();
    Click("Register");
    Wait("EULAScreen");
    EXPECT_FALSE(Get<Button>("Continue").IsInteractable());
    Click("Agree");
    EXPECT_TRUE(Get<Button>("Continue").IsInteractable());
    Click("Agree");
    EXPECT_FALSE(Get<Button>("Continue").IsInteractable());
    Click("Agree");
    Click("Continue");
    Wait("CreateAccount");
    EXPECT_EQ(Stack(), "Start LobbyScreen LoginTest3 CreateAccount ");

    // News without an address: the player is asked about that.
    FillNewAccount("Nela", "owlwatch", "owlwatch", "");
    Click("News");
    Click("Register");
    Frames(20, 0.02);
    ASSERT_TRUE(IsShown("Message"));
    Click("Message/Box/Buttons/Button2");
    EXPECT_FALSE(IsShown("Message"));
    EXPECT_THAT(Server.Requests("Register"), IsEmpty());

    // Who gives an address has not asked for news yet.
    Click("News");
    Fill("Email", "nela@example.com");
    PressKey(Key::Return);
    ASSERT_TRUE(Until([] { return Session().IsLoggedIn(); }));
    Wait("PlayOnline2");
    EXPECT_EQ(Session().Username(), "Nela");
    const auto requests = Server.Requests("Register");
    ASSERT_EQ(requests.size(), 1u);
    EXPECT_EQ(Json::parse(requests[0].Body),
              Json::parse(R"({"register": {"username": "Nela", "password": "owlwatch",
                              "email": "nela@example.com", "optin": false}, "sso": null})"));
    EXPECT_THAT(Errors, IsEmpty());
}

TEST_F(LoginTest, ATakenNameCostsNothingElse) {
    OpenLogin();
    OpenNewAccount();
    FillNewAccount("Ann", "lamplight", "lamplight", "");
    Click("News");
    Click("Register");
    Frames(20, 0.02);
    Click("Message/Box/Buttons/Button1");
    EXPECT_THAT(Told("Message"), HasSubstr("already taken"));
    EXPECT_FALSE(Session().IsLoggedIn());
    EXPECT_EQ(Json::parse(Server.Requests("Register").at(0).Body)["register"],
              Json::parse(R"({"username": "Ann", "password": "lamplight", "optin": true})"));
    Fill("User", "Anna");
    Fill("Email", "ann@example.com");

    // The account is made, but the answer gets lost.
    Server.AddFailure({.Address = "Register", .What = Failure::Dropped, .Times = 1});
    PressKey(Key::Return);
    EXPECT_THAT(Told("Message"), HasSubstr("Your account may have been created anyway."));
    Wait("LoginTest3");
}

// Password managers do all of it in one frame; the password once stood readable behind the name.
TEST_F(LoginTest, ProgramsMayTypeForThePlayer) {
    OpenLogin();
    const auto key = [this](InputEvent::Kind what) {
        InputEvent event;
        event.What = what;
        event.Key = Key::Tab;
        Prepare(event);
    };
    const auto text = [this](const char* letters) {
        InputEvent event;
        event.What = InputEvent::Kind::TextTyped;
        event.Text = letters;
        Prepare(event);
    };
    text("Ann");
    key(InputEvent::Kind::KeyPressed);
    key(InputEvent::Kind::KeyReleased);
    text("lamplight");
    Frame();
    EXPECT_EQ(Get<InputField>("User").Text(), "Ann");
    EXPECT_EQ(Get<InputField>("Password").Text(), "lamplight");
}

TEST_F(LoginTest, ANewPlayerNeedsNoMouse) {
    const auto goTo = [this](const std::string& name) {
        const auto isThere = [&] {
            const Handle<Object> selected = Ui.Focus().Selected();
            return selected && selected->Name() == name;
        };
        for (int i = 0; i < 12 && !isThere(); ++i) PressKey(Key::Tab);
        ASSERT_TRUE(isThere()) << name;
    };
    goTo("Online");
    PressKey(Key::Return);
    Wait("LoginTest3");
    goTo("Register");
    KeepPicture("focused");
    PressKey(Key::Return);
    Wait("EULAScreen");
    ScrollView& licence = Get<ScrollView>("Paper");
    ASSERT_EQ(licence.VerticalPosition(), 1);
    for (int page = 0; page < 40 && licence.VerticalPosition() > 0; ++page) {
        PressKey(page ? Key::PageDown : Key::Down);
        Frames(10, 0.05);
    }
    EXPECT_EQ(licence.VerticalPosition(), 0);
    goTo("Agree");
    Frames(10, 0.05);
    KeepPicture("licence");
    PressKey(Key::Return);
    goTo("Continue");
    PressKey(Key::Return);
    Wait("CreateAccount");
    for (const char* entry : {"Nela", "owlwatch", "owlwatch", "nela@example.com"}) {
        Type(entry);
        PressKey(Key::Tab);
    }
    Frames(10, 0.05);
    KeepPicture("switch");
    goTo("Email");
    PressKey(Key::Return);
    ASSERT_TRUE(Until([] { return Session().IsLoggedIn(); }));
    Wait("PlayOnline2");
}

TEST_F(LoginTest, AWrongPasswordIsTypedAnewAtOnce) {
    OpenLogin();
    EnterAccount("Ann", "lamplicht");
    Click("SignIn");
    EXPECT_THAT(Told("Told"), HasSubstr("is wrong"));
    Type("lamplight");
    PressKey(Key::Return);
    EXPECT_TRUE(Until([] { return Session().IsLoggedIn(); }));
}

TEST_F(LoginTest, WrongEntriesAreMarkedAndNeverSent) {
    constexpr const char* shortName = "Username must be at least 3 characters in length";
    constexpr const char* oddName =
        "Username must start with a letter and consists of letters and digits only";
    constexpr const char* shortPassword = "Password must be at least 6 characters or digits in length";
    constexpr const char* noEmail = "Warning: you have not entered an email address.";
    struct Case {
        const char *Name, *Password, *Again, *Email;
        const char* Message;
    };
    const Case cases[] = {
        {"Al", "123", "", "?", shortName}, // the most important complaint alone
        {"1st", "123456", "123456", "", oddName},
        {"Al Bo", "123456", "123456", "", oddName},
        {"Al_Bo", "123456", "123456", "", oddName},
        {"Ålöß7", "12345", "12345", "", shortPassword},
        {"Nela", "123456", "12345", "", "Passwords are not matching"},
        {"Nela", "owl", "owl", "", shortPassword},
        {"Nela", "owlwatch", "OWLWATCH", "", "Passwords are not matching"},
        {"Nela", "owlwatch", "owlwatch", "NELA@EXAMPLE.COM", "Incorrect email"},
        {"Nela", "owlwatch", "owlwatch", "m4@example.com", "Incorrect email"},
        {"Nela", "owlwatch", "owlwatch", "ab@cd", "Incorrect email"},
        {"Nela", "owlwatch", "owlwatch", "ab@cde", ""},
        {"Nela", "owlwatch", "owlwatch", "", noEmail}, // may be sent all the same
    };
    OpenLogin();
    OpenNewAccount();
    FillNewAccount("Al", "", "", "?");
    EXPECT_EQ(TextOf("Error"), "") << "quiet until the form is first sent";
    Click("Register");
    for (const Case& one : cases) {
        FillNewAccount(one.Name, one.Password, one.Again, one.Email);
        EXPECT_THAT(TextOf("Error"), testing::StartsWith(one.Message)) << one.Name << one.Email;
        const bool mayBeSent = one.Message == noEmail || !*one.Message;
        if (!mayBeSent) Click("Register");
    }
    KeepPicture("no-address");
    EXPECT_FALSE(Get<TextMesh>("Error").IsTruncated()) << "the longest one";
    // A change of the first password counts for the second one.
    Fill("Password", "owlwatch2");
    EXPECT_EQ(TextOf("Error"), "Passwords are not matching");
    EXPECT_THAT(Server.Requests(), IsEmpty());
}

// The account that the game's platform knows the player by.
struct PlatformAccount : AccountService {
    Ticket Answer{"OK", "proof"};
    std::function<void(const Ticket&)> Asked;

    bool IsRunning() const override { return true; }
    std::string DisplayName() const override { return "Steam"; }
    void RequestTicket(std::function<void(const Ticket&)> then) override { Asked = std::move(then); }
    void Pump() override {
        if (const auto asked = std::exchange(Asked, {})) asked(Answer);
    }
};

TEST_F(LoginTest, APlatformsAccountOpensTheOneThatItIsLinkedTo) {
    auto made = std::make_unique<PlatformAccount>();
    PlatformAccount& account = *made;
    PlatformServices::Replace(std::unique_ptr<AccountService>(std::move(made)));
    OpenLogin();
    EXPECT_EQ(Get<Button>("Sso").Text(), "Login with Steam");
    account.Answer.Result = "Expired";
    Click("Sso");
    EXPECT_EQ(Told("Told"), "Expired");
    account.Answer.Result = "OK";

    // Nobody's yet. First the player turns away again.
    Click("Sso");
    ASSERT_TRUE(Until([&] { return IsShown("Told"); }));
    Click("Told/Box/Buttons/Button2");
    Frames(20, 0.02);
    ASSERT_TRUE(IsShown("Link"));
    PressKey(Key::Escape);
    EXPECT_FALSE(IsShown("Link"));
    Click("User");
    PressKey(Key::Return);
    EXPECT_THAT(TextOf("Error"), HasSubstr("Username"));

    Click("Sso");
    ASSERT_TRUE(Until([&] { return IsShown("Told"); }));
    Click("Told/Box/Buttons/Button2");
    Frames(20, 0.02);
    PressKey(Key::Return);
    EXPECT_THAT(TextOf("LinkError"), HasSubstr("Username"));
    Fill("LinkUser", "Cora");
    Fill("LinkPassword", "moorwood");
    PressKey(Key::Return);
    EXPECT_EQ(Told("Told"), "Fail in linkingThe username or password is wrong.");

    Click("Sso");
    ASSERT_TRUE(Until([&] { return IsShown("Told"); }));
    Click("Told/Box/Buttons/Button2");
    Frames(20, 0.02);
    EXPECT_EQ(Get<InputField>("LinkPassword").Text(), "");
    Fill("LinkUser", "Cora");
    Fill("LinkPassword", "mosswood");
    PressKey(Key::Return);
    ASSERT_TRUE(Until([] { return Session().IsLoggedIn(); }));
    Wait("PlayOnline2");
    EXPECT_EQ(Json::parse(Server.Requests("Link").at(1).Body), Json::parse(R"({
        "login": {"username": "Cora", "password": "mosswood"},
        "sso": {"platform": "steam", "props": {"authTicket": "cHJvb2Y="}}})"));

    // From now on it is enough.
    Session().RecordLogout();
    PressKey(Key::Escape);
    Wait("LobbyScreen");
    OpenLogin();
    Click("Sso");
    ASSERT_TRUE(Until([] { return Session().IsLoggedIn(); }));
    EXPECT_EQ(Session().Username(), "Cora");
}

TEST_F(LoginTest, GameCenterProvesWhoSomebodyIs) {
    IosSsoPlatform& gameCenter = *Object::Make("GameCenter")->Add<IosSsoPlatform>();
    const auto ask = [&gameCenter] {
        std::string answer;
        gameCenter.AuthorizeSocialSso(
            [&answer](const SsoRequestData& proof) { answer = proof.ToJson().dump(); },
            [&answer](const zub::Error& failure) { answer = failure.Message(); });
        PlatformServices::Accounts().Pump();
        return answer;
    };
    EXPECT_EQ(ask(), "Error! Social is inactive");

    auto made = std::make_unique<PlatformAccount>();
    PlatformAccount& account = *made;
    PlatformServices::Replace(std::unique_ptr<AccountService>(std::move(made)));
    for (const AccountService::Ticket& useless : {AccountService::Ticket{"Refused", "{}"}, {"OK", "proof"}}) {
        account.Answer = useless;
        EXPECT_EQ(ask(), "Didn't authorize!");
    }
    account.Answer.Bytes = R"({"publicUrl": "key", "signature": "sign", "salt": "salt", "playerId": "Ann",
                               "alias": "A", "timestamp": 7})";
    EXPECT_EQ(Json::parse(ask()), Json::parse(R"({"platform": "gamecenter", "props": {
        "publicUrl": "key", "signature": "sign", "salt": "salt", "playerId": "Ann", "timestamp": 7}})"));
}

TEST_F(LoginTest, AnAccountWithoutPasswordNeedsAPlatform) {
    for (const bool hasPlatform : {false, true}) {
        if (hasPlatform)
            PlatformServices::Replace(std::unique_ptr<AccountService>(std::make_unique<PlatformAccount>()));
        SsoRegistrationStarter::Open("SsoRegistration", {});
        Wait("SsoRegistration");
        Click("Register");
        ASSERT_TRUE(Until([&] { return !Get<Label>("Error").Text().empty(); }));
        EXPECT_EQ(Get<Label>("Error").Text(),
                  hasPlatform ? "The game server cannot create such accounts yet" : "This is fake platform");
    }
}

TEST_F(LoginTest, HasteDoesNoHarm) {
    const Vector2 online = MiddleOf(Find("Online"));
    Click(online);
    Click(online);
    Wait("LoginTest3");
    EXPECT_EQ(Stack(), "Start LobbyScreen LoginTest3 ");
    EnterAccount("Ann", "lamplight");
    const Vector2 signIn = MiddleOf(Find("SignIn"));
    HoldKey(Key::Return);
    Click(signIn);
    Click(signIn);
    ReleaseKey(Key::Return);
    PressKey(Key::Return);
    Window.SetSize(900, 700);
    ASSERT_TRUE(Until([] { return Session().IsLoggedIn(); }));
    Wait("PlayOnline2");
    Window.SetSize(1280, 720);
    EXPECT_EQ(Server.Requests("RemoteLogin").size(), 1u);
    EXPECT_EQ(Stack(), "Start LobbyScreen PlayOnline2 ");

    // The way through the licence, all clicks doubled.
    Session().RecordLogout();
    PressKey(Key::Escape);
    Wait("LobbyScreen");
    OpenLogin();
    for (const char* button : {"Register", "Continue"}) {
        if (button[0] == 'C') Click("Agree");
        const Vector2 place = MiddleOf(Find(button));
        Click(place);
        Click(place);
        Wait(button[0] == 'C' ? "CreateAccount" : "EULAScreen");
    }
    EXPECT_EQ(Stack(), "Start LobbyScreen LoginTest3 CreateAccount ");
    PressKey(Key::Escape);
    Wait("LoginTest3");
    PressKey(Key::Escape);
    Wait("LobbyScreen");
    EXPECT_EQ(Stack(), "Start LobbyScreen ");
    EXPECT_THAT(Errors, IsEmpty());
}

// The program from its start to its end.
struct Program : GameFixture {
    void TestBody() override {}
};

TEST(LoginMemoryTest, ARestartSignsNobodyOut) {
    const TemporaryFolder data;
    for (const bool isFirst : {true, false}) {
        zub::Settings::Open(data.Path());
        const Program program;
        LoginInfo& session = *LoginInfo::Instance();
        if (isFirst) {
            session.RecordLogin("Nela", "token", "7");
            session.SetProfile({});
        }
        EXPECT_TRUE(session.IsLoggedIn());
        EXPECT_EQ(GameStarter::LocalPlayer().Name, "Nela");
        if (!isFirst) session.RecordLogout();
        EXPECT_EQ(session.IsLoggedIn(), isFirst);
        zub::Settings::Close();
    }
}

} // namespace
