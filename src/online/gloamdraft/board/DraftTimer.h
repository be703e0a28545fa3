#pragma once

#include "platform/core/scene/Color.h"
#include "platform/core/scene/Component.h"

#include <functional>

namespace platform {
class TextMesh;
}

namespace quelt {

// The clock of a pick. It counts down to 0 and stays there.
class DraftTimer : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::TextMesh> text;
    platform::Color color, lastSecondsColor;

    void StartTimer(float seconds);
    // Runs once when the clock reaches 0, which then stops; an empty one takes it back. The pick input takes
    // it back when it leaves. Nothing sets one today: the controller of the draft watches the clock itself.
    void SetOnZero(std::function<void()> onZero) { onZero_ = std::move(onZero); }
    // When there is a little left.
    bool IsInLastSeconds() const;
    // Never below 0.
    float GetTimeLeft() const;

protected:
    void OnFrame() override;

private:
    double endTime_ = 0;
    std::function<void()> onZero_;
};

} // namespace quelt
