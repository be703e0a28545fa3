// What the player of a tutorial sees and can do between two steps; and the members of the view, since most of
// them are for that.
#include "board/cardfaces/CardConstructorPortable.h"
#include "board/cards/BattleboardEffects.h"
#include "board/motions/AnimationPace.h"
#include "board/presentation/CameraShake.h"
#include "board/presentation/PhasesInformerPanel.h"
#include "board/ui/GameEndPanel.h"
#include "campaign/tutorial/board/BattleboardCard.h"
#include "campaign/tutorial/board/CameraPositionManager.h"
#include "campaign/tutorial/board/PlayerView.h"
#include "campaign/tutorial/board/Spotlight.h"
#include "campaign/tutorial/board/TutorialBbView.h"
#include "campaign/tutorial/board/TutorialUi.h"
#include "foundation/Errors.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "platform/drawing/Textures.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/TextMesh.h"
#include "shell/bundles/BundleHelper.h"
#include "shell/widgets/TextMeshButtonWithIndicator.h"
#include "uikit/anim/Animations.h"
#include "uikit/anim/WaitAnims.h"
#include "uikit/anim/ZubAnimController.h"
#include "uikit/anim/ZubSoundAnim.h"
#include "uikit/cards/ModeScrollerV2.h"
#include "uikit/cards/ZubScrollerTransition.h"
#include "uikit/input/DragController.h"
#include "uikit/input/FlexEvents.h"
#include "uikit/input/FlexEventTrigger.h"

#include <algorithm>

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

using This = TutorialBbView;

// The three lists are the only fields without Required. A gap in them shows up when a step asks
// for the entry and entryFor throws.
const zub::Member members[] = {
    Required(Field<&This::localPlayerView>("localPlayerView")),
    Required(Field<&This::oppPlayerView>("oppPlayerView")),
    Required(Field<&This::ui>("ui")),
    Required(Field<&This::victoryView>("victoryView")),
    Required(Field<&This::cardConstructor>("cardConstructor")),
    Required(Field<&This::cameraShake>("cameraShake")),
    Required(Field<&This::cameraAnimator>("cameraAnimator")),
    Required(Field<&This::cardPrefab>("cardPrefab")),
    Required(Field<&This::effects>("effects")),
    Required(Field<&This::motions>("motions")),
    Field<&This::scrollers>("scrollers"),
    Field<&This::transitions>("transitions"),
    Field<&This::sounds>("sounds"),
    Required(Field<&This::dragController>("dragController")),
    Required(Field<&This::attackDropZone>("attackDropZone")),
    Required(Field<&This::inPlayDropZone>("inPlayDropZone")),
    Required(Field<&This::dragWay>("dragWay")),
    Required(Field<&This::nextSlot>("nextSlot")),
    Required(Field<&This::animController>("animController")),
    Required(Field<&This::fadeCanvasGroup>("fadeCanvasGroup")),
    Required(Field<&This::phasesPanel>("phasesPanel")),
    Required(Field<&This::phaseView>("phaseView")),
    Required(Field<&This::sidePanelButtonHolder>("sidePanelButtonHolder")),
    Required(Field<&This::sidePanelButtonPrefab>("sidePanelButtonPrefab")),
};

constexpr const char* OpponentName = "Opponent";
// A card is 100 wide on a canvas, and 1 on the table.
constexpr float UnitsOfCanvas = 0.01f;

// The phase of a game that a step shows.
QueltServerCore::GamePhaseEnum phaseOf(GamePhasesEnum kind) {
    using enum QueltServerCore::GamePhaseEnum;
    // Attack and AttackEvent share one phase, and whatever is not listed, Main among it, shows as
    // the main phase. Whose turn it is does not come from here but from isMyTurn_.
    switch (kind) {
    case GamePhasesEnum::End:
        return Opp_EndPhase;
    case GamePhasesEnum::Attack:
    case GamePhasesEnum::AttackEvent:
        return Attack_Cur_Events;
    case GamePhasesEnum::Block:
        return Block;
    case GamePhasesEnum::BlockEvent:
        return Block_Cur_Events;
    default:
        return Cur_MainPhase;
    }
}

} // namespace

const zub::MemberTable This::Members{"TutorialBbView", &Component::Members, members};

// Taking the handlers off the message box keeps a late click from running the action of the step
// before.
void This::ClearOfPreviousStep() {
    for (const BbCardRef& card : allCards_) GetBattleboardCard(card).CleanIndicators();
    ui->RemoveMessageBoxEventHandlers();
}

void This::HideAllTutorialEffects() {
    for (const BbCardRef& card : allCards_) GetBattleboardCard(card).HideTutorialEffects();
}

// The screen waits in the queue, so it appears after the animations added before it. It is copied
// because the caller's may be gone by then, and the handle is checked because the view may be gone
// too.
void This::SetScreen(const BbUiAllScreen& screen) {
    Animations::Add(*animController, [self = Handle<This>(this), screen] {
        if (self) self->ApplyScreen(screen);
    });
}

