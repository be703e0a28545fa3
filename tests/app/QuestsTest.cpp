// The player's quests, against the small game server for tests.
#include "client/LoginInfo.h"
#include "foundation/Format.h"
#include "foundation/Settings.h"
#include "GameFixture.h"
#include "online/quests/QuestsScreen.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "ServerFirst.h"

#include <fmt/core.h>

using namespace platform;
using namespace quelt;
using standin::Failure;

namespace {

// Drives the quests screen of a running game and reads back what it shows as short lines of text.
// A test queues replies with Answer, opens the screen with OpenQuests and compares the result of
// Quests; without a queued reply the test server answers from its own accounts. Replies have to be
// queued before the request they are meant for. ServerFirst is the first base, so the server is
// there before the game starts and goes only after the game has ended.
class QuestsTest : protected ServerFirst, public GameFixture {
protected:
    QuestsTest() {
        IsWatched = false;
        // The token comes from the server itself, so its own answers treat Ann as signed in and no
        // test has to pass the sign-in screen.
        LoginInfo::Instance()->RecordLogin("Ann", Server.TokenOf("Ann"), "1");
    }
    ~QuestsTest() override { zub::Settings::Close(); }

    // What the server says next.
    void Answer(const std::string& quests) {
        // A refusal with status 200 is how a prepared body reaches the game as an ordinary reply.
        // It serves one request; two queued in a row are used in that order.
        Server.AddFailure(
            {.Address = "/Quest", .What = Failure::Refused, .Times = 1, .Status = 200, .Sentence = quests});
    }
    void OpenQuests() {
        QuestsScreen::Open();
        Wait("QuestsScreen");
        // While the wheel turns the quests are still on their way, and reading the places would
        // tell nothing about the reply.
        ASSERT_TRUE(Until([&] { return !IsShown("Wheel"); }));
    }
    static std::string Quest(int id, const std::string& task, int target, int progress,
                             const std::string& rewards) {
        // Doubled braces are how fmt writes single ones. Task and rewards go in as they are, so
        // they must already be valid JSON; empty rewards give an empty list.
        return fmt::format(
            R"({{"questid": {}, "description": "{}", "target": {}, "progress": {}, "rewards": [{}]}})", id,
            task, target, progress, rewards);
    }
    // The places that are taken: what to do, its steps and its rewards.
    std::vector<std::string> Quests() {
        std::vector<std::string> all;
        for (const char* place : {"Quest1", "Quest2", "Quest3", "Quest4"}) {
            if (!IsShown(place)) continue;
            Object& slot = Find(place);
            std::string told = slot.Child("Words/Task")->Need<Label>().Text();
            // Each visible step adds one character, a star when its lamp is lit and a dot
            // otherwise, so one step out of two reads "*.".
            for (const Handle<Object>& step : slot.Child("Steps")->Children())
                if (step->IsActive())
                    told +=
                        step->Child("Lamp")->Need<Image>().Sprite()->Name == "rewards/step_done" ? '*' : '.';
            for (const Handle<Object>& reward : slot.Child("Foot/Rewards")->Children())
                if (reward->IsActive())
                    told += " " + reward->Child("Count")->Need<Label>().Text() + " " + reward->Name();
            // The exclamation mark stands for a visible Take button, that is, a reward that can be
            // collected now.
            all.push_back(told + (slot.Child("Foot/Take")->IsActive() ? "!" : ""));
        }
        return all;
    }
};

} // namespace

TEST_F(QuestsTest, FinishedOnesComeFirstAndNewOnesLast) {
    // The groups come in the reverse of the order expected on screen. There are four places, so
    // the second new quest is left out. Types may be names or numbers: 0 reads as Gold, 1 as Gems,
    // and "Foil" and 2 add up to "2 Foils". For 25 of 40 the ten lamps would be lit to 6.25, which
    // shows as six.
    Answer(fmt::format(
        R"({{"result": "ok", "newquests": [{}, {}], "activequests": [{}, {}], "completedquests": [{}]}})",
        Quest(4, "Play five events in one game", 5, 0,
              R"({"type": 0, "amount": 40}, {"type": "Gems", "amount": 2})"),
        Quest(5, "There is no place left", 1, 0, ""),
        Quest(2, "Break forty champions", 40, 25, R"({"type": "Gold", "amount": 30})"),
        Quest(3, "Win two arena games", 2, 1, R"({"type": 1, "amount": 5})"),
        Quest(1, "Win three games with a Wild deck", 3, 3,
              R"({"type": "Gold", "amount": 50}, {"itemid": "gorm", "type": "Foil", "amount": 1},
                 {"itemid": "lash", "type": 2, "amount": 1}, {"type": "Gems", "amount": 120})")));
    OpenQuests();
    Frames(120, 0.05);
    KeepPicture("quests");
    EXPECT_THAT(Quests(), testing::ElementsAre(
                              "Win three games with a Wild deck: *** 50 Gold 120 Gems 2 Foils!",
                              "Break forty champions: ******.... 30 Gold", "Win two arena games: *. 5 Gems",
                              "Play five events in one game: ..... 40 Gold 2 Gems"));
    EXPECT_FALSE(IsShown("NoQuests"));
}

TEST_F(QuestsTest, WhatFailsIsToldAndLoadedAgain) {
    for (const char* answer : {"[]", R"({"result": "err", "message": "Not today."})"}) {
        Answer(answer);
        // The first reply is used up by opening the screen, this one by the second attempt after
        // the click in the message. Null and absent lists must both count as no quests.
        Answer(R"({"result": "ok", "activequests": null})");
        OpenQuests();
        ASSERT_TRUE(IsShown("Message"));
        Frames(10, 0.05);
        Click("Message/Box/Buttons/Button1");
        ASSERT_TRUE(Until([&] { return IsShown("NoQuests"); }));
        EXPECT_THAT(Quests(), testing::IsEmpty());
        Nav2Manager::Instance()->PopScreen();
        Wait("LobbyScreen");
    }
}

TEST_F(QuestsTest, ARewardIsTakenOnceAndTheLobbyKnows) {
    const int gold = Server.AccountOf("Ann").Gold;
    OpenQuests();
    Frames(60, 0.05);
    KeepPicture("quests_of_server");
    ASSERT_THAT(Quests(), testing::SizeIs(3));
    Click("Quest1/Foot/Take");
    Wait("RewardsScreen");
    ASSERT_TRUE(Until([&] { return IsShown("Continue"); }, 30));
    Frames(10, 0.05);
    KeepPicture("quest_reward");
    // The place is remembered because the button may be gone after the first click, when looking
    // it up again would fail.
    const Vector2 button = MiddleOf(Find("Continue"));
    for (int i = 0; i < 5; ++i) Click(button); // in haste
    Wait("QuestsScreen");
    ASSERT_TRUE(Until([&] { return !Quests().empty(); }));
    Frames(100, 0.05);
    // Five clicks on Continue must not ask for the reward again.
    EXPECT_EQ(Server.Requests("/Quest/CompleteQuest").size(), 1u);
    EXPECT_EQ(Server.AccountOf("Ann").Gold, gold + 60);
    EXPECT_THAT(Quests(), testing::Each(testing::Not(testing::EndsWith("!"))));
    PressKey(Key::Escape);
    Wait("LobbyScreen");
    // The lobby shows grouped digits, so the expected number is formatted the same way: 1310
    // becomes "1,310".
    const std::string shown = zub::FormatNumber(gold + 60, "N0");
    EXPECT_TRUE(Until([&] { return Get<Label>("AccountPlate/Known/Gold").Text() == shown; }));
}
