// Somebody in a hurry uses the whole game, against a game server that fails now and then. Nothing may be
// stuck or lost afterwards. QUELT_HASTE=200 plays so many rounds, QUELT_HASTE_SEED=7 begins with another one.
#include "client/LoginInfo.h"
#include "foundation/Settings.h"
#include "GameFixture.h"
#include "online/arena/ArenaRequestScreenStarter.h"
#include "online/PlayOnlineScreenStarter.h"
#include "online/quests/QuestsScreen.h"
#include "online/queue/RtQueueMan.h"
#include "online/tournaments/TournamentTableStarter.h"
#include "platform/core/WebRequest.h"
#include "platform/ui/Button.h"
#include "platform/ui/FocusScope.h"
#include "platform/ui/InputField.h"
#include "platform/ui/Label.h"
#include "screens/deckbuilder/view/DeckBuilderView.h"
#include "screens/deckbuilder/view/DeckEntry.h"
#include "ServerFirst.h"

#include <random>

using namespace platform;
using namespace quelt;
using standin::Failure;

namespace {

// Without the variable the result is otherwise; text that does not begin with a number gives 0, as
// atoi does.
int numberFrom(const char* variable, int otherwise) {
    const char* text = std::getenv(variable);
    return text ? std::atoi(text) : otherwise;
}

// ServerFirst stands first among the bases, so it is constructed before GameFixture, whose
// constructor already opens the game, and destroyed after it.
class HurryTest : protected ServerFirst, public GameFixture {
protected:
    HurryTest() {
        IsWatched = false;
        // Watching goes with the drawing of the frames and not with the steps of Play, as a screen
        // may come and go within a single step.
        Loop.Join(Stage::Drawing, [this] { WatchTheDeck(); });
    }
    ~HurryTest() override {
        // Resize may have left another size behind, and the places clicked depend on it.
        Window.SetSize(1280, 720);
        zub::Settings::Close();
    }

    // The seed fixes the choices made here and is handed to the server for its failures. Replies
    // come in real time, though, so the same seed need not meet them at the same frame.
    void Play(unsigned seed, int steps) {
        random_.seed(seed);
        // Two rounds in three record a login for Bob; the third goes on with whatever login there
        // is.
        if (Any(3)) LoginInfo::Instance()->RecordLogin("Bob", Server.TokenOf("Bob"), "2");
        Server.SeedFailures(seed);
        done_.clear();
        for (int i = 0; i < steps && !HasFailure(); ++i) {
            Do();
            // Three steps in four are followed by a single frame, so that the next one falls into
            // whatever is still moving; the fourth leaves 25 frames for things to finish.
            Rest(Any(4) ? 1 : 25);
            CheckLog();
        }
        // The way home is tried with a server that answers again, so whatever is stuck then was
        // left stuck by the round.
        Server.ClearFailures();
    }

    // Escape, and where that leads nowhere, whatever else is there to leave by.
    void GoHome() {
        // Sixty tries with thirty frames before each. Errors are still checked on the way, since
        // late replies may arrive now.
        for (int i = 0; i < 60; ++i) {
            Rest(30);
            CheckLog();
            if (IsHome()) {
                // The lobby is the top one of the two entries that belong there; a third would be
                // a screen that was never closed.
                EXPECT_EQ(Nav2Manager::Instance()->Stack().size(), 2u) << "something lies below the lobby";
                return;
            }
            Note("home from " + Top());
            // There Escape stays.
            if (i % 4 && Top() == "DraftBoard2" && ClickAnyOf({"Question/Box/Buttons/Button1"})) continue;
            // The ways out take turns by i % 4, so that none is tried for ever. On PlayScreen the
            // message's second button is tried at 0, 2 and 3, while turn 1 is left to Escape.
            if (i % 4 != 1 && Top() == "PlayScreen" && ClickAnyOf({"Message/Box/Buttons/Button2"})) continue;
            // Elsewhere turns 0 and 1 press Escape. Turns 2 and 3 click the first of these that is
            // there, in this order, so that an open box is answered before the screen beneath it
            // is left; if none is there, Escape is pressed after all.
            if (i % 4 < 2 || !ClickAnyOf({"Message/Box/Buttons/Button2", "Question/Box/Buttons/Button2",
                                          "ToLobby", "Exit", "MenuButton", "Back", "Continue"}))
                PressKey(Key::Escape);
        }
        ADD_FAILURE() << "stuck at " << Top();
    }
    std::string Story() const {
        std::string story;
        // Only the last 150 notes are told; with fewer, the subtraction would wrap below zero,
        // hence the test.
        const std::size_t first = done_.size() > 150 ? done_.size() - 150 : 0;
        for (std::size_t i = first; i < done_.size(); ++i) story += done_[i] + "; ";
        return story;
    }

