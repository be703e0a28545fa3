#include "app/table/TableCard.h"

#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Tween.h"
#include "platform/drawing/DrawGroup.h"
#include "platform/drawing/Textures.h"
#include "platform/world/WorldRenderer.h"
#include "uikit/input/FlexEventTrigger.h"

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

constexpr double RiseSeconds = 0.09;

const zub::Member members[] = {
    Required(Field<&TableCard::Body>("body")), Required(Field<&TableCard::Face>("face")),
    Required(Field<&TableCard::Halo>("halo")), Required(Field<&TableCard::Ring>("ring")),
    Field<&TableCard::Rise>("rise"),           Property<&TableCard::CardId, &TableCard::SetCardId>("card")};

} // namespace

const zub::MemberTable TableCard::Members{"TableCard", &Component::Members, members};

void TableCard::SetCardId(std::string id) {
    id_ = std::move(id);
    if (!id_.empty()) Face->Need<WorldRenderer>().SetTexture(Textures::Load("cardfaces256/" + id_));
}

void TableCard::SetHalo(Color color) {
    Halo->SetActive(color.a > 0);
    Halo->Need<WorldRenderer>().SetColor(color);
}

void TableCard::SetChosen(bool isChosen) {
    isChosen_ = isChosen;
    Ring->SetActive(isChosen);
    UpdateHeight();
}

void TableCard::OnPointerEnter(PointerRecord& record) {
    // Cards that let the pointer through, or lie beneath a dragged one, stay where they are.
    const Handle<FlexEventTrigger> trigger = Owner().Get<FlexEventTrigger>();
    if (record.Dragged || !trigger || !trigger->eventsEnabled || trigger->triggers.empty()) return;
    isPointedAt_ = true;
    UpdateHeight();
}

void TableCard::OnPointerExit(PointerRecord&) {
    isPointedAt_ = false;
    UpdateHeight();
}

void TableCard::UpdateHeight() {
    const bool isUp = isChosen_ || isPointedAt_;
    Owner().Need<DrawGroup>().Order = isUp ? 1 : 0;
    Tweens::Kill(Body);
    Animate(MoveLocal(*Body, isUp ? Rise : Vector3{}), RiseSeconds);
}

} // namespace quelt
