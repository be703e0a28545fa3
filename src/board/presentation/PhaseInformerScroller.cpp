/*
 * Shows the current phase as icon, player picture and sentence, and fades the strip when a new one
 * arrives. OnPhaseChange filters repeats, looks up the icon and queues an item; OnFrame takes the
 * newest item and starts the fade. When the fade ends, the item is written to slot 1 and
 * SignalAnimationEnded copies it to slot 0. The lists of texts and images run in parallel, so one
 * slot number addresses all three.
 */
#include "board/presentation/PhaseInformerScroller.h"

#include "board/Battleboard.h"
#include "board/BoardSides.h"
#include "board/PhaseEvent.h"
#include "board/presentation/PhaseInformerView.h"
#include "foundation/Logging.h"
#include "platform/core/scene/Random.h"
#include "platform/core/scene/Tween.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextMesh.h"

using namespace platform;
using QueltServerCore::GamePhaseEnum;
using QueltServerCore::PhaseInfo;
using zub::Field;

namespace quelt {

namespace {

using This = PhaseInformerScroller;

// The numbers follow the order of the enumerators in the header; a kind inserted there shifts the
// ones after it and needs the same change here.
constexpr zub::EnumName kindNames[] = {{"main", 0},        {"end", 1},   {"attack", 2},
                                       {"attackevent", 3}, {"block", 4}, {"blockevent", 5}};

const zub::Member iconMembers[] = {
    Field<&PhaseInformerIconSetup::Phase>("Phase"),
    Field<&PhaseInformerIconSetup::isMyInitiative>("isMyInitiative"),
    Field<&PhaseInformerIconSetup::Icon>("Icon"),
};

const zub::Member members[] = {
    Required(Field<&This::battleboard>("battleboard")),
    Field<&This::myTurnSprite>("myTurnSprite"),
    Field<&This::oppTurnSprite>("oppTurnSprite"),
    Field<&This::Icons>("Icons"),
    Required(Field<&This::iconText>("iconText")),
    Required(Field<&This::iconImage>("iconImage")),
    Required(Field<&This::iconPlayerImage>("iconPlayerImage")),
    Required(Field<&This::canvasGroup>("canvasGroup")),
    Operation<&This::OnPhaseChange>("OnPhaseChange"),
    Operation<&This::SignalAnimationEnded>("SignalAnimationEnded"),
    Operation<&This::TestPhaseChange>("TestPhaseChange"),
};

// Both enumerations name the same kinds.
GamePhasesSpritesEnum kindOf(GamePhaseEnum phase) {
    // The cast goes by number, not by name: Block is 4 in GamePhasesEnum and becomes block, also
    // 4. Both enumerations must keep the same order, or phases get the wrong icon.
    return static_cast<GamePhasesSpritesEnum>(PhaseInformerView::GetPhaseSimple(phase));
}

} // namespace

zub::EnumNames NamesOf(GamePhasesSpritesEnum) {
    return kindNames;
}

const zub::MemberTable PhaseInformerIconSetup::Members{"PhaseInformerIconSetup", nullptr, iconMembers};
const zub::MemberTable This::Members{"PhaseInformerScroller", &Component::Members, members};

PhaseInformerScroller::PhaseInformerScroller() : mLog(zub::ZubLogger::GetLog("PhaseInformer")) {}

void PhaseInformerScroller::OnWake() {
    // Fills the visible slot before any phase is known, with an empty sentence. Icons needs at
    // least four entries, since at throws past the end.
    Show(0, {Icons.at(3).Icon, oppTurnSprite, {}});
}

void PhaseInformerScroller::OnPhaseChange(const PhaseInfo& phase) {
    const std::string key = zub::ToText(phase.Phase) + std::to_string(phase.InitiativePlayerId);
    // Phase and initiative together make the key, so an event that repeats both starts no second
    // fade.
    if (key == _lastPhase) return;
    _lastPhase = key;
    const PhaseInformerIconSetup* icon = FindIcon(phase);
    if (!icon) return;
    // The player picture follows whose turn it is, while FindIcon goes by the initiative. If the
    // opponent may act in my turn, my picture stands beside the opponent's icon.
    const bool isMyTurn = IsLocalPlayer(*battleboard, phase.CurrentPlayerId);
    AddQueue({icon->Icon, isMyTurn ? myTurnSprite : oppTurnSprite,
              PhaseSentence(*battleboard, phase, phase.InitiativePlayerId)});
}

// Finds the first entry that fits both the kind of phase and the side with the initiative, so a
// later duplicate is never reached. The pointer leads into Icons and is good only until that list
// changes; the caller copies the sprite at once.
const PhaseInformerIconSetup* PhaseInformerScroller::FindIcon(const PhaseInfo& phase) const {
    const GamePhasesSpritesEnum kind = kindOf(phase.Phase);
    const bool isMine = IsLocalPlayer(*battleboard, phase.InitiativePlayerId);
    for (const PhaseInformerIconSetup& icon : Icons)
        if (icon.Phase == kind && icon.isMyInitiative == isMine) return &icon;
    mLog->LogWarning("[GetIconIdx] cannot find icon for " + zub::ToText(kind));
    return nullptr;
}

void PhaseInformerScroller::OnFrame() {
    if (mQueue.empty()) return;
    // Only the last item counts: of three queued since the previous frame, the first two are
    // dropped unseen. It is moved out before clear destroys the elements.
    const PhaseInformerQueueItem newest = std::move(mQueue.back());
    mQueue.clear();
    mLog->Log("[Update] Dequeued " + newest.text);
    // Out and in take a quarter of a second each. OnEnd runs after both, when the component may be
    // gone, so it holds a handle and its own copy of the item.
    Sequence()
        .Append(Change(*canvasGroup, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, 0.f), 0.25)
        .Append(Change(*canvasGroup, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, 1.f), 0.25)
        .Start({.OnEnd = [self = Handle<This>(this), newest] {
            if (!self) return;
            self->Show(1, newest);
            self->SignalAnimationEnded();
        }});
}

void PhaseInformerScroller::SignalAnimationEnded() {
    // Reads slot 1 back from the widgets themselves, so no separate copy of the shown item is
    // kept. The temporary item is complete before slot 0 is written.
    Show(0, {iconImage.at(1)->Sprite(), iconPlayerImage.at(1)->Sprite(), iconText.at(1)->Text()});
}

void PhaseInformerScroller::Show(std::size_t slot, const PhaseInformerQueueItem& item) {
    iconText.at(slot)->SetText(item.text);
    iconImage.at(slot)->SetSprite(item.icon);
    iconPlayerImage.at(slot)->SetSprite(item.playerNameIcon);
}

// Goes straight to the queue, past the check for repeats and the icon lookup. Icons must not be
// empty.
void PhaseInformerScroller::TestPhaseChange() {
    mLog->Log("TestPhaseChange()");
    const int icon = Random::Range(0, static_cast<int>(Icons.size()));
    AddQueue({Icons.at(static_cast<std::size_t>(icon)).Icon, nullptr,
              "Test" + std::to_string(Random::Range(1, 1000))});
}

} // namespace quelt
