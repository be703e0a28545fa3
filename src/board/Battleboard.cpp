#include "board/Battleboard.h"

#include "board/BattleboardUIController.h"
#include "board/cards/BBView.h"
#include "board/cards/BoardLog.h"
#include "board/cards/BoardTable.h"
#include "board/debug/AiScriptedGameController.h"
#include "board/debug/StartGameBase.h"
#include "board/flow/InternalGameController.h"
#include "board/input/InputModesManager.h"
#include "board/presentation/CameraManager.h"
#include "board/presentation/CameraShake.h"
#include "board/presentation/FlyingTextForNextTurn.h"
#include "board/presentation/PhaseHintPanel.h"
#include "board/presentation/PhaseInformerView.h"
#include "board/ui/CardViewPanel.h"
#include "board/ui/RevealWait.h"
#include "board/ui/StatusText.h"
#include "board/ViewPlayer.h"
#include "cards/CardDatabaseV2.h"
#include "client/IOverlayManager.h"
#include "client/LoginInfo.h"
#include "foundation/Errors.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/drawing/RichText.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/RawImage.h"
#include "shell/audio/CardSoundManager.h"
#include "shell/bundles/BundleHelper.h"
#include "shell/bundles/BundlesFactory.h"
#include "shell/bundles/ImageCacheExtensions.h"
#include "shell/nav/Nav2Manager.h"
#include "shell/popups/InfoPopupV2.h"
#include "uikit/anim/Animations.h"
#include "uikit/cards/ZubBaseScroller.h"
#include "uikit/cards/ZubCardSystem.h"

