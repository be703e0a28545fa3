#include "online/gloamdraft/board/DraftViewController.h"

#include "client/LuaTest.h"
#include "foundation/Format.h"
#include "foundation/Logging.h"
#include "foundation/Text.h"
#include "net/notifications/QueltNotificationsManager.h"
#include "net/www/DoNetworkScreen.h"
#include "net/www/WwwCall.h"
#include "net/www/WwwCallInputView.h"
#include "online/gloamdraft/board/DraftCardController.h"
#include "online/gloamdraft/board/DraftCardListView.h"
#include "online/gloamdraft/board/DraftCloseUp.h"
#include "online/gloamdraft/board/DraftStandardInputView.h"
#include "online/gloamdraft/board/DraftTimer.h"
#include "online/gloamdraft/board/DraftZoomCardView.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Tween.h"
#include "platform/core/WebForm.h"
#include "platform/drawing/Textures.h"
#include "platform/ui/Button.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/TextMesh.h"
#include "shell/nav/Nav2Screen.h"
#include "shell/popups/InfoPopupInputView.h"
#include "uikit/anim/Animations.h"
#include "uikit/anim/ZubSound.h"
#include "uikit/input/InputModeBehaviour.h"

#include <algorithm>

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

using This = DraftViewController;

constexpr double FadeSeconds = 0.5;
// So long nobody expects anything after the last thing that he has seen.
constexpr double Patience = 1;

const zub::Member members[] = {
    Required(Field<&This::screen>("screen")),
    Required(Field<&This::inputModes>("inputModes")),
    Required(Field<&This::cards>("cards")),
    Required(Field<&This::standardInput>("standardInput")),
    Required(Field<&This::listView>("listView")),
    Required(Field<&This::zoomView>("zoomView")),
    Required(Field<&This::closeUp>("closeUp")),
    Required(Field<&This::infoPopup>("infoPopup")),
    Required(Field<&This::notificationHandler>("notificationHandler")),
    Required(Field<&This::draftedButton>("draftedButton")),
    Required(Field<&This::passedButton>("passedButton")),
    Required(Field<&This::burnedButton>("burnedButton")),
    Required(Field<&This::nextGameButton>("nextGameButton")),
    Required(Field<&This::backButton>("backButton")),
    Required(Field<&This::endGameButton>("endGameButton")),
    Required(Field<&This::draftedCount>("draftedCount")),
    Required(Field<&This::passedCount>("passedCount")),
    Required(Field<&This::burnedCount>("burnedCount")),
    Required(Field<&This::oppNameText>("oppNameText")),
    Required(Field<&This::roundText>("roundText")),
    Required(Field<&This::instructionText>("instructionText")),
    Required(Field<&This::endMessage>("endMessage")),
    Required(Field<&This::waitingSign>("waitingSign")),
    Required(Field<&This::clock>("clock")),
    Required(Field<&This::end>("end")),
    Required(Field<&This::missedTurns>("missedTurns")),
    Required(Field<&This::timer>("timer")),
    Required(Field<&This::missedTurnsText>("missedTurnsText")),
    Required(Field<&This::networkActivity>("networkActivity")),
    Required(Field<&This::lastSecondsGlow>("lastSecondsGlow")),
    Required(Field<&This::lastSecondsSound>("lastSecondsSound")),
    Required(Field<&This::fadeIn>("fadeIn")),
    Required(Field<&This::concedeCall>("concedeCall")),
    Required(Field<&This::concedeInput>("concedeInput")),
    Operation<&This::Concede>("Concede"),
    Operation<&This::Debug_TestTimer>("Debug_TestTimer"),
};

} // namespace

const zub::MemberTable This::Members{"DraftViewController", &Component::Members, members};

// --- The beginning ---

// The screen's start action comes after it, and needs all of this.
void This::OnStart() {
    fadeIn->SetAlpha(1);
    fadeIn->Owner().SetActive(true);
    FlexEvents::SetAction(backButton->OnClick, [this] { screen->PopScreen(); });
    BindList(*draftedButton, &DraftInputData::OnDraftedClick);
    BindList(*passedButton, &DraftInputData::OnPassClick);
    BindList(*burnedButton, &DraftInputData::OnBurnClick);
    cards->OnDeckCardPointedAt = [this](const DraftViewCard& card, bool isPointedAt) {
        closeUp->PointAt(card, isPointedAt);
    };
    cards->OnDeckCardClick = [this](const DraftViewCard& card) {
        const Ids deck = cards->DeckIds();
        zoomView->Open(deck, static_cast<std::size_t>(std::ranges::find(deck, card.CardId()) - deck.begin()));
    };
    inputModes->AnimController->Add(Animations::Coroutine(*this, [this] { return PrepareAssets(); }));
    zub::luatest::LuaTest::Trigger("DraftViewScreen");
}

