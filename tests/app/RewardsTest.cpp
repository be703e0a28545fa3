// Chests and what flies out of them, against the small game server for tests.
#include "cards/ItemRepository.h"
#include "client/LoginInfo.h"
#include "foundation/Settings.h"
#include "GameFixture.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/TextMesh.h"
#include "screens/rewards/ChestRewardController.h"
#include "screens/rewards/ChestsScreen.h"
#include "screens/rewards/RewardAnimations.h"
#include "ServerFirst.h"
#include "shell/nav/Nav2Screen.h"

#include <fmt/core.h>
#include <nlohmann/json.hpp>

using namespace platform;
using namespace quelt;
using standin::Failure;

namespace {

// Plays the chest screen of a running game against the test server, with single replies spoiled or
// replaced on the way. The constructor leaves a test where a chest can be opened; from there
// OpenChest shows what is inside, and Redeem takes it and leads to the next chest. What the screen
// says is compared with the requests and the account on the server, since only those show whether
// something was given twice or not at all.
class RewardsTest : protected ServerFirst, public GameFixture {
protected:
    RewardsTest() {
        IsWatched = false;
        LoginInfo::Instance()->RecordLogin("Ann", Server.TokenOf("Ann"), "1");
        RewardsScreenV2Starter::Open(0);
        Wait("RewardsScreenV2");
        // EXPECT is used because the ASSERT macros return from the function, which a constructor
        // does not allow.
        EXPECT_TRUE(Comes("OpenChest"));
    }
    // This body runs before the destructors of the bases, so the settings are closed while the
    // game and its server still exist.
    ~RewardsTest() override { zub::Settings::Close(); }

    // Gives back false when the time is up instead of failing, so the caller decides whether the
    // test may go on.
    bool Comes(const std::string& thing) {
        return Until([&] { return IsShown(thing); }, 30);
    }
    std::string Name() { return Get<TextMesh>("Info/Words").Text(); }
    // Needs OpenChest on screen and waits for it again at the end, so another chest must be left
    // after the one that is taken.
    void OpenAndTake() {
        Click("OpenChest");
        ASSERT_TRUE(Comes("Redeem"));
        KeepPicture(fmt::format("chest-{}", ++picture_));
        // Both clicks go to a remembered place, because the button may have vanished by the second
        // one.
        const Vector2 button = MiddleOf(Find("Redeem"));
        Click(button);
        Click(button); // in haste
        ASSERT_TRUE(Comes("OpenChest"));
    }

private:
    int picture_ = 0;
};

} // namespace

TEST_F(RewardsTest, ChestsOfAllSizesAreOpenedAndKept) {
    const standin::Account before = Server.AccountOf("Ann");
    EXPECT_EQ(Name(), "3 Arena Chests");
    KeepPicture("chests");
    OpenAndTake();
    EXPECT_EQ(Name(), "2 Arena Chests");
    Click("Next");
    EXPECT_EQ(Name(), "1 Season Chest");
    OpenAndTake();
    // Redeem was clicked four times for two chests, yet each chest is asked for once.
    EXPECT_EQ(Server.Requests("RedeemChest").size(), 2u);
    const standin::Account after = Server.AccountOf("Ann");
    // 620 is 120 + 500, the first two amounts in the sum that EveryFailureLeavesAWay checks.
    EXPECT_EQ(after.Gold, before.Gold + 620);
    EXPECT_EQ(after.Gems, before.Gems + 5);
    EXPECT_EQ(after.Foils.at("gold_dragon"), 1);
    EXPECT_THAT(after.Avatars, testing::Contains("Druid"));
}