    int Any(int count) { return std::uniform_int_distribution(0, count - 1)(random_); }
    // The list must not be empty. The reference points into it, and a braced list lives only to
    // the end of the full expression, so callers copy the element or use it at once.
    template <class T>
    const T& One(const std::vector<T>& all) {
        return all[std::size_t(Any(int(all.size())))];
    }
    void Note(std::string what) { done_.push_back(std::move(what)); }

    static std::string Top() { return Nav2Manager::Instance()->TopItem().Name; }
    static bool IsThere() { return bool(Nav2Manager::Instance()->TopItem().Scene); }
    // The lobby must be on top and loaded, and no active scope may hold the keys, as a box lying
    // over it would.
    bool IsHome() {
        if (Top() != "LobbyScreen" || !IsThere()) return false;
        for (const Handle<FocusScope>& scope : FindAll<FocusScope>())
            if (scope->HoldsKeys && scope->Owner().IsActive()) return false;
        return true;
    }
    // A deck that is being saved must reach the server, or be there again in the deck builder.
    void WatchTheDeck() {
        // While a scene is still loading nothing is judged, and what is known of the deck is kept.
        if (!IsThere()) return;
        const std::string top = Top();
        const Handle<DeckBuilderView> builder = platform::Find<DeckBuilderView>();
        // As long as the wheel turns, name and number on the screen may not be those of the deck
        // yet.
        if (top == "Deckbuilder2" && builder && !builder->loadingWheel->IsActive()) {
            // Written as DecksAtTheServer writes it: a deck named Wolves with 30 cards is "Wolves:
            // 30" in both.
            deck_ = builder->GetDeckName() + ": " + builder->deckTotalQtyText->Text();
            if (isSaving_) {
                // Back in the builder after an attempt to save, the deck must be the one that was
                // sent off, with the same name and number of cards.
                EXPECT_EQ(deck_, saved_) << "came back from the server";
            }
            isSaving_ = false;
        } else if (top == "DoNetworkScreen2" && !deck_.empty()) {
            // The exchange empties deck_, so this branch is taken only once per save; the next
            // frames on the same screen cannot overwrite saved_ with nothing.
            saved_ = std::exchange(deck_, {});
            isSaving_ = true;
        } else if (top == "LobbyScreen" || top == "ArenaRequest" || top == "TournamentTable") {
            // A game was found meanwhile, or the deck is for the arena, or another player's.
            isSaving_ = false;
            deck_.clear();
        } else if (top == "ListDecksMVC") {
            // Coming to the list of decks means that the save went through, so the server must
            // have the deck. After a sign-out there is no player to ask for, and the check is left
            // out.
            if (isSaving_ && LoginInfo::Instance()->IsLoggedIn()) {
                EXPECT_THAT(DecksAtTheServer(), testing::Contains(saved_));
            }
            isSaving_ = false;
            deck_.clear();
        }
    }
    std::vector<std::string> DecksAtTheServer() const {
        std::vector<std::string> all;
        for (const standin::DeckSlot& deck : Server.DecksOf(LoginInfo::Instance()->Username())) {
            int cards = 0;
            // Copies count, not entries: one card three times and another twice make 5.
            for (const standin::DeckCard& card : deck.Cards) cards += card.Count;
            all.push_back(deck.Name + ": " + std::to_string(cards));
        }
        return all;
    }

