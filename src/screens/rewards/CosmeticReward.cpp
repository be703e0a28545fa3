/*
 * Puts a won cosmetic's title, a line naming its kind and its picture into a view whose three
 * parts the member table requires, so SetUp uses them unchecked.
 */
#include "screens/rewards/CosmeticReward.h"

#include "platform/ui/RawImage.h"
#include "platform/ui/TextMesh.h"
#include "shell/bundles/ImageCacheExtensions.h"

namespace quelt {

using platform::Required;
using zub::Field;

namespace {

const zub::Member members[] = {
    Required(Field<&CosmeticRewardView::image>("image")),
    Required(Field<&CosmeticRewardView::name>("name")),
    Required(Field<&CosmeticRewardView::tittle>("tittle")),
};

} // namespace

const zub::MemberTable CosmeticRewardView::Members{"CosmeticRewardView", &Component::Members, members};

void CosmeticRewardView::SetUp(const CosmeticReward& reward, platform::TexturePtr picture) {
    name->SetText(reward.Title);
    // Whatever is not a playmat is announced as an avatar; a third kind would need its own text.
    tittle->SetText(reward.ItemType == CosmeticsType::Playmats ? "New Playmat" : "New Avatar");
    // One that this version does not know has nothing but its name.
    ImageCacheExtensions::SetPicture(*image, std::move(picture));
}

} // namespace quelt
