/*
 * Drives an RTNet2 channel by hand: the fixture's callbacks merely store what the channel asks
 * for, so a test decides when a send is answered, a poll returns or a message is pushed. Time
 * passes through Frames, and results come back out through Receive. The tests pin down how the
 * expected move number grows from 7, which messages are dropped and when Send refuses. An entry of
 * sent or polls exists only once the channel has asked that often.
 */
#include "foundation/Errors.h"
#include "net/rtnet/RtNet.h"
#include "support/SceneFixture.h"

#include <gmock/gmock.h>

namespace {

using namespace quelt;
using testing::ElementsAre;

// Moves and statuses are words here.
using Channel = RTNet2<std::string, std::string, std::string>;

std::exception_ptr error(const char* message) {
    return std::make_exception_ptr(zub::Error(message));
}

class MoveChannelTest : public SceneFixture {
protected:
    // What the server has been asked and has not answered yet.
    struct Sent {
        RTNetState State;
        std::string Move;
        std::function<void(Channel::SendReturn)> Answer;
        std::function<void(std::exception_ptr)> Fail;
    };
    // A poll has no error callback, unlike a send.
    struct Polled {
        RTNetState State;
        RtNet::Answer<Channel> Answer;
    };

    MoveChannelTest() {
        // The 7 is the number of the first move the channel expects, the 5 the seconds of silence
        // before it polls again.
        channel = RtNet::Connect<Channel>(
            [this](const RTNetState& state, const std::string& move, auto onAnswer, auto onError) {
                sent.push_back({state, move, onAnswer, onError});
            },
            [this](const RTNetState& state, auto onAnswer) {
                polls.push_back({state, onAnswer});
            },
            [this](auto onMessage) { socket = onMessage; }, *owner, 7, 5);
    }

    // Everything that waits, in order: "move", "(status)", "!error".
    std::string Received() {
        std::string all;
        for (int i = 0; i < 100; ++i) {
            const Channel::Item item = channel->Receive();
            const std::string next =
                item.Match([](const std::string& move) { return move; },
                           [](const std::string& status) { return "(" + status + ")"; },
                           [](std::exception_ptr error) { return "!" + zub::MessageOf(error); },
                           [] { return std::string(); });
            // Empty text means that nothing waits, so the moves used in tests must not be empty
            // words.
            if (next.empty()) break;
            all += (all.empty() ? "" : " ") + next;
            // The error is handed out again at every Receive and would otherwise be repeated up to
            // the limit of 100.
            if (channel->IsError()) break;
        }
        return all;
    }

