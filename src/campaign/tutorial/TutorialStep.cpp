#include "campaign/tutorial/TutorialStep.h"

#include "campaign/tutorial/view/InputTargetsController.h"
#include "foundation/Errors.h"

#include <algorithm>

namespace quelt {

using Reason = MoveCardsReason;
using Transition = CardMoveTransition;

namespace {

bool liesIn(const BbCards& cards, BbScroller one, BbScroller other) {
    return std::ranges::any_of(
        cards, [=](const BbCardRef& card) { return card->Scroller() == one || card->Scroller() == other; });
}

std::optional<Transition> transitionOf(const BbCards& cards, BbScroller destination, Reason reason) {
    using enum BbScroller;
    switch (destination) {
    case LocalHand:
    case OppHand:
        return Transition::DrawTransition;
    case LocalDeck:
        return Transition::LocalBanishTransition;
    case OppDeck:
        return Transition::OppBanishTransition;
    case DestroyToken:
        return Transition::DieTokenTransition;
    case LoyaltyCast:
        return reason == Reason::PlayChampion ? Transition::PlayChampionTransition
                                              : Transition::CastTransition;
    case LocalDiscard:
    case OppDiscard:
        if (liesIn(cards, LocalInPlay, OppInPlay)) return Transition::BreakChampionTransition;
        if (liesIn(cards, LocalCast, OppCast)) return Transition::CastTransition;
        return {};
    case LocalInPlay:
    case OppInPlay:
        if (liesIn(cards, LocalHand, OppHand)) return Transition::PlayChampionTransition;
        return {};
    case LocalAttack:
    case OppAttack:
        if (reason == Reason::Attack) return Transition::AttackTransition;
        if (reason == Reason::Block) return Transition::BlockTransition;
        return {};
    default:
        return {};
    }
}

void append(BbCards& cards, const BbCards& more) {
    cards.insert(cards.end(), more.begin(), more.end());
}

} // namespace

struct TutorialStep::Ending {
    std::function<void()> NextStep;
    IBbView& View;
    float Delay = 0;
    bool HasCome = false;

