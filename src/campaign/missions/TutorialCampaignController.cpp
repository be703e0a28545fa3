/*
 * Runs a campaign as a state machine whose state lies in the storage, not in the object.
 * ShowMission reads the phase and has the view show a defeat, a victory or the missions. The
 * actions given to the view store a new state, and most then show the mission again. ToBattle
 * stores the battle phase and starts the game; EndBattle only stores the result, which appears the
 * next time ShowMission runs. The controller must be owned by a shared_ptr, since the actions hold
 * it through shared_from_this.
 */
#include "campaign/missions/TutorialCampaignController.h"

#include "foundation/Logging.h"
#include "gamecontrol/GameStarter.h"
#include "net/diag/ZubTelemetry.h"

namespace quelt {

using namespace QueltCampaignCore;
using QueltServerCore::Deck;
using QueltServerCore::DeckOptions;
using QueltServerCore::EndGameReason;
using QueltServerCore::ValidationResults;

namespace {

// A lower limit only: ValidateDeck accepts larger decks.
constexpr std::size_t smallestDeck = 30;

CampaignStepInfo infoOf(const CampaignStepEncounter& encounter, int level) {
    CampaignStepInfo info;
    info.Name = encounter.Name;
    info.Writeup = encounter.Writeup;
    info.Narration = encounter.Narration;
    info.Image = encounter.Image;
    info.Level = level;
    return info;
}

} // namespace

TutorialCampaignController::TutorialCampaignController(std::shared_ptr<CampaignScript> script,
                                                       std::shared_ptr<ICampaignStorage> storage,
                                                       std::string id, StartBattle startBattle)
    : _script(std::move(script)), _storage(std::move(storage)), _id(std::move(id)),
      startBattle_(std::move(startBattle)) {}

void TutorialCampaignController::SetupPreBattleView(ITutorialCampaignPrebattleView& view) {
    _preBattleView = view;
    ShowMission();
}

CampaignState TutorialCampaignController::State() {
    const zub::Exceptional<CampaignState> stored = _storage->Load(_id);
    if (!stored.IsException()) return stored.Value();
    const CampaignState begun = _script->InitCampaign();
    // Without this save each later read would begin yet another campaign.
    Save(begun);
    return begun;
}

CampaignStepPtr TutorialCampaignController::StepAt(const CampaignState& state, int level) {
    // The seed is static, so all scripts share it. It is set before each step is built, or a step
    // could be made with the seed of another campaign.
    CampaignScript::RandomSeed = state.RandomSeed;
    return _script->NextStep(level);
}

std::shared_ptr<const CampaignStepEncounter>
TutorialCampaignController::EncounterAt(const CampaignState& state, int level) {
    // A step of another kind, such as CampaignStepWon, gives null here and ends in the exception.
    if (auto encounter = std::dynamic_pointer_cast<const Encounter>(StepAt(state, level))) return encounter;
    throw zub::InvalidOperationError("The campaign has no battle at level " + std::to_string(level));
}

CampaignStepInfo TutorialCampaignController::GetInfo() {
    const CampaignState state = State();
    CampaignStepInfo info = infoOf(*EncounterAt(state, state.CurrentLevel), state.CurrentLevel);
    info.NumberOfRestarts = state.NumberOfRestarts;
    return info;
}

std::optional<CampaignStepInfo> TutorialCampaignController::GetInfo(int level) {
    // Levels count from 1. In a campaign of 15 steps, levels 0 and 16 give nothing, which is how
    // ShowMissions gets its missing neighbours at both ends.
    if (level < 1 || level > _script->StepsCount()) return std::nullopt;
    const CampaignState state = State();
    const auto encounter = EncounterAt(state, level);
    CampaignStepInfo info = infoOf(*encounter, level);
    // With a MaxLevel of 3, level 3 is open and level 4 locked.
    info.IsLocked = state.MaxLevel < level;
    info.Tip = encounter->Tip;
    return info;
}

void TutorialCampaignController::ShowMission() {
    const CampaignState state = State();
    if (state.IsMissionWon()) return ShowVictory(state);
    if (state.Phase != CampaignPhase::AfterBattleLoss) return ShowMissions(state);
    // The phase is changed before the view is told, so a defeat is shown once and the next call
    // shows the missions.
    Save(state.SetPhase(CampaignPhase::Prebattle));
    _preBattleView->ShowLoss();
}

void TutorialCampaignController::ShowVictory(const CampaignState& state) {
    // True until a later phase is stored; UpdatedNewCard, for one, marks a victory whose card has
    // been seen.
    const bool isNew = state.Phase == CampaignPhase::AfterBattleWin;
    const auto encounter = EncounterAt(state, state.CurrentLevel);
    // The phase becomes Ended only when the view calls back. If the player leaves before that, the
    // final victory is shown again next time.
    if (isNew && state.CurrentLevel == _script->StepsCount())
        return _preBattleView->ShowWin(
            [self = shared_from_this()] {
                // The state is read again because the action runs later. It is saved even if the
                // view is gone by then; only the synchronisation needs the view.
                self->Save(self->State().ClearMoves().SetPhase(CampaignPhase::Ended));
                if (self->_preBattleView) self->_preBattleView->SyncCampaign();
            },
            encounter->CompleteNote);

    if (isNew) _preBattleView->SyncCampaign();
    if (isNew && !encounter->CardUpgrade.empty())
        return _preBattleView->UpgradeCard(encounter->CardUpgrade, [self = shared_from_this()] {
            // Once this is stored, the card is not shown again, and the next ShowMission can go on
            // to the next mission.
            self->Save(self->State().SetPhase(CampaignPhase::UpdatedNewCard));
        });
    _preBattleView->ShowNextMission(Later(&TutorialCampaignController::Win), "Next mission",
                                    "Mission completed", encounter->CompleteNote, encounter->Image,
                                    state.CurrentLevel);
}

void TutorialCampaignController::ShowMissions(const CampaignState& state) {
    const int level = state.CurrentLevel;
    // An empty action means that the view must not offer the step. With a MaxLevel of 4 the player
    // can look at level 5 but not fight there. The way back is missing at level 1, the way on at
    // the last level.
    _preBattleView->ShowMission(
        {GetInfo(level - 1), GetInfo(level), GetInfo(level + 1)},
        level > state.MaxLevel ? Action() : Later(&TutorialCampaignController::ToBattle),
        level == 1 ? Action() : GoTo(level - 1), level == _script->StepsCount() ? Action() : GoTo(level + 1));
}

TutorialCampaignController::Action
TutorialCampaignController::Later(void (TutorialCampaignController::*operation)()) {
    // The action may run after the screen and its other owners are gone, so it holds the
    // controller itself.
    return [self = shared_from_this(), operation] { (self.get()->*operation)(); };
}

TutorialCampaignController::Action TutorialCampaignController::GoTo(int level) {
    return [self = shared_from_this(), level] { self->SetCurrentLevel(level); };
}

void TutorialCampaignController::SetCurrentLevel(int level) {
    // Moves belong to the battle of the level being left, so they are cleared before the level
    // changes.
    Save(State().ClearMoves().SetPhase(CampaignPhase::Prebattle).SetCurrentLevel(level));
    ShowMission();
}

ValidationResults TutorialCampaignController::ValidateDeck(const Deck& deck) {
    if (deck.Items.size() >= smallestDeck) return {};
    return ValidationResults("You must have 30 cards in deck, to play campaign game");
}

void TutorialCampaignController::ToBattle() {
    CampaignState state = State();
    const auto encounter = EncounterAt(state, state.CurrentLevel);
    // A deck already in the state is kept. Otherwise the mission's first deck is taken and saved,
    // so another attempt finds it there.
    if (!state.Deck && !encounter->PlayerDecks.empty()) {
        const Deck offered = encounter->PlayerDecks[0].GetDeck().GetDeck(nullptr);
        state = state.SetDeck(&offered);
        Save(state);
    }
    // A missing or too small deck stops here, before the Battle phase is stored, so the player
    // stays at the mission.
    if (!state.Deck || ValidateDeck(state.Deck->GetDeck(nullptr)).HasErrors())
        return _preBattleView->ShowPopup(
            "Unable to start battle.\nDeck not valid:\nyou need to have 30 cards in your deck.");

    state = state.SetPhase(CampaignPhase::Battle);
    Save(state);
    zub::ZubLogger::Log("Campaign Phase switched to Battle");
    // The battle is built from the state just saved, but starts only when the screen can be left.
    // The copies in the action, and self in the end callback, last until then without the view.
    _preBattleView->PushBattleBoard([self = shared_from_this(), encounter,
                                     battle = CampaignBattle(state, *encounter, GameStarter::LocalPlayer())] {
        self->startBattle_(battle, [self, mission = encounter->Name](int winnerId, EndGameReason) {
            self->EndBattle(mission, winnerId);
        });
    });
}

void TutorialCampaignController::OnBoard(const CampaignBattle& battle, EndCallback onEnd) {
    // The saved game keeps the moves.
    const auto goOn = [](const auto&, bool, const auto&, const auto& onSaved) { onSaved(); };
    GameStarter::LoadSavedCampaignGame(battle.Game, battle.Players, goOn, std::move(onEnd), battle.Board);
}

void TutorialCampaignController::EndBattle(const std::string& mission, int winnerId) {
    const CampaignState state = State();
    // Winner 0 is the player; any other id counts as a defeat.
    const bool isWon = winnerId == 0;
    // Reported before the state changes, so LevelInt is the level that was just played.
    TrackUsage("CampaignGameEnd",
               {{"Level", mission}, {"LevelInt", std::to_string(state.CurrentLevel)}, {"Campaign", _id}},
               {{"Count", 1}, {"Win", isWon ? 1 : 0}});
    if (!isWon) return Reset();
    Save(state.SetPhase(CampaignPhase::AfterBattleWin));
    // The campaign is marked as won right after its last battle, even if the player never opens
    // the closing page.
    if (state.CurrentLevel == _script->StepsCount()) CampaignStorage::WonToTheEnd(_id).SetValue(true);
}

void TutorialCampaignController::Win() {
    // Dropping the deck lets ToBattle take the one that the next mission offers.
    const CampaignState next = State().NextLevel().SetDeck(nullptr);
    // The step at the new MaxLevel decides, not the one at CurrentLevel: if it is the closing
    // step, no battle is left and the campaign has ended.
    const bool isEnd =
        std::dynamic_pointer_cast<const CampaignStepWon>(StepAt(next, next.MaxLevel)) != nullptr;
    Save(next.SetPhase(isEnd ? CampaignPhase::Ended : CampaignPhase::Prebattle));
    ShowMission();
}

void TutorialCampaignController::Reset() {
    // This only stores the state; the view changes with the next ShowMission.
    Save(State().ResetCampaign());
}

} // namespace quelt
