/*
 * Pins down the rules of the scene system: the order of life cycle handlers and of the stages in a
 * frame, what hiding and destroying stop, how scenes replace each other, searching, copying, timed
 * calls, events and the geometry of places and boxes. Most tests let small components and
 * callbacks write words through note() into the fixture's list and compare them, in order, with
 * one expected line. Reading the list with Notes() also empties it, so each check sees only what
 * happened since the one before.
 */
#include "foundation/Errors.h"
#include "platform/core/scene/Template.h"
#include "platform/core/scene/Tween.h"
#include "platform/core/scene/Vector3Extensions.h"
#include "support/SceneFixture.h"

using namespace platform;

namespace {

// Points to the list of the running test, since each test gets a fixture of its own whose
// constructor sets it again. It has to be set before anything calls note().
std::vector<std::string>* notes = nullptr;

void note(std::string text) {
    notes->push_back(std::move(text));
}

// Notes its life cycle with the object's name.
class Witness : public Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    int Strength = 0;
    Handle<Object> Friend;
    std::function<void()> AtStart;

protected:
    void OnWake() override { note("wake:" + Owner().Name()); }
    void OnEnabled() override { note("on:" + Owner().Name()); }
    void OnStart() override {
        note("start:" + Owner().Name());
        if (AtStart) AtStart();
    }
    void OnDisabled() override { note("off:" + Owner().Name()); }
    void OnDestroyed() override { note("end:" + Owner().Name()); }
};

const zub::Member witnessMembers[] = {zub::Field<&Witness::Strength>("strength"),
                                      zub::Field<&Witness::Friend>("friend")};
const zub::MemberTable Witness::Members{"Witness", &Component::Members, witnessMembers};

// A component whose behaviour the test gives.
class Actor : public Component {
public:
    std::function<void()> AtFrame;

    // The text is taken by value because the routine keeps its parameters across the wait; a
    // reference could outlive the caller's string.
    zub::Routine LogAfter(double seconds, std::string text) {
        co_await zub::Seconds(seconds);
        note(text);
    }

protected:
    void OnFrame() override {
        if (AtFrame) AtFrame();
    }
};

// Is no component itself. It lets the search test ask for objects by an interface that Cat
// implements beside Component.
class Named {
public:
    virtual ~Named() = default;
    virtual std::string Nickname() const = 0;
};

class Cat : public Component, public Named {
public:
    std::string Nickname() const override { return "cat " + Owner().Name(); }
};

class SceneTest : public SceneFixture {
protected:
    SceneTest() { notes = &Noted; }
};

} // namespace

TEST_F(SceneTest, DestroyedThingsAreGoneAtOnceWhileTheirCodeRunsOn) {
    Handle<Object> parent = Object::Make("p");
    Handle<Object> child = Object::Make("c", parent);
    Handle<Actor> actor = child->Add<Actor>();
    // The function lives inside the actor that it destroys, and still has to run to its end. All
    // handles are captured by value, and those to the child and the actor turn false as soon as
    // Destroy() returns.
    actor->AtFrame = [=] {
        child->Destroy();
        note(child || actor ? "there" : "gone");
        note(std::to_string(parent->ChildCount()));
        note(Find<Actor>() ? "found" : "lost");
    };
    Frame();
    EXPECT_EQ(Notes(), "gone 0 lost");
    Frames(2);
    EXPECT_EQ(Notes(), "");
    EXPECT_EQ(Errors, std::vector<std::string>());
    // A handle to a destroyed object can still be used without harm to the memory: the call is
    // refused with an error.
    EXPECT_THROW(child->SetActive(false), zub::InvalidOperationError);
}

TEST_F(SceneTest, DeactivatingStopsRoutinesAndDestroyingStopsAll) {
    auto arm = [this](std::string name) {
        Handle<Object> object = Object::Make(name);
        Handle<Actor> actor = object->Add<Actor>();
        // Three kinds of delayed work, each due after one second, make it visible which of them
        // survives hiding or destroying.
        actor->StartRoutine(actor->LogAfter(1, "routine"));
        actor->Schedule(1, [] { note("call"); });
        Animate(MoveLocal(*object, {1, 0}), 1, {.OnEnd = [] { note("tween"); }});
        return object;
    };
    Handle<Object> hidden = arm("hidden");
    Frames(3);
    hidden->SetActive(false);
    Frames(2);
    hidden->SetActive(true);
    Frames(7);
    // The 3 + 2 + 7 frames are enough for the second to pass. The routine ended when the object
    // was hidden and does not resume when it is shown again, while the scheduled call and the
    // tween ran on even during the hidden frames.
    EXPECT_EQ(Notes(), "call tween");

    Handle<Object> doomed = arm("doomed");
    doomed->Destroy();
    Frames(12);
    EXPECT_EQ(Notes(), "");
}

