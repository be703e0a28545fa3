/*
 * Loads small scenes from text and plays the animation components in them, to check how
 * parameters, events and templates reach the animations that are built. A component turns its
 * settings into an animation with CreateAnim, while PlayAnim and PlaySeq also hand it to the
 * queue. Ear is the receiver that the scenes wire their events to, and it writes into the
 * fixture's Noted list. Parameters set on a component stay there for later plays.
 */
#include "AnimFixture.h"
#include "foundation/Errors.h"
#include "platform/core/scene/ComponentFactory.h"
#include "uikit/anim/SeqAnim.h"
#include "uikit/anim/ZubEventAnim.h"
#include "uikit/anim/ZubSeqAnim.h"
#include "uikit/anim/ZubTransformAnim.h"
#include "uikit/anim/ZubTranslateAnim.h"
#include "uikit/anim/ZubWaitUntilClickAnim.h"

using namespace platform;
using namespace quelt;

namespace {

// Notes what events call.
class Ear : public Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Shared by all ears, because the scene loader creates them and cannot pass them a list. It
    // must be set before an event reaches an ear, as the methods use it unchecked.
    static inline std::vector<std::string>* Notes = nullptr;

    void Hear() { Notes->push_back("heard"); }
    void HearText(std::string text) { Notes->push_back(text); }
    void HearObject(Handle<Object> object) { Notes->push_back(object->Name()); }
};

// These strings are the method names that scene text uses, as in "#Ear.HearText". A method missing
// here could not be wired by name.
const zub::Member earMembers[] = {Operation<&Ear::Hear>("Hear"), Operation<&Ear::HearText>("HearText"),
                                  Operation<&Ear::HearObject>("HearObject")};
const zub::MemberTable Ear::Members{"Ear", &Component::Members, earMembers};

class SceneAnimTest : public AnimFixture {
protected:
    SceneAnimTest() {
        // Makes the Ear element known to the scene loader, so this has to come before AddScene. It
        // runs again for each test.
        ComponentFactory::Add({ClassOf<Ear>()});
        Ear::Notes = &Noted;
    }
    Vector3 PositionOf(std::string_view name) { return At(name).Place().Position(); }
};

} // namespace

TEST_F(SceneAnimTest, ParametersAreMadeWhenSet) {
    Handle<ZubAnim> anim = Root->Add<ZubAnim>();
    // Asking with false just looks and leaves the list empty. Asking with true creates the
    // parameter once and then returns the same one.
    EXPECT_EQ(anim->GetParameter("x", false), nullptr);
    EXPECT_TRUE(anim->parameters.empty());
    EXPECT_EQ(anim->GetParameter("x", true), anim->GetParameter("x", true));
    EXPECT_EQ(anim->parameters.size(), 1u);
    EXPECT_THROW(anim->PlayAnim(), zub::NotImplementedError);

    Handle<ZubAnim> reader = Root->Add<ZubAnim>();
    // A component with a source reads the values of that source, but refuses to write them.
    reader->parameterSource = anim;
    anim->SetStringValueParameter("3");
    EXPECT_EQ(reader->GetStringValueParameter(), "3");
    EXPECT_THROW(reader->SetStringValueParameter("4"), zub::InvalidOperationError);
    EXPECT_THROW(Root->Add<ZubTranslateAnim>()->CreateAnim(), zub::InvalidOperationError);
}

TEST_F(SceneAnimTest, ASequenceHandsItsTargetToItsMembers) {
    AddScene(R"(
        <Object name="Card"/><Object name="Own"/>
        <Object name="Seq">
            <ZubSeqAnim animMode="Parallel"/>
            <Object><ZubTransformAnim targetParameter="target" duration="0.2"/>
                <Object name="Place" position="1,2,3"/></Object>
            <Object><ZubRotateAnim targetParameter="target" duration="0.2" targetRotation="0,0,90"/></Object>
            <Object><ZubTransformAnim target="#Own" duration="0.2"/>
                <Object position="9,0,0"/></Object>
        </Object>)");
    // The child that marks the destination is not found by name once the scene is loaded, yet its
    // position still serves as the target below.
    EXPECT_FALSE(Loop.Scenes().FindObject("Place"));
    Handle<ZubSeqAnim> sequence = At("Seq").Get<ZubSeqAnim>();
    // Two members name the parameter "target" and so move Card. The third has its own target and
    // must keep it.
    sequence->SetTargetParameter(At("Card"));
    sequence->PlaySeq();
    FramesToIdle();
    EXPECT_EQ(PositionOf("Card"), Vector3(1, 2, 3));
    EXPECT_NEAR(At("Card").Place().Euler().z, 90, 0.01);
    EXPECT_EQ(PositionOf("Own"), Vector3(9, 0, 0));
}