    // The server and the pictures come in real time.
    void CheckLog() {
        // The errors are taken out as they are read, so each is judged once and the expected ones
        // do not pile up.
        for (const std::string& error : std::exchange(Errors, {}))
            if (!IsExpected(error)) ADD_FAILURE() << error;
    }
    // What the log says about a server that fails, or that talks rubbish ("~~").
    static bool IsExpected(const std::string& error) {
        constexpr const char* expected[] = {"HttpStatusException", "[Login error]",
                                            "[OnQualityLevelSelected]", "Response headers has no STATUS."};
        // The marks of rubbish may stand anywhere in the line, while the texts listed above must
        // begin it.
        return error.find("~~") != error.npos || error.find("'~") != error.npos ||
               std::ranges::any_of(expected, [&](const char* start) { return error.starts_with(start); });
    }

    // Clicks the first of the names that is present and active, and tells whether there was one.
    // The order of the names is therefore an order of preference.
    bool ClickAnyOf(std::initializer_list<const char*> names) {
        for (const char* name : names) {
            const std::string path = name;
            // Only the part before the first slash is looked up in the scenes, the rest from
            // there: "Message/Box/Buttons/Button1" finds "Message" and then its child
            // "Box/Buttons/Button1". Without a slash, find gives npos and the whole name is taken.
            const Handle<Object> outer = Loop.Scenes().FindObject(path.substr(0, path.find('/')));
            if (!outer || !outer->IsActive()) continue;
            const Handle<Object> button =
                path.find('/') == path.npos ? outer : outer->Child(path.substr(path.find('/') + 1));
            if (!button || !button->IsActive()) continue;
            Note(Top() + ": " + name);
            Click(MiddleOf(*button));
            return true;
        }
        return false;
    }

    Handle<Selectable> AnyControl() {
        std::vector<Handle<Selectable>> controls;
        for (const Handle<Selectable>& control : FindAll<Selectable>())
            if (control->Owner().IsActive() && control->IsInteractable()) controls.push_back(control);
        // An empty handle when nothing can be used; One must not be given an empty list.
        return controls.empty() ? Handle<Selectable>() : One(controls);
    }
    Vector2 AnyPlace() {
        // Eleven times in twelve a control is aimed at. Otherwise, or when there is none, any
        // pixel will do, within the window's present size because Resize changes it.
        const Handle<Selectable> control = Any(12) ? AnyControl() : Handle<Selectable>();
        if (!control) return {float(Any(int(Window.Size().x))), float(Any(int(Window.Size().y)))};
        Note(Top() + "/" + control->Owner().Name());
        return MiddleOf(control->Owner());
    }

