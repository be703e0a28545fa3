#pragma once

#include "board/input/BoardInputMode.h"

namespace quelt {

// While the player may act: marks every card that he can do something with.
class StandardInput : public BoardInputMode, public IStandardInput {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Only for players who want it.
    Object battlePassButton;

    InputModeEnd Initialize(ZubCardSystem& cardSystem) override;
    std::string EvaluateStateCard(const Object& card) const;
    // For evaluators that also give states to avatars; the mode's own does not.
    std::string EvaluateStatePlayer(const Object& player) const;

protected:
    void OnStart() override;
};

} // namespace quelt
