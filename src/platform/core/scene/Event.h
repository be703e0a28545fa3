#pragma once

#include "platform/core/scene/Handle.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace zub {
struct ValueType;
}

namespace platform {

class Component;
class Object;

// A call that scene data has wired to an event: an operation of a component or object, with one fixed
// argument or none. In scene files: "#Popup.DoAction(ok)". An operation without fixed argument gets the value
// that the event brings, when it takes one of that type: "#Label.SetText".
struct WiredCall {
    Handle<Object> Target;
    std::string Operation;
    std::string Argument;
    // The type of the one value that the event brings, null when scene files cannot name it.
    const zub::ValueType* EventType = nullptr;

    void Run(const void* eventValue = nullptr) const;
    // Throws a KeyNotFoundError when the target has no such operation.
    void Check() const;
};

// Something that happens and that others listen to. Listeners run in order of subscription, from the lists as
// they were when it was raised: first what scene data has wired, then what code has added. What a listener
// throws skips the rest and reaches the one who raised it.
template <class... Args>
class Event {
public:
    using Listener = std::function<void(Args...)>;

    // Returns a number for Remove.
    int Add(Listener listener) { return Store({}, false, std::move(listener)); }
    // Ends with its owner, an object or component.
    int Add(Handle<HandleTarget> owner, Listener listener) { return Store(owner, true, std::move(listener)); }
    void Remove(int subscription) {
        std::erase_if(added_, [subscription](const auto& entry) { return entry->Number == subscription; });
    }
    // These two leave wired calls alone.
    void RemoveAll() { added_.clear(); }
    void ReplaceAll(Listener listener) {
        RemoveAll();
        Add(std::move(listener));
    }

    void Wire(WiredCall call) { Wired.push_back(std::move(call)); }
    int WiredCount() const { return static_cast<int>(Wired.size()); }

    void Raise(Args... args) const {
        auto wired = Wired;
        auto added = added_;
        for (const WiredCall& call : wired) {
            if constexpr (sizeof...(Args) == 1)
                call.Run(&args...);
            else
                call.Run();
        }
        for (const auto& entry : added)
            if (!entry->HasOwner || entry->Owner) entry->Call(args...);
    }

    std::vector<WiredCall> Wired;

private:
    struct Entry {
        int Number;
        Handle<HandleTarget> Owner;
        bool HasOwner;
        Listener Call;
    };

    int Store(Handle<HandleTarget> owner, bool hasOwner, Listener listener) {
        std::erase_if(added_, [](const auto& entry) { return entry->HasOwner && !entry->Owner; });
        added_.push_back(
            std::make_shared<const Entry>(Entry{++lastNumber_, owner, hasOwner, std::move(listener)}));
        return lastNumber_;
    }

    std::vector<std::shared_ptr<const Entry>> added_;
    int lastNumber_ = 0;
};

} // namespace platform
