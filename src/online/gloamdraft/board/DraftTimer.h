#pragma once

#include "platform/core/scene/Color.h"
#include "platform/core/scene/Component.h"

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
    // When there is a little left.
    bool IsInLastSeconds() const;
    // Never below 0.
    float GetTimeLeft() const;

protected:
    void OnFrame() override;

private:
    double endTime_ = 0;
};

} // namespace quelt
