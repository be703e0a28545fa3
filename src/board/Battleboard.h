#pragma once

#include "board/flow/CardPlays.h"
#include "board/flow/CombatDrops.h"
#include "board/flow/TurnFlow.h"
#include "board/input/AnswerGate.h"
#include "board/input/BoardInput.h"
#include "board/PhaseEvent.h"
#include "board/StartBattleboardDetails.h"
#include "engine/GameContext.h"
#include "engine/PhaseInfo.h"
#include "engine/ViewManager.h"
#include "platform/core/scene/Component.h"
#include "shell/bundles/ImageCache.h"
#include "shell/device/ScreenAwake.h"
#include "shell/popups/ButtonInfo.h"
#include "uikit/anim/ZubAnimHelper.h"
#include "uikit/input/DoubleClick.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace platform {
class RawImage;
}

namespace quelt {

class BBView;
class BattleboardUIController;
class BoardTable;
class BoardGame;
class CameraManager;
class CameraShake;
class CardSoundManager;
class CardViewPanel;
class FlyingTextForNextTurn;
class InputModesManager;
class InternalGameController;
class PhaseHintPanel;
class PhaseInformerView;
class StartGameBase;
class StatusText;
class ViewCard;
class ViewPlayer;
class ZubCardSystem;
class ZubInputAssignment;
class ZubInputMode;
enum class CardTextureSize : int;
enum class ItemRarity : int;

// The board on which a game is played and watched.
//
// The state of the game is ahead of the picture: a move changes it at once, and what the move did is queued
// as animations, then the input that comes next. So whatever the player can do, he does to what he sees.
class Battleboard : public platform::Component {
public:
    using GameContext = QueltServerCore::GameContext;
    using GameMovePtr = QueltServerCore::GameMovePtr;
    using ActionCard = QueltServerCore::ActionCard;
    using CardData = QueltServerCore::CardData;
    using EffectInfos = std::vector<QueltServerCore::EffectInfoPtr>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    Battleboard();
    ~Battleboard() override;

    platform::Handle<BattleboardUIController> uiController;
    platform::Handle<ZubCardSystem> cardSystem;
    platform::Handle<ViewPlayer> myPlayer, oppPlayer;
    platform::Handle<BoardTable> table; // all that is cards
    platform::Handle<CameraManager> cameraManager;
    platform::Handle<CameraShake> cameraShake;
    platform::Handle<CardSoundManager> cardSoundManager;
    // What the player decides with.
    platform::Handle<InputModesManager> inputModes;
    platform::Handle<ICardsSystemManager> cardsSystemManager;
    platform::Handle<IChoiceEffectsPopup> choiceEffectsPopup;
    platform::Handle<IEventCardPanel> eventCardPanel;
    platform::Handle<CardViewPanel> cardViewPanel;
    // What tells him of the game. Each may be missing.
    platform::Handle<BBView> bbView;
    platform::Handle<FlyingTextForNextTurn> flyingTextForNextTurn;
    platform::Handle<PhaseInformerView> phaseInformerView;
    platform::Handle<PhaseHintPanel> phaseHintPanel;
    platform::Handle<platform::Object> tipsButton;
    platform::Handle<StatusText> statusText;
    // The glow of cards that a choice is about.
    std::string choiceGlowPrefab;
    // Once for each phase, when the picture has got there.
    PhaseEvent onPhaseChange;

    // --- The game ---
    void StartBoard2(StartBattleboardDetails details);
    // For developers: a game with a controller of its own. Throws an ArgumentNullError without one.
    void StartBoard(std::shared_ptr<StartGameBase> start);
    // For every move of the local side. Throws what the rules say to it; then the player has his input back.
    void ExecuteMove(GameMovePtr move, bool isOpp = false);
    const StartBattleboardDetails* GameDetails() const; // null before the start
    const QueltServerCore::GameState& State() const;
    // A running game that nobody could go on with later.
    bool WouldEndWithBoard() const;
    QueltServerCore::IGameController* GameController() const;
    QueltServerCore::ViewBase& View() const;
    const QueltServerCore::PhaseInfo* LastPhaseInfo() const; // null before the first
    std::string GetGameLog() const;
    // What the computer answers next while a developer looks on; else null.
    std::shared_ptr<const QueltServerCore::TargetedEffectInfo> debugTargetedEffectInfo;
    // Where everything waits that is to be seen.
    ZubAnimHelper& Queue() const;

    void OnAbnormalSituation(const std::string& message, ButtonInfo reset, std::function<void()> exit);
    void OnAbnormalSituation(std::exception_ptr error, ButtonInfo reset, std::function<void()> exit);
    void ShowErrorPopup(const std::string& message, ButtonInfo reset, std::function<void()> exit);

