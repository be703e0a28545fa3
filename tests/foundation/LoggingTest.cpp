/*
 * Listens on LogConsole and compares what ZubLogger and OrvelTextWriter send there: level, channel
 * prefix, formatted text, the causes of an exception and its call stack. Most tests collect the
 * lines in a Logged object, which must exist before the first call that is to be seen.
 */
#include "foundation/Logging.h"
#include "foundation/Errors.h"
#include "foundation/OrvelTextWriter.h"

#include <gmock/gmock.h>

using namespace zub;
using testing::ElementsAre;
using testing::Pair;

// Functions of this file alone have no name in a call stack.
[[gnu::noinline]] void FailWithName() {
    throw FormatError("no number");
}

namespace {

// What reaches the log console while this lives.
class Logged : public std::vector<std::pair<LogLevel, std::string>> {
public:
    Logged()
        : subscription_(LogConsole::Subscribe([this](std::string_view message, std::string_view,
                                                     LogLevel level) { emplace_back(level, message); })) {}
    // The callback holds this, so it has to be gone before the object is.
    ~Logged() { LogConsole::Unsubscribe(subscription_); }

private:
    int subscription_;
};

TEST(Logging, NamesItsChannel) {
    Logged lines;
    ZubLogger::GetLog("AI")->Log("thinks");
    // Without arguments the text is not formatted, and {0} stays as written.
    ZubLogger::GetLog("")->LogWarning("plain {0}");
    ZubLogger::GetLog("AI")->LogError("{0} of {1}", 1, 2);
    ZubLogger::Log("{0}", "text");
    EXPECT_THAT(lines, ElementsAre(Pair(LogLevel::Info, "[AI] thinks"), Pair(LogLevel::Warning, "plain {0}"),
                                   Pair(LogLevel::Error, "[AI] 1 of 2"), Pair(LogLevel::Info, "text")));
    // One argument has index 0 only, so {1} is an error and not an empty place.
    EXPECT_THROW(ZubLogger::Log("{1}", "text"), FormatError);
}

TEST(Logging, TellsExceptionsWithWhatCausedThem) {
    Logged lines;
    const auto cause = std::make_exception_ptr(FormatError("no number"));
    ZubLogger::GetLog("AI")->LogException(std::make_exception_ptr(Error("bad card", cause)));
    // ASSERT stops the test here, as lines[0] would not exist in an empty list.
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_EQ(lines[0].first, LogLevel::Exception);
    EXPECT_EQ(lines[0].second, "Error: bad card\n ---> FormatError: no number");
}

TEST(Logging, TellsWhereExceptionsComeFrom) {
    std::string stack;
    // Logged ignores the second argument, the call stack, so this test subscribes by itself. It
    // copies the text, since a string_view doesn't own what it shows.
    const int subscription =
        LogConsole::Subscribe([&](std::string_view, std::string_view from, LogLevel) { stack = from; });
    try {
        // FailWithName is marked noinline to keep a frame of its own in the stack.
        FailWithName();
    } catch (...) {
        ZubLogger::LogException(std::current_exception());
    }
    LogConsole::Unsubscribe(subscription);
    EXPECT_THAT(stack, testing::HasSubstr("at FailWithName()"));
}

TEST(Logging, WritesStreamsLetterByLetter) {
    Logged lines;
    // Every character becomes a log line of its own, also the digit of a formatted number.
    OrvelTextWriter() << "ab" << 7;
    EXPECT_THAT(lines,
                ElementsAre(Pair(LogLevel::Info, "a"), Pair(LogLevel::Info, "b"), Pair(LogLevel::Info, "7")));
}

} // namespace
