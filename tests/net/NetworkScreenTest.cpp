/*
 * Runs the client's network screens against prepared server replies and checks which request goes
 * out, what the player is told and which screen is on top afterwards. A test sets a reply with
 * Answer, starts a call from the top screen, runs frames until the expected screen or message box
 * appears, and then inspects the last request. The stack starts as Home, Decks, Builder, and the
 * expected places and sizes are counted from there. The last test swaps the prepared replies for a
 * StandIn server that handles the calls itself.
 */
#include "CallFixture.h"
#include "cards/Deck.h"
#include "client/LoginInfo.h"
#include "net/login/LoginTools.h"
#include "net/www/DoNetwork.h"
#include "net/www/DoNetworkScreen.h"
#include "net/www/DoNetworkScreen2.h"
#include "net/www/SessionExpiry.h"
#include "net/www/ZubNetworkRequest.h"
#include "quelt-standin/StandIn.h"
#include "shell/popups/InfoPopupV2.h"
#include "support/DeepList.h"

#include <nlohmann/json.hpp>

using namespace quelt;
using QueltServerCore::Deck;

namespace {

class NetworkScreen : public CallFixture {
protected:
    NetworkScreen() { OpenScreens({"Home", "Decks", "Builder"}); }

    // Reads the message box that is open, and clicks its button.
    std::string ReadMessage() {
        // The box appears some frames after the reply, so its coming has to be awaited before it
        // can be read.
        const auto isOpen = [] { return static_cast<bool>(platform::Find<InfoPopupV2>()); };
        EXPECT_TRUE(RunUntil(isOpen));
        Frames(4);
        const auto box = platform::Find<InfoPopupV2>();
        // Header and text are joined by a bar, so a result that starts with "|" had no header.
        // Both are read before the click that answers the box.
        const std::string text = box->_headerText->Text() + "|" + box->_text->PlainText();
        Click(MiddleOf(box->_button1->Owner()));
        return text;
    }
    bool RunUntilOnTop(const char* name) {
        return RunUntil([&] { return IsOnTop(name); });
    }
    std::string LastForm() { return Asked().back().Body; }
};

} // namespace

TEST_F(NetworkScreen, SendsOneRequestForAnother) {
    // Status 0 does not count as a failure to be told: the screen stays and asks again, and the
    // later 200 is what reaches the callback.
    Answer("/Game", {0});
    DoNetwork::PushSubmitOnce(ZubNetworkRequest::Get(Server.Url() + "/Game"), "Loading game",
                              [this](const std::string& reply) {
                                  Noted.push_back(reply);
                                  // The network screen lies on Builder, so taking two screens away
                                  // uncovers Decks.
                                  Nav2Manager::Instance()->PopScreens(2);
                              });
    ASSERT_TRUE(RunUntilOnTop("DoNetworkScreen2"));
    Frames(10);
    const auto screen = platform::Find<DoNetworkScreen2>();
    EXPECT_EQ(screen->text->Text(), "Loading game");
    EXPECT_FALSE(screen->message->IsRunning());
    Answer("/Game", {200, "moves"});
    EXPECT_TRUE(RunUntilOnTop("Decks"));
    EXPECT_EQ(Notes(), "moves");
}

TEST_F(NetworkScreen, TellsAFailureAndLeadsBack) {
    Answer("/Full", {409, "The tournament is full."});
    Answer("/Odd", {200, "odd"});
    // The two paths fail differently: /Full is refused by the server, whose body becomes the
    // message, while /Odd succeeds and the callback throws, so the exception's words are shown.
    for (const auto& [path, words] :
         {std::pair("/Full", "The tournament is full."), {"/Odd", "No such game."}}) {
        DoNetwork::PushSubmitOnce(ZubNetworkRequest::Get(Server.Url() + path), "Registering",
                                  [](const std::string&) { throw zub::Error("No such game."); });
        ASSERT_TRUE(RunUntilOnTop("DoNetworkScreen2"));
        EXPECT_EQ(ReadMessage(), std::string("|") + words);
        EXPECT_TRUE(RunUntilOnTop("Builder"));
    }
}

