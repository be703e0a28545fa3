#pragma once

#include "foundation/DateTime.h"
#include "platform/core/scene/Component.h"

#include <chrono>
#include <functional>

namespace platform {
class Label;
}

namespace quelt {

// Counts down to the next offers, also while the computer sleeps. Seen only while it does.
class GoldStoreTimer : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Label> timerText;
    std::chrono::seconds currentTime{};

    // Another start goes on with the new time. Throws an ArgumentError when there is nothing to count.
    void StartTimer(std::chrono::seconds time, std::function<void()> onFinish);

private:
    void Tick();
    void ShowTime();

    std::function<void()> onFinish_;
    zub::DateTime end_;
};

} // namespace quelt
