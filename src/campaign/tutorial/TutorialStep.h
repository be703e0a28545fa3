#pragma once

#include "campaign/tutorial/TutorialScript.h"
#include "campaign/tutorial/view/BbUiAllScreen.h"

#include <map>
#include <memory>

namespace quelt {

// Why cards are moved; it only changes how that looks.
enum class MoveCardsReason : int { Block, Attack, PlayChampion, CastSpell, Other };

// One step of a tutorial: the words in which scripts are written. What the board shows happens in the order
// of the calls. What the player sees and can do is put together, and shown when all else has been seen.
// Whatever is marked "ends the step" does so once the player has done it; the first one counts.
class TutorialStep {
public:
    TutorialStep(std::function<void()> nextStep, IBbView& view);

    void Run(const TutorialScript::StepAction& action);

    // The cards of a place, as the moves of this step leave it.
    BbCards Cards(BbScroller pile) const;
    BbCards Cards(BbScroller pile, std::string_view stringId) const;
    BbCardRef Card(BbScroller pile, std::string_view stringId) const;
    BbCardRef First(BbScroller pile) const;
    BbCardRef Top(BbScroller pile) const;

    // Words and pointers.
    void ShowIndicator(std::string name) { screen_.Indicator = std::move(name); }
    // What a speech is about stays bright while all else gets dim.
    void Light(const BbCards& cards);
    void SetPhase(std::string phase, GamePhasesEnum sprite, bool isLocal);
    // A click on it ends the step.
    void ShowClickableMessage(std::string message, std::optional<int> tutorialNumber,
                              std::optional<int> audioNumber, MessageLocation location);
    void ShowMessage(std::string message, std::optional<int> tutorialNumber, std::optional<int> audioNumber,
                     MessageLocation location);

    // Buttons. The first kind ends the step, the second one if it is active.
    void InputSideButton(std::string text, std::string secondText = {});
    void ShowSideButton(std::string text, std::string secondText, bool isActive, bool replaces);

    // What lies over the board. Closing it ends the step if it `hasExit`.
    void ZoomCard(std::string cardId, bool hasExit);
    void ZoomPile(std::string title, BbScroller pile, bool hasExit);
    void OpenBanishPile(BbCards cards, bool hasExit);
    void InputTargetedEffect(std::string title, std::string description, InputTargetPosition position);
    // These end the step.
    void InputTargetedEffect(std::string title, std::string description, std::string buttonText,
                             InputTargetPosition position);
    void InputChoice(const std::vector<std::string>& choices, int activeIndex, const std::string& imageId);
    void ShowWin() { screen_.Screen = VictoryUiScreen{Continuation()}; }

    // What touching cards does. All but SetCardInput and NullInput end the step.
    void SetCardInput(BbCardRef card, std::optional<CardInputs> inputs);
    void InputClick(BbCardRef card, BbCardHighlight highlight);
    void InputDragIntoPlay(BbCardRef card);
    void InputDragIntoAttack(BbCardRef card);
    // Its top card. Throws when there is none.
    void InputPileClick(BbScroller pile);
    void InputTargets(std::string title, std::string description, int min, int max, BbCards selectables,
                      InputTargetPosition position);
    void NullInput();

    // Players.
    void SetTurn(bool isMine);
    void SetPlayerVar(PlayerIdx player, PlayerUiVar variable, int value, int change);
    void LocalAvatarEffect(std::string effect);
    void OppAvatarEffect(std::string effect);
    void PlaySound(std::string soundId);
    void ZoomAttackZone() { MoveCamera(CameraPosition::ZoomAttack); }
    void ResetCamera() { MoveCamera(CameraPosition::Default); }

    // Cards.
    void ShowIndicator(BbCardRef card, CardIndicatorType indicator);
    void DealDamage(BbCardRef card, std::optional<int> damage);
    void ClearDamageCounter(BbCardRef card) { DealDamage(card, 0); }
    void SetCardProperty(BbCardRef card, CardPropertyType property);
    void ResetCardProperties(BbCardRef card);
    void RotateCards(BbCardRotation rotation, const BbCards& cards);
    void BuffCardOffense(BbCardRef card, int value);
    void BuffCardDefense(BbCardRef card, int value);
    void SetCardHighlight(BbCardRef card, BbCardHighlight highlight);
    void CardEffect(const std::string& effect, const BbCards& cards);
    void DisplayDamageTutorialOnCard(BbCardRef card, int currentValue, int maxValue);
    void DisplayCombatTutorialOnCard(BbCardRef card, int currentValue, int maxValue);
    void RemoveAllTutorialsOnCard(BbCardRef card);

    // To the top of the other place, else beneath what lies there. Cards react to nothing after a move: tell
    // what the player can do with them later.
    void MoveCard(BbCardRef card, BbScroller destination, MoveCardsReason reason = MoveCardsReason::Other,
                  bool onTop = true);
    void MoveCards(const BbCards& cards, BbScroller destination,
                   MoveCardsReason reason = MoveCardsReason::Other, bool onTop = true);
    void SpawnToken(int count, const std::string& tokenId, BbScroller pile, int offense, int defense);

    // Ends the step once everything has been seen.
    void WaitForAnimation() { shouldWaitForAnimation_ = true; }
    // So long after the end of this step the next one begins.
    void SetNextStepDelay(float seconds);

private:
    std::function<void()> Continuation() const;
    std::function<void()> ContinuationIf(bool isWanted) const;
    void ChangeCard(BbCardRef card, const std::function<void(BbCardSettings&)>& change);
    void ShowCounter(BbCardRef card, BbTutorialCardSettings settings);
    void MoveCamera(CameraPosition position);

    BbUiAllScreen screen_;
    // Places that moves of this step change.
    std::map<BbScroller, BbCards> moved_;
    IBbView& view_;
    // All that is left of a step once its script has run: what the player can touch keeps it.
    struct Ending;
    std::shared_ptr<Ending> ending_;
    bool shouldWaitForAnimation_ = false;
};

} // namespace quelt
