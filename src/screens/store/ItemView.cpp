/*
 * Fills a tile from its offer and puts a foil over its picture. Setup comes first and takes the
 * old foil off; SetFoil follows once the material has loaded.
 */
#include "screens/store/ItemView.h"

#include "platform/core/scene/Object.h"
#include "platform/ui/Button.h"
#include "platform/ui/Label.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/TextMesh.h"
#include "screens/store/IGoldStoreView.h"
#include "shell/bundles/ImageCacheExtensions.h"
#include "uikit/input/FlexEvents.h"

namespace quelt {

using platform::Required;
using zub::Field;

namespace {

// Image alone is not required, so Setup has to allow for a tile without one.
const zub::Member members[] = {
    Field<&ItemView::Image>("Image"),
    Required(Field<&ItemView::goldCostText>("goldCostText")),
    Required(Field<&ItemView::ownedQty>("ownedQty")),
    Required(Field<&ItemView::button>("button")),
    Required(Field<&ItemView::outline>("outline")),
};

} // namespace

const zub::MemberTable ItemView::Members{"ItemView", &Component::Members, members};

void ItemView::Setup(const ItemViewModel& item, platform::TexturePtr picture) {
    stringId_ = item.StringId;
    goldCostText->SetText(item.GoldCost);
    ownedQty->SetText(item.OwnedQty);
    outline->SetColor(item.OutlineColor);
    FlexEvents::SetAction(button->OnClick, item.OnClick);
    if (!Image) return;
    // Tiles are used again for other offers, so the last one's foil must not stay on the new
    // picture.
    ImageCacheExtensions::SetFoil(*Image, nullptr);
    ImageCacheExtensions::SetPicture(*Image, std::move(picture));
}

// Unlike Setup, this needs a tile that has an Image.
void ItemView::SetFoil(const std::shared_ptr<platform::Material>& foil) {
    ImageCacheExtensions::SetFoil(*Image, foil);
}

} // namespace quelt