    std::vector<Sent> sent;
    std::vector<Polled> polls;
    RtNet::Answer<Channel> socket;
    std::unique_ptr<zub::RoutineOwner> owner = std::make_unique<zub::RoutineOwner>();
    std::shared_ptr<Channel> channel;
};

TEST_F(MoveChannelTest, PollsAtOnceAndThenOnlyAfterSilence) {
    ASSERT_EQ(polls.size(), 1u);
    EXPECT_EQ(polls[0].State.MoveOrder, 7);
    EXPECT_EQ(polls[0].State.ETag, "");
    // At 0.1 s a frame this is 10 s, twice the silence allowed, so it is the unanswered poll that
    // holds the next one back.
    Frames(100);
    EXPECT_EQ(polls.size(), 1u) << "never two at a time";

    polls[0].Answer({"polled", "E1"});
    Frames(40);
    socket({"pushed", "E2"});
    Frames(40);
    EXPECT_EQ(polls.size(), 1u) << "something came in 4 s ago";
    // The push was 40 + 11 frames ago, which is 5.1 s and just past the limit of 5.
    Frames(11);
    ASSERT_EQ(polls.size(), 2u);
    EXPECT_EQ(polls[1].State.MoveOrder, 7) << "messages without moves change nothing";
    EXPECT_EQ(Received(), "(polled) (pushed)");

    polls[1].Answer({"polled", "E1"});
    owner.reset();
    Frames(100);
    EXPECT_EQ(polls.size(), 2u) << "it polls as long as its owner lives";
}

TEST_F(MoveChannelTest, TakesEachMoveOnceAndInOrder) {
    // Move 7 is expected, so 9 leaves a hole: the status comes through, but i9 is dropped until
    // the poll brings it again.
    socket({9, "gap", {"i9"}, "E9"});
    EXPECT_EQ(Received(), "(gap)");
    polls[0].Answer({7, "all", {"i7", "i8", "i9"}, "E9"});
    EXPECT_EQ(Received(), "(all) i7 i8 i9");
    // Move 10 is expected now, so the first 10 - 8 = 2 moves are skipped.
    socket({8, "again", {"i8", "i9", "i10"}, "E10"});
    EXPECT_EQ(Received(), "(again) i10");
    Frames(51);
    EXPECT_EQ(polls.back().State.MoveOrder, 11);
    EXPECT_EQ(polls.back().State.ETag, "E10");
}

TEST_F(MoveChannelTest, SendsOneMoveAfterTheOther) {
    EXPECT_EQ(channel->Send("a"), SendResult::Ok);
    EXPECT_EQ(channel->Send("b"), SendResult::Ok);
    ASSERT_EQ(sent.size(), 1u);
    // The move under way counts as well as the one that waits.
    EXPECT_EQ(channel->SendQueueLength(), 2);
    EXPECT_EQ(sent[0].State.MoveOrder, 7);

    // The own move comes back by push before its send is answered. It counts once, so the next
    // state says 8 and not 9.
    socket({7, "echo", {"a"}, "E7"});
    sent[0].Answer({"first", "E7"});
    ASSERT_EQ(sent.size(), 2u);
    EXPECT_EQ(sent[1].State.MoveOrder, 8);
    EXPECT_EQ(sent[1].State.ETag, "E7");
    sent[1].Answer({"second", "E8"});
    EXPECT_FALSE(channel->IsSending());

    std::string flags;
    // A move among the items would end this loop early, so the three statuses also show that the
    // echoed "a" is not handed out. Sending is over by now, yet two items say "more": the flag
    // dates from their arrival.
    while (channel->Receive().MatchStatusExt([&](const RTNetRcvStatus<std::string>& item) {
        flags += item.Status + (item.IsSend ? " sent" : " pushed") + (item.IsSending ? ", more; " : "; ");
    })) {
    }
    EXPECT_EQ(flags, "echo pushed, more; first sent, more; second sent; ");
}

TEST_F(MoveChannelTest, LateAnswersCountNoMore) {
    channel->Send("a");
    // A move 8 means that the server took "a" as 7. The channel goes on to 9, and the later answer
    // loses both its status and its E7.
    socket({8, "reply", {"theirs"}, "E8"});
    sent[0].Answer({"late", "E7"});
    EXPECT_EQ(Received(), "(reply) theirs");
    channel->Send("b");
    EXPECT_EQ(sent[1].State.MoveOrder, 9);
    EXPECT_EQ(sent[1].State.ETag, "E8");
}

TEST_F(MoveChannelTest, WhatCameBeforeAKnownMoveIsOld) {
    const auto isOld = [&](const Channel::Message& message) {
        socket(message);
        bool isOld = false;
        channel->Receive().MatchStatusExt([&](const auto& item) { isOld = item.IsOld; });
        // A move left over here would be what the next call receives instead of its status, and
        // isOld would stay false.
        Received();
        return isOld;
    };
    EXPECT_FALSE(isOld({7, "nothing new", {}, ""}));
    EXPECT_FALSE(isOld({7, "new", {"i7"}, ""}));
    EXPECT_TRUE(isOld({7, "late", {}, ""}));
    EXPECT_FALSE(isOld({"without an order", ""}));
    channel->Send("a");
    EXPECT_FALSE(isOld({8, "before the own move", {}, ""})) << "the server may not have it yet";
    // A move 9 shows that the own move became 8, so from here on 8 is old.
    EXPECT_FALSE(isOld({9, "reply", {"i9"}, ""}));
    EXPECT_TRUE(isOld({8, "late", {"a"}, ""})) << "though its answer is still missing";
}

TEST_F(MoveChannelTest, AnOwnMoveNeverOvertakesAnUnreadOne) {
    socket({"status", "E"});
    EXPECT_EQ(channel->Send("a"), SendResult::Ok);
    sent[0].Answer({"sent", "E7"});
    socket({8, "status", {"theirs"}, "E8"});
    // The move is refused and not queued: after reading, the caller has to send it again.
    EXPECT_EQ(channel->Send("b"), SendResult::OutOfSync);
    EXPECT_EQ(sent.size(), 1u);
    Received();
    EXPECT_EQ(channel->Send("b"), SendResult::Ok);
}

TEST_F(MoveChannelTest, TheFirstErrorIsFinal) {
    socket({7, "status", {"unread"}, "E7"});
    Received();
    channel->Send("a");
    // This status is still unread when the send fails, and it is lost: the error comes out alone.
    socket({"lost", "E"});
    sent[0].Fail(error("refused"));
    sent[0].Fail(error("second"));
    EXPECT_EQ(Received(), "!refused");
    EXPECT_EQ(Received(), "!refused") << "every time it is asked";
    EXPECT_EQ(zub::MessageOf(channel->LastError()), "refused");
    EXPECT_EQ(channel->Send("b"), SendResult::OutOfSync);
    EXPECT_EQ(channel->SendQueueLength(), 1);
}

TEST_F(MoveChannelTest, AMoveThatNobodyCanReadEndsItAfterWhatCameBefore) {
    const auto message = [](int order, std::vector<std::string> moves) {
        Channel::Message result(order, "status", std::move(moves), "E");
        // This stands for the move right behind the readable ones. After {5, i5} that is 6, below
        // the expected 7, and it is ignored; after {7, i7} it is 8, the next one needed, and it
        // ends the channel.
        result.Unreadable = error("strange move");
        return result;
    };
    socket(message(5, {"i5"}));
    EXPECT_EQ(Received(), "(status)") << "it has gone on since then";
    socket(message(7, {"i7"}));
    EXPECT_EQ(Received(), "(status) i7 !strange move");
    EXPECT_EQ(channel->Send("a"), SendResult::OutOfSync);
    EXPECT_EQ(Received(), "!strange move");
}

TEST_F(MoveChannelTest, ASenderThatThrowsHasFailed) {
    const auto broken = RtNet::Connect<Channel>(
        [](const RTNetState&, const std::string&, auto, auto) { throw zub::Error("no words"); },
        [](const RTNetState&, auto) {}, [](auto) {}, *owner, 1, 5);
    // The exception does not leave Send; it comes out through Receive like a failed answer.
    EXPECT_EQ(broken->Send("a"), SendResult::Ok);
    EXPECT_TRUE(broken->Receive().MatchException(
        [](std::exception_ptr error) { EXPECT_EQ(zub::MessageOf(error), "no words"); }));
}

} // namespace
