#include "board/ui/WarningFlyingText.h"

#include "platform/core/scene/Object.h"
#include "platform/core/scene/Tween.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/TextMesh.h"

using namespace platform;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Required(Field<&WarningFlyingText::textComponent>("textComponent")),
    Required(Field<&WarningFlyingText::canvasGroup>("canvasGroup")),
};

} // namespace

const zub::MemberTable WarningFlyingText::Members{"WarningFlyingText", &Component::Members, members};

void WarningFlyingText::Setup(std::string text, float distance, float duration) {
    const Vector3 scale = Place().LocalScale();
    Place().SetLocalScale(0);
    textComponent->SetText(std::move(text));
    Animate(ScaleTo(Owner(), scale), duration / 15);
    Animate(MoveLocalAxis(Owner(), Axis::Y, distance), duration / 2, {.Ease = Ease::OutCirc});
    Animate(Change(*canvasGroup, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, 0.f), duration,
            {.Ease = Ease::InQuart, .OnEnd = [object = Handle<Object>(Owner())] {
                 if (object) object->Destroy();
             }});
}

} // namespace quelt
