/*
 * Lets components disturb the object hierarchy at random from inside their own handlers, and
 * checks after every frame that it is still consistent. The handlers of Troublemaker go through
 * the global chaos pointer to the running ChaosTest, which draws an action; that action may set
 * off further handlers and so come back into MakeTrouble. The objects to pick from are kept in
 * objects_, where destroyed ones stay until CheckHierarchy removes them between frames.
 */
#include "foundation/Errors.h"
#include "platform/core/scene/Template.h"
#include "platform/core/scene/Tween.h"
#include "support/SceneFixture.h"

#include <random>

using namespace platform;

// Handlers may do anything to any object at any moment: make, copy, move, hide and destroy, also themselves
// and those around them. Whatever they do, the hierarchy has to stay sound; the sanitizers look after the
// memory.

namespace {

class ChaosTest;
// Null while no ChaosTest exists, which makes Troublemaker::MakeTrouble do nothing. The fixture's
// random_ and objects_ are gone before its base class is destroyed, so a handler running that late
// must not reach them.
ChaosTest* chaos = nullptr;

class Troublemaker : public Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    void MakeTrouble();
    Handle<Object> Friend;

protected:
    void OnWake() override { MakeTrouble(); }
    void OnEnabled() override { MakeTrouble(); }
    void OnStart() override { StartRoutine(TroubleForAWhile()); }
    void OnFrame() override { MakeTrouble(); }
    void OnDisabled() override { MakeTrouble(); }
    void OnDestroyed() override { MakeTrouble(); }

private:
    // Spreads five calls over successive frames, so that trouble also comes from a routine that
    // may hide or destroy its own object.
    zub::Routine TroubleForAWhile() {
        for (int i = 0; i < 5; ++i) {
            MakeTrouble();
            co_await zub::NextFrame();
        }
    }
};

const zub::Member members[] = {zub::Field<&Troublemaker::Friend>("friend")};
const zub::MemberTable Troublemaker::Members{"Troublemaker", &Component::Members, members};

class ChaosTest : public SceneFixture {
protected:
    ChaosTest() { chaos = this; }
    // The last handlers run when the frame loop goes.
    ~ChaosTest() override { chaos = nullptr; }

    // Gives 0 to limit - 1, so limit has to be at least 1; Any() tests for an empty list first for
    // that reason.
    int Below(int limit) { return std::uniform_int_distribution<int>(0, limit - 1)(random_); }
    Handle<Object> Any() {
        return objects_.empty() ? nullptr : objects_[std::size_t(Below(int(objects_.size())))];
    }
    // An object or none, but never a destroyed one.
    Handle<Object> Place() {
        Handle<Object> place = Any();
        return place ? place : Handle<Object>();
    }
    void Add(Handle<Object> object) { objects_.push_back(object); }

    void CheckHierarchy() {
        for (const Handle<Scene>& scene : Loop.Scenes().Scenes())
            for (const Handle<Object>& root : scene->Roots()) Check(*root, true);
        std::erase_if(objects_, [](const Handle<Object>& object) { return !object; });
    }

private:
    void Check(const Object& object, bool isParentActive) {
        // An object is active only if it and all its ancestors are switched on. Below an inactive
        // parent even an object with IsActiveSelf() true has to report false.
        ASSERT_EQ(object.IsActive(), isParentActive && object.IsActiveSelf());
        for (const Handle<Component>& component : object.Components())
            ASSERT_EQ(component->IsRunning(), object.IsActive() && component->IsEnabled());
        for (int i = 0; i < object.ChildCount(); ++i) {
            ASSERT_EQ(object.Child(i)->SiblingIndex(), i);
            ASSERT_EQ(object.Child(i)->Parent(), &object);
            Check(*object.Child(i), object.IsActive());
        }
    }

    // The fixed seed gives the same sequence of numbers in each run, so a failure can be repeated.
    std::mt19937 random_{7};
    std::vector<Handle<Object>> objects_;
    int depth_ = 0;

public:
    void MakeTrouble() {
        // Three calls in four do nothing, and at most six may be nested. Without both limits,
        // handlers that set off handlers could recurse without end.
        if (depth_ > 5 || Below(4) > 0) return;
        ++depth_;
        Handle<Object> object = Any();
        Handle<Troublemaker> component = object ? object->Get<Troublemaker>() : nullptr;
        bool hasRoom = objects_.size() < 200;
        // Moving an object into itself, or into what was just destroyed, is refused with an error.
        try {
            switch (Below(12)) {
            case 0:
                if (hasRoom) Add(Object::Make("new", Place()));
                break;
            case 1:
                // Only the root of the copy is added to the list. The limit on children slows the
                // growth, since a copy brings its whole subtree along.
                if (object && hasRoom && object->ChildCount() < 5) Add(Copy(object, Place()));
                break;
            case 2:
            case 3:
                // The right side of an assignment is evaluated first, so the friend is drawn
                // before Add runs the new component's handlers.
                if (object) object->Add<Troublemaker>()->Friend = Any();
                break;
            case 4:
                if (object) object->Destroy();
                break;
            case 5:
                if (object) object->SetActive(Below(2));
                break;
            case 6:
                if (object) object->SetParent(Place(), Below(2) ? Keep::WorldPlace : Keep::LocalPlace);
                break;
            case 7:
                if (object) object->SetSiblingIndex(Below(5));
                break;
            case 8:
                if (component) component->Remove();
                break;
            case 9:
                if (component) component->SetEnabled(Below(2));
                break;
            case 10:
                if (component) component->Schedule<&Troublemaker::MakeTrouble>(Below(3) * 0.1);
                break;
            case 11:
                if (object)
                    Animate(MoveLocal(*object, {1, 2}), Below(3) * 0.1, {.OnEnd = [this] { MakeTrouble(); }});
                break;
            }
        } catch (const zub::InvalidOperationError&) {
        }
        --depth_;
    }
};

void Troublemaker::MakeTrouble() {
    if (chaos) chaos->MakeTrouble();
}

} // namespace

TEST_F(ChaosTest, TheHierarchyStaysSoundWhateverHandlersDo) {
    Loop.Scenes().Define("Chaos", [this](Scene&) {
        for (int i = 0; i < 5; ++i) {
            Add(Object::Make("first"));
            Any()->Add<Troublemaker>();
        }
    });
    for (int frame = 0; frame < 1000; ++frame) {
        if (frame % 100 == 0) Loop.Scenes().Load("Chaos");
        for (int i = 0; i < 10; ++i) MakeTrouble();
        Frame();
        // A failed ASSERT leaves only the function it stands in, so the macro is needed to end the
        // test here as well.
        ASSERT_NO_FATAL_FAILURE(CheckHierarchy()) << "frame " << frame;
    }
}