TEST_F(SceneTest, ARoutineThatHidesItsObjectGoesOnToItsNextWait) {
    Handle<Actor> actor = Object::Make("popup")->Add<Actor>();
    struct Popup {
        // As a static function the routine keeps its handle as a parameter in its own frame. The
        // captures of a lambda would stay in the lambda object and be lost with it.
        static zub::Routine Answer(Handle<Actor> self) {
            co_await zub::NextFrame();
            // Hiding the object does not cut the routine off in the middle: it goes on to the next
            // co_await and ends there, so "answered" is noted and "never" is not.
            self->Owner().SetActive(false);
            note("answered");
            co_await zub::NextFrame();
            note("never");
        }
    };
    actor->StartRoutine(Popup::Answer(actor));
    Frames(3);
    EXPECT_EQ(Notes(), "answered");
}

TEST_F(SceneTest, ARoutineEndsWhenItsObjectIsHiddenWhileWaking) {
    class Shy : public Actor {
        void OnWake() override {
            // The routine starts before the object is hidden in the same handler. It has to be
            // ended all the same, and showing the object later must not bring it back.
            StartRoutine(LogAfter(0.1, "never"));
            Owner().SetActive(false);
        }
    };
    Handle<Shy> shy = Object::Make("shy")->Add<Shy>();
    Frames(3);
    shy->Owner().SetActive(true);
    Frames(3);
    EXPECT_EQ(Notes(), "");
}

TEST_F(SceneTest, AFrameHasOneOrderAndOneTime) {
    Handle<Actor> actor = Object::Make("o")->Add<Actor>();
    std::vector<double> times;
    auto stamp = [&](std::string text) {
        note(text);
        times.push_back(zub::Clock::Current().Time());
    };
    struct Waiting {
        static zub::Routine Run(std::function<void(std::string)> stamp) {
            co_await zub::NextFrame();
            stamp("routine");
            co_await zub::EndOfFrame();
            stamp("end");
        }
    };
    actor->AtFrame = [&] { stamp("step"); };
    actor->StartRoutine(Waiting::Run(stamp));
    actor->Schedule(0.1, [&] { stamp("call"); });
    Animate(Change(
                *actor, [](Actor&) { return 0.0f; },
                [&](Actor&, float v) {
                    // Leaves out a write of the starting value 0, so that only real progress of
                    // the tween is noted.
                    if (v > 0) stamp("tween");
                },
                1.0f),
            0.1);
    // Drawing is joined before Input, yet "click" is expected first and "draw" near the end: the
    // stage decides the order, not the moment of joining.
    Loop.Join(Stage::Drawing, [&] { stamp("draw"); });
    Loop.Join(Stage::Input, [&] { stamp("click"); });
    Frame(0.1);
    EXPECT_EQ(Notes(), "click call step routine tween draw end");
    // All stamps have to read the same time. A set keeps equal values once, so one element means
    // that the clock stood still during the frame.
    EXPECT_EQ(std::set<double>(times.begin(), times.end()).size(), 1u);
}

TEST_F(SceneTest, AllWakeThenAllStartChildrenFirst) {
    Loop.Scenes().Define("Screen", [](Scene&) {
        Handle<Object> root = Object::Make("R");
        root->Add<Witness>();
        Object::Make("A", root)->Add<Witness>();
        Handle<Object> b = Object::Make("B", root);
        b->SetActive(false);
        b->Add<Witness>();
    });
    Loop.Scenes().SceneLoaded.Add([](Handle<Scene> scene) { note("loaded:" + scene->Name()); });
    Loop.Scenes().Load("Screen");
    // Load() only requests the scene; nothing is built or woken before the next frame.
    EXPECT_EQ(Notes(), "");
    Frame();
    // The scene wakes as a whole, parents first, and B wakes although it is inactive. Only active
    // objects are then enabled, the loaded event follows, and the starts come last with A before
    // its parent R.
    EXPECT_EQ(Notes(), "wake:R wake:A wake:B on:R on:A loaded:Screen start:A start:R");

    Loop.Scenes().FindObject("R")->Child("B")->SetActive(true);
    // Enabling happens inside SetActive(), but the start waits for the next frame and comes only
    // once in the two frames.
    EXPECT_EQ(Notes(), "on:B");
    Frames(2);
    EXPECT_EQ(Notes(), "start:B");
}

