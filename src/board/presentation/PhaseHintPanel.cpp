/*
 * Slides a panel with advice into view on the player's own phases and out again when there is
 * none. UpdatePanel remembers the phase, and Refresh decides from it, from the saved Tips
 * preference and from the blockers whether there is text to show. Changes in combat and clicks on
 * the bulb run the same Refresh, so they need no new phase event.
 */
#include "board/presentation/PhaseHintPanel.h"

#include "board/Battleboard.h"
#include "board/presentation/TipsGenerator.h"
#include "client/QueltPlayerPrefs.h"
#include "foundation/Text.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/TextMesh.h"

using platform::Required;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Required(Field<&PhaseHintPanel::rectTransform>("rectTransform")),
    Required(Field<&PhaseHintPanel::battleboard>("battleboard")),
    Required(Field<&PhaseHintPanel::text>("text")),
    Field<&PhaseHintPanel::animationDuration>("animationDuration"),
    Field<&PhaseHintPanel::hidingSide>("hidingSide"),
    Required(Field<&PhaseHintPanel::bulbLight>("bulbLight")),
    platform::Operation<&PhaseHintPanel::OnBulbClick>("OnBulbClick"),
};

} // namespace

const zub::MemberTable PhaseHintPanel::Members{"PhaseHintPanel", &Component::Members, members};

// No phase is known yet, so the panel starts by moving out of view, while the bulb takes its state
// from the saved preference.
void PhaseHintPanel::OnWake() {
    HidePanel();
    bulbLight->SetActive(QueltPlayerPrefs::Tips.Value());
}

void PhaseHintPanel::UpdatePanel(const QueltServerCore::PhaseInfo& phase, bool isMyPhase,
                                 const Ids& blockerIds) {
    currentPhase = Turn{phase, isMyPhase};
    Refresh(blockerIds);
}

void PhaseHintPanel::OnCardsInCombatUpdated(const Ids& blockerIds) {
    Refresh(blockerIds);
}

void PhaseHintPanel::Refresh(const Ids& blockerIds) {
    std::vector<std::string> tips;
    // Tips stay empty before the first UpdatePanel, in a phase of the opponent and while the
    // preference is off; each of these ends in HidePanel.
    if (currentPhase && currentPhase->IsMine && QueltPlayerPrefs::Tips.Value())
        tips = TipsGenerator::GetPhaseTips(currentPhase->Phase.Phase, battleboard->State(), blockerIds).Tips;
    // The old text is left in place, so it stays readable while the panel slides out.
    if (tips.empty()) return HidePanel();
    text->SetText(zub::Join(tips, "\n"));
    Show();
}

void PhaseHintPanel::OnBulbClick() {
    const bool isOn = !QueltPlayerPrefs::Tips.Value();
    // Must be stored before Refresh, which reads the preference again, as Show does.
    QueltPlayerPrefs::Tips.SetValue(isOn);
    bulbLight->SetActive(isOn);
    Refresh({});
}

void PhaseHintPanel::Show() {
    if (QueltPlayerPrefs::Tips.Value()) SlideTo(0);
}

void PhaseHintPanel::HidePanel() {
    // With a width of 300 the target is 500 for side 1 and -500 for side -1. The width is read at
    // each call, so a resized panel still gets a matching target.
    SlideTo(hidingSide * (rectTransform->Box().Size().x + 200));
}

void PhaseHintPanel::SlideTo(float x) {
    // Two slides at once would both write the position, so the running one ends first. The height
    // is then read afresh and kept; only x changes.
    slide_.Kill();
    const float y = rectTransform->Box().AnchoredPosition().y;
    slide_ = platform::Animate(platform::MoveAnchored(*rectTransform, {x, y}), animationDuration,
                               {.Ease = platform::Ease::OutCubic});
}

} // namespace quelt
