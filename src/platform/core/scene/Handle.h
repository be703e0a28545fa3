#pragma once

#include <compare>
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <type_traits>

namespace platform {

namespace detail {

// Tells one thing from every other that has ever lived: slots are used again, each time with a new
// generation.
struct HandleId {
    std::uint32_t Slot = 0;
    std::uint32_t Generation = 0;

    bool IsAlive() const;
    auto operator<=>(const HandleId&) const = default;
};

[[noreturn]] void ThrowMissing(const std::type_info& type);

} // namespace detail

// What handles can refer to: objects, components and scenes. Main thread only.
class HandleTarget {
public:
    HandleTarget();
    virtual ~HandleTarget();
    HandleTarget(const HandleTarget&) = delete;
    HandleTarget& operator=(const HandleTarget&) = delete;

    detail::HandleId Id() const { return id_; }
    // False from the moment of its destruction on, though its memory stays until the frame ends.
    bool IsAlive() const { return id_.IsAlive(); }

protected:
    // Makes all handles read as missing.
    void Invalidate();

private:
    detail::HandleId id_;
};

// The way to keep an object, a component, or an interface of a component beyond the current call: once the
// thing is destroyed, the handle reads as missing. Small, cheap to copy and to test, usable as a key.
//
//     Handle<Button> button = panel->InChildren<Button>();
//     if (button) button->SetInteractable(false);
//
// Use without a test throws an InvalidOperationError when the thing is missing; that ends only the piece of
// work in which it happens.
template <class T>
class Handle {
public:
    Handle() = default;
    Handle(std::nullptr_t) {}
    Handle(T* thing) : thing_(thing) {
        if (thing) id_ = IdOf(*thing);
    }
    Handle(T& thing) : Handle(&thing) {}
    template <class Other>
    requires(!std::same_as<T, Other> && std::convertible_to<Other*, T*>) Handle(const Handle<Other>& other)
        : thing_(other.Get()), id_(other.Id()) {}

    // Null when the thing is missing. The pointer is good until the current call returns.
    T* Get() const { return id_.IsAlive() ? thing_ : nullptr; }
    explicit operator bool() const { return id_.IsAlive(); }

    T* operator->() const {
        if (!id_.IsAlive()) detail::ThrowMissing(typeid(T));
        return thing_;
    }
    T& operator*() const { return *operator->(); }

    // Handles of one thing stay equal when it is gone; compared with nullptr they tell whether it is.
    template <class Other>
    bool operator==(const Handle<Other>& other) const {
        return id_ == other.Id();
    }
    bool operator==(std::nullptr_t) const { return !id_.IsAlive(); }
    bool operator==(const T* thing) const { return Get() == thing; }
    std::strong_ordering operator<=>(const Handle& other) const { return id_ <=> other.id_; }

    detail::HandleId Id() const { return id_; }

private:
    static detail::HandleId IdOf(const T& thing) {
        if constexpr (std::derived_from<T, HandleTarget>) {
            return thing.Id();
        } else {
            // An interface: the thing behind it is a component.
            auto* target = dynamic_cast<const HandleTarget*>(&thing);
            return target ? target->Id() : detail::HandleId{};
        }
    }

    T* thing_ = nullptr;
    detail::HandleId id_;
};

} // namespace platform

template <class T>
struct std::hash<platform::Handle<T>> {
    std::size_t operator()(const platform::Handle<T>& handle) const {
        return std::size_t(handle.Id().Slot) << 32 | handle.Id().Generation;
    }
};
