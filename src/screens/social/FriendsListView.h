/*
 * The scene side of IFriendsListView: handles to the parts of the list, and the two calls by which
 * a page or a message is shown. It decides nothing about paging; the model says which buttons are
 * there.
 */
#pragma once

#include "platform/core/scene/Component.h"
#include "screens/social/IFriendsListView.h"

namespace platform {
class Button;
class Label;
} // namespace platform

namespace quelt {

class InfoPopupV2;

class FriendsListView : public platform::Component, public IFriendsListView {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Object> friendsRoot, spinner;
    // Has a FriendsListEntry.
    platform::Handle<platform::Object> entryPrefab;
    platform::Handle<platform::Button> nextPageBtn, previousPageBtn;
    platform::Handle<platform::Label> pageNumber, notice;
    platform::Handle<InfoPopupV2> infoPopup;

    void Setup(const FriendsListViewModel& data) override;
    void ShowInfoPopup(PopupMessage message) override;
};

} // namespace quelt
