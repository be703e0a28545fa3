#include "platform/world/Animator.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/ComponentFactory.h"
#include "WorldFixture.h"

using namespace platform;

namespace {

class Bell : public Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    void Ring(int times) { Rung += times; }
    int Rung = 0;
};

const zub::Member bellMembers[] = {Operation<&Bell::Ring>("Ring")};
const zub::MemberTable Bell::Members{"Bell", &Component::Members, bellMembers};

class Animators : public WorldFixture {
protected:
    Animator& Make(const std::string& animation) {
        ComponentFactory::Add({ClassOf<Bell>()});
        Write("animations/Chest", "<Animation>" + animation + "</Animation>");
        LoadScene(
            "<Object name='Chest'><Animator animation='Chest'/><Object name='Lid'><Bell/></Object></Object>");
        return *Named("Chest").Get<Animator>();
    }
    Vector3 Lid() { return Named("Lid").Place().LocalPosition(); }
};

constexpr const char* Chest = R"(
    <State name="Closed"><Track part="Lid" of="position" keys="0:0,0,0"/></State>
    <State name="Opening" length="1" next="Open">
        <Track part="Lid" of="position" keys="0:0,0,0+1:0,4,0"/>
        <Call at="0.5" do='#Lid.Ring(1)'/>
    </State>
    <State name="Open" length="1" loops="true"><Call at="0" do='#Lid.Ring(10)'/></State>
    <State name="Full"/>
    <Way from="Closed" to="Opening" when="Open"/>
    <Way from="Open" to="Full" when="Ready,Coins>2"/>
    <Way to="Closed" when="Coins=0,!Ready,Close"/>)";

TEST_F(Animators, GoTheWaysThatTheirParametersOpen) {
    Animator& chest = Make(Chest);
    Frame();
    EXPECT_TRUE(chest.IsIn("Closed"));
    chest.SetTrigger("Open");
    Frame(0.25);
    Frame(0.25);
    EXPECT_TRUE(chest.IsIn("Opening"));
    EXPECT_FLOAT_EQ(Lid().y, 1) << "the state begins in the frame that opens the way";

    Frame(1);
    EXPECT_TRUE(chest.IsIn("Open")) << "a state ends by itself";
    EXPECT_FLOAT_EQ(chest.Progress(), 0.25f) << "no time gets lost between states";
    EXPECT_EQ(Lid(), Vector3(0, 4, 0));

    chest.SetBool("Ready", true);
    chest.SetInteger("Coins", 2);
    Frame();
    EXPECT_TRUE(chest.IsIn("Open"));
    chest.SetInteger("Coins", 3);
    Frame();
    EXPECT_TRUE(chest.IsIn("Full"));

    chest.SetBool("Ready", false);
    chest.SetInteger("Coins", 0);
    Frame();
    EXPECT_TRUE(chest.IsIn("Full"));
    chest.SetTrigger("Close");
    Frames(3);
    EXPECT_TRUE(chest.IsIn("Closed")) << "the trigger for opening is used up";
}

TEST_F(Animators, MakeTheCallsOfTheirTimeline) {
    Animator& chest = Make(Chest);
    Bell& bell = *Named("Lid").Get<Bell>();
    chest.Play("Opening");
    Frame(0.4);
    EXPECT_EQ(bell.Rung, 0);
    Frames(2, 0.3);
    EXPECT_EQ(bell.Rung, 11)
        << "one long frame may take in the end of one state and the beginning of the next";
    Frame(2);
    EXPECT_EQ(bell.Rung, 31) << "once in each round";
    chest.PlayFrom("Opening", 0.75f);
    EXPECT_FLOAT_EQ(Lid().y, 3);
    Frame(0.1);
    EXPECT_EQ(bell.Rung, 31);
}

TEST_F(Animators, StandStillWhileOffAndBeginAnewWithTheirObject) {
    Animator& chest = Make(Chest);
    chest.Play("Opening");
    Frame(0.25);
    chest.SetEnabled(false);
    Frame(10);
    EXPECT_FLOAT_EQ(Lid().y, 1);
    chest.SetEnabled(true);
    Frame(0.25);
    EXPECT_FLOAT_EQ(Lid().y, 2);

    chest.Owner().SetActive(false);
    chest.Owner().SetActive(true);
    EXPECT_TRUE(chest.IsIn("Closed"));
    EXPECT_EQ(Lid().y, 0);
}

TEST_F(Animators, BeginFromWhatTheyFind) {
    Animator& chest = Make(R"(<State name="Idle"/>
        <State name="Fall" length="1">
            <Track part="Lid" of="position" keys="1:0,0,0"/><Track part="Lid" of="rotation" keys="1:0,0,0"/>
        </State>)");
    Named("Lid").Place().SetLocalPosition({8, 0, 0});
    Named("Lid").Place().SetLocalEuler({0, 0, 340});
    chest.Play("Fall");
    Frame(0.5);
    EXPECT_FLOAT_EQ(Lid().x, 4);
    EXPECT_NEAR(Named("Lid").Place().LocalEuler().z, 350, 0.01) << "the short way round";
    EXPECT_FALSE(chest.HasEnded());
    Frame(0.5);
    EXPECT_TRUE(chest.HasEnded());
}

TEST_F(Animators, TellWhatIsWrongAndGoOn) {
    Animator& chest =
        Make(R"(<State name="A" length="0.1" next="B"><Track part="Door" of="position" keys="0:1,1,1"/>
                                  <Call at="0" do="#Lid.Sing"/></State>
                              <State name="B" next="A"/>)");
    Frames(20);
    auto told = [this](const char* what) {
        return std::count_if(Errors.begin(), Errors.end(),
                             [=](const std::string& error) { return error.find(what) != error.npos; });
    };
    EXPECT_EQ(told("Door"), 1) << "a track is told once";
    EXPECT_GT(told("Sing"), 1) << "a call each time";
    chest.Play("C");
    EXPECT_FALSE(chest.IsIn("C"));

    const char* broken[] = {"",
                            "<State name='A' loops='true'/>",
                            "<State name='A' next='B'/>",
                            "<State name='A'",
                            "<State name='A'/><Way to='A'/>",
                            "<State name='A'><Track of='position' keys='1'/></State>"};
    for (const char* animation : broken) {
        Errors.clear();
        Animator& none = Make(animation);
        none.SetTrigger("Open");
        Frames(2);
        EXPECT_EQ(Errors.size(), 1u) << animation;
        EXPECT_EQ(none.CurrentState(), "");
    }
}

} // namespace
