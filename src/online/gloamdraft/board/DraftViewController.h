#pragma once

#include "net/notifications/ZubNotificationHandler.h"
#include "online/gloamdraft/board/DraftViewCard.h"
#include "online/gloamdraft/core/IDraftView.h"
#include "platform/core/scene/Component.h"
#include "shell/bundles/ImageCache.h"
#include "uikit/input/IZubInputMode.h"

namespace platform {
class Button;
class CanvasGroup;
class TextMesh;
} // namespace platform

namespace quelt {

class DraftCardController;
class DraftCardListView;
class DraftCloseUp;
class DraftStandardInputView;
class DraftTimer;
class DraftZoomCardView;
class InfoPopupInputView;
class InputModeBehaviour;
class Nav2Screen;
class WwwCall;
class WwwCallInputView;
class ZubSound;

// The board of a draft. Moves of cards and changes of input go through one queue: an input opens when
// everything before it has been seen. Names, numbers and the clock change at once.
class DraftViewController : public platform::Component, public IDraftView {
public:
    using Action = std::function<void()>;
    using Ids = std::vector<std::string>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // --- Set in the scene ---
    platform::Handle<Nav2Screen> screen;
    platform::Handle<InputModeBehaviour> inputModes;
    platform::Handle<DraftCardController> cards;
    platform::Handle<DraftStandardInputView> standardInput;
    platform::Handle<DraftCardListView> listView;
    platform::Handle<DraftZoomCardView> zoomView;
    platform::Handle<DraftCloseUp> closeUp;
    platform::Handle<InfoPopupInputView> infoPopup;
    platform::Handle<ZubNotificationHandler> notificationHandler;
    platform::Handle<platform::Button> draftedButton, passedButton, burnedButton;
    platform::Handle<platform::Button> nextGameButton, backButton, endGameButton;
    platform::Handle<platform::TextMesh> draftedCount, passedCount, burnedCount;
    platform::Handle<platform::TextMesh> oppNameText, roundText, instructionText, endMessage;
    // Seen while nobody can do anything but the opponent.
    platform::Handle<platform::Object> waitingSign;
    // The clock is hidden when there is no limit; `end` and `missedTurns` when there is nothing to tell.
    platform::Handle<platform::Object> clock, end, missedTurns;
    platform::Handle<DraftTimer> timer;
    platform::Handle<platform::TextMesh> missedTurnsText;
    platform::Handle<platform::Object> networkActivity;
    // For the last seconds of a pick. The sound comes with each of them.
    platform::Handle<platform::Object> lastSecondsGlow;
    platform::Handle<ZubSound> lastSecondsSound;
    platform::Handle<platform::CanvasGroup> fadeIn;
    // For scenes that give a draft up without leaving the board.
    platform::Handle<WwwCall> concedeCall;
    platform::Handle<WwwCallInputView> concedeInput;

    // Is asked before others when a notification comes; true claims it.
    void SetNotificationHandler(ZubNotificationHandler::Handler filter);
    // The way back asks this question first. `leave` is the answer that leads to `go`.
    void AskBeforeLeaving(std::string question, std::string leave, std::string stay, Action go);

    // False when there is a question that the player has not answered yet: then this one is not asked.
    bool Ask(const std::string& question, const std::string& leave, const std::string& stay,
             const Action& go);

    // For events of a scene. What the server answers changes nothing: the draft tells of its end.
    void Concede(int draftId);
    // For scripts that try the board: the seconds as text.
    void Debug_TestTimer(std::string seconds);

    // --- For the controller of the draft ---
    void Animate(bool isSend, const Ids& cardIds) override;
    void StandardInput(std::optional<DraftInputData> input, Action background, Action nextGame) override;
    void ShowCardList(const Ids& cardIds, const std::string& title) override;
    void Init(const std::string& oppName) override;
    void SetRound(const std::string& round) override;
    void SetMissedTurns(int count) override;
    void SetNetActivityIndicator(std::function<bool()> indicator) override;
    void EnableConcede(int draftId) override;
    void SetTimer(std::optional<float> timeLeft) override;
    std::optional<float> Timer() const override;
    Ids SelectedCards() const override;
    void ShowDraftEndMessage(const std::string& message, Action onConfirm) override;

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    using ListAction = Action DraftInputData::*;
    // What the player sees going on.
    enum class Stage {
        Moving,    // cards are on their way, or the draft is over
        Listening, // he can't do anything, and the opponent or the server is to act
        Waiting,   // the same, and he can look at the lists
        Picking
    };

    zub::Routine PrepareAssets();
    void UseFaces(const FaceLoader& large, const FaceLoader& small);
    void InTurn(Action step);
    static Stage StageFor(const std::optional<DraftInputData>& input, bool isListening);
    void Open(const std::optional<DraftInputData>& input, const Action& nextGame);
    void ShowState(const DraftInputData& input);
    void BindList(platform::Button& button, ListAction list);
    void ShowWaiting();
    void OpenQuestion();
    void WarnOfTime();

    ImageCachePtr images_;
    bool keepsSmallFaces_ = false;
    Stage stage_ = Stage::Moving;
    Action background_;
    std::function<bool()> indicator_;
    // What the lists show; missing while cards are on their way. Who wants one then gets it afterwards.
    std::optional<DraftInputData> input_;
    ListAction wantedList_ = nullptr;
    // The question that the player has not answered yet. It outlasts what the opponent does.
    InputModePtr question_;
    bool isQuestionOpen_ = false;
    int warnedSecond_ = 0;
};

} // namespace quelt
