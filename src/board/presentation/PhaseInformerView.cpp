/*
 * Shows the phase with its icon, turn picture and sentence, and opens further to show warnings.
 * UpdatePhase fades the whole view out, swaps the contents through ShowPhase and fades it in.
 * SetWarning runs separately: it replaces the list and resizes the view, the end of the resize
 * shows the first warning, and a routine then steps through the list if there are several. OnWake
 * has to measure the closed view before the first resize.
 */
#include "board/presentation/PhaseInformerView.h"

#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/ui/TextMesh.h"

#include <algorithm>

using namespace platform;
using QueltServerCore::GamePhaseEnum;
using zub::Field;

namespace quelt {

namespace {

using This = PhaseInformerView;

// How much higher the view is with warnings.
constexpr float sizeMultiplier = 1.66f;
// Seconds between two warnings.
constexpr double timeRepeatWarning = 3;
// Seconds for one direction, so a full change of text takes half a second.
constexpr double fadeTime = 0.25;

constexpr zub::EnumName kindNames[] = {{"Main", 0},        {"End", 1},   {"Attack", 2},
                                       {"AttackEvent", 3}, {"Block", 4}, {"BlockEvent", 5}};

const zub::Member spriteMembers[] = {
    Field<&PhaseSprite::phase>("phase"),
    Field<&PhaseSprite::sprite>("sprite"),
};

Motion fade(CanvasGroup& group, float alpha) {
    return Change(group, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, alpha);
}
// Fades a single graphic, used for the warning text, so that the rest of the view stays visible
// while warnings change.
Motion fade(Graphic& graphic, float alpha) {
    return Change(graphic, &Graphic::Alpha, &Graphic::SetAlpha, alpha);
}

} // namespace

zub::EnumNames NamesOf(GamePhasesEnum) {
    return kindNames;
}

// A static member of the class rather than a local table, because it names the private methods
// TestWarnings and TestHideWarnings.
const zub::Member This::members_[] = {
    Field<&This::phaseSprites>("phaseSprites"),
    Field<&This::localPlayerColor>("localPlayerColor"),
    Field<&This::oppPlayerColor>("oppPlayerColor"),
    Field<&This::localTurnSprite>("localTurnSprite"),
    Field<&This::oppTurnSprite>("oppTurnSprite"),
    Required(Field<&This::statusIcon>("statusIcon")),
    Required(Field<&This::turnImage>("turnImage")),
    Required(Field<&This::statusText>("statusText")),
    Required(Field<&This::warningText>("warningText")),
    Required(Field<&This::rootCg>("rootCg")),
    Required(Field<&This::rootRt>("rootRt")),
    Field<&This::rtBelow>("rtBelow"),
    Required(Field<&This::delimiter>("delimiter")),
    Operation<&This::ShowNextWarning>("ShowNextWarning"),
    Operation<&This::TestWarnings>("TestWarnings"),
    Operation<&This::TestHideWarnings>("TestHideWarnings"),
};

const zub::MemberTable PhaseSprite::Members{"PhaseSprite", nullptr, spriteMembers};
const zub::MemberTable This::Members{"PhaseInformerView", &Component::Members, members_};

// Keeps the closed height and the place of the object below. Resize computes its targets from
// these, not from the current values, so opening twice in a row does not add up.
void PhaseInformerView::OnWake() {
    defaultH = rootRt->Box().SizeDelta().y;
    if (rtBelow) defaultBelowY = rtBelow->Box().AnchoredPosition().y;
}

void PhaseInformerView::UpdatePhase(GamePhasesEnum kind, std::string status, bool isLocalPlayer) {
    // A newer phase replaces a change still under way, so two sequences never work on the same
    // alpha.
    change_.Kill();
    change_ = Sequence()
                  .Append(fade(*rootCg, 0), fadeTime)
                  .Call([self = Handle<This>(this), kind, status = std::move(status), isLocalPlayer] {
                      // Runs between the two fades, at alpha 0, so the swap of contents is not
                      // seen.
                      if (self) self->ShowPhase(kind, status, isLocalPlayer);
                  })
                  .Append(fade(*rootCg, 1), fadeTime)
                  .Start();
}

void PhaseInformerView::ShowPhase(GamePhasesEnum kind, const std::string& status, bool isLocalPlayer) {
    const auto entry = std::ranges::find(phaseSprites, kind, &PhaseSprite::phase);
    // A kind without an entry clears the icon rather than leaving that of the previous phase.
    statusIcon->SetSprite(entry == phaseSprites.end() ? nullptr : entry->sprite);
    statusIcon->SetColor(isLocalPlayer ? localPlayerColor : oppPlayerColor);
    turnImage->SetSprite(isLocalPlayer ? localTurnSprite : oppTurnSprite);
    statusText->SetText(status);
}

void PhaseInformerView::SetWarning(const Texts& warnings) {
    // The routine stops before the list is replaced, so that the new list begins with its own
    // first warning and a full wait.
    StopRoutine(warningNotificator);
    resize_.Kill();
    activeWarnings = warnings;
    currentWarningNr = 0;
    // When closing, the text goes before the view shrinks. When opening, it waits for
    // ShowFirstWarning at the end of the resize, when there is room for it.
    if (warnings.empty()) {
        warningText->SetText({});
        warningText->Owner().SetActive(false);
        delimiter->SetActive(false);
    }
    Resize(!warnings.empty());
}

void PhaseInformerView::Resize(bool isOpen) {
    constexpr double seconds = 0.5;
    const float height = isOpen ? defaultH * sizeMultiplier : defaultH;
    Sequence change;
    // The namespace is needed, since the plain name would find this method instead.
    change.Append(platform::Resize(*rootRt, {rootRt->Box().SizeDelta().x, height}), seconds);
    if (rtBelow) {
        const float x = rtBelow->Box().AnchoredPosition().x;
        // With a closed height of 100 the view opens to 166, and an object at -40 moves down by 66
        // to -106. On closing the difference is 0, which brings it back to -40.
        change.Join(MoveAnchored(*rtBelow, {x, defaultBelowY - (height - defaultH)}), seconds);
    }
    resize_ = change.Start({.OnEnd = [self = Handle<This>(this)] {
        if (self) self->ShowFirstWarning();
    }});
}

void PhaseInformerView::ShowFirstWarning() {
    // The resize also ends here after closing, when there is nothing to show.
    if (activeWarnings.empty()) return;
    warningText->SetText(activeWarnings.front());
    warningText->Owner().SetActive(true);
    delimiter->SetActive(true);
    // A single warning just stays; only two or more need the routine.
    if (activeWarnings.size() > 1) warningNotificator = StartRoutine(WarnAgainAndAgain());
}

// Never ends by itself: SetWarning stops it through the stored handle. It waits first, so the
// first warning gets its time before the second replaces it.
zub::Routine PhaseInformerView::WarnAgainAndAgain() {
    while (true) {
        co_await zub::Seconds(timeRepeatWarning);
        ShowNextWarning();
    }
}

void PhaseInformerView::ShowNextWarning() {
    if (activeWarnings.empty()) return;
    // With two warnings the number goes 0, 1, 0 and so on. The check for an empty list above also
    // keeps this from dividing by zero.
    currentWarningNr = (currentWarningNr + 1) % activeWarnings.size();
    Sequence()
        .Append(fade(*warningText, 0), fadeTime)
        .Call([self = Handle<This>(this)] {
            // The text is picked after the fade-out, and SetWarning may have put in a shorter list
            // meanwhile, so the number is checked again.
            if (self && self->currentWarningNr < self->activeWarnings.size())
                self->warningText->SetText(self->activeWarnings[self->currentWarningNr]);
        })
        .Append(fade(*warningText, 1), fadeTime)
        .Start();
}

void PhaseInformerView::TestWarnings() {
    SetWarning({"This is the first warning", "This is the second warning"});
}

// Folds the phases of the engine into the few kinds that have a picture; PhaseInformerScroller
// relies on it too. There is no default label, so a compiler can point out an enumerator without a
// case. A value that matches none logs a warning and counts as Main.
GamePhasesEnum PhaseInformerView::GetPhaseSimple(GamePhaseEnum phase) {
    using enum GamePhaseEnum;
    switch (phase) {
    case Cur_MainPhase:
        return GamePhasesEnum::Main;
    case Opp_EndPhase:
        return GamePhasesEnum::End;
    case EndPhase_ResolveEffects:
    case Attack_Cur_Events:
    case Attack_Opp_Events:
    case Deal_Damage_ResolveEffects:
        return GamePhasesEnum::AttackEvent;
    case Block:
        return GamePhasesEnum::Block;
    case Block_Cur_Events:
    case Block_Opp_Events:
        return GamePhasesEnum::BlockEvent;
    // Assigning damage counts as Attack here, whereas the event phases of an attack are
    // AttackEvent.
    case Assign_Damage_Cur:
    case Assign_Damage_Opp:
        return GamePhasesEnum::Attack;
    }
    zub::ZubLogger::LogWarning("Can not get simple phase!");
    return GamePhasesEnum::Main;
}

} // namespace quelt
