#include "screens/social/LeaderboardsScreenView.h"

#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "platform/ui/Button.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Label.h"
#include "platform/ui/LayoutElement.h"
#include "platform/ui/Toggle.h"
#include "screens/social/LeaderboardsEntryView.h"
#include "uikit/input/FlexEvents.h"

#include <algorithm>

namespace quelt {

using platform::Required;
using zub::Field;
using View = LeaderboardsScreenView;

namespace {

constexpr float AlphaWhileLoading = 0.45f;
// On both sides of a tab's title together.
constexpr float TabMargin = 48;

const zub::Member members[] = {
    Required(Field<&View::entriesRoot>("entriesRoot")),
    Required(Field<&View::entryPrefab>("entryPrefab")),
    Required(Field<&View::updateText>("updateText")),
    Required(Field<&View::leftPaginationBtn>("leftPaginationBtn")),
    Required(Field<&View::rightPaginationBtn>("rightPaginationBtn")),
    Required(Field<&View::leaderboardSwitchButton>("leaderboardSwitchButton")),
    Required(Field<&View::leaderboardIcon>("leaderboardIcon")),
    Required(Field<&View::arenaLeaderboardIcon>("arenaLeaderboardIcon")),
    Required(Field<&View::leaderboardTypeBntRoot>("leaderboardTypeBntRoot")),
    Required(Field<&View::leaderboardTypeBntPrefab>("leaderboardTypeBntPrefab")),
    Required(Field<&View::activeStatus>("activeStatus")),
};

} // namespace

const zub::MemberTable View::Members{"LeaderboardsScreenView", &Component::Members, members};

void View::SetScreen(const LeaderboardsContent& content) {
    const bool isArena = content.Type == LeaderboardType::Arena;
    leaderboardIcon->SetActive(isArena);
    arenaLeaderboardIcon->SetActive(!isArena);
    FlexEvents::SetAction(leaderboardSwitchButton->OnClick, content.OnLeaderboardSwitchClick);
    updateText->SetText(content.UpdateAgo);
    ShowBoards(content);
    ShowEntries(content.Entries);
    // Old rows stay until there are new ones.
    entriesRoot->SetAlpha(content.IsLoadingIndicatorActive ? AlphaWhileLoading : 1);
    for (const auto& [button, isShown, act] :
         {std::tuple(leftPaginationBtn, content.HasLeftBtn, content.OnLeftBtnClick),
          std::tuple(rightPaginationBtn, content.HasRightBtn, content.OnRightBtnClick)}) {
        button->Owner().SetActive(isShown);
        button->SetInteractable(content.IsBtnsEnabled);
        FlexEvents::SetAction(button->OnClick, act);
    }
    activeStatus->SetActive(content.IsLoadingIndicatorActive);
}

void View::ShowBoards(const LeaderboardsContent& content) {
    if (boards_ != content.Btns) {
        boards_ = content.Btns;
        leaderboardTypeBntRoot->Owner().DestroyChildren();
        tabs_.clear();
        for (const LeaderboardBtnModel& board : boards_) {
            const Handle<platform::Object> tab =
                platform::Copy(leaderboardTypeBntPrefab, leaderboardTypeBntRoot->Owner());
            tab->SetName(board.Title);
            platform::Label& title = *tab->InChildren<platform::Label>();
            title.SetText(board.Title);
            tab->Need<platform::LayoutElement>().PreferredWidth = title.SizeAt(0).x + TabMargin;
            tabs_.push_back(tab->Get<platform::Toggle>());
            tabs_.back()->Group = leaderboardTypeBntRoot->Owner().Get<platform::ToggleGroup>();
            tabs_.back()->OnValueChanged.Add(*this, [act = board.ClickHandle](bool isOn) {
                if (isOn) act();
            });
        }
    }
    for (std::size_t i = 0; i < tabs_.size(); ++i) tabs_[i]->SetOnQuietly(i == content.ClickedBtn);
    leaderboardTypeBntRoot->IsInteractable = content.IsBtnsEnabled;
}

void View::ShowEntries(const std::vector<LeaderboardEntryModel>& entries) {
    if (entries_ == entries) return;
    entries_ = entries;
    entriesRoot->Owner().DestroyChildren();
    for (const LeaderboardEntryModel& entry : entries) {
        const Handle<platform::Object> row = platform::Copy(entryPrefab, entriesRoot->Owner());
        row->SetName(entry.Name);
        row->Need<LeaderboardsEntryView>().Show(entry);
    }
}

} // namespace quelt