void This::ApplyScreen(const BbUiAllScreen& screen) {
    // A screen without a phase keeps the last one, which is why it is stored in phase_.
    if (screen.Phase) {
        phase_ = screen.Phase->Sprite;
        phaseView->UpdatePhase(phase_, screen.Phase->Phase, screen.Phase->IsPlayerLocal);
    }
    // Shown even when the screen names no phase, since Animate may have changed the turn in the
    // meantime.
    phasesPanel->Show(phaseOf(phase_), isMyTurn_, OpponentName);
    ui->ShowTutorialIndicator(screen.Indicator);
    ui->ShowMessageBox(screen.Popup, screen.PopupButton ? screen.PopupButton->OnClick : nullptr);
    SetSideButtons(screen.Buttons);
    // The type held by the variant picks the matching Open below.
    if (screen.Screen) std::visit([this](const auto& view) { Open(view); }, *screen.Screen);
    // The old way has to go before the loop: SetCardInput may lay a new one through ShowWay, and
    // clearing afterwards would wipe it.
    dragWay->Clear();
    // Only cards with an entry are touched. To take input away from a card, a step lists it with
    // empty inputs.
    for (const auto& [card, inputs] : screen.CardInputs) SetCardInput(card, inputs);
    // Comes last because WhatMatters collects the side buttons made above.
    ui->Arrange(WhatMatters(screen), Fighters());
}

// What the player is to look at or to use now.
This::Objects This::WhatMatters(const BbUiAllScreen& screen) const {
    Objects things;
    for (const BbCardRef& ref : allCards_) {
        const auto inputs = screen.CardInputs.find(ref);
        // An entry with empty inputs does not count as used; it only takes the input away.
        const bool isUsed = inputs != screen.CardInputs.end() && inputs->second;
        BattleboardCard& card = GetBattleboardCard(ref);
        const bool isMeant = std::ranges::count(screen.Lit, ref) > 0;
        // One reason is enough. Cards in LoyaltyCast count even when the step does not name them.
        if (isUsed || isMeant || card.HasIndicators() || card.Scroller() == BbScroller::LoyaltyCast)
            things.push_back(card.Owner());
    }
    // Side buttons count whether or not they can be pressed.
    for (const Handle<Object>& button : sidePanelButtonHolder->Children()) things.push_back(button);
    return things;
}

// The list of the local side is copied because it is extended here; extending the zone's own list
// would put the opponent's cards into it.
This::Objects This::Fighters() const {
    Objects cards = Zone(BbScroller::LocalAttack).elements();
    const Objects& others = Zone(BbScroller::OppAttack).elements();
    cards.insert(cards.end(), others.begin(), others.end());
    return cards;
}

void This::SetSideButtons(const std::vector<BbButton>& buttons) {
    // Buttons are built anew for each screen, so an empty list leaves the holder bare.
    sidePanelButtonHolder->DestroyChildren();
    for (const BbButton& one : buttons) {
        const Handle<Object> object = Copy(sidePanelButtonPrefab, sidePanelButtonHolder);
        // The first one stands lowest, where players find what goes on.
        object->SetSiblingIndex(0);
        auto& button = object->Need<TextMeshButtonWithIndicator>();
        button.SetText(one.Text);
        const Handle<Object> second = object->Child("Second");
        // The second line is switched off when it has no text, instead of standing there empty.
        second->SetActive(!one.SecondText.empty());
        second->Need<TextMesh>().SetText(one.SecondText);
        button.SetActiveIndicator(one.ShouldEnableIndicator);
        button.SetInteractable(one.IsActive);
        // A button without an action keeps its look but gets no handler, so a press does not
        // disable it.
        if (!one.OnClick) continue;
        // The action is copied out of the screen, which does not live as long as the button. It
        // runs last, after the button is disabled, so a second press cannot repeat it and the
        // action is free to bring the next set of buttons.
        button.OnClick.Add([pressed = Handle<TextMeshButtonWithIndicator>(button), go = one.OnClick] {
            // Until the next step has others.
            pressed->SetActiveIndicator(false);
            pressed->SetInteractable(false);
            go();
        });
    }
}

// --- Touching cards ---

void This::SetCardInput(const BbCardRef& ref, const std::optional<CardInputs>& inputs) {
    BattleboardCard& card = GetBattleboardCard(ref);
    auto& trigger = card.Owner().Need<FlexEventTrigger>();
    // Empty inputs also take the highlight off, together with the handlers on the next line.
    card.SetHighlight(inputs ? inputs->Highlight : BbCardHighlight::None);
    if (!inputs) return trigger.SetHandlers(FlexEvents::Empty());
    const bool isClick = inputs->OnLeftClick != nullptr, isDrag = inputs->OnDrop != nullptr;
    // Equal flags mean neither or both, so exactly one of OnLeftClick and OnDrop must be set, and
    // OnRightClick must not be.
    if (isClick == isDrag || inputs->OnRightClick)
        throw zub::InvalidOperationError("Unhandled input state of the card " + card.ViewId());
    if (isClick)
        return trigger.SetHandlers(FlexEvents::Click([act = inputs->OnLeftClick](const auto&) { act(); }));
    // An unknown zone throws here, before the card gets any handlers for dragging.
    const Handle<DragInfo> zone = GetDropZone(inputs->DropZone);
    // The click half does nothing on purpose: with a card that is to be dragged, only the drop
    // moves the tutorial on.
    trigger.SetHandlers(FlexEvents::ClickDrag(
        [](const auto&) {},
        std::make_shared<FlexDrag>(zone, inputs->OnDrop, Handle<IDragListener>(dragController.Get()))));
    // The way ends at the "Sheet" of the first drop zone, so the zone needs at least one. ShowWay
    // replaces that goal for champions.
    ShowWay(card, zone->DropZones.at(0)->Owner().Child("Sheet"), inputs->DropZone);
}

