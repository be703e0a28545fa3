#include "screens/social/FriendsListView.h"

#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "platform/ui/Button.h"
#include "platform/ui/Label.h"
#include "screens/social/FriendsListEntry.h"
#include "shell/popups/InfoPopupV2.h"
#include "uikit/input/FlexEvents.h"

namespace quelt {

using platform::Required;
using zub::Field;
using View = FriendsListView;

namespace {

const zub::Member members[] = {
    Required(Field<&View::friendsRoot>("friendsRoot")),
    Required(Field<&View::spinner>("spinner")),
    Required(Field<&View::entryPrefab>("entryPrefab")),
    Required(Field<&View::nextPageBtn>("nextPageBtn")),
    Required(Field<&View::previousPageBtn>("previousPageBtn")),
    Required(Field<&View::pageNumber>("pageNumber")),
    Required(Field<&View::notice>("notice")),
    Required(Field<&View::infoPopup>("infoPopup")),
};

} // namespace

const zub::MemberTable View::Members{"FriendsListView", &Component::Members, members};

void View::Setup(const FriendsListViewModel& data) {
    friendsRoot->DestroyChildren();
    nextPageBtn->Owner().SetActive(data.IsNextButtonActive);
    FlexEvents::SetAction(nextPageBtn->OnClick, data.OnNextPageClick);
    previousPageBtn->Owner().SetActive(data.IsPreviousButtonActive);
    FlexEvents::SetAction(previousPageBtn->OnClick, data.OnPreviousPageClick);
    for (const FriendViewModel& one : data.Friends) {
        const platform::Handle<platform::Object> entry = platform::Copy(entryPrefab, friendsRoot);
        entry->SetName(one.Username);
        entry->Need<FriendsListEntry>().Show(one);
    }
    pageNumber->SetText(data.PageNumber);
    notice->SetText(data.Notice);
    spinner->SetActive(data.IsLoading);
}

void View::ShowInfoPopup(std::string description, std::string button1Text, Action button1Click,
                         std::string button2Text, Action button2Click) {
    infoPopup->Show("", std::move(description), std::move(button1Text), std::move(button1Click),
                    std::move(button2Text), infoPopup->CloseAnd(std::move(button2Click)));
}

} // namespace quelt
