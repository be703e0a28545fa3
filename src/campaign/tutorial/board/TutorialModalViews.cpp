/*
 * Runs the windows that lie over the tutorial board: a single card enlarged, a pile of cards, a
 * prompt for a target and a choice between pictures. Each Show fills the window, sets its button
 * handlers and switches it on. A press that closes a window first switches it off and then runs
 * the caller's action; the other way round, an action that opens the same window again would see
 * it closed at once. The two ways to show a pile share Open and differ in how the cards are laid
 * out and what becomes of them on closing.
 */
#include "campaign/tutorial/board/TutorialModalViews.h"

#include "campaign/tutorial/board/ScreenPlace.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "platform/core/scene/Tween.h"
#include "platform/ui/Button.h"
#include "platform/ui/Pointer.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/TextMesh.h"
#include "platform/ui/UserInterface.h"
#include "shell/widgets/ButtonWithTextMesh.h"
#include "uikit/anim/Animations.h"
#include "uikit/anim/ZubAnimController.h"
#include "uikit/cards/ModeScrollerV2.h"
#include "uikit/cards/ScrollerExtensions.h"

#include <algorithm>

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

constexpr float SpreadSeconds = 0.5f, BanishedSeconds = 0.05f;
// Of a choice when it appears.
constexpr float SmallestScale = 0.4f;

const zub::Member cardMembers[] = {Required(Field<&TutorialZoomCardView::exitBtn>("exitBtn")),
                                   Required(Field<&TutorialZoomCardView::cardImage>("cardImage"))};
const zub::Member pileMembers[] = {
    Required(Field<&TutorialZoomScrollerView::exitBtn>("exitBtn")),
    Required(Field<&TutorialZoomScrollerView::banishScroller>("banishScroller")),
    Required(Field<&TutorialZoomScrollerView::titleText>("titleText"))};
const zub::Member placeMembers[] = {Field<&TargetInputPlace::position>("position"),
                                    Field<&TargetInputPlace::rect>("rect")};
const zub::Member targetMembers[] = {Field<&TargetInputView::positions>("positions"),
                                     Required(Field<&TargetInputView::title>("title")),
                                     Required(Field<&TargetInputView::description>("description")),
                                     Required(Field<&TargetInputView::positiveButton>("positiveButton"))};
const zub::Member choiceMembers[] = {
    Required(Field<&ChoiceInputView::RowPrefab>("RowPrefab")),
    Required(Field<&ChoiceInputView::RowSpawnTransform>("RowSpawnTransform")),
    Field<&ChoiceInputView::disabledColor>("disabledColor"),
    Field<&ChoiceInputView::animationTime>("animationTime")};

} // namespace

const zub::MemberTable TutorialZoomCardView::Members{"TutorialZoomCardView", &Component::Members,
                                                     cardMembers};
const zub::MemberTable TutorialZoomScrollerView::Members{"TutorialZoomScrollerView", &Component::Members,
                                                         pileMembers};
const zub::MemberTable TargetInputPlace::Members{"TargetInputPlace", nullptr, placeMembers};
const zub::MemberTable TargetInputView::Members{"TargetInputView", &Component::Members, targetMembers};
const zub::MemberTable ChoiceInputView::Members{"ChoiceInputView", &Component::Members, choiceMembers};

// ReplaceAll drops the handler of the last card shown, so only the newest onExit runs.
void TutorialZoomCardView::Show(TexturePtr face, std::function<void()> onExit) {
    cardImage->Texture = std::move(face);
    exitBtn->OnClick.ReplaceAll([this, onExit = std::move(onExit)] {
        Owner().SetActive(false);
        if (onExit) onExit();
    });
    Owner().SetActive(true);
}

void TutorialZoomScrollerView::Open(const std::string& title, std::function<void()> close,
                                    std::function<void()> onExit) {
    titleText->SetText(title);
    // The default for a spread pile. Show for banished cards changes it after this call, and the
    // handler reads it at the time of the press.
    isClosedByCards_ = true;
    exitBtn->OnClick.ReplaceAll([this, close = std::move(close), onExit = std::move(onExit)] {
        // While banished cards are shown, a press on one of them is ignored and the window stays
        // open; a press beside them closes it.
        if (!isClosedByCards_ && IsCardPointedAt()) return;
        close();
        Owner().SetActive(false);
        if (onExit) onExit();
    });
    Owner().SetActive(true);
}