TEST_F(NetworkScreen, SavesDecksInTheFormOfTheirKind) {
    const Deck deck({{"hollow_stag", "foil", 2}, {"tide_owl", "regular", 1}});
    struct Case {
        OnlineGameType Type;
        Deck Cards;
        const char* Path;
        std::string Form;
    };
    // A constructed deck repeats three fields for each kind of card, an empty one sends isEmpty
    // instead, and a sealed one goes to another path as a single JSON field.
    for (const Case& expected : {Case{OnlineGameType::Constructed, deck, "/Deck/Save2",
                                      "deckQty=2&deckCards=hollow_stag&deckVariants=foil&deckQty=1&deckCards="
                                      "tide_owl&deckVariants=regular"},
                                 Case{OnlineGameType::Constructed, {}, "/Deck/Save2", "isEmpty=true"},
                                 Case{OnlineGameType::Sealed, deck, "/Deck/SaveSealed",
                                      platform::EncodeForm({{"deckcards", deck.ToJson()}})}}) {
        Answer(expected.Path, {200, R"({"result": "ok"})"});
        DoNetworkScreen::SaveDeck(Top(), 3, "Nine Bells", expected.Type, expected.Cards);
        ASSERT_TRUE(RunUntilOnTop("DoNetworkScreen"));
        // A saved deck closes Builder along with the network screen, which is why Builder is
        // pushed again for the next case.
        ASSERT_TRUE(RunUntilOnTop("Decks"));
        EXPECT_EQ(LastForm(), "deckslotid=3&deckname=Nine%20Bells&" + expected.Form);
        Nav2Manager::Instance()->PushScreen("Builder");
        ASSERT_TRUE(RunUntilOnTop("Builder"));
    }
    // For this type no network screen opens; Builder is still on top after five frames.
    DoNetworkScreen::SaveDeck(Top(), 3, "Nine Bells", OnlineGameType::Beginner, deck);
    Frames(5);
    EXPECT_TRUE(IsOnTop("Builder"));
}

TEST_F(NetworkScreen, FetchesNamesForTheNextScreen) {
    // The 7 is a number in the list and still arrives as the name "7".
    Answer("/Profiles/Avatars", {200, R"({"result": "ok", "avatars": ["Stag", 7]})"});
    DoNetworkScreen::GetAvatars(Top(), [this](const DoNetworkScreen::Names& names) {
        Noted = names;
        Nav2Manager::Instance()->PushScreen("Decks");
    });
    ASSERT_TRUE(RunUntilOnTop("Decks"));
    EXPECT_EQ(Notes(), "Stag 7");
    EXPECT_EQ(Asked().back().Method, "GET");
    // Home, Decks, Builder and the new Decks make four; a network screen left underneath would
    // make five.
    EXPECT_EQ(Nav2Manager::Instance()->Stack().size(), 4u)
        << "it has taken the place of the network's screen";
}

TEST_F(NetworkScreen, NoAnswerIsTooDeepForIt) {
    // The one text carries a deep list for both readers: under "avatars" for the screen and under
    // "Login" for ParseLoginResponse.
    const std::string answer =
        R"({"result": "ok", "avatars": [)" + DeepList() + R"(], "Login": )" + DeepList() + "}";
    EXPECT_THROW(LoginTools::ParseLoginResponse(answer), zub::FormatError);
    Answer("/Profiles/Avatars", {200, answer});
    DoNetworkScreen::GetAvatars(Top(), [](const auto&) {});
    ASSERT_TRUE(RunUntilOnTop("DoNetworkScreen"));
    EXPECT_EQ(ReadMessage(), "Error|Unable to parse result");
}