TEST_F(SceneAnimTest, EventsGetTheParameters) {
    AddScene(R"(
        <Object name="Event">
            <ZubEventAnim perform="#Ear.Hear" performTarget="#Ear.HearObject" performString="#Ear.HearText"/>
            <Object name="Ear"><Ear/></Object>
        </Object><Object name="Card"/>)");
    Handle<ZubAnim> anim = At("Event").Get<ZubAnim>();
    // Neither target nor string is set, so of the three events just the plain one is called.
    anim->PlayAnim();
    EXPECT_EQ(Notes(), "heard");
    anim->SetTargetParameter(At("Card"));
    anim->SetStringValueParameter("5 damage");
    anim->PlayAnim();
    // The string event comes first, then the one for the target, then the plain one.
    EXPECT_EQ(Notes(), "5 damage Card heard");
    EXPECT_TRUE(HasLogged("Executing EventAnim Event against Card"));
    // Whoever listens when its turn comes hears it.
    const AnimPtr built = anim->CreateAnim();
    At("Event").Need<ZubEventAnim>().perform.Add(Note("late"));
    Queue->Add(built);
    EXPECT_EQ(Notes(), "5 damage Card heard late");
}

TEST_F(SceneAnimTest, WaitsUntilSomethingIsHiddenOrTheTimeIsOver) {
    AddScene(R"(
        <Object name="Wait">
            <ZubWaitUntilClickAnim duration="1" show="#Panel" showGroup="#Arrow" onHide="#Ear.Hear"/>
            <Object name="Panel" active="false"/><Object name="Arrow" active="false"/>
            <Object name="Ear"><Ear/></Object>
        </Object>)");
    Handle<Object> wait = At("Wait");
    Handle<ZubAnim> anim = wait->Get<ZubAnim>();
    anim->PlayAnim();
    EXPECT_TRUE(wait->Child("Panel")->IsActive() && wait->Child("Arrow")->IsActive());
    // One second is ten frames: nine must stay silent, and the tenth hides both objects and calls
    // onHide.
    Frames(9);
    EXPECT_EQ(Notes(), "");
    Frame();
    EXPECT_EQ(Notes(), "heard");
    EXPECT_FALSE(wait->Child("Panel")->IsActive() || wait->Child("Arrow")->IsActive());
    FramesToIdle();

    anim->PlayAnim();
    Frame();
    // Hiding one of the two shown objects is enough. The next frame ends the wait long before its
    // second is over and hides the panel too.
    wait->Child("Arrow")->SetActive(false);
    Frame();
    EXPECT_EQ(Notes(), "heard");
    EXPECT_FALSE(wait->Child("Panel")->IsActive());
    EXPECT_EQ(FramesToIdle(), 1);
}

TEST_F(SceneAnimTest, TemplatesAreCopiedWhenTheirTurnComes) {
    AddScene(R"(<Object name="Maker"><ZubPrefabAnim prefab="#Spark"/><Object name="Spark"/></Object>)");
    // Keeps the queue busy, so the prefab animation has to wait. The copy, told from its template
    // by the "(Clone)" in its name, appears a frame later and not at the call of PlayAnim.
    Queue->Add(Lasting("first", 2));
    At("Maker").Get<ZubAnim>()->PlayAnim();
    EXPECT_FALSE(Loop.Scenes().FindObject("Spark(Clone)"));
    Frame();
    EXPECT_TRUE(Loop.Scenes().FindObject("Spark(Clone)"));
}
