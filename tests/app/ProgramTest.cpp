// Starts the game itself, as a player would.
#include "platform/core/Folders.h"
#include "platform/drawing/Picture.h"
#include "support/TemporaryFolder.h"
#include "UsageServer.h"

#include <array>
#include <fcntl.h>
#include <fstream>
#include <gmock/gmock.h>
#include <set>
#include <sys/file.h>
#include <unistd.h>

using testing::HasSubstr;
using testing::Not;

namespace {

// Runs the built quelt program as a separate process and judges it from outside: by its exit
// status, by what it printed and by the picture it wrote. Run points the program's data and its
// resources at the fixture's temporary folder, so a test puts a scene or a lock there beforehand
// and finds the pictures there afterwards. ColorsOf then tells a drawn picture from a blank one
// without needing a stored image to compare with.
struct Outcome {
    int Status;
    std::string Printed;
};

class ProgramTest : public testing::Test {
protected:
    Outcome Run(const std::string& arguments) {
        // The shell splits the arguments, so a test quotes what must stay together. The time limit
        // ends a program that hangs, and 2>&1 is needed because popen reads standard output only,
        // while complaints may go to standard error.
        const std::string command =
            "QUELT_DATA='" + Folder.Path().string() + "' QUELT_RESOURCES='" + Folder.Path().string() +
            "' timeout 60 '" + (platform::Folders::Program() / "quelt").string() + "' " + arguments + " 2>&1";
        FILE* pipe = popen(command.c_str(), "r");
        std::string printed;
        std::array<char, 4096> buffer;
        // Reads until the program closes its output. This has to come before pclose, or a program
        // with much to say could not finish writing. The buffer has no closing zero, hence the
        // count.
        while (const std::size_t count = fread(buffer.data(), 1, buffer.size(), pipe))
            printed.append(buffer.data(), count);
        return {WEXITSTATUS(pclose(pipe)), printed};
    }
    // How many different colours the picture shows; 0 when it has another size.
    std::size_t ColorsOf(const std::string& file, int width, int height) {
        const auto picture = platform::Picture::Load((Folder.Path() / file).string());
        if (picture->Width() != width || picture->Height() != height) return 0;
        // The set drops repeated colours, so a picture filled with one colour gives 1. That is why
        // the tests ask for more than 1, and why the 0 for a wrong size fails them too.
        return std::set<std::uint32_t>(picture->Pixels().begin(), picture->Pixels().end()).size();
    }
    // The blanks around the quotes let a test append the result directly to an option, as in
    // "--screenshot" + PathOf("lobby.png").
    std::string PathOf(const std::string& file) const {
        return " '" + (Folder.Path() / file).string() + "' ";
    }

