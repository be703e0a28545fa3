#pragma once

#include <memory>

namespace platform {

// Keeps the player from using controls for a moment, such as while they move. They look as always, unlike
// disabled ones. A lock ends when it is dropped; of several on the same thing each counts.
using ControlLock = std::shared_ptr<const void>;

// What can be locked has one of these.
class Lockable {
public:
    Lockable() = default;
    // Locks belong to the one that they were taken of.
    Lockable(const Lockable&) {}
    Lockable& operator=(const Lockable&) { return *this; }

    ControlLock Lock() const { return mark_; }
    bool IsLocked() const { return mark_.use_count() > 1; }

private:
    std::shared_ptr<const void> mark_ = std::make_shared<char>();
};

} // namespace platform
