/*
 * Takes scenes and their objects from request to release. Ask only queues; ApplyChanges builds
 * each scene asleep, drops the old ones if asked, wakes the new one and starts its components,
 * which StepComponents then runs frame by frame. Destroyed things leave lists and lookups at once,
 * but their memory waits in the dead lists until FreeDestroyed, as their code may still be
 * running. Callbacks run under Guarded and can destroy other components, so loops such as those in
 * Wake and StartComponents hold handles and test them again.
 */
#include "platform/core/scene/SceneManager.h"

#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "platform/core/scene/ErrorGuard.h"
#include "platform/core/scene/FrameLoop.h"
#include "platform/core/scene/Placeholder.h"
#include "platform/core/scene/SceneFile.h"
#include "platform/core/TextResources.h"

#include <limits>
#include <utility>

namespace platform {

Scene::~Scene() = default;

std::vector<Handle<Object>> Scene::Roots() const {
    return {roots_.begin(), roots_.end()};
}

SceneManager::SceneManager() : texts_(&TextResources::Shared()) {
    // The highest number puts the survivors behind the scenes in IsBefore, as in FindObjects.
    survivors_.number_ = std::numeric_limits<int>::max();
    templates_.isAsleep_ = true;
}

SceneManager::~SceneManager() = default;

void SceneManager::DropAll() {
    // What is still made from now on sleeps.
    active_ = &templates_;
    while (!scenes_.empty()) Drop(*scenes_.front());
    DropObjects(survivors_);
    // After the scenes and survivors, whose OnDestroyed may still have made objects here.
    DropObjects(templates_);
    FreeDestroyed();
}

SceneManager& SceneManager::Current() {
    return FrameLoop::Current().Scenes();
}

std::vector<Handle<Scene>> SceneManager::Scenes() const {
    std::vector<Handle<Scene>> all;
    for (const auto& scene : scenes_) all.push_back(scene.get());
    return all;
}

// active_ goes missing when its scene is dropped; then the first of the loaded scenes takes over.
// With none left, "Start" is made, which is not asleep.
Scene& SceneManager::ActiveScene() {
    if (active_) return *active_;
    if (scenes_.empty()) {
        scenes_.push_back(std::make_unique<Scene>("Start"));
        scenes_.back()->number_ = ++lastSceneNumber_;
    }
    active_ = scenes_.front().get();
    return *active_;
}

std::shared_ptr<SceneChange> SceneManager::Ask(Request request) {
    request.Change = std::make_shared<SceneChange>();
    requests_.push_back(request);
    return request.Change;
}

std::shared_ptr<SceneChange> SceneManager::Load(std::string name) {
    return Ask({.Name = std::move(name), .IsAlone = true});
}

std::shared_ptr<SceneChange> SceneManager::LoadBeside(std::string name) {
    return Ask({.Name = std::move(name)});
}

std::shared_ptr<SceneChange> SceneManager::Unload(Handle<Scene> scene) {
    return Ask({.Leaving = scene});
}

void SceneManager::Define(std::string name, Builder builder) {
    builders_[std::move(name)] = std::move(builder);
}

// Takes the whole queue at a time; what is asked meanwhile comes in the next round. Two scenes
// that load each other whenever they start would never let this end. isDone_ is set last, when the
// components have started.
void SceneManager::ApplyChanges() {
    // What a scene asks for when it starts comes in the same frame: nobody sees a screen without its
    // backdrop.
    while (!requests_.empty())
        for (const Request& request : std::exchange(requests_, {})) {
            if (!Guarded([&] { Apply(request); })) request.Change->hasFailed_ = true;
            request.Change->isDone_ = true;
        }
}

void SceneManager::Apply(const Request& request) {
    if (request.Name.empty()) {
        if (request.Leaving) Drop(*request.Leaving);
        return;
    }
    // The old scenes go only when the new one is sound.
    std::unique_ptr<Scene> built = Build(request);
    while (request.IsAlone && !scenes_.empty()) Drop(*scenes_.front());
    Scene& scene = *built;
    scenes_.push_back(std::move(built));
    // Missing here if the active scene was dropped, so a scene loaded alone becomes active, but
    // one loaded beside others leaves an active scene as it is.
    if (!active_) active_ = &scene;
    request.Change->scene_ = &scene;

    // Must come before Enter, which passes over the roots of a sleeping scene.
    scene.isAsleep_ = false;
    Enter(scene.roots_);
    Guarded([&] { SceneLoaded.Raise(&scene); });
    StartComponents();
}

std::unique_ptr<Scene> SceneManager::Build(const Request& request) {
    auto builder = builders_.find(request.Name);
    std::string path = "scenes/" + request.Name;
    if (builder == builders_.end() && !texts_->Exists(path))
        throw zub::KeyNotFoundError("There is no scene '" + request.Name + "'");
    auto scene = std::make_unique<Scene>(request.Name);
    scene->number_ = ++lastSceneNumber_;
    scene->isAsleep_ = true;
    try {
        MakeIn(*scene, [&] {
            if (builder != builders_.end())
                builder->second(*scene);
            else
                request.Change->hasFailed_ = !SceneFile(path).ReadInto(*scene);
        });
    } catch (...) {
        // Destroyed objects still point to their scene, so it is kept until FreeDestroyed has
        // freed them.
        DropObjects(*scene);
        deadScenes_.push_back(std::move(scene));
        throw;
    }
    return scene;
}

void SceneManager::MakeIn(Scene& scene, const std::function<void()>& work) {
    // The destructor puts the old scene back, also when the work throws. Calls nest: a template
    // loaded while a scene is built goes to templates_, and the objects after it go to the scene
    // again.
    struct Restore {
        Handle<Scene>& Place;
        Handle<Scene> Value;
        ~Restore() { Place = Value; }
    } restore{active_, std::exchange(active_, &scene)};
    work();
}

Handle<Object> SceneManager::LoadTemplate(std::string_view path) {
    auto known = loadedTemplates_.find(path);
    if (known != loadedTemplates_.end()) return known->second;
    // Missing for now: a template that contains itself would never end.
    Handle<Object>& entry = loadedTemplates_[std::string(path)];
    // entry stays a good reference when nested loads add more, since a std::map does not move its
    // elements. If reading throws, it stays missing and is not tried again.
    std::string file = "templates/" + std::string(path);
    if (texts_->Exists(file)) MakeIn(templates_, [&] { entry = SceneFile(file).ReadTemplate(); });
    return entry;
}

Handle<Object> SceneManager::PlaceholderTemplate(std::string_view path) {
    Handle<Object> placeholder;
    MakeIn(templates_, [&] { placeholder = Placeholder::Make(std::string(path), nullptr); });
    return placeholder;
}

// Only for scenes in scenes_, not for survivors_ or templates_. Invalidating empties active_ if it
// meant this scene; the memory is kept because the destroyed objects still point to it.
void SceneManager::Drop(Scene& scene) {
    DropObjects(scene);
    scene.Invalidate();
    auto place =
        std::find_if(scenes_.begin(), scenes_.end(), [&](const auto& one) { return one.get() == &scene; });
    deadScenes_.push_back(std::move(*place));
    scenes_.erase(place);
}

// Takes the front anew each time, because OnDestroyed may add or destroy roots. It ends because
// Destroy detaches the root.
void SceneManager::DropObjects(Scene& scene) {
    while (!scene.roots_.empty()) Destroy(*scene.roots_.front());
}

template <class Visit>
void SceneManager::Walk(Object& root, const Visit& visit) {
    visit(root);
    for (Object* child : root.children_) Walk(*child, visit);
}

// Collects first and wakes then, because OnWake may change the tree and the list of roots. Starts
// are queued when everything collected has woken.
void SceneManager::Enter(const std::vector<Object*>& roots) {
    std::vector<Handle<Object>> entering;
    std::vector<Handle<Component>> components;
    for (Object* root : roots) {
        if (root->parent_ ? !root->parent_->isInWorld_ : root->scene_->isAsleep_) continue;
        entering.push_back(root);
        Walk(*root, [&](Object& object) {
            object.isInWorld_ = true;
            for (const auto& component : object.components_) components.push_back(component.get());
        });
    }
    Wake(components);
    for (const Handle<Object>& root : entering)
        if (root) QueueStarts(*root);
}

// Three passes: all are registered, so that OnWake can find the others; then all wake; then they
// may run. So none is switched on before the rest of the list has woken.
void SceneManager::Wake(const std::vector<Handle<Component>>& components) {
    for (const auto& component : components) Register(*component);
    for (const auto& component : components) {
        if (!component) continue;
        // It may start routines already, which end when it is switched off while it still wakes.
        component->couldRun_ = component->CanRun();
        Guarded([&] { component->OnWake(); });
        // Set also after OnWake threw. Leave looks at it, so a component destroyed before or
        // during its OnWake gets no OnDestroyed.
        if (component) component->isAwake_ = true;
    }
    for (const auto& component : components) {
        if (!component) continue;
        component->mayRun_ = true;
        component->UpdateRunning();
    }
}

// Children first, unlike waking: for A with B and C below it, the order is B, C, A.
void SceneManager::QueueStarts(Object& root) {
    for (Object* child : root.children_) QueueStarts(*child);
    for (const auto& component : root.components_) QueueStart(*component);
}

void SceneManager::QueueStart(Component& component) {
    if (!component.isRunning_ || component.hasStarted_ || component.isQueuedForStart_) return;
    component.isQueuedForStart_ = true;
    starting_.push_back(&component);
}

void SceneManager::StartComponents() {
    // What starts may bring others into the world, which have to start before their first frame step, too.
    while (!starting_.empty()) {
        for (const auto& component : std::exchange(starting_, {})) {
            if (!component) continue;
            component->isQueuedForStart_ = false;
            if (!component->isRunning_) continue;
            // Marked and listed before OnStart: a component that throws there is not started
            // again, but still gets its frames.
            component->hasStarted_ = true;
            stepping_.push_back(component);
            Guarded([&] { component->OnStart(); });
        }
    }
}

void SceneManager::StepComponents() {
    std::erase_if(stepping_, [](const auto& component) { return !component; });
    // Goes by index up to the count at the start: if stepping_ grows meanwhile, iterators would
    // break, and newcomers wait for the next frame.
    for (std::size_t i = 0, count = stepping_.size(); i < count; ++i) {
        Component* component = stepping_[i].Get();
        if (component && component->isRunning_) Guarded([component] { component->OnFrame(); });
    }
}

void SceneManager::Destroy(Object& root) {
    root.Detach();
    std::vector<Object*> objects;
    std::vector<Component*> components;
    Walk(root, [&](Object& object) {
        objects.push_back(&object);
        object.isDying_ = true;
        object.isInWorld_ = false;
        for (const auto& component : object.components_) components.push_back(component.get());
    });
    // The dead list owns the tree from here on, so the plain pointers gathered above hold while
    // OnDestroyed runs.
    deadObjects_.emplace_back(&root);
    Leave(components);
    // Last, so handles to the objects still work in OnDestroyed.
    for (Object* object : objects) object->Invalidate();
}

void SceneManager::Remove(Component& component) {
    auto& all = component.owner_->components_;
    auto place =
        std::find_if(all.begin(), all.end(), [&](const auto& one) { return one.get() == &component; });
    deadComponents_.push_back(std::move(*place));
    all.erase(place);
    Leave({&component});
}

// Each pass ends for all before the next begins: when the first OnDestroyed runs, none of them can
// be found by class any more and their routines have been stopped, but handles to them still hold.
void SceneManager::Leave(const std::vector<Component*>& components) {
    for (Component* component : components) {
        component->isDying_ = true;
        // Below 0 it is in no list of byClass_, as with components that never woke.
        if (component->classIndex_ >= 0) Unregister(*component);
    }
    for (Component* component : components) {
        component->UpdateRunning();
        component->StopAllRoutines();
    }
    for (Component* component : components)
        if (component->isAwake_) Guarded([component] { component->OnDestroyed(); });
    for (Component* component : components) component->Invalidate();
}

void SceneManager::FreeDestroyed() {
    // What is freed may let go of other things in turn.
    while (!deadObjects_.empty() || !deadComponents_.empty()) {
        // The list is emptied before its contents die, so what a destructor adds lands in a fresh
        // one for the next round. Scenes go after the objects that point to them.
        std::exchange(deadObjects_, {});
        std::exchange(deadComponents_, {});
    }
    deadScenes_.clear();
}

void SceneManager::Register(Component& component) {
    auto number = static_cast<std::size_t>(component.classNumber_);
    if (number >= byClass_.size()) byClass_.resize(number + 1);
    component.classIndex_ = static_cast<int>(byClass_[number].size());
    byClass_[number].push_back(&component);
}

// Fills the gap with the last: removing A from [A, B, C] gives C the index 0 and leaves [C, B].
// The last one simply swaps with itself. The order is lost, so Find compares with IsBefore.
void SceneManager::Unregister(Component& component) {
    std::vector<Component*>& all = byClass_[static_cast<std::size_t>(component.classNumber_)];
    all.back()->classIndex_ = component.classIndex_;
    std::swap(all[static_cast<std::size_t>(component.classIndex_)], all.back());
    all.pop_back();
    component.classIndex_ = -1;
}

// Goes over a copy, because OnQuit may change the list. Started components that are switched off
// are told too, unlike in SendResumed.
void SceneManager::SendQuit() {
    for (const auto& component : std::vector(stepping_))
        if (component) Guarded([&] { component->OnQuit(); });
}

void SceneManager::SendResumed() {
    for (const auto& component : std::vector(stepping_))
        if (component && component->isRunning_) Guarded([&] { component->OnResumed(); });
}

bool SceneManager::IsActive(const Component& component) {
    return component.owner_->isActive_;
}

bool SceneManager::IsBefore(const Component& a, const Component& b) {
    const Object* one = a.owner_;
    const Object* other = b.owner_;
    if (one == other) {
        for (const auto& component : one->components_) {
            if (component.get() == &a) return true;
            if (component.get() == &b) return false;
        }
    }
    return IsBefore(*one, *other);
}

// Levels both to the same depth, then climbs until they are siblings. For A/X/Y and A/Z, Y climbs
// to X, and X and Z compare by siblingIndex_.
bool SceneManager::IsBefore(const Object& a, const Object& b) {
    if (a.scene_ != b.scene_) return a.scene_->number_ < b.scene_->number_;
    auto depthOf = [](const Object* object) {
        int depth = 0;
        while ((object = object->parent_)) ++depth;
        return depth;
    };
    int depthA = depthOf(&a), depthB = depthOf(&b);
    const Object* one = &a;
    const Object* other = &b;
    for (int i = depthB; i < depthA; ++i) one = one->parent_;
    for (int i = depthA; i < depthB; ++i) other = other->parent_;
    // One lies above the other, and the upper one comes first; an object compared with itself
    // gives false, as sorting needs.
    if (one == other) return depthA < depthB;
    while (one->parent_ != other->parent_) {
        one = one->parent_;
        other = other->parent_;
    }
    return one->siblingIndex_ < other->siblingIndex_;
}

namespace {

template <class Matches, class Children>
void search(const Object& object, const Matches& matches, const Children& childrenOf, std::size_t limit,
            std::vector<Handle<Object>>& found) {
    // An inactive object hides all below it. A full list stops the search, so a limit of 1 gives
    // the first match.
    if (!object.IsActive() || found.size() == limit) return;
    if (matches(object)) found.push_back(const_cast<Object&>(object));
    for (const Object* child : childrenOf(object)) search(*child, matches, childrenOf, limit, found);
}

} // namespace

template <class Matches>
std::vector<Handle<Object>> SceneManager::FindObjects(const Matches& matches, std::size_t limit) const {
    auto childrenOf = [](const Object& object) -> const std::vector<Object*>& { return object.children_; };
    std::vector<Handle<Object>> found;
    for (const auto& scene : scenes_)
        for (const Object* root : scene->roots_) search(*root, matches, childrenOf, limit, found);
    for (const Object* root : survivors_.roots_) search(*root, matches, childrenOf, limit, found);
    return found;
}

Handle<Object> SceneManager::FindObject(std::string_view name) const {
    auto found = FindObjects([name](const Object& object) { return object.Name() == name; }, 1);
    return found.empty() ? nullptr : found.front();
}

} // namespace platform