    TemporaryFolder Folder;
};

TEST_F(ProgramTest, BadUseIsToldAndEndsWithTwo) {
    const struct {
        const char* Arguments;
        const char* Message;
    } cases[] = {{"--frames", "--frames wants a value"},
                 {"--frames 0", "--frames wants a number from 1 on, not \"0\""},
                 {"--frames 7x", "not \"7x\""},
                 {"--size 1280", "--size wants two numbers"},
                 {"--size 1280x", "--size wants two numbers"},
                 {"--size 99999x10", "--size wants two numbers"},
                 {"--screenshot ''", "--screenshot wants a value"},
                 {"--fullscreen", "unknown argument \"--fullscreen\""}};
    for (const auto& [arguments, message] : cases) {
        const Outcome outcome = Run(arguments);
        // Status 2 is for bad arguments alone; a run that was asked for properly but failed ends
        // with 1 in the tests below.
        EXPECT_EQ(outcome.Status, 2) << arguments;
        EXPECT_THAT(outcome.Printed, HasSubstr(message));
        EXPECT_THAT(outcome.Printed, HasSubstr("usage: quelt"));
    }
}

TEST_F(ProgramTest, TheLobbyIsDrawnWithoutADisplay) {
    // Has to exist before Run and until its events are read, since the program reports its start
    // while it runs.
    const UsageServer usage;
    const Outcome outcome = Run("--offscreen --frames 30 --size 800x450 --screenshot" + PathOf("lobby.png"));
    EXPECT_EQ(outcome.Status, 0);
    for (const char* complaint : {"lacks", "has no", "There is no", "Exception"})
        EXPECT_THAT(outcome.Printed, Not(HasSubstr(complaint)));
    EXPECT_GT(ColorsOf("lobby.png", 800, 450), 1000u);
    EXPECT_THAT(usage.Events(1), testing::ElementsAre("name=StartGame&platform=Linux&metric_count=1"));
}

// A double click on the icon is enough for it.
TEST_F(ProgramTest, OneProgramAtATimeHasTheSavedGames) {
    const std::string frames = "--offscreen --frames 1 --size 64x64 --scene Kit";
    {
        // O_CLOEXEC keeps the program from inheriting this descriptor, so the lock is held by the
        // test alone and ends with its close.
        const int other = open((Folder.Path() / "lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600);
        ASSERT_EQ(flock(other, LOCK_EX), 0);
        const Outcome outcome = Run(frames);
        EXPECT_EQ(outcome.Status, 1);
        EXPECT_EQ(outcome.Printed, "quelt: Quelt is running already.\n");
        close(other); // as the end of a program does
    }
    // The lock file is still in the folder, so this also shows that the lock on it counts and not
    // its presence.
    EXPECT_EQ(Run(frames).Status, 0);
}

// Fonts choose among their faces by the player's language, and some have no figures in which "10" can be
// read.
TEST_F(ProgramTest, NumbersLookAlikeInEveryLanguage) {
    // The stream below is a temporary that is closed at the end of its statement, so the scene is
    // complete on disk before the first run reads it.
    std::filesystem::create_directory(Folder.Path() / "scenes");
    std::ofstream(Folder.Path() / "scenes/Numbers.xml")
        << R"(<Scene><Canvas><Object place="0,0,200,50"><Label text="10" style="card.value"/></Object>
              <Object place="0,50,200,50"><Label text="דוד 10" style="name"/></Object></Canvas></Scene>)";
    const auto draw = [this](const std::string& language) {
        // The program inherits the language through popen, so it must be set before Run and is
        // removed right after it.
        setenv("LC_ALL", language.c_str(), 1);
        const Outcome outcome =
            Run("--offscreen --frames 2 --scene Numbers --screenshot" + PathOf(language + ".png"));
        unsetenv("LC_ALL");
        EXPECT_EQ(outcome.Status, 0) << outcome.Printed;
        // Blank pictures would be equal in every language, so each one must show something before
        // the comparison means anything.
        EXPECT_GT(ColorsOf(language + ".png", 1280, 720), 1u);
        return platform::Picture::Load((Folder.Path() / (language + ".png")).string());
    };
    const auto english = draw("en_GB.UTF-8");
    for (const char* language : {"he_IL.UTF-8", "ja_JP.UTF-8", "ar_EG.UTF-8", "ru_RU.UTF-8"})
        EXPECT_TRUE(std::ranges::equal(draw(language)->Pixels(), english->Pixels())) << language;
}

TEST_F(ProgramTest, WhatIsMissingIsToldAndShownAsAPlaceholder) {
    Outcome outcome = Run("--offscreen --scene Nowhere --screenshot" + PathOf("missing.png"));
    EXPECT_EQ(outcome.Status, 1);
    EXPECT_THAT(outcome.Printed, HasSubstr("There is no scene 'Nowhere'"));
    EXPECT_GT(ColorsOf("missing.png", 1280, 720), 1u);

    std::filesystem::create_directory(Folder.Path() / "scenes");
    std::ofstream(Folder.Path() / "scenes/Odd.xml")
        << R"(<Scene><Canvas name="Odd"><Object><Image image="icons/no_such_icon"/></Object><NoSuchTemplate/>
              <Object><SoundSource clip="sounds/no_such_sound"/></Object></Canvas></Scene>)";
    // A missing part does not end the program as a missing scene does: it is named in the output,
    // the rest is drawn and the status stays 0.
    outcome = Run("--offscreen --scene Odd --screenshot" + PathOf("odd.png"));
    EXPECT_EQ(outcome.Status, 0);
    for (const char* missing : {"no_such_icon", "NoSuchTemplate", "no_such_sound"})
        EXPECT_THAT(outcome.Printed, HasSubstr(missing));
    EXPECT_GT(ColorsOf("odd.png", 1280, 720), 1u);

    outcome = Run("--offscreen --frames 1 --screenshot /no/such/folder/file.png");
    EXPECT_EQ(outcome.Status, 1);
    EXPECT_THAT(outcome.Printed, HasSubstr("No picture was written"));
}

} // namespace
