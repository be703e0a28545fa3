#include "screens/store/GoldStorePurchasePopup.h"

#include "foundation/Errors.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Button.h"
#include "platform/ui/Label.h"
#include "platform/ui/RawImage.h"
#include "shell/bundles/ImageCacheExtensions.h"
#include "uikit/input/FlexEvents.h"

namespace quelt {

using platform::Required;
using zub::Field;
using This = GoldStorePurchasePopup;

namespace {

const zub::Member members[] = {
    Required(Field<&This::header>("header")),
    Required(Field<&This::costTxt>("costTxt")),
    Required(Field<&This::button>("button")),
    Required(Field<&This::BattleboardImage>("BattleboardImage")),
    Required(Field<&This::AvatarImage>("AvatarImage")),
    Required(Field<&This::FoilImage>("FoilImage")),
    Required(Field<&This::DeckSlotsImage>("DeckSlotsImage")),
    platform::Operation<&This::Close>("Close"),
};

} // namespace

const zub::MemberTable This::Members{"GoldStorePurchasePopup", &Component::Members, members};

void This::Show(const platform::Handle<platform::RawImage>& source, ItemType type, std::string headerText,
                std::string cost, std::function<void()> onClick) {
    for (const auto& picture : {BattleboardImage, AvatarImage, FoilImage}) picture->Owner().SetActive(false);
    DeckSlotsImage->SetActive(type == ItemType::DeckSlots);
    if (type != ItemType::DeckSlots) {
        platform::RawImage& picture = *PictureFor(type);
        ImageCacheExtensions::SetPicture(picture, source ? source->Texture : nullptr);
        ImageCacheExtensions::SetFoil(picture, source ? source->Material : nullptr);
    }
    header->SetText(std::move(headerText));
    costTxt->SetText(std::move(cost));
    FlexEvents::SetAction(button->OnClick, [this, onClick = std::move(onClick)] {
        Close();
        if (onClick) onClick();
    });
    Owner().SetActive(true);
}

void This::Close() {
    Owner().SetActive(false);
}

const platform::Handle<platform::RawImage>& This::PictureFor(ItemType type) const {
    switch (type) {
    case ItemType::Foil:
        return FoilImage;
    case ItemType::Avatar:
        return AvatarImage;
    case ItemType::Playmat:
        return BattleboardImage;
    default:
        throw zub::ArgumentError("Unknown type of the item");
    }
}

} // namespace quelt