TEST_F(NetworkScreen, NamesThatNobodyCanUseLeadBack) {
    Answer("/Profiles/Avatars", {200, R"({"result": "ok", "avatars": []})"});
    DoNetworkScreen::GetAvatars(Top(), [](const auto&) { throw zub::Error("You own no avatars."); });
    ASSERT_TRUE(RunUntilOnTop("DoNetworkScreen"));
    // An exception from the callback leads to two boxes in a row, first its own words, then what
    // was being loaded. Both have to be clicked away before Builder is back.
    EXPECT_EQ(ReadMessage(), "Error|You own no avatars.");
    EXPECT_EQ(ReadMessage(), "|There was an error while loading avatars");
    ASSERT_TRUE(RunUntilOnTop("Builder"));
    Nav2Manager::Instance()->PushScreen("Home");
    ASSERT_TRUE(RunUntilOnTop("Home"));
    // Pushing one screen onto the first three gives four, so the failed network screen has left
    // the stack.
    EXPECT_EQ(Nav2Manager::Instance()->Stack().size(), 4u);
}

TEST_F(NetworkScreen, ATokenThatFitsIntoNoRequestIsTold) {
    // In this raw string \n is a JSON escape, so the parsed token holds a real line break, like
    // the one recorded below.
    const std::string answer = R"({"login": {"token2": "a\nb", "username": "Marla"}, "profile": {}})";
    EXPECT_THROW(LoginTools::ParseLoginResponse(answer), zub::FormatError);
    // One from before.
    const auto session = platform::Object::Make("Session")->Add<LoginInfo>();
    session->Owner().SurviveLoads();
    session->RecordLogin("Marla", "a\nb", "7");
    DoNetworkScreen::SetAvatar(Top(), "Stag");
    ASSERT_TRUE(RunUntilOnTop("DoNetworkScreen"));
    EXPECT_EQ(ReadMessage(), "Error|Please sign in again.");
    ASSERT_TRUE(RunUntilOnTop("LoginTest3"));
    // The same token is recorded once more so that DoNetworkScreen2 meets it too. That screen
    // shows the message without the "Error" header but leads to the same login screen.
    session->RecordLogin("Marla", "a\nb", "7");
    DoNetwork::PushSubmitOnce(ZubNetworkRequest::Get(Server.Url(), session->GetAuthHeaders()), "Loading", {});
    ASSERT_TRUE(RunUntilOnTop("DoNetworkScreen2"));
    EXPECT_EQ(ReadMessage(), "|Please sign in again.");
    ASSERT_TRUE(RunUntilOnTop("LoginTest3"));
    EXPECT_FALSE(session->IsLoggedIn());
}

TEST_F(NetworkScreen, OnlyTheGameServerEndsTheSessionThatItWasAskedIn) {
    platform::Object::Make("Session")->Add<LoginInfo>();
    const auto session = LoginInfo::Instance();
    const std::string calls = Server.Url() + "/Store";
    const struct {
        int Status;
        std::string Url, Token;
        bool Ends;
    } answers[] = {
        {503, calls, "new", false},
        {401, "http://tournaments.example/Store", "new", false},
        {401, calls, "old", false}, // it comes late
        {401, calls, "new", true},
    };
    for (const auto& answer : answers) {
        // Recording the login again gives each row a fresh session, so that no row inherits the
        // result of another.
        session->RecordLogin("Marla", "new", "7");
        EndForgottenSession(answer.Status, answer.Url, {{"coreversion", "69"}, {"Auth", answer.Token}});
        // The pointer difference is the index of the row, for the failure message.
        EXPECT_EQ(LoginInfo::HasExpired(), answer.Ends) << &answer - answers;
    }
    // A new token for the same name and id 7 ends the expiry and takes nothing over; the login
    // with id 8 does.
    session->RecordLogin("Marla", "newer", "7");
    EXPECT_FALSE(LoginInfo::HasExpired() || session->HasTakenOver());
    session->RecordLogin("Nela", "other", "8");
    EXPECT_TRUE(session->HasTakenOver());
    session->RecordLogout();
    EXPECT_FALSE(LoginInfo::HasExpired()) << "he has left by himself";
}

