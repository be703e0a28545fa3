#pragma once

#include "client/IQuitGuard.h"
#include "client/SessionListener.h"
#include "online/gloamdraft/core/GloamDraftMoveData.h"
#include "platform/core/scene/Component.h"

#include <functional>
#include <memory>
#include <optional>

namespace quelt {

class DraftAiGame;
class DraftController;
class DraftViewController;
class IDraftUiModel;
class INextGameLoader;
class Nav2Screen;
struct DraftNetworkConfig;

// The way to the board of a draft. There it joins board and draft, and knows what follows.
class DraftStartPoint : public platform::Component, public IQuitGuard {
public:
    using Ids = std::vector<std::string>;
    using EndAction = std::function<void(const Ids& playersDeck, const Ids& computersDeck)>;

    static constexpr const char* BoardLevel = "DraftBoard2";

    DraftStartPoint();
    ~DraftStartPoint() override;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<DraftViewController> view;
    // Offered in drafts by turns; may be missing.
    platform::Handle<INextGameLoader> nextGameLoader;

    // Asks the server for an online draft, and opens it, or the game that has followed it. Nothing happens
    // while that draft is being opened already.
    static void PushStartDraftScreen(int draftId);
    // An online draft after these moves, which must pass DraftNetworkGame::CheckMoves.
    // The board lies on top when the draft has ended; without a number the game is still to come.
    static void PushOnline(int draftId, const std::string& oppName, bool isRealtime,
                           const std::function<void(std::optional<int> gameId)>& draftEnded,
                           const std::vector<GloamDraftMoveData>& moves);
    // A draft against the computer, which nobody saves. Its board still lies on top when it has ended.
    static void StartAi(Nav2Screen& screen, const EndAction& endAction);
    // The same in place of the screen on top, such as a board that has lost touch with the draft.
    static void RestartDraftScreen(int draftId);

    // The online draft on this board; 0 when there is none.
    int DraftId() const { return draftId_; }
    bool IsRealtime() const { return isRealtime_; }

    // For a board that was opened by itself: a draft that leads nowhere.
    void DefaultEditorStart();

    bool AllowsQuit(const Leaving& leaving) override;

private:
    static constexpr const char* Question = "This draft is not saved: it ends when you leave it.";

    void ShowOnline(DraftNetworkConfig config, bool isRealtime);
    void ShowAi(const std::shared_ptr<DraftAiGame>& draft, const EndAction& endAction);
    void Show(std::shared_ptr<IDraftUiModel> draft, std::function<void()> endAction);

    int draftId_ = 0;
    bool isRealtime_ = false;
    SessionListener session_;
    std::shared_ptr<IDraftUiModel> draft_;
    std::unique_ptr<DraftController> controller_;
    // It would be lost with the board.
    bool isUnsaved_ = false;
};

} // namespace quelt
