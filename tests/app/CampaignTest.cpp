// The campaign as players meet it: from the lobby over a battle to the next mission.
#include "board/BattleboardUIController.h"
#include "campaign/core/CampaignScript.h"
#include "campaign/missions/CampaignButton.h"
#include "campaign/missions/CampaignMission.h"
#include "campaign/missions/CampaignPrebattleView.h"
#include "campaign/missions/CampaignSynchronizator.h"
#include "cards/CardDatabaseV2.h"
#include "cards/XmlLoaders.h"
#include "client/IQuitGuard.h"
#include "client/LoginInfo.h"
#include "foundation/Settings.h"
#include "foundation/Unicode.h"
#include "GameFixture.h"
#include "net/notifications/ZubNotificationAlert.h"
#include "platform/core/TextResources.h"
#include "platform/drawing/Textures.h"
#include "platform/ui/Button.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Label.h"
#include "platform/ui/TextMesh.h"
#include "ServerFirst.h"
#include "shell/scenery/Silhouette.h"
#include "shell/widgets/ButtonWithTextMesh.h"

#include <fmt/core.h>

using namespace platform;
using namespace quelt;
using namespace QueltCampaignCore;
using testing::HasSubstr;

namespace {

constexpr const char* normal = CampaignSynchronizator::IntermediateCampaign;

// Deletes the saves of all campaigns before each test, so that a test starts at the first mission
// unless it stores a state of its own.
class CampaignTest : public GameFixture {
protected:
    CampaignTest() {
        IsWatched = false;
        for (const char* id : CampaignSynchronizator::Campaigns) Storage.DeleteSave(id);
    }

