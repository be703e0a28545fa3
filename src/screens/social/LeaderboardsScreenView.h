#pragma once

#include "platform/core/scene/Component.h"
#include "screens/social/ILeaderboardsScreenView.h"

namespace platform {
class Button;
class CanvasGroup;
class Label;
class Toggle;
} // namespace platform

namespace quelt {

class LeaderboardsScreenView : public platform::Component, public ILeaderboardsScreenView {
public:
    template <class T>
    using Handle = platform::Handle<T>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    Handle<platform::CanvasGroup> entriesRoot;
    // Has a LeaderboardsEntryView.
    Handle<platform::Object> entryPrefab;
    Handle<platform::Label> updateText;
    Handle<platform::Button> leftPaginationBtn, rightPaginationBtn, leaderboardSwitchButton;
    // What the switch leads to: the first from the arena's boards, the second to them.
    Handle<platform::Object> leaderboardIcon, arenaLeaderboardIcon;
    // Holds a tab for each board.
    Handle<platform::CanvasGroup> leaderboardTypeBntRoot;
    Handle<platform::Object> leaderboardTypeBntPrefab;
    Handle<platform::Object> activeStatus;

    void SetScreen(const LeaderboardsContent& content) override;

private:
    void ShowBoards(const LeaderboardsContent& content);
    void ShowEntries(const std::vector<LeaderboardEntryModel>& entries);

    std::vector<LeaderboardBtnModel> boards_;
    std::vector<Handle<platform::Toggle>> tabs_;
    std::vector<LeaderboardEntryModel> entries_;
};

} // namespace quelt