    void Do() {
        // One step in three does something sensible for the current screen; the others are left to
        // chance.
        if (Any(3) == 0) return FollowAnAim();
        // The limits below add up, so each share is the distance to the one before: 50 of 92
        // click, 12 drag, 10 press a key, 6 press Escape, 4 type, 2 resize, 4 bring news, 2 make
        // the server fail, and the last 2 sign out.
        const int what = Any(92);
        if (what < 50) return ClickOn(AnyPlace());
        if (what < 62) return DragSomething();
        if (what < 72) return PressAnything();
        if (what < 78) return PressKey(Key::Escape);
        if (what < 82) return Type(One<std::string>({"wolf", "a", "Marla", "7"}));
        if (what < 84) return Resize();
        if (what < 88) return ServerSpeaks();
        if (what < 90) return ServerFails();
        SignOut();
    }
    void ClickOn(Vector2 place) {
        Click(place);
        // The second click goes to the same pixel, even if the first has put something else there.
        if (Any(4) == 0) Click(place);
    }
    void DragSomething() {
        const Vector2 from = AnyPlace(), to = AnyPlace();
        Note("dragged");
        // Three drags in four run through undisturbed.
        if (Any(4)) return Drag(from, to);
        // Something else happens on the way.
        PointAt(from);
        PressDown();
        PointAt(to);
        // Either Escape is pressed while the button is held, or up to 29 frames pass.
        Any(2) ? PressKey(Key::Escape) : Rest(Any(30));
        PointAt(AnyPlace());
        // Whatever came in between, the button is up again before the next step.
        LetGo();
    }
    void PressAnything() {
        constexpr Key keys[] = {Key::Tab,  Key::Return, Key::Return, Key::Space,     Key::Up,
                                Key::Down, Key::Left,   Key::Right,  Key::Backspace, Key('p')};
        const int key = Any(int(std::size(keys)));
        // The number is the index in keys, so "key 3" is Space. Return stands there twice and is
        // drawn twice as often.
        Note("key " + std::to_string(key));
        PressKey(keys[key]);
    }
    void Resize() {
        const Vector2 size = One<Vector2>({{1280, 720}, {900, 700}, {1720, 720}, {640, 360}});
        Note("resized");
        Window.SetSize(int(size.x), int(size.y));
    }
    void ServerSpeaks() {
        const std::string player = LoginInfo::Instance()->Username();
        Note("news");
        // One time in five a player with a name queues. Otherwise it is a radar message or a
        // personal notice with equal chances; without a name the notice falls away and nothing is
        // sent.
        if (Any(5) == 0 && !player.empty())
            Queue();
        else if (Any(2))
            Server.SendRadar("A tournament begins at eight");
        else if (!player.empty())
            Server.Notify(player, "Your move.", Any(2) ? R"({"gameid": "42"})" : "");
    }
    // Mostly somebody else waits for the same, too.
    void Queue() {
        const OnlineGameType type = Any(2) ? OnlineGameType::Random30 : OnlineGameType::GloamDraft;
        Note("queues for " + zub::ToText(type));
        RtQueueMan::Instance()->JoinQueue(type, std::nullopt, 0);
        // One time in four the player waits alone.
        if (!Any(4)) return;
        // Ann has no game of her own here, so she joins the same queue by a bare request to the
        // server. Her type must be the player's for the two to wait for the same game.
        WebRequest other("post", Server.Url() + "/newmatch/JoinRealTimeQueue3");
        other.SetHeader("Auth", Server.TokenOf("Ann"));
        other.Body = "mmdata=" + zub::ToText(type);
        other.Send([](const WebReply&) {});
    }
    void ServerFails() {
        Failure failure;
        failure.Address = One<std::string>({"", "Deck", "Save2", "Login", "Register", "SubmitBug", "Store",
                                            "Profiles", "Tournament", "Quest", "Arena", "RedeemChest"});
        failure.What = One<Failure::Kind>({Failure::Dropped, Failure::Lost, Failure::Late, Failure::Refused,
                                           Failure::Rubbish, Failure::MessageRubbish, Failure::MessageCut});
        // Elsewhere the log tells of it in many ways.
        if (failure.What == Failure::Rubbish) failure.Address = "Deck";
        if (failure.What == Failure::Refused && Any(2)) failure.Status = 401; // it has forgotten the player
        // One to three times, so that a second try by the player may fail as well.
        failure.Times = 1 + Any(3);
        failure.Seconds = 0.3;
        Note(std::string("fails: ") + standin::FailureName(failure.What) + " " + failure.Address);
        Server.AddFailure(failure);
    }
    void SignOut() {
        Note("signed out");
        // Half the time the login has run out, half the time the player leaves by choice.
        Any(2) ? LoginInfo::Instance()->RecordExpiry() : LoginInfo::Instance()->RecordLogout();
    }
    // What chance would hardly do.
    void FollowAnAim() {
        // For each screen the names worth clicking. A name listed more than once is drawn more
        // often: in the lobby "Decks" has three chances in eleven. A name that is not there at the
        // moment costs the step and does no harm to the round.
        static const std::map<std::string, std::vector<const char*>> aims{
            {"PlayOnline2",
             {"Chests", "Leaderboards", "Store", "QuickMatch", "NewGame", "Challenge", "Refresh", "Ann",
              "In Queue", "Accept", "Tournaments", "Tournaments", "Quests", "Arena", "Arena"}},
            {"ArenaRequest", {"Go", "Go", "Go", "Deck", "Leaderboard"}},
            {"ArenaRewards", {"Skip", "Face", "Continue"}},
            {"TournamentSelection", {"Next", "Last", "Refresh", "Types"}},
            {"TournamentTable",
             {"Register", "Rounds", "Standings", "Refresh", "Info", "Play", "Deck",
              "Message/Box/Buttons/Button1"}},
            {"QuestsScreen", {"Take", "Decks"}},
            {"StartWsGame",
             {"Random30/Now", "Random30/Slowly", "Constructed/Now", "Constructed/Slowly", "GloamDraft/Now",
              "GloamDraft/Slowly"}},
            {"ChallengeScreen", {"Random30", "Constructed", "GloamDraft", "AddFriend", "Friends", "Name"}},
            {"LobbyScreen",
             {"Decks", "Decks", "Decks", "Computer", "Gallery", "Online", "Settings", "Campaign", "Campaign",
              "Store", "AccountPlate"}},
            {"GoldStore",
             {"Foil1", "DeckSlots", "Avatar", "GoldTab", "Gold1/Buy", "Closer/Box/Buttons/Buy",
              "Message/Box/Buttons/Button2", "Message/Box/Buttons/Button2"}},
            {"ProfileScreen", {"Store", "Portrait", "ChangeBattleboard", "LogOut"}},
            {"CosmeticsSelectionScreen", {"Owl", "Count", "good2", "wild1"}},
            {"FriendsList", {"Next", "Last", "Challenge", "Remove"}},
            {"Leaderboards", {"Next", "Last", "Switch"}},
            {"RewardsScreenV2", {"OpenChest", "OpenChest", "Skip", "Redeem", "Redeem", "Next", "Refresh"}},
            {"CampaignSelection", {"Normal", "Hard"}},
            {"CampaignPrebattleNew",
             {"Now/Story/Buttons/Begin", "Now/Story/Buttons/More", "Last", "Next", "Tip"}},
            {"EULAScreen", {"Agree", "Continue"}},
            {"ListDecksMVC", {"NewDeck", "Deck #1", "Deck #3", "Content"}},
            {"Deckbuilder2", {"Save", "Exit", "Export", "Import", "Reset", "Rename", "Add", "Next"}},
            {"VSAITest", {"MyDeck", "AiDeck", "Constructed/Play", "Random", "GloamDraft"}},
            {"DraftBoard2", {"Key1", "Key4", "Take", "Take", "Take", "Drafted", "Burned", "Shut"}},
            {"PlayScreen", {"MenuButton", "ReportBug", "Issue", "Send", "Exit", "ToLobby", "Pass"}},
            {"TutorialBoard", {"MenuButton", "Exit"}},
        };
        const std::string top = Top();
        // These two screens need text in their fields before a button leads on, so they have
        // methods of their own.
        if (top == "LoginTest3") return SignIn();
        if (top == "CreateAccount") return SignUp();
        if (top == "Deckbuilder2" && Any(2)) return AddACard();
        // On a screen that is not in the table nothing happens in this step.
        if (const auto aim = aims.find(top); aim != aims.end()) ClickAnyOf({One(aim->second)});
    }
    void AddACard() {
        const Handle<Object> pool = Loop.Scenes().FindObject("Cards"),
                             deck = Loop.Scenes().FindObject("Deck");
        // Either may be missing while the screen is changing; then no card is dragged.
        if (!pool || !deck) return;
        const std::vector<Handle<Object>> cells = pool->Children();
        if (cells.empty()) return;
        Note("adds a card");
        Drag(MiddleOf(*One(cells)), MiddleOf(*deck));
    }
    void SignIn() {
        Note("signs in");
        Fill("User", "Bob");
        // One time in five the password is the wrong one, so that a refused login is met as well.
        Fill("Password", Any(5) ? "harbour" : "wrong");
        PressKey(Key::Return);
    }
    void SignUp() {
        Note("signs up");
        for (const char* field : {"Password", "Again"}) Fill(field, "owlwatch");
        // One of a thousand names, so now and then an account may be asked for that exists
        // already.
        Fill("User", "Marla" + std::to_string(Any(1000)));
        PressKey(Key::Return);
    }
    void Fill(const char* field, const std::string& text) {
        const Handle<Object> object = Loop.Scenes().FindObject(field);
        if (!object) return;
        Click(MiddleOf(*object));
        // The click may have changed the screen, so the handle is tested again. The field is
        // emptied first, or the text would be added to what an earlier try left there.
        if (object) object->Need<InputField>().SetText("");
        Type(text);
    }