    void OpenMissions(const char* campaign = "Normal") {
        Click("Campaign");
        Wait("CampaignSelection");
        Click(campaign);
        ComeToMission();
    }
    void ComeToMission() {
        Wait("CampaignPrebattleNew");
        // It is covered until its pictures are read.
        ASSERT_TRUE(Until([this] { return !Title().empty() && Get<CanvasGroup>("Cover").Alpha() == 0; }));
    }
    // Of the mission that is seen.
    Object& Part(const char* path) {
        // Looks only below the mission in the center, so that a part of the same name elsewhere is
        // not taken. ClickPart clicks on the place of that part for the same reason.
        return *platform::Find<CampaignMissionsHolder>()->center->Owner().Child(path);
    }
    void ClickPart(const char* path) { Click(MiddleOf(Part(path))); }
    std::string Title() { return Part("Name").Need<TextMesh>().Text(); }
    bool IsAt(const std::string& title) {
        // The holder is looked for first, because Title() follows it without asking and it may be
        // gone while screens change. Unlike ComeToMission, this does not wait for the cover to
        // lift.
        return Until([&] { return platform::Find<CampaignMissionsHolder>() && Title() == title; });
    }
    // The next text of the mission, which must fit its place.
    void ReadOn(const std::string& picture) {
        ClickPart("Story/Buttons/More");
        Frames(20, 0.05);
        KeepPicture(picture);
        EXPECT_FALSE(Part("Story/Text").Need<TextMesh>().IsTruncated());
        EXPECT_LE(Part("Story").Box().Size().y, 380.f);
    }
    void Begin() {
        ClickPart("Story/Buttons/Begin");
        Wait("PlayScreen");
        ASSERT_TRUE(WaitForQuestion());
    }
    // Ravens that do not stand on the ground have something below their feet that is as dark as they are.
    void ExpectRavensToSit() {
        // Compares two spots in the picture of the screen for each raven, one on its body and one
        // below its feet. Their brightness is the sum of red, green and blue, from 0 to 765, and
        // may differ by at most 30. Ravens placed lower than this stand on the ground and are
        // passed over.
        constexpr float ground = -100;
        const TexturePtr raven = Textures::Load("campaigncutscene/raven");
        const std::shared_ptr<Picture> screen = Screen();
        const Object& mission = platform::Find<CampaignMissionsHolder>()->center->Owner();
        for (const auto& bird : mission.AllInChildren<Silhouette>()) {
            const RectTransform& box = bird->Box();
            if (bird->Picture != raven || box.AnchoredPosition().y < ground) continue;
            const auto lightAt = [&](float aside, float up) {
                // Both distances are parts of the size of the box, and a mirrored bird has its
                // feet on the other side: 0.19 of a width of 100 means 19 for one bird and -19 for
                // its mirror image.
                const Vector3 place{(bird->IsMirrored ? -aside : aside) * box.Size().x, up * box.Size().y, 0};
                const Vector2 pixel = bird->Place().ToWorld(place).Flat();
                int darkest = 3 * 0xFF; // near that place, for they never quite stand still
                for (int sway = -2; sway <= 2; ++sway) {
                    // Rows of the picture count from the top, but the height of the pixel counts
                    // from the bottom. With 720 rows, a height of 100 is row 619, and the rows 617
                    // to 621 are searched for the darkest.
                    const int row = screen->Height() - 1 - int(pixel.y) + sway;
                    const std::uint32_t color =
                        screen->Pixels()[std::size_t(row * screen->Width() + int(pixel.x))];
                    darkest =
                        std::min(darkest, int((color >> 16 & 0xFF) + (color >> 8 & 0xFF) + (color & 0xFF)));
                }
                return darkest;
            };
            EXPECT_NEAR(lightAt(0.19f, 0.17f), lightAt(0.03f, 0.6f), 30) << "it sits in the air";
        }
    }
    // Gives null if the step at this level is not a battle, so callers that cannot be sure have to
    // check.
    static std::shared_ptr<const CampaignStepEncounter> MissionOf(CampaignScript& script, int level) {
        return std::dynamic_pointer_cast<const CampaignStepEncounter>(script.NextStep(level));
    }
    // Ends the battle as if it had been played.
    void EndBattle(int winner) {
        // Winner 0 is the player and 1 the computer, in the order of Players(). The move goes
        // through the board like any other, so the usual end follows, and the four seconds before
        // the click let it play out.
        Board().ExecuteMove(std::make_shared<QueltServerCore::EndGameMove>(winner));
        ASSERT_TRUE(Until([this] { return IsShown("Exit"); }));
        Frames(80, 0.05);
        Click("Exit");
    }

    CampaignStorage Storage;
};

// The server is a base that comes before the game, so it is there when the game starts and can
// give the token with which the constructor signs in.
class SyncedCampaignTest : protected ServerFirst, public CampaignTest {
protected:
    SyncedCampaignTest() { LoginInfo::Instance()->RecordLogin("Ann", Server.TokenOf("Ann"), "1"); }
    ~SyncedCampaignTest() override { zub::Settings::Close(); }

    // Waits for the number on the button, since it may change only when the server has answered.
    bool Shows(const char* missionsWon) {
        return Until([&] { return Get<CampaignButton>("Normal").count->Text() == missionsWon; });
    }
};

} // namespace

TEST_F(SyncedCampaignTest, WhoDoesNotWaitForTheServerGetsHisProgressLater) {
    // Being at level 7 means that six missions are won, which is the "6" expected at the end.
    Storage.Save(normal, CampaignState(nullptr).SetCurrentLevel(7));
    Click("Campaign");
    Wait("CampaignSelection");
    // The progress must have reached the server before the local save is deleted, or there would
    // be nothing to restore.
    ASSERT_TRUE(Until([this] { return !Server.Requests("SaveCampaign").empty(); }));
    Click("Back");
    Wait("LobbyScreen");

    Storage.DeleteSave(normal); // as on another device
    Server.AddFailure(
        {.Address = "RestoreCampaign", .What = standin::Failure::Late, .Times = 1, .Seconds = 2});
    // The answer takes two seconds and the player does not wait for it, so he sees the first
    // mission. Back at the selection, the late answer must still bring his progress.
    OpenMissions();
    EXPECT_EQ(Title(), "Low Water");
    Click("Back");
    Wait("CampaignSelection");
    EXPECT_TRUE(Shows("6"));
}

