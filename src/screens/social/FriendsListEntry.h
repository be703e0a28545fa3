/*
 * A row of the friends list: handles to its picture, labels and buttons, which Show fills from one
 * FriendViewModel. The model is only declared here, as a reference needs no more.
 */
#pragma once

#include "platform/core/scene/Component.h"

namespace platform {
class Button;
class Label;
class RawImage;
} // namespace platform

namespace quelt {

struct FriendViewModel;

class FriendsListEntry : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::RawImage> Avatar;
    platform::Handle<platform::Label> Username, Record;
    platform::Handle<platform::Button> challengeBtn, removeBtn;

    void Show(const FriendViewModel& one);
};

} // namespace quelt