    // --- What the player does next ---
    AnswerGate Answers;
    void SetInputMode(const platform::Handle<ZubInputMode>& mode);
    void NullInput();
    void PopInput();
    void ResetPlayersMode();
    // What a click on the players among the targets means from now on. Today the target mode itself decides
    // it.
    void UpdatePlayersEffectMode(const QueltServerCore::TargetedEffectInfo& effect,
                                 platform::Handle<ZubInputAssignment> assignment);
    // While buttons rest, something else is asked, or a card forbids it, nobody passes.
    bool CanPass() const;
    bool CanSkipFight() const; // while there is one
    void NextTurn();           // asks first when gold would be wasted
    void OnForceNextTurn();
    void NextTurnForcePass();
    void NextTurnAutoPass();
    void NextTurnCombatPass();
    void ResetCardsActions();
    void UpdateCardsActions(const std::vector<ActionCard>& cards);
    void ToggleVcHighlight(int cardId, bool on);
    void HidePassesPanel();
    // Missing while no advice is wanted in this game.
    platform::Handle<PhaseHintPanel> Hints() const;

    // --- Plays and answers. No card: the game itself asks; powerId -1: no power is used ---
    void PlayCard(ActionCardPtr card);
    void PlayCardPower(ActionCardPtr card, int powerId);
    void ExecutePlayCardEffectMove(const EffectInfos& effects, ActionCardPtr card);
    void CancelPlayCardEffectMove(ActionCardPtr card);
    void ResolveTriggers(const EffectInfos& queue, bool cancelable, ActionCardPtr card);
    void ResolveChoice(std::shared_ptr<const QueltServerCore::ChoiceEffectInfo> effect, ActionCardPtr card);
    void ResolveTargetedEffect(std::shared_ptr<const QueltServerCore::TargetedEffectInfo> effect,
                               ActionCardPtr card, bool canCancel, int powerId);
    void ResolveAssignDamageEffect(std::shared_ptr<const QueltServerCore::AssignDamageEffectInfo> effect,
                                   ActionCardPtr card, int powerId);

    // --- Cards dropped on the table, and the buttons of a fight ---
    void DragAndDropInPlayCard(platform::Handle<platform::Object> card);
    void DragAndDropInDiscardPileCard(platform::Handle<platform::Object> card);
    void DragAndDropInCombatCard(platform::Handle<platform::Object> card);
    void DragAndDropInPlayFromCombat(platform::Handle<platform::Object> card);
    void ResetDragAction(platform::Handle<platform::Object> card);
    void ApplyAttack();
    void ApplyAttackSeparately();
    void CancelAttack();
    void ApplyBlock();
    void CancelBlock();
    void AttackSeparatelyExecute(const std::vector<CardData>& attackers);
    void UseAi();

    // --- Cards on the table. Missing handles and null when there is none ---
    platform::Handle<ViewCard> GetViewCard(int id) const;
    platform::Handle<ViewCard> GetViewCardByGameObject(const platform::Handle<platform::Object>& card) const;
    platform::Handle<ViewCard> GetViewCardByStringId(const std::string& stringId) const;
    const CardData* GetCardById(int id) const;
    const CardData* GetCardByStringId(const std::string& stringId) const;
    std::vector<CardData>
    GetCardDataByLocations(int ownerId, const std::vector<QueltServerCore::CardLocation>& locations) const;
    ItemRarity GetCardRarity(const std::string& cardId) const;
    void SetCardFace(const platform::Handle<ViewCard>& card, CardTextureSize size);
    void UpdateInHandCounts();

    // Queues the way of cards to where the reason and their records say.
    void MoveCards(const QueltServerCore::MoveCardsAction& action, bool dontRestack = false);
    void MoveCards(const std::vector<CardData>& cards, QueltServerCore::MoveCardReason reason,
                   bool dontRestack = false);

protected:
    void OnWake() override;
    void OnDestroyed() override;

private:
    zub::Routine Start(std::function<void()> open);
    void Open(StartBattleboardDetails details);
    void OpenForDeveloper();
    void Begin(const std::function<void()>& game);
    void ShowOpponentsHand();
    void Connect();
    void ConnectTable();
    void ConnectPanels();
    std::function<void(const std::string&, bool, platform::RawImage&)> ZoomLoader();
    void CloseQuestions();
    void PutCardsBack();
    void EndGame(int winnerId, QueltServerCore::EndGameReason reason);
    void Pass(QueltServerCore::PassEnum kind, const char* name);
    bool TakesPass();    // and not the second half of a double click
    void CloseWarning(); // of gold that a pass would waste
    std::function<void()> Leaving();

    std::shared_ptr<QueltServerCore::ViewBase> view_;
    std::unique_ptr<InternalGameController> ownGame_;
    std::shared_ptr<StartGameBase> startGame;
    BoardGame* game_ = nullptr; // whoever runs it
    bool hasFailed_ = false;
    TurnFlow turns_{*this};
    CardPlays plays_{*this};
    CombatDrops drops_{*this};
    // Until the game ends: players think for a long time.
    std::optional<ScreenAwake> awake_;
    ImageCachePtr imageCache_;
    DoubleClick passClicks_;
    std::string zoomedCard_; // shown large last
    BundleCachePtr streamingAssetsCache_;
};

} // namespace quelt
