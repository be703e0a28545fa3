#pragma once

#include "engine/ActionCard.h"
#include "platform/core/scene/Handle.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace platform {
class Object;
class Texture;
} // namespace platform
namespace QueltServerCore {
struct DbCard;
}

// What the board asks of the parts through which the player decides. Their answers come back through the
// plays, answers and fights of the Battleboard.
namespace quelt {

class ZubCardSystem;

// A card on its way from the hand: the answers to its prompts are gathered in it. Null while the game itself
// asks.
using ActionCardPtr = std::shared_ptr<QueltServerCore::ActionCard>;
// Closes an input mode that has been opened.
using InputModeEnd = std::function<void()>;

// --- Input modes. The board puts Initialize on the stack of its card system; it runs again whenever the mode
// comes back to the top. ---

// The player plays cards, uses powers, and picks who fights.
class IStandardInput {
public:
    virtual ~IStandardInput() = default;
    virtual InputModeEnd Initialize(ZubCardSystem& cardSystem) = 0;
};

// The first card that is declared opens the mode.
class IDeclareAttakersInput {
public:
    virtual ~IDeclareAttakersInput() = default;
    virtual void DeclareCardAttack(const QueltServerCore::CardData& card) = 0;
    virtual void CancelCardAttack(const QueltServerCore::CardData& card) = 0;
    virtual void ApplyAttack() = 0;
    virtual void ApplyAttackSeparately() = 0;
    virtual void CancelAttack() = 0;
    // The phase ends without them.
    virtual void SendFightersBack() = 0;
};

class IDeclareBlockersInput {
public:
    virtual ~IDeclareBlockersInput() = default;
    virtual void DeclareCardBlock(const QueltServerCore::CardData& card) = 0;
    virtual void CancelCardBlock(const QueltServerCore::CardData& card) = 0;
    virtual void ApplyBlock() = 0;
    virtual void CancelBlock() = 0;
    virtual void SendFightersBack() = 0;
};

class ISelectTargetForEffectInput {
public:
    using EffectPtr = std::shared_ptr<const QueltServerCore::TargetedEffectInfo>;
    using Targets = std::vector<QueltServerCore::EffectTarget>;
    struct Answers {
        std::function<void(const Targets&)> Apply;
        std::function<void()> Skip;
        std::function<void()> Cancel; // may be missing
    };

    virtual ~ISelectTargetForEffectInput() = default;
    virtual InputModeEnd Initialize(ZubCardSystem& cardSystem, EffectPtr effect, Answers answers,
                                    bool canCancel) = 0;
    // Selects a card or an avatar, or no longer.
    virtual void SelectCard(platform::Handle<platform::Object> target) = 0;
    // For a card dropped on the discard pile: selects it for good. False when the pile takes none now, or not
    // this one.
    virtual bool DropCard(platform::Handle<platform::Object> card) = 0;
    // Clicks the button that applies the selection. False when that cannot be clicked yet.
    virtual bool ClickDone() = 0;
};

// For the damage of a fight, and another one for that of an event.
class IAssignDamageInput {
public:
    using EffectPtr = std::shared_ptr<const QueltServerCore::AssignDamageEffectInfo>;
    using Apply = std::function<void(const std::vector<QueltServerCore::DamageAssignment>&)>;

    virtual ~IAssignDamageInput() = default;
    // Begins with nothing assigned. onCancel may be missing.
    virtual InputModeEnd Initialize(ZubCardSystem& cardSystem, EffectPtr effect, Apply onApply,
                                    std::function<void()> onCancel) = 0;
};

// --- Popups and panels ---

using LoadCardFace = std::function<std::shared_ptr<platform::Texture>(const std::string& cardId)>;
using LoadBlankCard = std::function<void(const std::string& cardId,
                                         std::function<void(std::shared_ptr<platform::Texture>)> onLoaded)>;
using LoadCardData = std::function<const QueltServerCore::DbCard*(const std::string& cardId)>;

// A list of effects to pick from. A line tells when the pointer is over it, so that its card can glow.
class IChoiceEffectsPopup {
public:
    using OnHighlight = std::function<void(bool on)>;
    using Effects = std::vector<QueltServerCore::EffectInfoPtr>;
    using ChoicePtr = std::shared_ptr<const QueltServerCore::ChoiceEffectInfo>;

    virtual ~IChoiceEffectsPopup() = default;
    virtual void SetLoadTextureAction(LoadCardFace load) = 0;
    // Empties it.
    virtual void Reset(bool cancelable, ActionCardPtr card) = 0;
    virtual void AddButton(QueltServerCore::EffectInfoPtr effect, OnHighlight onHighlight) = 0;
    // Effects of which one is like the other.
    virtual void AddButtonsStack(const Effects& effects, OnHighlight onHighlight) = 0;
    // One button for each alternative.
    virtual void AddButtonsPack(ChoicePtr choice, OnHighlight onHighlight) = 0;
    virtual void AddCancelBtnHandler(ActionCardPtr card, std::function<void(ActionCardPtr)> onCancel) = 0;
    virtual void ShowInstantly() = 0;
    virtual void HideInstantly() = 0;
};

// The alternatives of a card, each as a card of its own.
class IEventCardPanel {
public:
    using ChoicePtr = std::shared_ptr<const QueltServerCore::ChoiceEffectInfo>;

    virtual ~IEventCardPanel() = default;
    virtual void SetLoadTextureAction(LoadBlankCard loadBlankCard, LoadCardFace loadOriginalCard) = 0;
    virtual void SetLoadCardDataAction(LoadCardData load) = 0;
    // onEnd runs once the pictures are there.
    virtual void InitPanel(ChoicePtr choice, ActionCardPtr card, std::function<void()> onEnd) = 0;
    virtual void ShowInstantly() = 0;
    virtual void HideInstantly() = 0;
};

// --- Buttons ---

// The buttons of the board as a whole: they rest while cards move.
class ICardsSystemManager {
public:
    virtual ~ICardsSystemManager() = default;
    virtual void DisableObjects() = 0;
    // After so many seconds of real time.
    virtual void EnableObjects(float seconds) = 0;
    virtual bool AreEnabled() const = 0;
};

// More ways to pass, behind the pass button.
class IPassButtonsManager {
public:
    virtual ~IPassButtonsManager() = default;
    virtual bool AreShown() const = 0;
    virtual void HidePassesPanel() = 0;
};

class IPassButtonManager {
public:
    virtual ~IPassButtonManager() = default;
    virtual void SetButtonText(const std::string& optionalText, const std::string& mainText,
                               bool isYourTurn) = 0;
    virtual void SetStatus(bool canBeClicked) = 0;
};

// A sign on a pass button that explains why it cannot be clicked.
class IPassButtonInformer {
public:
    virtual ~IPassButtonInformer() = default;
    // Without a text there is no sign.
    virtual void Init(const std::string& info) = 0;
};

} // namespace quelt
