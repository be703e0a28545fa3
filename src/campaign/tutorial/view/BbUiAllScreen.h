#pragma once

#include "board/presentation/PhaseInformerView.h"
#include "campaign/tutorial/view/BbUiAnimation.h"

#include <variant>

namespace quelt {

enum class MessageLocation : int { Default, Left, Right, Center, Top, Bottom, TopRight };
zub::EnumNames NamesOf(MessageLocation);
enum class BbCardDropZone : int { None, InPlay, Attack };

struct BbUiPhase {
    std::string Phase;
    GamePhasesEnum Sprite = GamePhasesEnum::Main;
    bool IsPlayerLocal = true;
};

struct BbMessage {
    std::string Message;
    MessageLocation Location = MessageLocation::Default;
    // The clip that is spoken; both or nothing.
    std::optional<int> TutorialNumber;
    std::optional<int> AudioNumber;
};

struct BbButton {
    std::string Text;
    std::string SecondText;
    std::function<void()> OnClick;
    bool ShouldEnableIndicator = false;
    bool IsActive = true;
};

// What touching a card does: a click or a drag, never both.
struct CardInputs {
    BbCardHighlight Highlight = BbCardHighlight::None;
    std::function<void()> OnLeftClick;
    std::function<void()> OnRightClick;
    BbCardDropZone DropZone = BbCardDropZone::None;
    std::function<void()> OnDrop;

    static CardInputs LeftClick(BbCardHighlight highlight, std::function<void()> action);
    static CardInputs Drag(BbCardHighlight highlight, BbCardDropZone zone, std::function<void()> action);
};

// A card, large. Without OnExit it just closes.
struct ZoomCardScreen {
    std::string Card;
    std::function<void()> OnExit;
};

// All cards of a place, spread out.
struct ZoomScrollerScreen {
    BbScroller Scroller = BbScroller::Null;
    std::function<void()> OnExit;
    std::string Title;
};

struct BanishScreen {
    // Makes the cards to be shown; the screen destroys them.
    std::function<BbCards()> Cards;
    std::function<void()> OnExit;
    std::string Title;
};

enum class InputTargetPosition : int { Bottom, Top };
zub::EnumNames NamesOf(InputTargetPosition);

// A question about cards. It has a button when it has a text for one.
struct InputTargetScreen {
    std::string Title;
    std::string Description;
    InputTargetPosition BoxPosition = InputTargetPosition::Bottom;
    std::string PositiveButtonText;
    std::function<void()> OnDone;
};

struct InputChoice {
    std::string Choice;
    // The card that offers it.
    std::string ImageId;
    bool IsActive = true;
    std::function<void()> OnAbilitySelect;
};

struct TutorialInputChoice {
    std::vector<InputChoice> Choices;

    // Several choices of one card, of which one can be taken.
    static TutorialInputChoice Of(const std::vector<std::string>& choices, int activeIndex,
                                  const std::string& imageId, const std::function<void()>& onSelect);
};

struct VictoryUiScreen {
    std::function<void()> OnVictoryClick;
};

// What can lie over the board.
using BbUiScreen = std::variant<ZoomCardScreen, ZoomScrollerScreen, BanishScreen, InputTargetScreen,
                                TutorialInputChoice, VictoryUiScreen>;

// Everything that the player sees and can do until the next step.
struct BbUiAllScreen {
    // The name of what a pointer shows; none when empty.
    std::string Indicator;
    std::optional<BbMessage> Popup;
    // Cards that the message is about.
    BbCards Lit;
    // What a click on the message does.
    std::optional<BbButton> PopupButton;
    // Stays as it is when missing.
    std::optional<BbUiPhase> Phase;
    std::vector<BbButton> Buttons;
    // Without inputs a card does not react. Cards that are not listed react as before.
    std::map<BbCardRef, std::optional<quelt::CardInputs>> CardInputs;
    // When missing, whatever is open stays open.
    std::optional<BbUiScreen> Screen;
};

} // namespace quelt