// Champions stay where they are put, beside those that lie there.
void This::ShowWay(const BattleboardCard& card, const Handle<Object>& sheet, BbCardDropZone goal) {
    // Other cards are led to the sheet of the zone as a whole. The lookup uses the database that
    // MakeCard loaded.
    if (!QueltServerCore::ListCardsExtensions::ById(cards_->Cards(), card.StringId()).IsChampion())
        return dragWay->Lead(card.Owner(), sheet);
    ZubBaseScroller& zone =
        Zone(goal == BbCardDropZone::Attack ? BbScroller::LocalAttack : BbScroller::LocalInPlay);
    // Asks for the layout with one more card and takes the last place. With two cards in the zone
    // it asks for three and uses the third, where the new champion will lie.
    const TransformStruct place = zone.GetScrollerInfo(zone.Count() + 1, 0).back().Loc;
    nextSlot->Place().SetPosition(place.position);
    // Brings the slot from canvas size to table size: at a place scale of 1 it becomes 0.01, and
    // 100 units of width become 1.
    nextSlot->Place().SetLocalScale(place.localScale * UnitsOfCanvas);
    dragWay->Lead(card.Owner(), nextSlot, true);
}

// Allows just these two zones. ShowWay takes everything but Attack for InPlay and can do so
// because SetCardInput comes through here first.
Handle<DragInfo> This::GetDropZone(BbCardDropZone zone) const {
    switch (zone) {
    case BbCardDropZone::InPlay:
        return inPlayDropZone;
    case BbCardDropZone::Attack:
        return attackDropZone;
    default:
        throw zub::InvalidOperationError("Unhandled drop zone");
    }
}

// --- What lies over the board ---

void This::Open(const ZoomCardScreen& screen) {
    // Without images the view still opens, only without a picture, so the player can leave it and
    // go on.
    ui->zoomCardView->Show(images_ ? images_->GetCardFace(screen.Card) : nullptr, screen.OnExit);
}

// Spreads the cards of the zone itself, not copies, so the zone must have a ModeScrollerV2 on its
// object.
void This::Open(const ZoomScrollerScreen& screen) {
    const Handle<ModeScrollerV2> scroller = Zone(screen.Scroller).Owner().Get<ModeScrollerV2>();
    if (!scroller) throw zub::InvalidOperationError("Zoom works only with ModeScrollersV2!");
    ui->zoomScrollerView->Show(*animController, scroller, screen.OnExit, screen.Title);
}

// The view destroys these cards when it closes, so they must not be cards that the board still
// needs.
void This::Open(const BanishScreen& screen) {
    Objects cards;
    for (const BbCardRef& card : screen.Cards()) cards.push_back(GetBattleboardCard(card).Owner());
    ui->zoomScrollerView->Show(*animController, cards, screen.OnExit, screen.Title);
}

void This::Open(const InputTargetScreen& screen) {
    ui->inputView->Show(screen);
}

// Taken by value, because each action is wrapped below and the screen of the step must stay as it
// was.
void This::Open(TutorialInputChoice screen) {
    for (InputChoice& choice : screen.Choices) {
        choice.OnAbilitySelect = [this, select = choice.OnAbilitySelect] {
            // The next step may let the player wait, and there is nothing left to choose.
            ui->ShowMessageBox({}, {});
            select();
        };
    }
    // The view calls this for each choice to get its picture: the art is loaded by name from the
    // bundle of cropped faces and set into an event card with the text.
    ui->choiceView->Show(screen, [this](const std::string& imageId, const std::string& text) {
        const auto art = [](const std::string& name) {
            return Textures::Load(std::string(BundleHelper::CARDFACESCROPPED_BUNDLE) + "/" + name);
        };
        return cardConstructor->GenerateEventCard(imageId, art, text, CardTextureSize::Zoom);
    });
}

void This::Open(const VictoryUiScreen& screen) {
    cameraShake->StartCameraShake(false);
    // The shake runs outside the queue. A pause of the same length makes what is queued later wait
    // until it is over.
    animController->Add(std::make_shared<SleepAnim>(cameraShake->ShakeDuration()));
    // What comes next has a box of its own.
    const auto goOn = [victory = victoryView, next = screen.OnVictoryClick] {
        victory->HideInstantly();
        next();
    };
    victoryView->AnimateEndGame(true, QueltServerCore::EndGameReason::ZeroHealth, goOn);
}

} // namespace quelt
