/*
 * Controls the look of one card and the pile it may stand for. Being chosen and being pointed at
 * are kept as separate flags, and UpdateHeight raises Body while either is set, so a chosen card
 * stays up when the pointer leaves. A pile is a visible card with a count and hidden siblings of
 * the same id, which TakeOne brings out one by one.
 */
#include "app/table/TableCard.h"

#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Tween.h"
#include "platform/drawing/DrawGroup.h"
#include "platform/drawing/Textures.h"
#include "platform/ui/Label.h"
#include "platform/world/Camera.h"
#include "platform/world/MeshRenderer.h"
#include "uikit/input/FlexEventTrigger.h"

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

constexpr double RiseSeconds = 0.09;

const zub::Member members[] = {
    Required(Field<&TableCard::Body>("body")),   Required(Field<&TableCard::Face>("face")),
    Required(Field<&TableCard::Halo>("halo")),   Required(Field<&TableCard::Ring>("ring")),
    Required(Field<&TableCard::Stack>("stack")), Field<&TableCard::Rise>("rise"),
    Field<&TableCard::Shift>("shift"),           Property<&TableCard::CardId, &TableCard::SetCardId>("card")};

} // namespace

const zub::MemberTable TableCard::Members{"TableCard", &Component::Members, members};

void TableCard::SetCardId(std::string id) {
    id_ = std::move(id);
    // An empty id leaves the previous texture on the face.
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

void TableCard::SetCount(int count) {
    count_ = count;
    Stack->SetActive(count > 1);
    if (count < 2) return;
    // These copy the texture that Face has now, so the id must be set before the count for them to
    // match.
    for (const Handle<MeshRenderer>& beneath : Stack->AllInChildren<MeshRenderer>())
        beneath->SetTexture(Face->Need<WorldRenderer>().Texture());
    Stack->InChildren<Label>()->SetText("×" + std::to_string(count));
}

Handle<Object> TableCard::TakeOne() {
    if (count_ < 2) return Owner();
    for (const Handle<Object>& other : Owner().Parent()->Children()) {
        const Handle<TableCard> card = other->Get<TableCard>();
        // Only a hidden sibling with the same id will do. From a count of 3 the first call shows
        // one and leaves 2, the next leaves 1, and the third returns this card itself.
        if (!card || other->IsActiveSelf() || card->id_ != id_) continue;
        SetCount(count_ - 1);
        other->SetActive(true);
        other->Place().SetPosition(Place().Position());
        return other;
    }
    return Owner();
}

bool TableCard::IsDown() const {
    // The comparison is exact, so a body that is still sinking doesn't count as down.
    return Body->Place().LocalPosition() == Vector3{};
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

// Straight towards the camera, so that it only seems to grow.
Vector3 TableCard::RisenPlace() const {
    const Vector3 place = Place().Position(), way = Camera::Main()->Place().Position() - place;
    // Dividing by the distance makes Rise a length in world units: with the camera 10 away, 0.5 is
    // a twentieth of the way. Shift is added in world space too, before the change to local
    // coordinates.
    return Place().ToLocal(place + way * (Rise / way.Length()) + Vector3{0, Shift, 0});
}

void TableCard::UpdateHeight() {
    const bool isUp = isChosen_ || isPointedAt_;
    Body->Need<DrawGroup>().Order = isUp ? 1 : 0;
    // A tween still running from the last change would pull Body towards the other height.
    Tweens::Kill(Body);
    Animate(MoveLocal(*Body, isUp ? RisenPlace() : Vector3{}), RiseSeconds);
}

} // namespace quelt