TEST_F(NetworkScreen, AFailedChangeIsToldAndLeadsBackToWhoAsked) {
    // The call itself succeeds with 200; it is the "err" in the body that makes it a failure.
    Answer("/Profiles/SetAvatar", {200, R"({"result": "err", "message": "You do not own it."})"});
    DoNetworkScreen::SetAvatar(Top(), "Stag");
    ASSERT_TRUE(RunUntilOnTop("DoNetworkScreen"));
    EXPECT_EQ(ReadMessage(), "Error|You do not own it.");
    EXPECT_EQ(LastForm(), "avatar=Stag");
    EXPECT_EQ(ReadMessage(), "|There was an error while setting avatar");
    EXPECT_TRUE(RunUntilOnTop("Builder"));

    // No reply was prepared for the login, and its failure is told in a single box, without the
    // second one that SetAvatar shows.
    DoNetworkScreen::Login(Top(), "Marla", "long password", [](const auto&) {});
    ASSERT_TRUE(RunUntilOnTop("DoNetworkScreen"));
    EXPECT_EQ(ReadMessage(), "Error|No such call");
    EXPECT_EQ(LastForm(), "Username=Marla&Password=long%20password");
    EXPECT_TRUE(RunUntilOnTop("Builder"));
}

TEST_F(NetworkScreen, TheGameServerKnowsAllItsCalls) {
    StandIn server;
    const int draft = server.StartDraft("Ann", "Bob");
    // This must come before the login, so that it and the calls after it reach the new server.
    QueltClientConfig::SetGameServerUrl(server.Url());
    const auto session = platform::Object::Make("Session")->Add<LoginInfo>();
    session->Owner().SurviveLoads();
    DoNetworkScreen::Login(Top(), "Bob", "harbour", [this](const nlohmann::ordered_json& reply) {
        LoginTools::StoreLogin(LoginTools::ParseLoginResponse(reply.dump()));
        Nav2Manager::Instance()->PopScreens(1);
    });
    // Builder was on top before the login as well, so the session has to be checked along with the
    // screen.
    ASSERT_TRUE(RunUntil([&] { return session->IsLoggedIn() && IsOnTop("Builder"); }));

    const Deck deck({{"hollow_stag", "regular", 1}});
    // The deck is captured by reference and has to live as long as this list. Each change ends
    // with Decks on top, so the loop puts Builder back before the next one.
    const std::function<void(const Nav2Screen&)> changes[] = {
        [](const Nav2Screen& from) { DoNetworkScreen::SetAvatar(from, "Owl"); },
        [](const Nav2Screen& from) { DoNetworkScreen::SetPlaymat(from, "good1"); },
        [draft](const Nav2Screen& from) { DoNetworkScreen::ConcedeDraft(from, draft); },
        [&](const Nav2Screen& from) {
            DoNetworkScreen::SaveDeck(from, 5, "Hollow Pack", OnlineGameType::Constructed, deck);
        },
        [&](const Nav2Screen& from) {
            DoNetworkScreen::SaveDeck(from, 6, "Sealed Pack", OnlineGameType::Sealed, deck);
        }};
    for (const auto& change : changes) {
        change(Top());
        ASSERT_TRUE(RunUntilOnTop("Decks")) << &change - changes;
        Nav2Manager::Instance()->PushScreen("Builder");
        ASSERT_TRUE(RunUntilOnTop("Builder"));
    }
    for (const auto get : {&DoNetworkScreen::GetAvatars, &DoNetworkScreen::GetBattleboards}) {
        get(Top(), [this](const DoNetworkScreen::Names& names) {
            EXPECT_FALSE(names.empty());
            Nav2Manager::Instance()->PushScreen("Builder");
        });
        ASSERT_TRUE(RunUntilOnTop("Builder"));
        // The callback pushes the same screen that the call started from, so its name alone does
        // not show that the network screen is gone.
        ASSERT_TRUE(RunUntil([] { return !platform::Find<DoNetworkScreen>(); }));
    }
}