// What cannot be loaded is told to the player, and the draft goes on.
zub::Routine This::PrepareAssets() {
    // Perhaps only the large ones are missing.
    const FaceLoader known = [](const std::string& id) { return Textures::Find("cardfaces256/" + id); };
    UseFaces(known, known);
    zub::Routine faces = ImageCache::LoadAsync(
        *this,
        [this](const ImageCachePtr& images) {
            images_ = images;
            UseFaces([images](const std::string& id) { return images->GetCardFace(id); },
                     [images](const std::string& id) { return images->GetCardFace256(id); });
        },
        [] {
            zub::ZubLogger::LogError("Cant load image cache!");
            QueltNotificationsManager::Tell("The card pictures cannot be loaded.");
        });
    co_await faces;
    platform::Animate(Change(*fadeIn, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, 0.f), FadeSeconds,
                      {.Ease = Ease::InQuad, .OnEnd = [cover = fadeIn] { cover->Owner().SetActive(false); }});
}

void This::UseFaces(const FaceLoader& large, const FaceLoader& small) {
    cards->SetFaceLoader(large);
    zoomView->SetFaceLoader(large);
    closeUp->SetFaceLoader(large);
    listView->SetFaceLoader(small);
}

// --- Input ---

void This::InTurn(Action step) {
    inputModes->AnimController->AddSteps([self = Handle<This>(this), step = std::move(step)] {
        if (self) step();
    });
}

void This::Animate(bool isSend, const Ids& cardIds) {
    StandardInput({}, {}, {});
    inputModes->AnimController->Add(
        cards->Animate({isSend ? GloamDraftMoveType::send : GloamDraftMoveType::receive, cardIds}));
}

// Whoever asks for other input has done with the pick before: nothing more may come of it.
void This::StandardInput(std::optional<DraftInputData> input, Action background, Action nextGame) {
    standardInput->Close();
    InTurn(
        [this, input = std::move(input), background = std::move(background), nextGame = std::move(nextGame)] {
            background_ = background;
            Open(input, nextGame);
        });
}

This::Stage This::StageFor(const std::optional<DraftInputData>& input, bool isListening) {
    if (!input) return isListening ? Stage::Listening : Stage::Moving;
    if (input->NumSelect == 0) return Stage::Moving;
    return input->NumSelect > 0 ? Stage::Picking : Stage::Waiting;
}

void This::Open(const std::optional<DraftInputData>& input, const Action& nextGame) {
    const Stage next = StageFor(input, background_ != nullptr);
    // While no card moves, what the player reads stays open: his pick may have been confirmed, or the time of
    // the opponent is up.
    const bool isStillWaiting =
        stage_ == Stage::Waiting && (next == Stage::Waiting || next == Stage::Listening);
    if (nextGame || !isStillWaiting) {
        nextGameButton->Owner().SetActive(nextGame != nullptr);
        FlexEvents::SetAction(nextGameButton->OnClick, nextGame);
    }
    if (isStillWaiting) return;
    stage_ = next;
    input_ = input;
    Cancel<&This::ShowWaiting>();
    waitingSign->SetActive(false);
    if (input) ShowState(*input);
    if (stage_ == Stage::Waiting) ShowWaiting();
    if (stage_ == Stage::Listening) Schedule<&This::ShowWaiting>(Patience);
    if (stage_ == Stage::Picking)
        inputModes->Reset(standardInput->GetInputMode(input->NumSelect, input->OnSelect));
    else
        inputModes->Reset(cards->NullInput());
    const ListAction list = input ? std::exchange(wantedList_, nullptr) : nullptr;
    if (list) ((*input).*list)();
    isQuestionOpen_ = false;
    OpenQuestion();
}

void This::ShowState(const DraftInputData& input) {
    // Lists open at once then. The faces of the first hand were more urgent.
    if (images_ && !std::exchange(keepsSmallFaces_, true)) images_->KeepCardFaces256();
    draftedCount->SetText(std::to_string(input.NumDrafted));
    passedCount->SetText(std::to_string(input.GameState.PassedCards.size()));
    burnedCount->SetText(std::to_string(input.GameState.BurnedCards.size()));
    cards->ShowDeck(input.GameState.DraftedCards);
    if (input.NumSelect > 0)
        instructionText->SetText(input.NumSelect == 1 ? "Select a card to add to your deck"
                                                      : "Select two cards to add to your deck");
}

