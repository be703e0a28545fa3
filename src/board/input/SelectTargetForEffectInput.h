#pragma once

#include "board/input/BoardInputMode.h"
#include "uikit/input/DoubleClick.h"

namespace quelt {

class HandDisplay;
class TargetedEffectPopup;
class ZubSound;

// The player points out the targets of an effect. A popup tells what is asked for and what has been chosen.
class SelectTargetForEffectInput : public BoardInputMode, public ISelectTargetForEffectInput {
public:
    // Cards and avatars, the one that was chosen first in front.
    using Selection = std::vector<Object>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<ZubSound> selectCardSound, unselectCardSound;
    platform::Handle<TargetedEffectPopup> targetedEffectPopup;
    // For the exchange of the first hand: may be missing.
    platform::Handle<TargetedEffectPopup> mulliganPopup;
    platform::Handle<HandDisplay> handDisplay;

    InputModeEnd Initialize(ZubCardSystem& cardSystem, EffectPtr effect, Answers answers,
                            bool canCancel) override;
    // A double click counts as one.
    void SelectCard(Object target) override;
    bool DropCard(Object card) override;
    bool ClickDone() override;
    void Confirm() { ClickDone(); }
    // For the buttons of the popup: `accepted` sends the selection, else the effect is skipped.
    void SelectionIsDone(bool accepted);
    void Cancel();
    // For the key: it opens the menu where nothing can be cancelled.
    void Escape();

    Targets GetSelectedTargets(const Selection& selection) const;

private:
    // Where the targets lie, to open the right pile and to keep the popup off them.
    struct Whereabouts {
        bool TargetsInOpponent = false;
        Selection MyDiscard, OppDiscard;
        int MineElsewhere = 0, TheirsElsewhere = 0;
    };

    InputModeEnd Refresh(ZubCardSystem& cardSystem);
    // Puts the target into the selection, for which the oldest one may have to leave. False when there is no
    // room.
    bool Choose(Object target);
    void RefreshLater();
    std::string EvaluateState(const Object& object);
    std::string EvaluateStateCard(const Object& object, const ViewCard& view);
    std::string EvaluateStatePlayer(const Object& object);
    void CheckSelectablePositions(const Object& object, const QueltServerCore::CardData& card);
    bool HasTarget(QueltServerCore::TargetType type, int id) const;
    void CheckAnchor();
    void CheckDiscardPile();

    EffectPtr effectInfo;
    // The one that asks now.
    platform::Handle<TargetedEffectPopup> popup_;
    Answers answers_;
    Selection selection_;
    // Those of the selection that lie on the discard pile already: they stay chosen.
    Selection dropped_;
    // Those that an open list of cards has no room for.
    Selection hidden_;
    Whereabouts where_;
    DoubleClick doubleClick_;
    // Tells this prompt from the one before.
    int prompt_ = 0;
    bool isOpen_ = false;
};

} // namespace quelt