// Mode 1 spreads the pile and mode 0 folds it again, both through the queue. The closing handler
// keeps a reference to the queue, which therefore has to outlive the window.
void TutorialZoomScrollerView::Show(ZubAnimController& queue, Handle<ModeScrollerV2> scroller,
                                    std::function<void()> onExit, const std::string& title) {
    shownCards_ = scroller->elements();
    queue.Add(scroller->SetMode(1, SpreadSeconds));
    const auto close = [&queue, scroller] { queue.Add(scroller->SetMode(0, SpreadSeconds)); };
    Open(title, close, std::move(onExit));
}

// The window takes over the cards and destroys them when it closes, so the caller must not use
// them afterwards.
void TutorialZoomScrollerView::Show(ZubAnimController& queue, Cards cards, std::function<void()> onExit,
                                    const std::string& title) {
    shownCards_ = cards;
    queue.Add(ScrollerExtensions::Refresh(*banishScroller, BanishedSeconds, cards));
    // The scroller is emptied before the cards are destroyed, so that it does not go on holding
    // cards that are gone.
    const auto close = [scroller = banishScroller, cards] {
        scroller->SetElements({});
        for (const Handle<Object>& card : cards) card->Destroy();
    };
    Open(title, close, std::move(onExit));
    // Must follow Open, which sets the flag to true.
    isClosedByCards_ = false;
}

// Compares the pointer with the area each card covers on the screen. The list may still name cards
// destroyed since, so each handle is tested first.
bool TutorialZoomScrollerView::IsCardPointedAt() const {
    const Vector2 place = UserInterface::Current().Pointer().Record().Position;
    return std::ranges::any_of(shownCards_, [place](const Handle<Object>& card) {
        return card && ScreenPlace::Of(*card).Contains(place);
    });
}

void TargetInputView::Show(const InputTargetScreen& screen) {
    title->SetText(screen.Title);
    description->SetText(screen.Description);
    // An empty text hides the button. The handler is still replaced, so nothing of an earlier
    // prompt stays on it.
    positiveButton->Owner().SetActive(!screen.PositiveButtonText.empty());
    positiveButton->SetText(screen.PositiveButtonText);
    positiveButton->OnClick.ReplaceAll([this, done = screen.OnDone] {
        Owner().SetActive(false);
        if (done) done();
    });
    // When the scene lists no place for this position, the window stays where it last was.
    const auto place = std::ranges::find(positions, screen.BoxPosition, &TargetInputPlace::position);
    if (place != positions.end()) Owner().Place().SetPosition(place->rect->Place().Position());
    Owner().SetActive(true);
}

void ChoiceInputView::Show(const TutorialInputChoice& choice, const ImageMaker& makeImage) {
    // Rows of an earlier choice may still be there if it was shown but never answered.
    RowSpawnTransform->DestroyChildren();
    Owner().SetActive(true);
    for (const InputChoice& one : choice.Choices) {
        Object& row = *Copy(RowPrefab, RowSpawnTransform);
        const Handle<RawImage> picture = row.InChildren<RawImage>();
        picture->Texture = makeImage(one.ImageId, one.Choice);
        // A choice that is not active is tinted and cannot be pressed, yet it stays visible to the
        // player.
        if (!one.IsActive) picture->SetColor(disabledColor);
        auto& button = row.Need<Button>();
        button.SetInteractable(one.IsActive);
        // All rows go at the first pick, so one choice cannot be answered twice.
        button.OnClick.Add([this, select = one.OnAbilitySelect] {
            RowSpawnTransform->DestroyChildren();
            Owner().SetActive(false);
            if (select) select();
        });
        // The picture starts at 0.4 of its size and grows to 1. OutBack carries it a little past 1
        // before it settles. This runs on its own and holds up no queue.
        picture->Place().SetLocalScale(SmallestScale);
        Animate(ScaleTo(picture->Owner(), {1, 1, 1}), animationTime, {.Ease = Ease::OutBack});
    }
}

} // namespace quelt
