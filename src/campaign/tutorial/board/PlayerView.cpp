/*
 * Puts the name, gold, health and portrait of a player into their widgets. The values are simply
 * handed on: nothing is stored here or compared with what was shown before, so callers set each
 * one again when it changes.
 */
#include "campaign/tutorial/board/PlayerView.h"

#include "platform/core/scene/Object.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/TextMesh.h"
#include "shell/widgets/TextMeshValueManager.h"

namespace quelt {

using platform::Required;
using zub::Field;

namespace {

const zub::Member avatarMembers[] = {Required(Field<&AvatarView::avatar>("avatar")),
                                     Required(Field<&AvatarView::healthText>("healthText"))};
const zub::Member playerMembers[] = {Required(Field<&PlayerView::nameText>("nameText")),
                                     Required(Field<&PlayerView::goldText>("goldText")),
                                     Required(Field<&PlayerView::avatarView>("avatarView"))};

} // namespace

const zub::MemberTable AvatarView::Members{"AvatarView", &Component::Members, avatarMembers};
const zub::MemberTable PlayerView::Members{"PlayerView", &Component::Members, playerMembers};

void AvatarView::SetAvatar(platform::TexturePtr picture) {
    avatar->Texture = std::move(picture);
}

// Unlike gold, a health of 0 is still shown as a number.
void AvatarView::SetHealth(int health) {
    healthText->Show(std::to_string(health));
}

void PlayerView::SetName(std::string name) {
    nameText->SetText(std::move(name));
}

void PlayerView::SetGold(int gold) {
    // Zero and negative amounts hide the widget; a later positive amount calls Show again with its
    // number.
    gold > 0 ? goldText->Show(std::to_string(gold)) : goldText->Hide();
}

} // namespace quelt