// Follows one player through a loss, which leaves him at the same mission, and a victory, which
// brings a card, a page that says so and the next mission.
TEST_F(CampaignTest, ALostBattleAndAWonOne) {
    OpenMissions();
    EXPECT_EQ(Title(), "Low Water");
    Begin();
    EXPECT_EQ(Board().State().Players()[1].Name(), "Bollard");
    EndBattle(1);
    Wait("CampaignLossScreen");
    Click("Continue");
    ComeToMission();
    EXPECT_EQ(Title(), "Low Water");

    Begin();
    EndBattle(0);
    Wait("RewardsScreen");
    ASSERT_TRUE(Until([this] { return IsShown("Continue"); }));
    KeepPicture("card-won");
    EXPECT_FALSE(platform::Find<ZubNotificationAlert>()) << "nothing lies over the card";
    Click("Continue");
    ASSERT_TRUE(IsAt("Mission completed"));
    // The alert may come only now, after the reward screen has been left.
    EXPECT_TRUE(Until([] { return platform::Find<ZubNotificationAlert>(); }));
    ComeToMission();
    KeepPicture("mission-completed");
    // Who looks away now has won it all the same.
    Click("Back");
    Wait("CampaignSelection");
    // The victory counts although the next mission has not been opened yet, and the page about it
    // is still there on return.
    EXPECT_EQ(Get<CampaignButton>("Normal").count->Text(), "1");
    Click("Normal");
    ComeToMission();
    ASSERT_TRUE(IsAt("Mission completed"));
    // On the page of a completed mission this button leads to the next mission and not into a
    // battle.
    ClickPart("Story/Buttons/Begin");
    ASSERT_TRUE(IsAt("Toll for Going Under"));
    ComeToMission();
    EXPECT_EQ(Storage.Load(normal).Value().MaxLevel, 2);

    // The card that was won is in the next deck.
    Begin();
    // Looks at the deck with which the battle really began, so the won card must have got from the
    // reward into the board and not just into the save.
    const auto& deck = Board().State().Players()[0].DeckOptions()->Source().Items;
    EXPECT_TRUE(std::ranges::any_of(deck, [](const auto& item) { return item.Name == "warrior_golem"; }));
    Board().uiController->ShowDeckCards();
    Rest(60);
    EXPECT_EQ(Get<TextMesh>("List/Frame/Name").Text(), "Your Deck");
}

TEST_F(CampaignTest, ABattleAsksBeforeItIsLost) {
    OpenMissions();
    Begin();
    // Going back only asks. Return closes the question and the battle goes on, which is why the
    // second question can be tried afterwards.
    Board().uiController->BackClick();
    Frames(20, 0.05);
    KeepPicture("battle-leave");
    PressKey(Key::Return); // costs nothing
    Frames(20, 0.05);
    // The order of these two calls matters, for asking changes the answer: the first call refuses
    // and puts up the question, the second one lets the game go.
    EXPECT_FALSE(IQuitGuard::AllAllowQuit()) << "closing the window would lose it";
    EXPECT_TRUE(IQuitGuard::AllAllowQuit()) << "who asks again has seen the question";
    Frames(20, 0.05);
    // The first button stays in the battle, so the board must still be waiting for an answer. The
    // second gives the battle up and leads back to the same mission.
    Click("Message/Box/Buttons/Button1");
    Frames(20, 0.05);
    ASSERT_TRUE(Board().Answers.IsOpen());
    Board().uiController->BackClick();
    Frames(20, 0.05);
    Click("Message/Box/Buttons/Button2");
    ComeToMission();
    EXPECT_EQ(Title(), "Low Water");
}

