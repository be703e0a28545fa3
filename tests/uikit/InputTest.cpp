/*
 * Checks the stack of input modes where its steps are animations: a change is queued, and its
 * steps run when the queue gets to it. A mode has one pair of steps for joining and quitting the
 * stack and another for gaining and losing the top, and the tests read the order of both from the
 * notes. The stack also logs its contents, top first, which StackLog() picks out of the other
 * lines.
 */
#include "AnimFixture.h"
#include "uikit/anim/Animations.h"
#include "uikit/input/InputModeBehaviour.h"
#include "uikit/input/InputModes.h"

#include <gmock/gmock.h>

using namespace quelt;
using testing::ElementsAre;

namespace {

class InputModeTest : public AnimFixture {
protected:
    InputModeTest() {
        Modes = Root->Add<InputModeBehaviour>();
        Modes->AnimController = Queue;
    }

    InputModePtr Mode(std::string name) {
        // Here .in and .out frame the whole stay on the stack, while + and - come each time the
        // mode gains or loses the top.
        const auto step = [&](const char* what) { return Animations::Action(Note(name + what)); };
        return InputModes::Create(name, step("+"), step("-"), step(".in"), step(".out"));
    }
    // Log lines about the stack since the last call.
    std::vector<std::string> StackLog() {
        // Taking the log empties it, so a later HasLogged() would not find these lines.
        std::vector<std::string> lines = std::exchange(Log, {});
        std::erase_if(lines, [](const std::string& line) {
            return line.find('[') == line.npos && line.find("InputManagerPop") == line.npos;
        });
        return lines;
    }

    platform::Handle<InputModeBehaviour> Modes;
};

TEST_F(InputModeTest, ModesComeAndGoInTheirTurn) {
    Modes->Push(Mode("A"));
    Modes->Push(Mode("B"));
    Modes->Pop();
    EXPECT_EQ(Notes(), "A.in A+ A- B.in B+ B- B.out A+");
    EXPECT_THAT(StackLog(),
                ElementsAre("Pushing []", "Pushed [A]", "Pushing [A]", "Pushed [B,A]", "Popping [B,A]",
                            "Starting InputManagerPop", "Popped [A]", "Ended InputManagerPop"));
    // Replacing changes only who is on top: A gets no .out and C no .in. A reset, further down,
    // takes each mode off with both steps, and C is not activated when D goes.
    Modes->ReplaceTop(Mode("C"));
    EXPECT_EQ(Notes(), "A- C+");
    Modes->Push(Mode("D"));
    Notes();
    StackLog();
    Modes->Reset(Mode("E"));
    EXPECT_EQ(Notes(), "D- D.out C- C.out E.in E+");
    EXPECT_THAT(StackLog(), ElementsAre("Reset [D,C]", "Pushing []", "Pushed [E]", "Resetted [E]"));
}

TEST_F(InputModeTest, ChangesWaitForWhatWasQueuedBefore) {
    Queue->Add(Lasting("card", 3));
    Modes->Push(Mode("A"));
    Modes->Push(Mode("B"));
    // Both pushes stand behind the card in the queue, so the stack is still empty.
    EXPECT_EQ(Modes->InputModeManager().TopInputMode(), nullptr);
    FramesToIdle();
    EXPECT_EQ(Notes(), "card.start card.tick card.tick card.tick card.end A.in A+ A- B.in B+");
}

TEST_F(InputModeTest, ChangesOfAScreenThatIsGoneDoNothing) {
    const auto screen = platform::Object::Make("Screen");
    const auto modes = screen->Add<InputModeBehaviour>();
    modes->AnimController = Queue;
    modes->Push(Mode("A"));
    Notes();
    Queue->Add(Lasting("card", 3));
    modes->Push(Mode("B"));
    modes->Pop();
    // The queue belongs to the fixture and outlives the screen. What the screen had queued is
    // passed over without an error, and A gets no step for leaving.
    screen->Destroy();
    FramesToIdle();
    EXPECT_EQ(Notes(), "card.start card.tick card.tick card.tick card.end");
    EXPECT_EQ(Errors, std::vector<std::string>());
}

TEST_F(InputModeTest, LeavingAnEmptyStackIsToldAndTheQueueGoesOn) {
    Modes->Pop();
    Modes->Push(Mode("A"));
    EXPECT_EQ(Notes(), "A.in A+");
    EXPECT_FALSE(Errors.empty());
}

TEST_F(InputModeTest, AModeShowsItsObjects) {
    const auto panel = platform::Object::Make("Panel");
    panel->SetActive(false);
    const auto seen = [&](const char* text) {
        return [=, this] { Noted.push_back(text + std::string(panel->IsActive() ? "(shown)" : "(hidden)")); };
    };
    // The mode's own steps run while the panel is hidden: the first before it is shown, the last
    // after it is hidden again. So both notes say hidden.
    Modes->Push(InputModes::Create("Zoom", seen("on"), InputModes::Objects{panel}, seen("off")));
    EXPECT_TRUE(panel->IsActive());
    Modes->Pop();
    EXPECT_EQ(Notes(), "on(hidden) off(hidden)");
    EXPECT_TRUE(HasLogged("Activating Panel"));
    // Several as one, backwards on the way out.
    Modes->Push(InputModes::Sequence({Mode("A"), Mode("B")}));
    EXPECT_EQ(Modes->InputModeManager().TopInputMode()->Name(), "A-B");
    Modes->Pop();
    // Each kind of step runs for both modes before the next kind begins.
    EXPECT_EQ(Notes(), "A.in B.in A+ B+ B- A- B.out A.out");
}

} // namespace
