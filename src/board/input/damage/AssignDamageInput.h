#pragma once

#include "board/input/BoardInputMode.h"
#include "board/input/damage/AssignDamageState.h"

namespace quelt {

class AssignDamagePhasePopup;
class CardAssignDamagePopup;
class DamageMarks;
class DragHandler;

// The player shares out the damage of a fight: he draws lines from champions to whom they hit, or clicks
// there, and corrects the numbers pair by pair.
class AssignDamageInput : public BoardInputMode, public IAssignDamageInput {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<AssignDamagePhasePopup> assignDamagePhasePopup;
    platform::Handle<CardAssignDamagePopup> cardAssignDamagePopup;
    // Draws the lines.
    platform::Handle<DragHandler> dragAssignDamage;
    platform::Handle<DamageMarks> marks;

    InputModeEnd Initialize(ZubCardSystem& cardSystem, EffectPtr effect, Apply onApply,
                            std::function<void()> onCancel) override;

    void SourceClick(Object source);
    virtual void TargetClick(Object target);
    void DragAndDropAssignDamage(Object source);
    void ApplyDamage();
    void Reset();
    void Cancel();
    // For the key: it opens the menu where nothing can be cancelled.
    void Escape();
    void CardAssignDamagePlus();
    void CardAssignDamageMinus();
    void CardAssignDamageDone();
    // Done with the pair, or else with everything.
    void Confirm();

protected:
    // What the question says; the popup says the usual thing already.
    virtual void Introduce(const QueltServerCore::AssignDamageEffectInfo& /*effect*/) {}
    // A line has been drawn from the selected source.
    virtual void Drop(const Object& target);

    AssignDamageState& State() { return *state_; }
    void RefreshLater();

private:
    void Refresh();
    std::string EvaluateState(const Object& object) const;
    void ShowPopups();
    bool IsOpen() const { return state_ != nullptr; }

    std::unique_ptr<AssignDamageState> state_;
    Apply onApply_;
    std::function<void()> onCancel_;
    int prompt_ = 0;
};

// The same for the damage of an event. Several amounts go to a target each.
class AssignDamageEventInput : public AssignDamageInput {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    void TargetClick(Object target) override;

protected:
    void Introduce(const QueltServerCore::AssignDamageEffectInfo& effect) override;
    void Drop(const Object& target) override;
};

} // namespace quelt