TEST_F(CampaignTest, TheLastVictoryEndsTheStory) {
    QueltServerCore::OrvelXmlLoader loader;
    CampaignScript script = CampaignScript::Of(normal, loader);
    const int last = script.StepsCount();
    const auto mission = MissionOf(script, last);
    // Takes what follows the first colon, as the title on the screen does. Without a colon, find
    // gives npos, and adding 1 wraps it to 0, so the whole name is used.
    const std::string title = mission->Name.substr(mission->Name.find(':') + 1);
    Storage.Save(normal, CampaignState(nullptr).SetCurrentLevel(last));
    OpenMissions();
    EXPECT_EQ(Title(), title);
    Begin();
    EndBattle(0);
    Wait("CampaignWinScreen");
    EXPECT_THAT(Get<TextMesh>("Story").Text(), HasSubstr(mission->CompleteNote));
    // There is no mission after the last, so the player comes back to the one he has just won.
    Click("Continue");
    ComeToMission();
    EXPECT_EQ(Title(), title);
    Click("Back");
    Wait("CampaignSelection");
    KeepPicture("campaign-all-won");
    // With the last victory the count equals the number of missions; before it, the count is one
    // less than the level.
    EXPECT_EQ(Get<CampaignButton>("Normal").count->Text(), std::to_string(last));
}

TEST_F(CampaignTest, ABattleCanBeginBeforeItsPictureIsThere) {
    Click("Campaign");
    Wait("CampaignSelection");
    Click("Normal");
    // Waiting only for the title lets the click below come while the cover may still lie over the
    // mission.
    ASSERT_TRUE(IsAt("Low Water"));
    ClickPart("Story/Buttons/Begin");
    Wait("PlayScreen");
}

TEST_F(CampaignTest, ArrowsLeadToReachedMissionsOnly) {
    Storage.Save(normal, CampaignState(nullptr).SetCurrentLevel(2));
    OpenMissions();
    EXPECT_EQ(Title(), "Toll for Going Under");
    // Level 2 is the highest reached, so the arrow must leave the title as it is.
    Click("Next");
    Frames(20, 0.05);
    EXPECT_EQ(Title(), "Toll for Going Under");
    Click("Last");
    Click("Last"); // while it slides
    // The missions are still sliding, so this click must not start a battle. The saved phase shows
    // that none has begun.
    ClickPart("Story/Buttons/Begin");
    EXPECT_EQ(Storage.Load(normal).Value().Phase, CampaignPhase::Prebattle);
    Frames(30, 0.05);
    EXPECT_EQ(Title(), "Low Water");
    // The first mission has none before it, so its arrow back is hidden.
    EXPECT_FALSE(IsShown("Last"));
    Click("Next");
    Frames(30, 0.05);
    EXPECT_EQ(Title(), "Toll for Going Under");
}

