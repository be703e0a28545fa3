#pragma once

#include "platform/core/scene/Component.h"

#include <string>

namespace QueltServerCore {
struct PhaseInfo;
}

namespace quelt {

class Battleboard;
class ZubInputMode;

// The input mode of one phase. Its object has the name of the phase, like "Cur_MainPhase".
class TurnPhaseManager : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<ZubInputMode> inputMode;
    // The one around it when left empty.
    platform::Handle<Battleboard> battleboard;

    bool IsApplicable(const std::string& phaseName) const;
    // Queues the change of the input mode.
    void Apply(const QueltServerCore::PhaseInfo& phase);

protected:
    void OnWake() override;
};

} // namespace quelt
