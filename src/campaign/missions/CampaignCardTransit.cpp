#include "campaign/missions/CampaignCardTransit.h"

#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Tween.h"
#include "platform/ui/Button.h"
#include "platform/ui/RawImage.h"
#include "uikit/input/FlexEvents.h"

namespace quelt {

using platform::Required;
using zub::Field;
using This = CampaignCardTransit;

namespace {

constexpr double secondsBefore = 0.6;

const zub::Member members[] = {
    Required(Field<&This::cancelBtn>("cancelBtn")),
    Required(Field<&This::backgroundImage>("backgroundImage")),
    Required(Field<&This::image>("image")),
    Field<&This::animationSpeed>("animationSpeed"),
    Field<&This::invisibleColor>("invisibleColor"),
};

} // namespace

const zub::MemberTable This::Members{"CampaignCardTransit", &Component::Members, members};

void This::MakeTransit(platform::TexturePtr first, platform::TexturePtr second, std::function<void()> onEnd) {
    image->Texture = std::move(first);
    image->SetColor({1, 1, 1, 1});
    backgroundImage->Texture = std::move(second);
    cancelBtn->SetInteractable(false);
    FlexEvents::SetAction(cancelBtn->OnClick, [this, onEnd = std::move(onEnd)] {
        Owner().SetActive(false);
        onEnd();
    });
    Owner().SetActive(true);
    platform::Animate(
        platform::Change(*image, &platform::RawImage::Color, &platform::RawImage::SetColor, invisibleColor),
        animationSpeed, {.Delay = secondsBefore, .OnEnd = [button = cancelBtn] {
                             if (button) button->SetInteractable(true);
                         }});
}

} // namespace quelt