TEST_F(SceneTest, AnErrorEndsOnlyItsOwnPieceOfWork) {
    Object::Make("bad")->Add<Actor>()->AtFrame = [] { throw zub::FormatError("broken step"); };
    Object::Make("good")->Add<Actor>()->AtFrame = [] { note("good"); };
    Frames(2);
    // Both actors run in both frames: the error stops neither the other actor nor the next call of
    // the one that threw, hence two entries.
    EXPECT_EQ(Notes(), "good good");
    ASSERT_EQ(Errors.size(), 2u);
    EXPECT_NE(Errors[0].find("broken step"), std::string::npos);
}

TEST_F(SceneTest, LoadingAloneReplacesEverythingButSurvivors) {
    for (std::string name : {"One", "Two"})
        Loop.Scenes().Define(name, [name](Scene&) { Object::Make("in" + name)->Add<Witness>(); });
    Loop.Scenes().Load("One");
    Frame();
    Handle<Object> survivor = Object::Make("music");
    survivor->SurviveLoads();
    Handle<Object> old = Loop.Scenes().FindObject("inOne");
    // Drops the notes of the preparation, so the long line below starts with the second scene.
    Notes();

    auto beside = Loop.Scenes().LoadBeside("Two");
    Frame();
    EXPECT_TRUE(beside->IsDone());
    EXPECT_EQ(Loop.Scenes().SceneCount(), 2);
    EXPECT_EQ(Loop.Scenes().ActiveScene().Name(), "One");
    Loop.Scenes().Load("Two");
    Frame();
    // Loading beside leaves inOne alone. Loading alone then ends the objects of both scenes, in
    // the order in which the scenes were loaded, before the new inTwo wakes.
    EXPECT_EQ(Notes(), "wake:inTwo on:inTwo start:inTwo off:inOne end:inOne off:inTwo end:inTwo "
                       "wake:inTwo on:inTwo start:inTwo");
    EXPECT_FALSE(old);
    EXPECT_TRUE(survivor);
    EXPECT_EQ(Loop.Scenes().FindObject("music"), survivor);

    auto unknown = Loop.Scenes().Load("Nowhere");
    Frame();
    // A failed load counts as done too, so whoever waits for IsDone() has to ask HasFailed() as
    // well.
    EXPECT_TRUE(unknown->IsDone() && unknown->HasFailed());
    EXPECT_EQ(Errors.size(), 1u);
    EXPECT_EQ(Loop.Scenes().SceneCount(), 1);
}

TEST_F(SceneTest, FindsByClassAndInterfaceInHierarchyOrder) {
    Handle<Object> root = Object::Make("root");
    Handle<Object> second = Object::Make("second", root);
    Handle<Object> first = Object::Make("first", root);
    // Switching off the component does not hide it from the search; only an inactive object is
    // passed over, as the checks after SetActive(false) show.
    second->Add<Cat>()->SetEnabled(false);
    first->Add<Cat>();
    EXPECT_EQ(Find<Named>()->Nickname(), "cat second");
    // The two objects were made in the opposite order of their names, so this move changes which
    // cat is found first.
    first->SetSiblingIndex(0);
    EXPECT_EQ(Find<Named>()->Nickname(), "cat first");
    EXPECT_EQ(FindAll<Cat>(), (std::vector<Handle<Cat>>{first->Get<Cat>(), second->Get<Cat>()}));
    first->SetActive(false);
    EXPECT_EQ(FindAll<Named>().size(), 1u);
    // Get() looks at the object itself and not at its children, where the cats are.
    EXPECT_FALSE(root->Get<Named>());
    EXPECT_EQ(root->InChildren<Named>()->Nickname(), "cat second");
    EXPECT_EQ(root->AllInChildren<Named>(Search::All).size(), 2u);
    // OnChildren() also counts the cat on the inactive child, unlike InChildren() without
    // Search::All.
    EXPECT_EQ(root->OnChildren<Cat>().size(), 2u);
    root->Destroy();
    EXPECT_FALSE(Find<Cat>());
}