    std::mt19937 random_;
    std::vector<std::string> done_;
    // "Name: cards", as last seen in the deck builder, and as it was sent off.
    std::string deck_, saved_;
    // True from the moment a deck is sent off until a later screen settles what became of it. Only
    // while it is true does saved_ mean anything.
    bool isSaving_ = false;
};

// Chance alone seldom gets there.
TEST_F(HurryTest, NothingIsStuckAtTournamentsQuestsTheArenaAndOnlineDrafts) {
    const int first = numberFrom("QUELT_HASTE_SEED", 1), rounds = numberFrom("QUELT_HASTE", 2);
    // Stops after the first round that fails, so the story printed belongs to that failure.
    for (int seed = first; seed < first + rounds && !HasFailure(); ++seed) {
        SCOPED_TRACE(seed);
        LoginInfo::Instance()->RecordLogin("Bob", Server.TokenOf("Bob"), "2");
        // The remainder by 6 chooses the place: 0 quests, 1 an online draft, 2 and 3 the arena, 4
        // and 5 a tournament.
        if (seed % 6 == 0) {
            QuestsScreen::Open();
        } else if (seed % 6 == 1) {
            Server.StartDraft("Bob", "Ann");
            PlayOnlineScreenStarter::Open(0);
        } else if (seed % 6 < 4) {
            constexpr const char* formats[] = {"Constructed", "ExtendedSealConstructed",
                                               "ExtendedConstructed", "GloamDraft"};
            // Dividing by 6 first moves the format on only after each full turn of places: seed 2
            // gives 2 / 6 % 4 = 0, "Constructed", and seed 8 gives 8 / 6 % 4 = 1,
            // "ExtendedSealConstructed".
            Server.OfferRun("Bob", formats[seed / 6 % 4], seed % 4);
            ArenaRequestScreenStarter::Open(0);
        } else {
            // The number runs from 1 to 12: seed 4 opens 5, and seed 17 opens 1 + 5 = 6.
            TournamentTableStarter::Open(Server.Url() + "/Tournaments/Tables/", 1 + seed % 12, true);
        }
        Rest(30);
        // Fewer steps than in the test below, since the round already begins at the place it is
        // about.
        Play(unsigned(seed), 60);
        GoHome();
        if (HasFailure()) std::cout << "round " << seed << ": " << Story() << "\n";
    }
}

TEST_F(HurryTest, NothingIsStuckOrLost) {
    const int first = numberFrom("QUELT_HASTE_SEED", 1), rounds = numberFrom("QUELT_HASTE", 2);
    for (int seed = first; seed < first + rounds && !HasFailure(); ++seed) {
        SCOPED_TRACE(seed);
        // The game is not started anew between rounds. Each goes on from the lobby that GoHome
        // reached, with all that earlier rounds have left, so a failure may need those rounds to
        // show itself again.
        Play(unsigned(seed), 150);
        GoHome();
        if (HasFailure()) std::cout << "round " << seed << ": " << Story() << "\n";
    }
}

} // namespace
