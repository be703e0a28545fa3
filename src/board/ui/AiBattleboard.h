#pragma once

#include "foundation/Routine.h"
#include "platform/core/scene/Component.h"

#include <functional>
#include <string>

namespace platform {
class Label;
}

namespace quelt {

// Shows that the computer player is thinking.
class AiBattleboard : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Object> thinkingPanel;
    platform::Handle<platform::Label> diagText;

    // The message tells developers how far it is; it is asked for anew every half second.
    void ShowThinking(std::function<std::string()> diagMessage);
    void HideThinking();

protected:
    void OnWake() override;

private:
    zub::Routine Refresh(std::function<std::string()> diagMessage);

    zub::RoutineHandle thinkingCoroutine;
};

} // namespace quelt