TEST_F(SceneTest, CopiesWakeInsideTheCallAndReferToTheirOwnParts) {
    Handle<Object> source = Object::Make("Card");
    source->Place().SetLocalPosition({3, 4, 5});
    Handle<Object> inner = Object::Make("Face", source);
    Handle<Object> outside = Object::Make("Table");
    source->Add<Witness>()->Friend = inner;
    source->Get<Witness>()->Strength = 7;
    inner->Add<Witness>()->Friend = outside;
    outside->Place().SetPosition({10, 0, 0});
    Object::Make("Hidden", inner)->SetActive(false);
    Notes();

    Handle<Object> copy = Copy(source, outside);
    EXPECT_EQ(Notes(), "wake:Card(Clone) wake:Face on:Card(Clone) on:Face");
    EXPECT_EQ(copy->Get<Witness>()->Strength, 7);
    // A reference into the copied tree is turned to the matching part of the copy, while one to an
    // object outside still means that same object.
    EXPECT_EQ(copy->Get<Witness>()->Friend, copy->Child("Face"));
    EXPECT_EQ(copy->Child("Face")->Get<Witness>()->Friend, outside);
    // The copy keeps its local numbers under the new parent: 3,4,5 below a table at 10,0,0 gives
    // 13,4,5.
    EXPECT_EQ(copy->Place().Position(), Vector3(13, 4, 5));
    EXPECT_FALSE(copy->Child("Face/Hidden")->IsActive());
    Frame();
    // The components of the source were added one at a time and start in that order. The copy woke
    // as one group, so its child starts before its root.
    EXPECT_EQ(Notes(), "start:Card start:Face start:Face start:Card(Clone)");
}

TEST_F(SceneTest, TimedCallsComeInOrderAndCanBeCancelledByOperation) {
    class Timer : public Component {
    public:
        void Tick() { note("tick"); }
        void Begin() {
            // The first call comes after 0.3 seconds and the next ones every 0.2. One frame of 0.5
            // seconds therefore holds ticks at 0.1, 0.3 and 0.5 with "other" at 0.2 between them,
            // although the object is hidden.
            ScheduleEvery<&Timer::Tick>(0.3, 0.2);
            Schedule<&Timer::Tick>(0.1);
            Schedule(0.2, [] { note("other"); });
        }
        // Cancels by method, so it needs no record of the single timers.
        void Stop() { Cancel<&Timer::Tick>(); }
        bool IsTicking() const { return IsScheduled<&Timer::Tick>(); }
    };
    Handle<Timer> timer = Object::Make("timer")->Add<Timer>();
    timer->Begin();
    timer->Owner().SetActive(false);
    Frame(0.5);
    EXPECT_EQ(Notes(), "tick other tick tick");
    EXPECT_TRUE(timer->IsTicking());
    timer->Stop();
    EXPECT_FALSE(timer->IsTicking());
    Frames(5);
    EXPECT_EQ(Notes(), "");
}

TEST_F(SceneTest, EventsKeepWiredAndAddedListenersApart) {
    Handle<Object> button = Object::Make("button");
    Handle<Object> panel = Object::Make("panel");
    Event<> clicked;
    clicked.Wire({panel, "Hide", ""});
    clicked.Add([] { note("c"); });
    // Removes the listener that notes "c" but not the wired call. That one runs first and hides
    // the panel, which is why "d" is noted and not "before".
    clicked.ReplaceAll([=] { note(panel->IsActive() ? "before" : "d"); });
    // Given an owner, this listener goes when the button is destroyed, and the second Raise()
    // notes only "d".
    clicked.Add(button, [] { note("owned"); });
    clicked.Raise();
    EXPECT_EQ(Notes(), "d owned");
    EXPECT_EQ(clicked.WiredCount(), 1);
    button->Destroy();
    clicked.Raise();
    EXPECT_EQ(Notes(), "d");
}

