#pragma once

#include "platform/core/scene/Component.h"

#include <string>

namespace platform {
class Label;
}

namespace quelt {

// Stands on what is seen while a move is on its way. When that takes long it says what the move waits for.
class SendIndicator : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Label> Text;
    std::string Sending, Waiting;

protected:
    void OnEnabled() override;

private:
    zub::Routine Explain();

    zub::RoutineHandle explaining_;
};

} // namespace quelt
