/*
 * Checks components that tie scene objects to stored settings: the single preferences instance,
 * objects switched by a flag, the shared controller holder and the version label. Objects are made
 * by hand, and where a component acts by itself, one frame is run before looking at the result.
 */
#include "client/ControllerHolder.h"
#include "client/PrefEnabler.h"
#include "client/QueltPlayerPrefs.h"
#include "client/ZubVersionNumber.h"
#include "client/ZubVersionNumberDisplay.h"
#include "foundation/Clock.h"
#include "foundation/Logging.h"
#include "foundation/Settings.h"
#include "platform/core/scene/FrameLoop.h"

#include <gmock/gmock.h>

using namespace quelt;
using platform::Handle;
using platform::Object;

namespace {

class SceneSettingsTest : public testing::Test {
protected:
    ~SceneSettingsTest() override { zub::Settings::Close(); }

    zub::StepClock clock_;
    platform::FrameLoop loop_;
};

TEST_F(SceneSettingsTest, TheOneInstanceIsFoundOrMade) {
    std::vector<std::string> errors;
    // The callback writes to a local list, so it has to be unsubscribed before the test returns.
    int subscription =
        zub::LogConsole::Subscribe([&](std::string_view message, std::string_view, zub::LogLevel level) {
            if (level == zub::LogLevel::Error) errors.emplace_back(message);
        });
    Handle<QueltPlayerPrefs> placed = Object::Make("Options")->Add<QueltPlayerPrefs>();
    EXPECT_EQ(QueltPlayerPrefs::Instance(), placed);
    EXPECT_TRUE(QueltPlayerPrefs::IsAlive());
    placed->Owner().Destroy();
    EXPECT_FALSE(QueltPlayerPrefs::IsAlive());

    Handle<Object> first = Object::Make("First");
    Handle<Object> second = Object::Make("Second");
    first->Add<QueltPlayerPrefs>();
    second->Add<QueltPlayerPrefs>();
    // With two instances present, neither is trusted: one error is logged, both objects are
    // destroyed and a new one named after the type is made. The next call returns that one without
    // logging again.
    Handle<QueltPlayerPrefs> made = QueltPlayerPrefs::Instance();
    EXPECT_EQ(made->Owner().Name(), "QueltPlayerPrefs");
    EXPECT_FALSE(first || second);
    EXPECT_EQ(QueltPlayerPrefs::Instance(), made);
    EXPECT_THAT(errors,
                testing::ElementsAre("You have more than one QueltPlayerPrefs in the scene. You only need 1, "
                                     "it's a singleton!"));
    zub::LogConsole::Unsubscribe(subscription);
}

TEST_F(SceneSettingsTest, ObjectsFollowAStoredFlag) {
    // The target is on when "stored value is not 0" equals EnableIfSet: 2 with true gives on, 1
    // with false gives off. Any nonzero number counts as set.
    struct Case {
        int Stored;
        bool EnableIfSet;
        bool IsOn;
    };
    for (auto [stored, enableIfSet, isOn] :
         {Case{0, true, false}, Case{2, true, true}, Case{1, false, false}, Case{0, false, true}}) {
        zub::Settings::Plain().SetInt("Beta", stored);
        Handle<Object> target = Object::Make("Target");
        // Serves merely as a component that can be enabled or disabled, next to the target, which
        // is a whole object.
        Handle<PrefEnabler> other = Object::Make("Other")->Add<PrefEnabler>();
        Handle<PrefEnabler> enabler = Object::Make("Enabler")->Add<PrefEnabler>();
        // The fields are filled in before the first frame runs, because that is when the enabler
        // applies them.
        enabler->pref = "Beta";
        enabler->enableIfPrefSet = enableIfSet;
        enabler->target = target;
        enabler->targetBehavior = other;
        loop_.RunFrame();
        EXPECT_EQ(target->IsActiveSelf(), isOn);
        EXPECT_EQ(other->IsEnabled(), isOn);
    }
}

TEST_F(SceneSettingsTest, TheControllerHolderIsMadeOnce) {
    Handle<Object> made = GetControllerHolder();
    EXPECT_EQ(made->Name(), "Controllers");
    EXPECT_EQ(GetControllerHolder(), made);
}

// A label type that only this test knows. The display can't name it, so it has to write the text
// through the member table, under the name "text".
struct PlainLabel : platform::Component {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }
    std::string Text;
};
// Defined before the table that lists it, since statics in one file are initialized in order.
const zub::Member labelMembers[] = {zub::Field<&PlainLabel::Text>("text")};
const zub::MemberTable PlainLabel::Members{"PlainLabel", &Component::Members, labelMembers};

TEST_F(SceneSettingsTest, ALabelShowsTheVersion) {
    Handle<PlainLabel> label = Object::Make("Version")->Add<PlainLabel>();
    label->Owner().Add<ZubVersionNumberDisplay>()->text = label;
    loop_.RunFrame();
    EXPECT_EQ(label->Text, "Ver. " + ZubVersionNumber::Instance().ToString());
}

} // namespace