TEST_F(SceneTest, ChangingParentsKeepsTheWorldPlaceOrTheNumbers) {
    Handle<Object> turned = Object::Make("turned");
    turned->Place().SetPosition({10, 0, 0});
    turned->Place().SetEuler({0, 90, 0});
    turned->Place().SetLocalScale(2);
    Handle<Object> object = Object::Make("o");
    object->Place().SetPosition({0, 0, 4});

    object->SetParent(turned, Keep::WorldPlace);
    EXPECT_TRUE(IsNear(object->Place().Position(), {0, 0, 4}));
    // From the parent at 10,0,0 the object lies at -10,0,4. Undoing the quarter turn gives
    // -4,0,-10, and halving it for the scale of 2 gives -2,0,-5.
    EXPECT_TRUE(IsNear(object->Place().LocalPosition(), {-2, 0, -5}));
    EXPECT_TRUE(IsNear(object->Place().Scale(), {1, 1, 1}));

    // Now the local numbers stay and the world place changes: without a parent, -2,0,-5 is the
    // world position.
    object->SetParent(nullptr, Keep::LocalPlace);
    EXPECT_TRUE(IsNear(object->Place().Position(), {-2, 0, -5}));
    EXPECT_THROW(turned->SetParent(turned), zub::InvalidOperationError);
}

TEST_F(SceneTest, RectanglesKeepTheirNumbers) {
    Handle<Object> parent = Object::Make("parent");
    parent->Box().SetSizeDelta({400, 300});
    Handle<Object> child = Object::Make("child", parent);
    child->Box().SetSizeDelta({100, 40});
    // By default the box sits in the middle of its parent: (400 - 100) / 2 = 150 and (300 - 40) /
    // 2 = 130.
    EXPECT_EQ(child->Box().RectInParent(), (Rect{150, 130, 100, 40}));
    child->Box().SetPivot({0, 0});
    // With the pivot in the corner, that corner lies on the parent's middle, 200,150.
    EXPECT_EQ(child->Box().RectInParent(), (Rect{200, 150, 100, 40}));
    child->Box().FillParent();
    child->Box().SetOffsetMin({10, 20});
    child->Box().SetOffsetMax({-30, -40});
    // Offsets count from the parent's edges, so the width is 400 - 10 - 30 = 360 and the height
    // 300 - 20 - 40 = 240. When the parent shrinks, the margins stay and the size gives way.
    EXPECT_EQ(child->Box().RectInParent(), (Rect{10, 20, 360, 240}));
    parent->Box().SetSizeDelta({200, 100});
    EXPECT_EQ(child->Box().Size(), (Vector2{160, 40}));
    // The local position counts from the parent's pivot, here its middle.
    EXPECT_EQ(child->Place().LocalPosition(), Vector3(-90, -30));
}

TEST(Geometry, SingleComponentsChange) {
    using namespace Vector3Extensions;
    // Empty braces leave a component as it is, which has to differ from passing 0.
    EXPECT_EQ(With(Vector3(1, 2, 3), {}, 0), Vector3(1, 0, 3));
    EXPECT_EQ(With(Vector3(1, 2, 3), 4, {}, 6), Vector3(4, 2, 6));
    EXPECT_EQ(With(Vector2{1, 2}, {}, 5), (Vector2{1, 5}));
    EXPECT_EQ(Increase({1, 2, 3}, 1, 0, -3), Vector3(2, 2, 0));
}

TEST(Geometry, EulerAnglesReadBackAsTheyWereSet) {
    for (Vector3 angles :
         {Vector3(0, 0, 0), Vector3(10, 200, 350), Vector3(90, 30, 0), Vector3(300, 359, 1)}) {
        Vector3 read = Quaternion::FromEuler(angles).ToEuler();
        EXPECT_TRUE(IsNear(read, angles, 0.01f)) << read.x << " " << read.y << " " << read.z;
    }
    // y turns to the right, x down, z to the left side.
    EXPECT_TRUE(IsNear(Quaternion::FromEuler({0, 90, 0}) * Vector3(0, 0, 1), {1, 0, 0}));
    EXPECT_TRUE(IsNear(Quaternion::FromEuler({90, 0, 0}) * Vector3(0, 0, 1), {0, -1, 0}));
    EXPECT_TRUE(IsNear(Quaternion::FromEuler({0, 0, 90}) * Vector3(1, 0, 0), {0, 1, 0}));
    // Only the direction counts, not the length of the vector.
    EXPECT_TRUE(IsNear(Quaternion::Facing({-3, 0, 0}) * Vector3(0, 0, 1), {-1, 0, 0}));
}
