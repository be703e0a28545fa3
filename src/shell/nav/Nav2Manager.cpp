/*
 * Keeps the stack of opened screens and loads the scene of its top. Begin founds the stack with
 * the first screen; after that every way forward or back ends in PushImpl, which takes off the
 * pending pops, adds an item without a scene and starts the load. When the scene wakes, Initialize
 * enters it in that item, and StartScreen then runs the item's action. TopItem needs a stack that
 * is not empty.
 */
#include "shell/nav/Nav2Manager.h"

#include "client/LoginInfo.h"
#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/core/scene/Template.h"
#include "platform/ui/EventSystem.h"
#include "shell/nav/Nav2ManagerHelper.h"
#include "shell/nav/Nav2Screen.h"

using platform::Handle;
using platform::Object;
using platform::SceneManager;
using zub::ZubLogger;

namespace quelt {

zub::EnumNames NamesOf(Nav2ScreenType) {
    static constexpr zub::EnumName names[] = {{"Screen", int(Nav2ScreenType::Screen)},
                                              {"Level", int(Nav2ScreenType::Level)}};
    return names;
}

namespace {

const zub::Member members[] = {zub::Field<&Nav2Manager::Globals>("Globals"),
                               zub::Field<&Nav2Manager::DevGlobals>("DevGlobals")};
const zub::Member helperMembers[] = {zub::Field<&Nav2ManagerHelper::ScreenStack>("ScreenStack")};

void copyForGood(Handle<Object> source) {
    platform::Copy(source)->SurviveLoads();
}

// Whether the player can do anything while screens change.
void refreshEventSystem(bool enable) {
    const std::vector<Handle<platform::EventSystem>> systems = platform::FindAll<platform::EventSystem>();
    // Several are only reported; all of them are switched alike.
    if (systems.size() > 1) {
        ZubLogger::LogWarning("Found multiple event systems!");
        for (const auto& system : systems)
            ZubLogger::LogWarning("Duplicate event system " + system->Owner().Name() +
                                  " scene:" + system->Owner().GetScene().Name());
    }
    for (const auto& system : systems) system->SetEnabled(enable);
}

} // namespace

const zub::MemberTable Nav2Manager::Members{"Nav2Manager", nullptr, members};
const zub::MemberTable Nav2ManagerHelper::Members{"Nav2ManagerHelper", &Component::Members, helperMembers};

// The manager is held weakly here and lives only as long as others, such as the screens, own it.
std::shared_ptr<Nav2Manager> Nav2Manager::Instance() {
    if (auto manager = instance_.lock()) return manager;
    throw zub::InvalidOperationError("No screen has been opened yet");
}

void Nav2Manager::DefaultStartAction(Nav2Screen& screen) {
    screen.DefaultStart();
}

void Nav2Manager::Initialize(Nav2Screen& screen) {
    // Without a living manager the screen that wakes is the first, and the stack begins with it.
    if (instance_.expired()) return Begin(screen);
    const Handle<platform::Scene> scene = screen.Owner().GetScene();
    NavItem& top = screenStack_.back();
    if (scene->Name() != top.Name || top.Scene) {
        // Another one was opened while this one was still being loaded, or the same one twice.
        screen.Owner().SetActive(false);
        SceneManager::Current().Unload(scene);
        return;
    }
    top.Scene = scene;
}

void Nav2Manager::Begin(Nav2Screen& screen) {
    platform::Scene& scene = screen.Owner().GetScene();
    // Nobody opened this screen by a push, so its type comes from the screen itself and its action
    // is the default.
    screenStack_ = {{scene.Name(), scene, screen.ScreenType, DefaultStartAction}};
    const Handle<Object> holder = Object::Make("Nav2ManagerHelper");
    helper_ = holder->Add<Nav2ManagerHelper>();
    holder->SurviveLoads();
    // The screen calls through NavManager, so this is the manager that runs here. Set before the
    // globals are copied, so that Instance() already works for them.
    instance_ = screen.NavManager;

    for (const Handle<Object>& global : Globals) copyForGood(global);
    if (const Handle<LoginInfo> session = LoginInfo::Instance(); session && session->IsDev())
        for (const Handle<Object>& global : DevGlobals) {
            ZubLogger::Log("Instantiating dev global " + global->Name());
            copyForGood(global);
        }
    helper_->ScreenStack = scene.Name();
}

void Nav2Manager::StartScreen(Nav2Screen& screen) {
    const StartAction start = TopItem().StartAction; // it may change the stack
    start(screen);
}

void Nav2Manager::PushScreen(std::string screen, StartAction startAction) {
    PushImpl(std::move(screen), false, std::move(startAction));
}

void Nav2Manager::PushLevel(std::string screen, StartAction startAction, bool isasync) {
    if (!isasync) ZubLogger::LogError("[NavManager] Obsolete call -- isasync = false not supported");
    PushImpl(std::move(screen), true, std::move(startAction));
}

// The item goes on the stack before its scene is loaded, because Initialize compares the waking
// scene with the top.
void Nav2Manager::PushImpl(std::string screen, bool isLevel, StartAction startAction) {
    ZubLogger::Log("[NavManager] Pushing {0} isLevel:{1} topop={2}", screen, isLevel, setupPop_);
    ++pushes_;
    const int size = static_cast<int>(screenStack_.size());
    if (setupPop_ > size) {
        ZubLogger::LogError(zub::Format("Unable to pop {0} screens as stack is {1}", setupPop_, size));
        setupPop_ = size;
    }
    // A copy: the resize may remove this item, but its type and scene are needed below.
    const NavItem before = TopItem();
    // Clears the pending pops as it uses them, or the next push would take them off again. With
    // three screens and two pops one is left, and the push makes it two.
    screenStack_.resize(static_cast<std::size_t>(size - std::exchange(setupPop_, 0)));
    screenStack_.push_back({screen,
                            {},
                            isLevel ? Nav2ScreenType::Level : Nav2ScreenType::Screen,
                            startAction ? std::move(startAction) : DefaultStartAction});

    // A level takes the backdrop with it, so a full load is needed to enter one and also to leave
    // one. Only from screen to screen can the backdrop stay.
    if (isLevel || before.ScreenType == Nav2ScreenType::Level) {
        ZubLogger::Log("[NavManager] PushSync " + screen);
        SceneManager::Current().Load(std::move(screen));
    } else {
        // Runs on the helper, which outlives the scene that is being left.
        helper_->StartRoutine(LoadOverScreen(std::move(screen), before.Scene));
    }
}

zub::Routine Nav2Manager::LoadOverScreen(std::string name, Handle<platform::Scene> leaving) {
    SceneManager& scenes = SceneManager::Current();
    ZubLogger::Log("[NavManager] PushCoroutine {0} loadType:{1} unload:{2} sceneCount:{3}", name, "Additive",
                   leaving ? leaving->Name() : "", scenes.SceneCount());
    if (scenes.SceneCount() < 2) {
        // There is no backdrop yet that would have to stay.
        scenes.Load(name);
    } else {
        // Both in one frame, or the bare backdrop would be seen between them.
        if (leaving) refreshEventSystem(false);
        scenes.Unload(leaving);
        co_await scenes.LoadBeside(name);
        // Searches again, as the new scene may have brought an event system of its own.
        refreshEventSystem(true);
    }
    ZubLogger::Log("[NavManager] PushCoroutine " + name + " ended");
}

void Nav2Manager::SetupPop(int screensToPop) {
    if (screensToPop == 0) return;
    setupPop_ += screensToPop;
    ZubLogger::Log(zub::Format("[NavManager] SetupPop delta={0} final={1}", screensToPop, setupPop_));
}

// When no screen has that name, the whole stack is counted and the next push becomes its bottom.
void Nav2Manager::SetupPopUntil(std::string_view sceneName) {
    SetupPop(CountAbove(sceneName));
}

// One more is taken off than asked for, since the screen to return to is pushed anew. From A, B, C
// with a count of 1, two go, B is at index 3 - 2 = 1, and the stack becomes A, B. Too large a
// count ends at A.
void Nav2Manager::PopScreens(int screensCount) {
    SetupPop(screensCount + 1);
    const int index = std::max(0, static_cast<int>(screenStack_.size()) - setupPop_);
    const NavItem item = screenStack_[static_cast<std::size_t>(index)];
    PushImpl(item.Name, item.ScreenType == Nav2ScreenType::Level, item.StartAction);
}

// For an unknown name in a stack of three, CountAbove gives 3 and PopScreens makes it 4; the index
// is held at 0 and PushImpl cuts the pops to 3, so the bottom screen is loaded again.
void Nav2Manager::PopUntil(std::string_view sceneName) {
    PopScreens(CountAbove(sceneName));
}

// Searches from the top down, so the distance from rbegin is the number of screens above. In A, B,
// A, C the name A gives 1.
int Nav2Manager::CountAbove(std::string_view sceneName) const {
    const auto item = std::find_if(screenStack_.rbegin(), screenStack_.rend(),
                                   [&](const NavItem& one) { return one.Name == sceneName; });
    return static_cast<int>(item - screenStack_.rbegin());
}

// The pops wait for the push, so the screens between are never loaded. From A, B with one pop,
// pushing C gives A, C.
void Nav2Manager::PopAndPushScreen(std::string screen, int screensToPop, StartAction startAction) {
    SetupPop(screensToPop);
    PushScreen(std::move(screen), std::move(startAction));
}

void Nav2Manager::PopAndPushLevel(std::string screen, int screensToPop, StartAction startAction,
                                  bool isasync) {
    SetupPop(screensToPop);
    PushLevel(std::move(screen), std::move(startAction), isasync);
}

} // namespace quelt