TEST_F(RewardsTest, AFailureNeitherLosesAChestNorLocksThePlayer) {
    for (const char* call : {"OpenChest", "RedeemChest"}) {
        SCOPED_TRACE(call);
        // The failure is bound to one call and used up by it, so the first round loses the reply
        // to opening and the second the reply to taking, while a repeated request gets through.
        Server.AddFailure({.Address = call, .What = Failure::Lost, .Times = 1});
        Click("OpenChest");
        ASSERT_TRUE(Comes("Redeem")); // it was open after all
        Click("Redeem");
        ASSERT_TRUE(Comes("OpenChest"));
        Frames(10, 0.05); // no hand is quicker
    }
    // Three chests less one for each round: neither lost reply cost a second chest or left one
    // behind.
    EXPECT_EQ(Name(), "1 Arena Chest");
    // A list that cannot be loaded looks like having no chests, and Refresh must bring them back.
    Server.AddFailure({.Address = "ListChests", .What = Failure::Refused, .Times = 1});
    Click("Refresh");
    ASSERT_TRUE(Comes("Nothing"));
    Click("Refresh");
    ASSERT_TRUE(Comes("OpenChest"));
}

TEST_F(RewardsTest, ThingsAreSeenOnceTheLidIsOpenAlsoUnknownOnes) {
    Server.AddFailure(
        {.Address = "OpenChest", .What = Failure::Refused, .Times = 1, .Status = 200, .Sentence = R"(
        {"chestId": "9", "items": [{"itemType": 3, "itemId": "NewGround", "qty": 1}, {"itemType": 2, "itemId": "new_card", "qty": 1},
                                   {"itemType": 4, "itemId": "NewFace", "qty": 1}]})"});
    const auto things = [this](Search search) {
        return Find("Things").AllInChildren<BaseRewardAnimation>(search).size();
    };
    Click("OpenChest");
    // Search::All also counts hidden objects. The three things are made before the lid opens, so
    // the next check finds three in all and none active.
    ASSERT_TRUE(Until([&] { return things(Search::All) == 3; }));
    EXPECT_EQ(things(Search::Active), 0u) << "the lid is still shut";
    ASSERT_TRUE(Comes("Redeem"));
    KeepPicture("chest-unknown");
    EXPECT_EQ(things(Search::Active), 3u);
    for (const auto& picture : Find("Things").AllInChildren<RawImage>())
        EXPECT_TRUE(picture->Texture) << picture->Owner().Path() << " is a white rectangle";
}

// Only the last of many things stay: a duplicate that had to turn into its reward first would not get there.
TEST_F(RewardsTest, ADuplicateIsSeenAsWhatItBrings) {
    Server.AddFailure(
        {.Address = "OpenChest", .What = Failure::Refused, .Times = 1, .Status = 200, .Sentence = R"(
        {"chestId": "9", "items": [{"itemType": 0, "qty": 50, "duplicateCard": "steel_golem"}, {"itemType": 0, "qty": 1},
                                   {"itemType": 1, "qty": 2}, {"itemType": 5, "qty": 3}]})"});
    Click("OpenChest");
    // Reads the amount as soon as the first thing exists, without waiting for the lid: the 50 of
    // the duplicate must be there from the start.
    ASSERT_TRUE(Until([&] { return Find("Things").InChildren<BaseRewardAnimation>(); }));
    const auto amount = Find("Things").InChildren<TextMesh>();
    ASSERT_TRUE(amount);
    EXPECT_EQ(amount->Text(), "50");
}

// Whatever goes wrong, the player can go on, and gets what lies in each chest once.
TEST_F(RewardsTest, EveryFailureLeavesAWay) {
    const Failure failures[] = {
        {.What = Failure::Dropped},
        {.What = Failure::Lost},
        {.What = Failure::Late, .Seconds = 0.2},
        {.What = Failure::Rubbish},
        {.What = Failure::Refused, .Sentence = "Back at noon."},
        {.What = Failure::Refused, .Status = 200, .Sentence = R"({"result":"err","message":"Not today."})"},
    };
    const int gold = Server.AccountOf("Ann").Gold;
    const auto rests = [this] {
        return Until([this] { return IsShown("OpenChest") || IsShown("Redeem"); }, 30);
    };
    for (const char* call : {"OpenChest", "RedeemChest", "ListChests"}) {
        // A copy, so that filling in the address and the count leaves the table as it is for the
        // next call.
        for (Failure failure : failures) {
            SCOPED_TRACE(std::string(call) + standin::FailureName(failure.What));
            failure.Address = call;
            failure.Times = 1;
            Server.AddFailure(failure);
            // An open chest has to be redeemed before anything else can be done. The failure waits
            // for its own call, so one meant for RedeemChest may strike only in a later round.
            Click(IsShown("Redeem") ? "Redeem" : call == std::string("ListChests") ? "Refresh" : "OpenChest");
            ASSERT_TRUE(
                Until([&] { return IsShown("Nothing") || IsShown("OpenChest") || IsShown("Redeem"); }, 30));
            // Nothing appears after a failed listing too, and only a new listing leads on from
            // there.
            if (IsShown("Nothing")) Click("Refresh");
            ASSERT_TRUE(rests());
        }
    }
    // Failures that no request has met yet would otherwise disturb the emptying of the remaining
    // chests.
    Server.ClearFailures();
    // A chest takes two clicks, one to open and one to redeem; the limit of 30 ends the loop if
    // the chests never run out.
    for (int i = 0; i < 30 && !IsShown("Nothing"); ++i) {
        Click(IsShown("Redeem") ? "Redeem" : "OpenChest");
        // Impatient ones look away and come back.
        if (i == 3) {
            Rest(20);
            PressKey(Key::Escape);
            Wait("LobbyScreen");
            RewardsScreenV2Starter::Open(0);
            Wait("RewardsScreenV2");
        }
        ASSERT_TRUE(
            Until([&] { return IsShown("Nothing") || IsShown("OpenChest") || IsShown("Redeem"); }, 30));
    }
    // 360 + 500 + 80 makes 940 over all chests. One that was lost or paid twice on the way would
    // change the sum.
    EXPECT_EQ(Server.AccountOf("Ann").Gold, gold + 3 * 120 + 500 + 2 * 40);
    Errors.clear();
}

TEST_F(RewardsTest, OneChestLeadsToTheNextOfItsKind) {
    using QueltServerCore::ItemRepository;
    const auto answer = [&](const char* reply) {
        Server.AddFailure({.Address = "RedeemNext",
                           .What = Failure::Refused,
                           .Times = 1,
                           .Status = 200,
                           .Sentence = reply});
    };
    // Queued before the screen opens, because the screen asks for the next chest by itself, as the
    // first recorded request shows.
    answer(
        R"({"result": "ok", "chestsToRedeemLeft": 0, "nextDropItem": [{"inventoryItemId": "foils/gorm", "quantity": 1}]})");
    ChestRewardController::ShowReward(*platform::Find<Nav2Screen>(), nlohmann::ordered_json::parse(R"(
        {"ChestId": "c7", "ChestsOfTypeLeft": 3, "DropItems": [{"InventoryItemId": "foils/fire_spirit", "Quantity": 2},
                                                               {"InventoryItemId": "GOLDX1", "Quantity": 30}]})"),
                                      0);
    Wait("RewardScreen");
    ASSERT_TRUE(Comes("NextChest"));
    Frames(30, 0.1);
    KeepPicture("one-chest");
    EXPECT_THAT(Server.Requests("RedeemNext").at(0).Body, testing::HasSubstr("hasToOpenNext=True"));
    // The category is cut from the id: two of "foils/fire_spirit" are counted as 2 under
    // "fire_spirit".
    EXPECT_EQ(ItemRepository::GetItems(ItemRepository::FoilCategory).at("fire_spirit"), 2);

    answer(R"({"result": "err", "message": "Not today."})");
    Click("NextChest");
    ASSERT_TRUE(Until([&] { return IsShown("Message"); }));
    // The click asks for the chest to be redeemed without opening a further one, since the first
    // reply said that none would be left.
    EXPECT_THAT(Server.Requests("RedeemNext").at(1).Body,
                testing::HasSubstr("chestid=c7&hasToOpenNext=False"));
    // After the refusal the button stays away, so the same chest cannot be asked for again from
    // here.
    EXPECT_FALSE(IsShown("NextChest"));
}
