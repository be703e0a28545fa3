#pragma once

#include "platform/core/scene/Handle.h"

#include <memory>
#include <string>
#include <vector>

namespace platform {

class Object;

// A set of objects that was loaded together and goes together.
class Scene final : public HandleTarget {
public:
    explicit Scene(std::string name) : name_(std::move(name)) {}
    ~Scene() override;

    const std::string& Name() const { return name_; }
    // The objects without parent, in order.
    std::vector<Handle<Object>> Roots() const;

private:
    friend class Object;
    friend class SceneManager;

    std::string name_;
    std::vector<Object*> roots_;
    // Counts up from scene to scene; what is found first comes from the lowest.
    int number_ = 0;
    // Nothing in it wakes: it is still being built, or holds templates.
    bool isAsleep_ = false;
};

// A load or unload on its way; a routine can wait for it with co_await. It ends between two frames.
class SceneChange {
public:
    bool IsDone() const { return isDone_; }
    // The scene could not be had; the log tells why.
    bool HasFailed() const { return hasFailed_; }
    // What was loaded: missing before that, and after a failure.
    Handle<platform::Scene> Scene() const { return scene_; }

private:
    friend class SceneManager;

    Handle<platform::Scene> scene_;
    bool isDone_ = false;
    bool hasFailed_ = false;
};

} // namespace platform