// Every mission is shown with its longest text. With QUELT_PICTURES, look at all of them after a change.
TEST_F(CampaignTest, AllMissionsFitTheirPlaces) {
    QueltServerCore::OrvelXmlLoader loader;
    const QueltServerCore::CardDatabaseV2 cards(loader);
    // Both lists are read once as plain text, and each mission's avatar and playmat are searched
    // in them with their quotes, so that part of a longer name does not count.
    const std::string avatars = loader.LoadFile("Avatars", "txt"),
                      playmats = loader.LoadFile("Playmats", "txt");
    for (const char* id : CampaignSynchronizator::Campaigns) {
        CampaignScript script = CampaignScript::Of(id, loader);
        const int last = script.StepsCount();
        EXPECT_LE(last, BaseCampaignSaveData::COUNT_LEVELS_TOTAL);
        // Going to the last level first marks all missions as reached, and going back to 1 keeps
        // that. Otherwise the arrow would not lead past the first mission.
        CampaignState state = script.InitCampaign().SetCurrentLevel(last).SetCurrentLevel(1);
        Storage.Save(id, state);
        // Compares the letters, for the pointers of two equal texts need not be the same.
        const char* button = id == std::string(normal) ? "Normal" : "Hard";
        OpenMissions(button);
        for (int level = 1; level <= last; ++level) {
            SCOPED_TRACE(id + std::to_string(level));
            const auto mission = MissionOf(script, level);
            ASSERT_TRUE(mission);
            EXPECT_TRUE(SceneManager::Current().Texts().Exists("templates/cutscenes/" + mission->Image));
            EXPECT_THAT(avatars, HasSubstr("\"" + mission->AiAvatar + "\""));
            EXPECT_THAT(playmats, HasSubstr("\"" + mission->AiPlaymat + "\""));
            // Counts UTF-16 units and not bytes, so a letter outside ASCII does not make a name
            // seem longer than it is.
            EXPECT_LE(zub::Utf16Length(mission->AiName), 14u);
            ASSERT_EQ(mission->PlayerDecks.size(), 1u);
            EXPECT_EQ(mission->PlayerDecks[0].Cards.size(), 30u);
            // Gathers every card the mission names, in both decks, in play from the start and as
            // its reward, so that a misspelt one is found here and not in the middle of a battle.
            std::vector<std::string> used = mission->PlayerDecks[0].Cards;
            for (const auto& item : mission->AiDeck.Source().Items) used.push_back(item.Name);
            for (const auto& [card, place] : mission->AiInPlay) used.push_back(card);
            used.push_back(mission->CardUpgrade);
            for (const std::string& card : used)
                EXPECT_NO_THROW(QueltServerCore::ListCardsExtensions::ById(cards.Cards(), card));

            // Levels have two digits, so that level 3 becomes "-03" and the pictures sort in the
            // order of the missions.
            const std::string picture = fmt::format("{}-{:02}", id, level);
            KeepPicture(picture);
            // This reads the pixels of the screen, so it has to come before the tip is opened and
            // covers the scene.
            ExpectRavensToSit();
            Click("Tip");
            Frames(20, 0.05);
            KeepPicture(picture + "-tip");
            EXPECT_FALSE(Find("Question/Box/Text/Bar").IsActive());
            Click("Button1");
            Frames(20, 0.05);
            // The text goes on twice, first to the brief and then to the story, and each must fit
            // its place.
            ReadOn(picture + "-brief");
            ReadOn(picture + "-story");
            EXPECT_FALSE(Part("Name").Need<TextMesh>().IsTruncated());
            if (level < last) Click("Next");
            Frames(30, 0.05);
        }
        // The second round shows the texts that follow a victory. It calls the view directly,
        // which saves playing every battle.
        const auto view = platform::Find<CampaignPrebattleView>();
        for (int level = 1; level <= last; ++level) {
            SCOPED_TRACE(id + std::to_string(level));
            const auto mission = MissionOf(script, level);
            // The last mission has a screen of its own instead of a next mission. "Continue"
            // returns to the missions, so that "Back" below finds the same screen as after the
            // others.
            if (level == last) {
                view->ShowWin({}, mission->CompleteNote);
                Wait("CampaignWinScreen");
                KeepPicture(std::string(id) + "-won");
                EXPECT_FALSE(Get<TextMesh>("Story").IsTruncated());
                Click("Continue");
                ComeToMission();
                break;
            }
            view->ShowNextMission({}, "", "Mission completed", mission->CompleteNote, mission->Image, level);
            Frames(20, 0.05);
            ReadOn(fmt::format("{}-{:02}-won", id, level));
        }
        Click("Back");
        Wait("CampaignSelection");
        EXPECT_EQ(Get<CampaignButton>(button).road->ChildCount(), last) << "each mission wants a lamp";
        // Returns to the lobby, because OpenMissions starts from there for the next campaign.
        Click("Back");
        Wait("LobbyScreen");
    }
}
