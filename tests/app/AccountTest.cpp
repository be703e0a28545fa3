// What a player is and has: profile, store, looks, friends and leaderboards, by mouse at the stand-in server.
#include "client/LoginInfo.h"
#include "client/QueltPlayerPrefs.h"
#include "GameFixture.h"
#include "online/challenge/ChallengeManager.h"
#include "platform/ui/Button.h"
#include "platform/ui/InputField.h"
#include "platform/ui/Label.h"
#include "platform/ui/TextMesh.h"
#include "platform/world/MeshRenderer.h"
#include "screens/deckbuilder/view/DeckBuilderView.h"
#include "ServerFirst.h"

using namespace platform;
using namespace quelt;
using standin::Failure;

namespace {

// Bases are built in the order in which they are written and destroyed in reverse, so the server
// is there before the game starts and until after it has gone.
class AccountTest : protected ServerFirst, public GameFixture {
protected:
    AccountTest() { IsWatched = false; }
    // LoginInfo is one shared instance that outlives the fixture. Without this, the next test in
    // the same process would begin with the last player still signed in.
    ~AccountTest() override { LoginInfo::Instance()->RecordLogout(); }

    // From the lobby, which then leads to the profile.
    void SignIn(const char* name, const char* password) {
        Click("SignIn");
        Wait("LoginTest3");
        Click("User");
        Type(name);
        Click("Password");
        Type(password);
        // Return in the password field sends the form, so no button is needed.
        PressKey(Key::Return);
        WaitFor("ProfileScreen", "LogOut");
    }
    // For a screen with something that the server has told of.
    void WaitFor(const std::string& scene, const char* object) {
        Wait(scene);
        // An ASSERT in a helper leaves only the helper, and the test itself goes on. A missing
        // object can therefore be followed by further failures; the first one tells the cause.
        ASSERT_TRUE(Until([&] { return IsShown(object); })) << object;
        Rest(20);
    }
    void GoBack(const char* scene) {
        Frames(20, 0.05);
        Click("Back");
        Wait(scene);
    }
    void Look(const std::string& name) {
        // Without the variable this returns before any frame passes. A test must not count on
        // Look() to give a screen time, or it would pass only while pictures are taken.
        if (!std::getenv("QUELT_PICTURES")) return;
        IsWatched = true;
        Rest(60);
        KeepPicture(name);
        IsWatched = false;
    }
    void OpenStore() {
        Click("Store");
        WaitFor("GoldStore", "Items");
    }
    // Boxes open before they can be used.
    void Press(const char* button) {
        Frames(20, 0.02);
        Click(button);
        // Many tests ask IsShown() right after a Press(), without waiting. These frames give the
        // click time to take effect.
        Frames(3);
    }
    void Buy(const char* offer) {
        Press(offer);
        // Some offers first open a close-up with its own "Buy"; others go straight to the
        // question. The money is spent only by "Button2" of the message.
        if (IsShown("Closer")) {
            Look(offer);
            Press("Closer/Box/Buttons/Buy");
        }
        Press("Message/Box/Buttons/Button2");
    }
    std::string Text(const char* label) { return Get<Label>(label).Text(); }
    // Counts the requests that reached the server, whether or not they were granted, so a double
    // click that slips through is seen even if the server turns the second one down.
    std::size_t Purchases() const { return Server.Requests("/Store/Buy").size(); }
};

TEST_F(AccountTest, WhatIsBoughtIsThereEverywhere) {
    Look("lobby-signed-out");
    SignIn("Ann", "lamplight");
    EXPECT_EQ(Text("Title"), "Profile: Ann");
    Look("profile");
    OpenStore();
    Look("store");
    EXPECT_EQ(Text("Gold/Text"), "1,250");

    Press("Foil2"); // of which Ann has as many as one can have
    EXPECT_TRUE(IsShown("Hint"));
    Look("store-hint");
    Press("Foil3"); // which is too dear
    Look("store-too-dear");
    Press("Offered/Box/Buttons/Go");
    EXPECT_TRUE(IsShown("GoldOffers"));
    Look("store-gold");
    Buy("Gold1/Buy");
    // The sum changes only once the server has answered, so it is waited for: 1,250 and the 1,000
    // bought make 2,250.
    ASSERT_TRUE(Until([&] { return Text("Gold/Text") == "2,250"; }));
    EXPECT_TRUE(IsShown("GoldOffers"));
    Press("ItemsTab");
    int left = 2250;
    for (const auto& [offer, price] :
         {std::pair("Foil1", 400), {"Avatar", 300}, {"Battleboard", 500}, {"DeckSlots", 800}}) {
        Buy(offer);
        left -= price;
        // The sums shown are 1,850, 1,550, 1,050 and 250. Cutting off the first digit keeps the
        // zero of "1,050", but the leading "1," holds only from 1000 to 1999. The first price
        // already brings 2250 into that range; other prices may need another way of writing it.
        const std::string gold = left < 1000 ? std::to_string(left) : "1," + std::to_string(left).substr(1);
        ASSERT_TRUE(Until([&] { return Text("Gold/Text") == gold && IsShown("Items"); })) << offer;
    }
    // One purchase of gold and four of items. The hint and the offer that was too dear sent
    // nothing.
    EXPECT_EQ(Purchases(), 5u);
    GoBack("ProfileScreen");

    for (const auto& [change, look] : {std::pair("Portrait", "Druid"), {"ChangeBattleboard", "wild2"}}) {
        // The end of each round waits only for the scene. What the server tells of has to be
        // there, too, before the next button is clicked.
        WaitFor("ProfileScreen", "LogOut");
        Click(change);
        WaitFor("CosmeticsSelectionScreen", look);
        Look(change);
        Click(look);
        Wait("ProfileScreen");
    }
    WaitFor("ProfileScreen", "LogOut");
    // The choice has to be in the player's own profile, not only on the screen that was just left.
    EXPECT_EQ(LoginInfo::Instance()->Profile().UserAvatar, "Druid");
    EXPECT_EQ(LoginInfo::Instance()->Profile().UserPlaymat, "wild2");
    GoBack("LobbyScreen");
    EXPECT_EQ(Text("AccountPlate/Known/Gold"), "250");
    Look("lobby-signed-in");

    // The next one sees what is his.
    Click("AccountPlate/Known");
    WaitFor("ProfileScreen", "LogOut");
    Press("LogOut");
    Look("log-out");
    Press("Question/Box/Buttons/Button2");
    Wait("LobbyScreen");
    SignIn("Bob", "harbour");
    EXPECT_EQ(Text("Gold/Text"), "300");
    // Bob's gold and the missing tickets show that nothing of Ann's is left on the screen after
    // the change of player.
    EXPECT_FALSE(IsShown("Tickets"));
}

TEST_F(AccountTest, ABoughtFoilShinesWhereverItsCardIsSeen) {
    // Exactly the price of the foil, so the count of the coins ends at 0.
    Server.ChangeAccount("Bob", [](standin::Account& bob) { bob.Gold = 400; });
    SignIn("Bob", "harbour");
    OpenStore();
    Buy("Foil1");
    ASSERT_TRUE(Until([&] { return Server.AccountOf("Bob").Foils.contains("ice_drake"); }));
    // The coins run down to what is left.
    int steps = 0;
    std::string gold;
    ASSERT_TRUE(Until([&] {
        // The exchange stores the text now shown and returns the one before, so steps grows
        // whenever the label has changed since the last look. A label that jumped straight from
        // 400 to 0 would give two steps at most and fail the check below.
        steps += std::exchange(gold, Text("Gold/Text")) != Text("Gold/Text");
        return gold == "0";
    }));
    EXPECT_GT(steps, 10);
    GoBack("ProfileScreen");
    WaitFor("ProfileScreen", "LogOut");
    GoBack("LobbyScreen");

    Click("Gallery");
    WaitFor("CardsGalleryScreen", "amnesia");
    Press("Foils");
    // Turns to the next set until the card shows up. The limit ends the search if it is in none of
    // them, and the check after the loop reports it.
    for (int sets = 0; sets < 4 && !IsShown("ice_drake"); ++sets) Press("Set");
    EXPECT_TRUE(IsShown("ice_drake"));
    Look("foil-in-gallery");
    GoBack("LobbyScreen");

    Click("Decks");
    // The name is kept as a string because the screens are searched for it several times below.
    const std::string deck = Server.DecksOf("Bob").front().Name;
    WaitFor("ListDecksMVC", deck.c_str());
    Click(deck);
    Wait("Deckbuilder2");
    const Handle<DeckBuilderView> builder = platform::Find<DeckBuilderView>();
    // The pool is filled only when the wheel has gone; before that there may be no first child to
    // take a place from.
    ASSERT_TRUE(Until([&] { return !builder->loadingWheel->IsActive(); }));
    Rest(20);
    // In place of a plain one.
    const Vector2 pool = MiddleOf(*builder->cardPoolRoot->Child(0));
    // Both are places and not objects, taken before anything moves. The search then fills the pool
    // anew, and the card it finds is dragged from the same point back to the same line.
    const Vector2 line = MiddleOf(Find("List/Viewport/Content/Ice Drake"));
    Drag(line, pool);
    Click("Search");
    Type("Ice Drake");
    Rest(60);
    Drag(pool, line);
    Rest(60);
    Look("foil-in-deck");
    Click(MiddleOf(builder->popupSaveBtn->Owner()));

    WaitFor("ListDecksMVC", deck.c_str());
    GoBack("LobbyScreen");
    Click("Computer");
    Wait("VSAITest");
    for (const auto& [tile, name] : {std::pair("MyDeck", deck), {"AiDeck", "AI: Burn"}}) {
        Click(tile);
        WaitFor("ListDecksMVC", name.c_str());
        Click(name);
        Wait("VsAiTest");
    }
    Rest(30);
    Click("Constructed/Play");
    Wait("PlayScreen");
    ASSERT_TRUE(WaitForQuestion());
    Look("foil-on-board");
    std::vector<std::string> foils;
    for (const auto& card : Board().State().AllCards())
        if (card.Variant == "foil") foils.push_back(card.StringId());
    // Exactly one: the copy that was swapped in. A second foil in either deck would mean that the
    // look had spread to plain cards.
    EXPECT_THAT(foils, testing::ElementsAre("ice_drake"));
}

// Also one that the server knows and this game does not.
TEST_F(AccountTest, AnyBattleboardCanBePlayedOn) {
    UserProfile profile;
    // Set directly in the client, without the server, so that the board meets a name for which it
    // has no picture.
    profile.UserPlaymat = "not-painted-yet";
    LoginInfo::Instance()->SetProfile(profile);
    PlayTheComputer();
    EXPECT_TRUE(Board().table->myPlaymat->Owner().IsActive());
    EXPECT_THAT(Errors, testing::IsEmpty());
}

TEST_F(AccountTest, WhoeverRunsOutOfDeckSlotsIsLedToTheStore) {
    Server.ChangeAccount("Bob", [](standin::Account& bob) { bob.DeckSlots = 2; });
    // Signs in with a token of the server and without the login screen, which has its own way
    // through SignIn().
    LoginInfo::Instance()->RecordLogin("Bob", Server.TokenOf("Bob"), "2");
    Click("Decks");
    WaitFor("ListDecksMVC", "NewDeck");
    Press("NewDeck");
    Press("Message/Box/Buttons/Button2");
    WaitFor("GoldStore", "DeckSlots");
    // Back leads to the list of decks, where the player came from, and not to the profile, from
    // which the store is opened otherwise.
    GoBack("ListDecksMVC");
}

// However fast somebody clicks, and whatever happens meanwhile, he pays once for each "Confirm".
TEST_F(AccountTest, HasteBuysNothingTwice) {
    Server.ChangeOffersIn(30);
    SignIn("Cora", "mosswood");
    OpenStore();
    const auto twice = [this](const char* button) {
        // The place is looked up once. The second click lands there even if the button has gone by
        // then, on whatever has taken its place.
        const Vector2 place = MiddleOf(Find(button));
        Click(place);
        Click(place);
        Frames(20, 0.02);
    };
    twice("DeckSlots");
    twice("Closer/Box/Buttons/Buy");
    // Two double clicks lead as far as the question, and still nothing has been sent. Only its
    // "Button2" pays.
    EXPECT_EQ(Purchases(), 0u);
    PressKey(Key::Escape);
    Rest(10);
    EXPECT_EQ(Purchases(), 0u) << "Escape says no";

    // A late answer leaves a gap of half a second in which further clicks arrive while the
    // purchase is still under way.
    Server.AddFailure({.Address = "/Store/Buy", .What = Failure::Late, .Seconds = 0.5});
    for (std::size_t bought = 1; bought < 4; ++bought) {
        Press("DeckSlots");
        Press("Closer/Box/Buttons/Buy");
        Frames(20, 0.02);
        twice("Message/Box/Buttons/Button2");
        // The countdown ends, and the player goes on clicking.
        Frames(40, 1);
        for (const char* button : {"DeckSlots", "Foil1", "GoldTab"})
            if (IsShown(button)) Click(button);
        // Each purchase adds four slots to the first eight: 12, 16 and 20. The count of requests
        // is checked as well, since the slots alone would not show a second request that was
        // turned down.
        ASSERT_TRUE(Until([&] { return Server.AccountOf("Cora").DeckSlots == 8 + 4 * bought; }));
        ASSERT_TRUE(Until([&] { return IsShown("Items"); }));
        EXPECT_EQ(Purchases(), bought);
    }

    // Whoever leaves meanwhile has bought all the same, and sees it.
    Press("DeckSlots");
    Press("Closer/Box/Buttons/Buy");
    Press("Message/Box/Buttons/Button2");
    Click("Back");
    Wait("ProfileScreen");
    // Three purchases in the loop and this one, at 800 each: 48000 - 3200 = 44800. The server is
    // asked first and then the player's own profile, which has to learn of it although the store
    // has been left.
    ASSERT_TRUE(Until([&] { return Server.AccountOf("Cora").Gold == 48000 - 4 * 800; }));
    ASSERT_TRUE(Until([&] { return LoginInfo::Instance()->Profile().GoldCount == 48000 - 4 * 800; }));
}

TEST_F(AccountTest, FriendsAreChallengedAndRemoved) {
    LoginInfo::Instance()->RecordLogin("Ann", Server.TokenOf("Ann"), "1");
    Nav2Manager::Instance()->PushScreen("FriendsList");
    WaitFor("FriendsList", "Cora");
    Look("friends");
    // The first page has no way back, and the second, being the last, has none forward.
    EXPECT_FALSE(IsShown("Last"));
    Press("Next");
    Look("friends-2");
    EXPECT_FALSE(IsShown("Next"));
    Press("Last");
    Press("Cora/Remove");
    Press("Message/Box/Buttons/Button2");
    WaitFor("FriendsList", "Bob");
    // The server's list is asked as well, since a name could vanish from the screen alone.
    EXPECT_EQ(Server.AccountOf("Ann").Friends.size(), 9u);
    EXPECT_FALSE(IsShown("Cora"));
    Press("Bob/Challenge");
    Wait("LobbyScreen");
    EXPECT_EQ(QueltPlayerPrefs::ChallengeOppName.Value(), "Bob");

    // The last name is there again, and what is typed takes its place.
    ChallengeManager::Open();
    WaitFor("ChallengeScreen", "Name");
    auto& name = Get<platform::InputField>("Name");
    EXPECT_EQ(name.Text(), "Bob");
    Look("challenge");
    Type("Cora");
    EXPECT_EQ(name.Text(), "Cora");
}

TEST_F(AccountTest, LeaderboardsOfBothKindsHavePages) {
    LoginInfo::Instance()->RecordLogin("Ann", Server.TokenOf("Ann"), "1");
    // It is tried again until there is an answer.
    Server.AddFailure({.Address = "/Profiles/LeaderboardList", .What = Failure::Rubbish, .Times = 1});
    Nav2Manager::Instance()->PushScreen("Leaderboards");
    WaitFor("Leaderboards", "Wheel");
    Frames(60, 0.2);
    WaitFor("Leaderboards", "Hobb");
    EXPECT_EQ(Text("Hobb/Rank"), "1");
    Look("leaderboards");
    Press("Next");
    ASSERT_TRUE(Until([&] { return IsShown("Last"); }));
    // A new page has to replace the old one, not just be added to it.
    EXPECT_FALSE(IsShown("Hobb"));
    Press("Gloam Draft");
    // Another board begins at its first page again, so the way back disappears.
    ASSERT_TRUE(Until([&] { return !IsShown("Last"); }));
    Press("Switch");
    ASSERT_TRUE(Until([&] { return IsShown("Longest streak"); }));
    Rest(30);
    Look("leaderboards-arena");
    GoBack("LobbyScreen");
    // The rubbish answer was wanted, so the errors it may have left are not kept.
    Errors.clear();
}

// Each request fails in every way: the player reads why, and can go on or leave.
TEST_F(AccountTest, FailuresAreToldAndNobodyIsStuck) {
    LoginInfo::Instance()->RecordLogin("Ann", Server.TokenOf("Ann"), "1");
    // The box alone is not enough: its words have to be there, or an empty message would count as
    // told.
    const auto isTold = [this] {
        return IsShown("Message") && !Get<TextMesh>("Message/Box/Text/Words").Text().empty();
    };
    const std::pair<const char*, const char*> screens[] = {
        {"GoldStore", "/Store"}, {"ProfileScreen", "UserProfile2"}, {"FriendsList", "/Friends"}};
    // Each failure comes with a part of the sentence that the player must read. The server's own
    // words are passed on where it sends some, even with status 200; an answer that cannot be
    // parsed gets a general text.
    const std::pair<Failure, const char*> failures[] = {
        {{.What = Failure::Dropped}, "check your connection"},
        {{.What = Failure::Lost}, "check your connection"},
        {{.What = Failure::Refused, .Sentence = "Back at noon."}, "Back at noon."},
        {{.What = Failure::Refused, .Status = 200, .Sentence = R"({"result":"err","message":"Not today."})"},
         "Not today."},
        {{.What = Failure::Refused, .Status = 200, .Sentence = "{"}, "Unable to parse result"},
        {{.What = Failure::Rubbish}, "check your connection"},
    };
    for (const auto& [scene, address] : screens) {
        // Taken by value, since the address and the number of times are filled in for each screen
        // while the list stays as it is.
        for (auto [failure, words] : failures) {
            failure.Address = address;
            failure.Times = 1;
            Server.AddFailure(failure);
            Nav2Manager::Instance()->PushScreen(scene);
            Wait(scene);
            ASSERT_TRUE(Until(isTold)) << scene << ' ' << words;
            EXPECT_THAT(Get<TextMesh>("Message/Box/Text/Words").Text(), testing::HasSubstr(words)) << scene;
            Frames(20, 0.05);
            // Counted before Escape, because the lobby asks as it opens. If it were counted later,
            // its request could already be in the number, and the wait below would look for one
            // more that does not come.
            const std::size_t asked = Server.Requests("UserProfile2").size();
            PressKey(Key::Escape);
            Wait("LobbyScreen");
            // The lobby asks for the profile, too, and must not take the next failure.
            ASSERT_TRUE(Until([&] { return Server.Requests("UserProfile2").size() > asked; }));
        }
    }
    Server.AddFailure({.Address = "UserProfile2",
                       .What = Failure::Refused,
                       .Times = 1,
                       .Status = 401,
                       .Sentence = "Please sign in again."});
    Nav2Manager::Instance()->PushScreen("ProfileScreen");
    Wait("ProfileScreen");
    ASSERT_TRUE(Until(isTold));
    Look("sign-in-again");
    Press("Message/Box/Buttons/Button2");
    Wait("LobbyScreen");
    // Status 401 differs from the refusals above: confirming the message also signs the player
    // out.
    EXPECT_FALSE(LoginInfo::IsSignedIn());
    Errors.clear();
}

} // namespace
