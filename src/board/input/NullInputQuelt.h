#pragma once

#include "uikit/cards/ZubInputMode.h"

namespace quelt {

class Battleboard;

// Nothing can be done, but cards can be looked at.
class NullInputQuelt : public ZubInputMode {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // The one around it when left empty.
    platform::Handle<Battleboard> battleboard;

    using ZubInputMode::Activate;
    void Activate() override;
    std::string EvaluateState(platform::Handle<platform::Object> card) override;

protected:
    void OnWake() override;
};

// After the game.
class WinInputMode : public ZubInputMode {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }
};

} // namespace quelt