    // Players click twice, and there may be two ways to go on.
    void Come() {
        if (std::exchange(HasCome, true)) return;
        if (Delay > 0) return View.WaitForSeconds(Delay, NextStep);
        NextStep();
    }
};

TutorialStep::TutorialStep(std::function<void()> nextStep, IBbView& view)
    : view_(view), ending_(std::make_shared<Ending>(std::move(nextStep), view)) {}

void TutorialStep::Run(const TutorialScript::StepAction& action) {
    screen_ = {};
    NullInput();
    view_.ClearOfPreviousStep();
    action(*this);
    view_.SetScreen(screen_);
    if (shouldWaitForAnimation_) view_.WaitForAnimation(Continuation());
}

void TutorialStep::SetNextStepDelay(float seconds) {
    ending_->Delay = seconds;
}

std::function<void()> TutorialStep::Continuation() const {
    return [ending = ending_] { ending->Come(); };
}

std::function<void()> TutorialStep::ContinuationIf(bool isWanted) const {
    return isWanted ? Continuation() : std::function<void()>();
}

BbCards TutorialStep::Cards(BbScroller pile) const {
    const auto moved = moved_.find(pile);
    return moved == moved_.end() ? view_.GetCards(pile) : moved->second;
}

BbCards TutorialStep::Cards(BbScroller pile, std::string_view stringId) const {
    BbCards cards = Cards(pile);
    std::erase_if(cards, [stringId](const BbCardRef& card) { return card->StringId() != stringId; });
    return cards;
}

BbCardRef TutorialStep::Card(BbScroller pile, std::string_view stringId) const {
    const BbCards cards = Cards(pile, stringId);
    if (cards.empty())
        throw zub::KeyNotFoundError("There is no card " + std::string(stringId) + " in this place");
    return cards.front();
}

BbCardRef TutorialStep::First(BbScroller pile) const {
    return Cards(pile).at(0);
}

BbCardRef TutorialStep::Top(BbScroller pile) const {
    const BbCards cards = Cards(pile);
    if (cards.empty()) throw zub::ArgumentError("topCard");
    return cards.back();
}

void TutorialStep::Light(const BbCards& cards) {
    append(screen_.Lit, cards);
}

void TutorialStep::SetPhase(std::string phase, GamePhasesEnum sprite, bool isLocal) {
    screen_.Phase = BbUiPhase{std::move(phase), sprite, isLocal};
}

void TutorialStep::ShowClickableMessage(std::string message, std::optional<int> tutorialNumber,
                                        std::optional<int> audioNumber, MessageLocation location) {
    ShowMessage(std::move(message), tutorialNumber, audioNumber, location);
    screen_.PopupButton = BbButton{.Text = "Continue", .OnClick = Continuation()};
}

void TutorialStep::ShowMessage(std::string message, std::optional<int> tutorialNumber,
                               std::optional<int> audioNumber, MessageLocation location) {
    screen_.Popup = BbMessage{std::move(message), location, tutorialNumber, audioNumber};
}

void TutorialStep::InputSideButton(std::string text, std::string secondText) {
    screen_.Buttons = {{std::move(text), std::move(secondText), Continuation(), true, true}};
}

void TutorialStep::ShowSideButton(std::string text, std::string secondText, bool isActive, bool replaces) {
    if (replaces) screen_.Buttons.clear();
    screen_.Buttons.push_back(
        {std::move(text), std::move(secondText), ContinuationIf(isActive), false, isActive});
}

void TutorialStep::ZoomCard(std::string cardId, bool hasExit) {
    screen_.Screen = ZoomCardScreen{std::move(cardId), ContinuationIf(hasExit)};
}

void TutorialStep::ZoomPile(std::string title, BbScroller pile, bool hasExit) {
    screen_.Screen = ZoomScrollerScreen{pile, ContinuationIf(hasExit), std::move(title)};
}

void TutorialStep::OpenBanishPile(BbCards cards, bool hasExit) {
    const auto cloneAll = [cards = std::move(cards), &view = view_] {
        BbCards clones;
        for (const BbCardRef& card : cards) clones.push_back(view.CloneCard(card));
        return clones;
    };
    screen_.Screen = BanishScreen{cloneAll, ContinuationIf(hasExit), "Banished"};
}

void TutorialStep::InputTargetedEffect(std::string title, std::string description,
                                       InputTargetPosition position) {
    screen_.Screen = InputTargetScreen{std::move(title), std::move(description), position, {}, {}};
}

void TutorialStep::InputTargetedEffect(std::string title, std::string description, std::string buttonText,
                                       InputTargetPosition position) {
    screen_.Screen = InputTargetScreen{std::move(title), std::move(description), position,
                                       std::move(buttonText), Continuation()};
}

void TutorialStep::InputChoice(const std::vector<std::string>& choices, int activeIndex,
                               const std::string& imageId) {
    screen_.Screen = TutorialInputChoice::Of(choices, activeIndex, imageId, Continuation());
}

void TutorialStep::SetCardInput(BbCardRef card, std::optional<CardInputs> inputs) {
    screen_.CardInputs[card] = std::move(inputs);
}

void TutorialStep::InputClick(BbCardRef card, BbCardHighlight highlight) {
    SetCardInput(card, CardInputs::LeftClick(highlight, Continuation()));
}

void TutorialStep::InputDragIntoPlay(BbCardRef card) {
    SetCardInput(card, CardInputs::Drag(BbCardHighlight::Normal, BbCardDropZone::InPlay, Continuation()));
}

void TutorialStep::InputDragIntoAttack(BbCardRef card) {
    SetCardInput(card, CardInputs::Drag(BbCardHighlight::Normal, BbCardDropZone::Attack, Continuation()));
}

void TutorialStep::InputPileClick(BbScroller pile) {
    InputClick(Top(pile), BbCardHighlight::Normal);
}

void TutorialStep::InputTargets(std::string title, std::string description, int min, int max,
                                BbCards selectables, InputTargetPosition position) {
    const InputTargetsController targets{
        .Title = std::move(title),
        .Description = std::move(description),
        .MinSelected = min,
        .MaxSelected = max,
        .Selectables = std::move(selectables),
        .Selected = {},
        .OnDone = [next = Continuation()](const BbCards&) { next(); },
        .PopupPosition = position,
    };
    targets.CreateScreen(view_, screen_);
}

void TutorialStep::NullInput() {
    for (const BbCardRef& card : view_.AllCards()) screen_.CardInputs[card] = std::nullopt;
}

void TutorialStep::SetTurn(bool isMine) {
    BbUiAnimation change;
    change.isMyTurnPlayList = isMine;
    change.SoundId = isMine ? "myTurn" : "oppTurn";
    view_.Animate(change);
}

void TutorialStep::SetPlayerVar(PlayerIdx player, PlayerUiVar variable, int value, int change) {
    BbUiAnimation animation;
    animation.PlayerVarAnimations = {{player, variable, value, change}};
    view_.Animate(animation);
}

void TutorialStep::LocalAvatarEffect(std::string effect) {
    BbUiAnimation change;
    change.LocalAvatarEffect = std::move(effect);
    view_.Animate(change);
}

void TutorialStep::OppAvatarEffect(std::string effect) {
    BbUiAnimation change;
    change.OppAvatarEffect = std::move(effect);
    view_.Animate(change);
}

void TutorialStep::PlaySound(std::string soundId) {
    BbUiAnimation change;
    change.SoundId = std::move(soundId);
    view_.Animate(change);
}

void TutorialStep::MoveCamera(CameraPosition position) {
    BbUiAnimation change;
    change.CameraPosition = position;
    view_.Animate(change);
}

void TutorialStep::ChangeCard(BbCardRef card, const std::function<void(BbCardSettings&)>& change) {
    BbUiAnimation animation;
    change(animation.CardSettingsDict[card]);
    view_.Animate(animation);
}

void TutorialStep::ShowIndicator(BbCardRef card, CardIndicatorType indicator) {
    ChangeCard(card, [=](BbCardSettings& settings) { settings.AddIndicator(indicator); });
}

void TutorialStep::DealDamage(BbCardRef card, std::optional<int> damage) {
    ChangeCard(card, [=](BbCardSettings& settings) { settings.Damage = damage; });
}

void TutorialStep::SetCardProperty(BbCardRef card, CardPropertyType property) {
    ChangeCard(card, [=](BbCardSettings& settings) { settings.AddProperty(property); });
}

void TutorialStep::ResetCardProperties(BbCardRef card) {
    ChangeCard(card, [](BbCardSettings& settings) { settings.CleanProperties(); });
}

void TutorialStep::RotateCards(BbCardRotation rotation, const BbCards& cards) {
    BbUiAnimation animation;
    for (const BbCardRef& card : cards) animation.CardSettingsDict[card].Rotation = rotation;
    view_.Animate(animation);
}

void TutorialStep::BuffCardOffense(BbCardRef card, int value) {
    ChangeCard(card, [=](BbCardSettings& settings) { settings.Offense = value; });
}

void TutorialStep::BuffCardDefense(BbCardRef card, int value) {
    ChangeCard(card, [=](BbCardSettings& settings) { settings.Defense = value; });
}

void TutorialStep::SetCardHighlight(BbCardRef card, BbCardHighlight highlight) {
    ChangeCard(card, [=](BbCardSettings& settings) { settings.Highlight = highlight; });
}

void TutorialStep::CardEffect(const std::string& effect, const BbCards& cards) {
    BbUiAnimation animation;
    for (const BbCardRef& card : cards) animation.CardEffectAnimation[card] = effect;
    view_.Animate(animation);
}

void TutorialStep::ShowCounter(BbCardRef card, BbTutorialCardSettings settings) {
    BbUiAnimation animation;
    animation.CardTutorialSettings[card] = settings;
    view_.Animate(animation);
}

void TutorialStep::DisplayDamageTutorialOnCard(BbCardRef card, int currentValue, int maxValue) {
    ShowCounter(card, {BbTutorialEffect::Damage, currentValue, maxValue});
}

void TutorialStep::DisplayCombatTutorialOnCard(BbCardRef card, int currentValue, int maxValue) {
    ShowCounter(card, {BbTutorialEffect::Combat, currentValue, maxValue});
}

void TutorialStep::RemoveAllTutorialsOnCard(BbCardRef card) {
    ShowCounter(card, {});
}

void TutorialStep::MoveCard(BbCardRef card, BbScroller destination, Reason reason, bool onTop) {
    MoveCards({card}, destination, reason, onTop);
}

void TutorialStep::MoveCards(const BbCards& cards, BbScroller destination, Reason reason, bool onTop) {
    const BbScroller source = cards.at(0)->Scroller();
    BbCards left = Cards(source);
    std::erase_if(left, [&cards](const BbCardRef& card) { return std::ranges::count(cards, card) > 0; });
    BbCards arrived = onTop ? Cards(destination) : cards;
    append(arrived, onTop ? cards : Cards(destination));
    BbUiAnimation animation;
    animation.Refresh = {{source, left}, {destination, arrived, transitionOf(cards, destination, reason)}};
    moved_[source] = std::move(left);
    moved_[destination] = std::move(arrived);
    view_.Animate(animation);
    NullInput();
}

void TutorialStep::SpawnToken(int count, const std::string& tokenId, BbScroller pile, int offense,
                              int defense) {
    BbCards tokens;
    for (int i = 0; i < count; ++i) tokens.push_back(view_.CreateChampion(tokenId, offense, defense));
    BbCards all = Cards(pile);
    append(all, tokens);
    BbUiAnimation animation;
    animation.Refresh = {{pile, all}};
    moved_[pile] = std::move(all);
    view_.Animate(animation);
}

} // namespace quelt
