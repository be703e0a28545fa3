/*
 * Fills one row of the friends list from a FriendViewModel: picture, name, record and the actions
 * of its two buttons. The member table ties the handles to names, each marked as required, and
 * Show writes through them without testing, so they must be set before it is called.
 */
#include "screens/social/FriendsListEntry.h"

#include "platform/drawing/Textures.h"
#include "platform/ui/Button.h"
#include "platform/ui/Label.h"
#include "platform/ui/RawImage.h"
#include "screens/social/IFriendsListView.h"
#include "shell/bundles/BundleHelper.h"
#include "shell/bundles/ImageCacheExtensions.h"
#include "uikit/input/FlexEvents.h"

namespace quelt {

using platform::Required;
using zub::Field;

namespace {

const zub::Member members[] = {
    Required(Field<&FriendsListEntry::Avatar>("Avatar")),
    Required(Field<&FriendsListEntry::Username>("Username")),
    Required(Field<&FriendsListEntry::Record>("Record")),
    Required(Field<&FriendsListEntry::challengeBtn>("challengeBtn")),
    Required(Field<&FriendsListEntry::removeBtn>("removeBtn")),
};

} // namespace

const zub::MemberTable FriendsListEntry::Members{"FriendsListEntry", &Component::Members, members};

void FriendsListEntry::Show(const FriendViewModel& one) {
    // The model has just the picture's name, so the bundle is put in front: "owl" is looked up as
    // AVATARS_BUNDLE + "/owl".
    ImageCacheExtensions::SetPicture(
        *Avatar, platform::Textures::Find(std::string(BundleHelper::AVATARS_BUNDLE) + "/" + one.Avatar));
    Username->SetText(one.Username);
    Record->SetText(one.Record);
    FlexEvents::SetAction(challengeBtn->OnClick, one.OnChallengeClick);
    FlexEvents::SetAction(removeBtn->OnClick, one.OnRemoveClick);
}

} // namespace quelt