void This::ShowWaiting() {
    instructionText->SetText("Waiting for the opponent");
    // A hand whose time is up still lies there.
    waitingSign->SetActive(cards->PlayerCards().empty());
}

This::Ids This::SelectedCards() const {
    return standardInput->SelectedCards();
}

// --- Lists ---

void This::BindList(Button& button, ListAction list) {
    FlexEvents::SetAction(button.OnClick, [this, list] {
        if (input_)
            ((*input_).*list)();
        else
            wantedList_ = list;
    });
}

void This::ShowCardList(const Ids& cardIds, const std::string& title) {
    inputModes->Push(listView->Show(cardIds, title));
}

// --- What stands beside the cards ---

void This::Init(const std::string& oppName) {
    oppNameText->SetText(RichText::Escape(oppName));
}

void This::SetRound(const std::string& round) {
    roundText->SetText(zub::Format("Round {0}/10", round));
}

void This::SetMissedTurns(int count) {
    missedTurns->SetActive(count > 0);
    missedTurnsText->SetText(std::string(static_cast<std::size_t>(std::max(0, count)), 'X'));
}

void This::SetNetActivityIndicator(std::function<bool()> indicator) {
    indicator_ = std::move(indicator);
}

void This::SetTimer(std::optional<float> timeLeft) {
    clock->SetActive(timeLeft.has_value());
    if (timeLeft) timer->StartTimer(*timeLeft);
}

std::optional<float> This::Timer() const {
    if (!clock->IsActive()) return {};
    return timer->GetTimeLeft();
}

void This::Debug_TestTimer(std::string seconds) {
    SetTimer(zub::ParseFloat(seconds));
}

void This::OnFrame() {
    if (const Action background = background_) background();
    networkActivity->SetActive(indicator_ && indicator_());
    WarnOfTime();
    if (images_) images_->SendKeptFace();
}

void This::WarnOfTime() {
    const bool isWarning = clock->IsActive() && timer->IsInLastSeconds() && standardInput->Owner().IsActive();
    lastSecondsGlow->SetActive(isWarning);
    const int second = isWarning ? static_cast<int>(timer->GetTimeLeft()) + 1 : 0;
    if (std::exchange(warnedSecond_, second) != second && isWarning) lastSecondsSound->Play();
}

// --- The way out ---

void This::SetNotificationHandler(ZubNotificationHandler::Handler filter) {
    notificationHandler->ReceiveHandler = std::move(filter);
}

void This::EnableConcede(int draftId) {
    AskBeforeLeaving("Leaving the draft will cause you to forfeit this match. Are you sure?", "Yes, Concede",
                     "No, Go Back", [this, draftId] { DoNetworkScreen::ConcedeDraft(*screen, draftId); });
}

void This::Concede(int draftId) {
    const auto run =
        std::make_shared<WwwRun>(concedeCall->Generate(EncodeForm({{"draftid", std::to_string(draftId)}})));
    inputModes->Pop();
    inputModes->Push(
        concedeInput->GetInputMode("Sending concede request...", concedeCall, run, [](const auto&) {}));
}

void This::AskBeforeLeaving(std::string question, std::string leave, std::string stay, Action go) {
    FlexEvents::SetAction(backButton->OnClick, [=, this] { Ask(question, leave, stay, go); });
}

bool This::Ask(const std::string& question, const std::string& leave, const std::string& stay,
               const Action& go) {
    if (question_) return false;
    const auto answer = [this](const Action& then) {
        if (!std::exchange(question_, nullptr)) return;
        InTurn([this] {
            if (std::exchange(isQuestionOpen_, false)) inputModes->Pop();
        });
        if (then) then();
    };
    question_ = infoPopup->GetInputMode(
        question, [=] { answer(go); }, leave, [=] { answer({}); }, stay);
    InTurn([this] { OpenQuestion(); });
    return true;
}

// Once, though the input of the player may change before its turn comes.
void This::OpenQuestion() {
    if (question_ && !std::exchange(isQuestionOpen_, true)) inputModes->Push(question_);
}

void This::ShowDraftEndMessage(const std::string& message, Action onConfirm) {
    question_ = nullptr;
    SetTimer({});
    StandardInput({}, {}, {});
    InTurn([this, message, onConfirm = std::move(onConfirm)] {
        FlexEvents::SetAction(endGameButton->OnClick, onConfirm);
        FlexEvents::SetAction(backButton->OnClick, onConfirm);
        instructionText->SetText("");
        endMessage->SetText(message);
        end->SetActive(true);
    });
}

} // namespace quelt
