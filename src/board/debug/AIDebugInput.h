#pragma once

#include "board/input/BoardInputMode.h"

#include <memory>

namespace QueltServerCore {
struct EffectInfo;
}

namespace quelt {

// Before the computer moves, a developer looks at what it thinks of its cards, or of the targets of its
// prompt, and then lets it go on.
class AIDebugInput : public BoardInputMode {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    using EffectInfoPtr = std::shared_ptr<const QueltServerCore::EffectInfo>;

    // Without a prompt the cards tell what they can do.
    InputModeEnd Initialize(ZubCardSystem& cardSystem, std::function<void()> doneAction,
                            EffectInfoPtr effect);
    void DoneClick();

private:
    InputModeEnd Refresh(ZubCardSystem& cardSystem, std::function<void()> doneAction, EffectInfoPtr effect);
    std::string EvaluateState(const Object& object, const EffectInfoPtr& effect) const;
    std::string EvaluatePlayer(const Object& object, const EffectInfoPtr& effect) const;
    void HideValues() const;

    std::function<void()> _doneAction;
};

} // namespace quelt