namespace quelt {

using namespace QueltServerCore;
using platform::Operation;
using platform::Required;
using zub::Field;

namespace {

using This = Battleboard;

const zub::Member members[] = {
    Required(Field<&This::uiController>("uiController")),
    Required(Field<&This::cardSystem>("cardSystem")),
    Required(Field<&This::myPlayer>("myPlayer")),
    Required(Field<&This::oppPlayer>("oppPlayer")),
    Required(Field<&This::table>("table")),
    Field<&This::cameraManager>("cameraManager"),
    Field<&This::cameraShake>("cameraShake"),
    Field<&This::cardSoundManager>("cardSoundManager"),
    Required(Field<&This::inputModes>("inputModes")),
    Field<&This::cardsSystemManager>("cardsSystemManager"),
    Field<&This::choiceEffectsPopup>("choiceEffectsPopup"),
    Field<&This::eventCardPanel>("eventCardPanel"),
    Field<&This::cardViewPanel>("cardViewPanel"),
    Field<&This::bbView>("bbView"),
    Field<&This::flyingTextForNextTurn>("flyingTextForNextTurn"),
    Field<&This::phaseInformerView>("phaseInformerView"),
    Field<&This::phaseHintPanel>("phaseHintPanel"),
    Field<&This::tipsButton>("tipsButton"),
    Field<&This::statusText>("statusText"),
    Field<&This::choiceGlowPrefab>("choiceGlowPrefab"),
    Field<&This::onPhaseChange>("onPhaseChange"),
    Operation<&This::NullInput>("NullInput"),
    Operation<&This::PopInput>("PopInput"),
    Operation<&This::NextTurn>("NextTurn"),
    Operation<&This::OnForceNextTurn>("OnForceNextTurn"),
    Operation<&This::NextTurnForcePass>("NextTurnForcePass"),
    Operation<&This::NextTurnAutoPass>("NextTurnAutoPass"),
    Operation<&This::NextTurnCombatPass>("NextTurnCombatPass"),
    Operation<&This::DragAndDropInPlayCard>("DragAndDropInPlayCard"),
    Operation<&This::DragAndDropInDiscardPileCard>("DragAndDropInDiscardPileCard"),
    Operation<&This::DragAndDropInCombatCard>("DragAndDropInCombatCard"),
    Operation<&This::DragAndDropInPlayFromCombat>("DragAndDropInPlayFromCombat"),
    Operation<&This::ResetDragAction>("ResetDragAction"),
    Operation<&This::ApplyAttack>("ApplyAttack"),
    Operation<&This::ApplyAttackSeparately>("ApplyAttackSeparately"),
    Operation<&This::CancelAttack>("CancelAttack"),
    Operation<&This::ApplyBlock>("ApplyBlock"),
    Operation<&This::CancelBlock>("CancelBlock"),
    Operation<&This::UseAi>("UseAi"),
};

void showOverlay(bool isShown) {
    if (const auto overlay = platform::Find<IOverlayManager>()) overlay->ToggleOverlay(isShown);
}

} // namespace

const zub::MemberTable Battleboard::Members{"Battleboard", &Component::Members, members};

Battleboard::Battleboard() = default;
Battleboard::~Battleboard() = default;

void Battleboard::OnWake() {
    awake_.emplace();
    if (table->envBlankOut) table->envBlankOut->Owner().SetActive(true);
}

// --- Start ---

void Battleboard::StartBoard2(StartBattleboardDetails details) {
    StartRoutine(Start([this, details = std::move(details)] { Open(details); }));
}

void Battleboard::StartBoard(std::shared_ptr<StartGameBase> start) {
    if (!start) throw zub::ArgumentNullError("start");
    startGame = std::move(start);
    StartRoutine(Start([this] { OpenForDeveloper(); }));
}

// What cannot be loaded is told to the player, and the game goes on without it.
zub::Routine Battleboard::Start(std::function<void()> open) {
    streamingAssetsCache_ = BundlesFactory::CreateStreamingAssetsCache(*this);
    const auto fail = [this](const char* message) { OnAbnormalSituation(message, {}, Leaving()); };
    zub::Routine faces = ImageCache::LoadAsync(
        *this, [this](ImageCachePtr images) { imageCache_ = std::move(images); },
        [fail] { fail("Cant load image cache bundles"); });
    co_await faces;
    zub::Routine pictures = streamingAssetsCache_->PreloadBundlesAsync(
        *this, {}, [fail] { fail("Cant load battleboard bundles"); },
        {BundleHelper::ENVIRONMENTS_BUNDLE, BundleHelper::AVATARS_BUNDLE});
    co_await pictures;
    if (cardSoundManager) {
        zub::Routine sounds = cardSoundManager->PrepareAssets();
        co_await sounds;
    }
    open();
}

void Battleboard::OnDestroyed() {
    if (GameDetails() && GameDetails()->StreamingMode) showOverlay(true);
}

void Battleboard::Open(StartBattleboardDetails details) {
    // Who only watches sees nothing but the game.
    if (details.StreamingMode) showOverlay(false);
    view_ = std::make_shared<ViewBase>();
    ownGame_ = std::make_unique<InternalGameController>(*this, std::move(details), view_);
    game_ = ownGame_.get();
    view_->GameController = game_;
    Connect();
    Begin([this] { ownGame_->Begin(); });
}

void Battleboard::OpenForDeveloper() {
    view_ = std::make_shared<ViewBase>();
    // Other players never see it, whatever the game was started with.
    if (startGame->IsDebug() && LoginInfo::HasDeveloperRights()) ShowOpponentsHand();
    AiScriptedGameController& controller = Owner().Need<AiScriptedGameController>();
    view_->GameController = startGame->StartGame(view_, controller);
    game_ = &controller;
    Connect();
    view_->EndGameAction.Subscribe(
        [this](int winnerId, EndGameReason reason) { startGame->EndGame(winnerId, reason); });
    Begin([&controller] { controller.StartGame(); });
}

// A zone with cards face up takes the place and the name of the usual one, which others may still refer to.
void Battleboard::ShowOpponentsHand() {
    platform::Object &usual = table->Zone("Opp.Hand")->Owner(), &open = table->Zone("Opp.HandDebug")->Owner();
    cardSystem->SetScroller("Opp.Hand", table->Zone("Opp.HandDebug"));
    usual.SetName("Opp.HandClosed");
    usual.SetActive(false);
    open.SetName("Opp.Hand");
    open.SetActive(true);
    uiController->AIDebugMode = true;
}

void Battleboard::Connect() {
    if (tipsButton) tipsButton->SetActive(GameDetails()->AllowHints);
    ConnectTable();
    ConnectPanels();
    turns_.Watch(*view_);
    view_->PassAction.Subscribe([this](int playerId) {
        const auto who = playerId == GameDetails()->localPlayerId ? myPlayer : oppPlayer;
        Queue().Add([who] { who->AnimateAvatarText("Pass"); });
    });
    view_->TargetsSelectedAction.Subscribe([](const auto&) { zub::ZubLogger::Log("Targets selected"); });
    view_->ChoiceSelectedAction.Subscribe([](int, int) { zub::ZubLogger::Log("Choice selected"); });
    view_->DamageAssignedAction.Subscribe([](const auto&) { zub::ZubLogger::Log("Damage assigned"); });
    view_->EndGameAction.Subscribe([this](int winnerId, EndGameReason reason) {
        if (const auto& tell = GameDetails()->EndGameAction) tell(winnerId, reason);
        EndGame(winnerId, reason);
    });
    NullInput();
}

void Battleboard::Begin(const std::function<void()>& game) {
    try {
        game();
    } catch (...) {
        // A saved game that can't go on has a sentence for that.
        const std::exception_ptr error = std::current_exception();
        BoardLog().LogException(error);
        OnAbnormalSituation(GameDetails()->ReplayData.Error.empty() ? "Couldn't load battleboard UI"
                                                                    : zub::MessageOf(error),
                            {}, Leaving());
    }
}

void Battleboard::ConnectTable() {
    table->Surroundings = {
        .WaitForClick = [this] { return uiController->WaitUiClick(); },
        .BeforeReveal =
            [this] {
                if (const auto& reveal = GameDetails()->OnCardReveal) reveal();
            },
        .BeforeMove =
            [this] {
                if (cardsSystemManager) cardsSystemManager->DisableObjects();
                if (cameraManager) cameraManager->ResetToDefault();
            },
        .InitiativePlayer = [this]() -> std::optional<int> {
            if (const PhaseInfo* phase = LastPhaseInfo()) return phase->InitiativePlayerId;
            return std::nullopt;
        },
        .ShowStatus =
            [this](const std::string& message) {
                // The line shows names of cards, but leads nowhere.
                if (statusText) statusText->BracketText(platform::RichText::WithoutTags(message), [] {});
            },
        .PlayCardSound =
            [this](const std::vector<CardData>& cards) {
                if (cardSoundManager) cardSoundManager->PlayCardSound(cards);
            },
        .StoreNames =
            [this](const std::string& player, const std::string& opponent) {
                uiController->StorePlayerNames(player, opponent);
            },
    };
    table->UseArt(imageCache_, streamingAssetsCache_);
    table->Watch(*view_);
}

void Battleboard::ConnectPanels() {
    const LoadCardFace face = [images = imageCache_](const std::string& id) {
        return images ? images->GetCardFace(id) : nullptr;
    };
    const LoadBlankCard blank = [this](const std::string& id, auto onLoaded) {
        if (imageCache_) imageCache_->GetBlankCardAssync(*this, id, std::move(onLoaded));
    };
    const LoadCardData record = [cards = GameDetails()->CardDB](const std::string& id) {
        return &ListCardsExtensions::ById(cards->Cards(), id);
    };
    if (bbView) bbView->Loaders = {ZoomLoader(), face, blank, record};
    if (cardViewPanel) cardViewPanel->SetLoadTextureAction(face);
    if (choiceEffectsPopup) choiceEffectsPopup->SetLoadTextureAction(face);
    if (eventCardPanel) {
        eventCardPanel->SetLoadTextureAction(blank, face);
        eventCardPanel->SetLoadCardDataAction(record);
    }
}

// A foil comes on when it has been loaded, unless the picture shows another card by then.
std::function<void(const std::string&, bool, platform::RawImage&)> Battleboard::ZoomLoader() {
    return [this](const std::string& id, bool isFoiled, platform::RawImage& picture) {
        if (!imageCache_) return;
        ImageCacheExtensions::SetFoil(picture, nullptr);
        zoomedCard_ = id;
        ImageCacheExtensions::SetCardFaceUi(imageCache_, id, isFoiled, picture, *this,
                                            [this, image = platform::Handle<platform::RawImage>(picture)](
                                                const auto& foil, const std::string& foilId) {
                                                if (image && foilId == zoomedCard_)
                                                    ImageCacheExtensions::SetFoil(*image, foil);
                                            });
    };
}

// --- The game ---

void Battleboard::ExecuteMove(GameMovePtr move, bool isOpp) {
    // The end may come from outside while the player still sees his turn.
    if (State().GameEnded()) return;
    // Giving up may fail on the way to the other player; then the game goes on as it was.
    if (!dynamic_cast<const ConcedeMove*>(move.get())) {
        ResetPlayersMode();
        CloseQuestions();
        NullInput();
    }
    try {
        GameController()->ExecuteMove(std::move(move), isOpp);
    } catch (...) {
        PutCardsBack();
        game_->AnnounceInput();
        throw;
    }
}

// What the player has moved already goes back to where the game has it.
void Battleboard::PutCardsBack() {
    std::vector<CardData> cards;
    for (const CardLocation zone : {CardLocation::Hand, CardLocation::InPlay, CardLocation::Discard})
        for (const GameCard& card : State().GetCards(zone, GameDetails()->localPlayerId))
            cards.push_back(card.CardData(State()));
    table->PutBack(cards);
}

// Once a move is made, or the game has ended, nobody waits for their answers, and nobody needs advice.
void Battleboard::CloseQuestions() {
    CloseWarning();
    uiController->CloseCardsList();
    if (choiceEffectsPopup) choiceEffectsPopup->HideInstantly();
    if (eventCardPanel) eventCardPanel->HideInstantly();
    if (phaseInformerView) phaseInformerView->SetWarning({});
    if (const auto hints = Hints()) hints->HidePanel();
}

const StartBattleboardDetails* Battleboard::GameDetails() const {
    return game_ ? &game_->Details() : nullptr;
}

const GameState& Battleboard::State() const {
    if (!game_) throw zub::InvalidOperationError("The board shows no game yet");
    return game_->State();
}

bool Battleboard::WouldEndWithBoard() const {
    return game_ && GameDetails()->EndsWithBoard && !hasFailed_ && !State().GameEnded();
}

IGameController* Battleboard::GameController() const {
    return view_ ? view_->GameController : nullptr;
}

ViewBase& Battleboard::View() const {
    return *view_;
}

const PhaseInfo* Battleboard::LastPhaseInfo() const {
    return turns_.LastPhaseInfo();
}

std::string Battleboard::GetGameLog() const {
    return GameController()->GetLog();
}

ZubAnimHelper& Battleboard::Queue() const {
    return cardSystem->animController;
}

void Battleboard::EndGame(int winnerId, EndGameReason reason) {
    CloseQuestions();
    uiController->clickWait->EndWait();
    NullInput();
    if (bbView) Queue().Add([this] { bbView->EndTurnSounds(); });
    if (cameraShake) {
        Queue().Add([this] { cameraShake->StartCameraShake(false); });
        Queue().Add(Animations::WaitForSeconds(*this, cameraShake->ShakeDuration()));
    }
    Queue().Add([this, winnerId, reason] {
        BoardLog().Log("Winner - {0}", winnerId);
        SetInputMode(inputModes->winInputMode);
        if (statusText) statusText->Owner().SetActive(false);
        awake_.reset();
        uiController->OnGameEnd(winnerId == GameDetails()->localPlayerId, reason);
    });
}

// --- Failures ---

std::function<void()> Battleboard::Leaving() {
    return [this] { uiController->BackClick(); };
}

void Battleboard::OnAbnormalSituation(std::exception_ptr error, ButtonInfo reset,
                                      std::function<void()> exit) {
    BoardLog().LogException(error);
    OnAbnormalSituation(zub::MessageOf(error), std::move(reset), std::move(exit));
}

void Battleboard::OnAbnormalSituation(const std::string& message, ButtonInfo reset,
                                      std::function<void()> exit) {
    BoardLog().LogWarning("[OnAbnormalSituation] {0}", message);
    hasFailed_ = true;
    // What went wrong must be seen, however little of the board there is.
    if (table->envBlankOut) table->envBlankOut->Owner().Destroy();
    ShowErrorPopup(message, std::move(reset), std::move(exit));
}

void Battleboard::ShowErrorPopup(const std::string& message, ButtonInfo reset, std::function<void()> exit) {
    const auto thenLeave = [this](std::function<void()> action) {
        return [this, action = std::move(action)] {
            if (action) action();
            // It may have led elsewhere already.
            if (Nav2Manager::Instance()->TopItem().Scene == &Owner().GetScene()) uiController->BackClick();
        };
    };
    if (reset.Action)
        uiController->infoPopup->Show({.header = "Error!",
                                       .text = message,
                                       .button1Text = reset.Text,
                                       .button1Click = thenLeave(reset.Action),
                                       .button2Text = "Exit",
                                       .button2Click = thenLeave(exit),
                                       .harmless = PopupAnswer::Second});
    else
        uiController->infoPopup->Show(
            {.header = "Error!", .text = message, .button1Text = "Exit", .button1Click = thenLeave(exit)});
}

} // namespace quelt
