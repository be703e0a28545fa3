#include "screens/profile/CosmeticItemView.h"

#include "platform/core/scene/Object.h"
#include "platform/drawing/Textures.h"
#include "platform/ui/Button.h"
#include "platform/ui/Label.h"
#include "platform/ui/RawImage.h"
#include "shell/bundles/BundleHelper.h"
#include "shell/bundles/ImageCacheExtensions.h"
#include "uikit/input/FlexEvents.h"

namespace quelt {

using platform::Required;
using zub::Field;

namespace {

constexpr platform::Color lockedTint{150 / 255.f, 150 / 255.f, 150 / 255.f, 200 / 255.f};

const zub::Member members[] = {
    Required(Field<&CosmeticItemView::image>("image")),
    Required(Field<&CosmeticItemView::button>("button")),
    Required(Field<&CosmeticItemView::text>("text")),
    Required(Field<&CosmeticItemView::lockIcon>("lockIcon")),
    Required(Field<&CosmeticItemView::selection>("selection")),
};

} // namespace

const zub::MemberTable CosmeticItemView::Members{"CosmeticItemView", &Component::Members, members};

void CosmeticItemView::SetUp(const CosmeticItem& item,
                             const ICosmeticsSelectionScreenView::Choice& setCosmetic) {
    text->SetText(item.Title);
    const std::string bundle = item.ItemType == CosmeticsType::Playmats ? BundleHelper::PLAYMATS_BUNDLE
                                                                        : BundleHelper::AVATARS_BUNDLE;
    image->Owner().SetActive(false);
    platform::Textures::LoadLater(bundle + "/" + item.Id, WhileAlive(), [this](platform::TexturePtr picture) {
        ImageCacheExtensions::SetPicture(*image, std::move(picture));
    });
    lockIcon->SetActive(!item.IsEnabled);
    for (const platform::Handle<platform::Object>& mark : selection) mark->SetActive(item.IsSelected);
    button->SetInteractable(item.IsEnabled);
    if (item.IsEnabled) {
        FlexEvents::SetAction(button->OnClick, [setCosmetic, id = item.Id] { setCosmetic(id); });
    } else {
        image->SetColor(lockedTint);
        image->Grey = 1;
    }
}

} // namespace quelt
