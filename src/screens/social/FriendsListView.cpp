/*
 * Draws a FriendsListViewModel. Setup rebuilds the whole page each time: it destroys the old rows,
 * sets both page buttons with their actions, makes a copy of the prefab for each friend and writes
 * the texts and the spinner. It keeps nothing of the earlier model, so callers must pass a full
 * one, not just what changed.
 */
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
    // Must come before the copying below, since the new rows go under the same parent.
    friendsRoot->DestroyChildren();
    // The button's whole object is switched, so a button with no page to lead to is gone, not just
    // dead.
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

void View::ShowInfoPopup(PopupMessage message) {
    infoPopup->Ask(std::move(message));
}

} // namespace quelt
