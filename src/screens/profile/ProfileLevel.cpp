#include "screens/profile/ProfileLevel.h"

#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "platform/core/scene/Transform.h"
#include "platform/core/scene/Tween.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"

namespace quelt {

using platform::Image;
using platform::Required;
using zub::Field;

namespace {

constexpr float FillSeconds = 0.5f;
// More would melt into each other.
constexpr int MostNotches = 24;

const zub::Member members[] = {
    Required(Field<&ProfileLevel::levelValueText>("levelValueText")),
    Required(Field<&ProfileLevel::progressImage>("progressImage")),
    Required(Field<&ProfileLevel::notch>("notch")),
};

} // namespace

const zub::MemberTable ProfileLevel::Members{"ProfileLevel", &Component::Members, members};

void ProfileLevel::Setup(std::string text, std::pair<int, int> progress) {
    const auto [steps, span] = progress;
    levelValueText->SetText(std::move(text));
    progressImage->SetFillAmount(0);
    platform::Animate(platform::Change(*progressImage, &Image::FillAmount, &Image::SetFillAmount,
                                       static_cast<float>(steps) / static_cast<float>(span)),
                      FillSeconds, {.Ease = platform::Ease::OutCubic});
    if (span > MostNotches) return;
    for (int i = 0; i < span; ++i) {
        const platform::Handle<platform::Object> mark = platform::Copy(notch, notch->Parent());
        mark->Place().SetLocalEuler({0, 0, -360.f * static_cast<float>(i) / static_cast<float>(span)});
        mark->SetActive(true);
    }
}

} // namespace quelt
