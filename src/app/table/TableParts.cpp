#include "app/table/TableParts.h"

#include "app/table/TableCard.h"
#include "foundation/Errors.h"
#include "foundation/Text.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "platform/drawing/Picture.h"
#include "platform/drawing/Textures.h"
#include "platform/ui/Label.h"
#include "platform/world/Camera.h"
#include "platform/world/WorldRenderer.h"
#include "uikit/anim/SeqAnim.h"
#include "uikit/anim/ZubAnim.h"
#include "uikit/cards/ZubBaseScroller.h"

#include <algorithm>
#include <cairo.h>
#include <cmath>
#include <numbers>
#include <sstream>

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

const zub::Member supplyMembers[] = {Required(Field<&CardSupply::Cards>("cards"))};
const zub::Member glowMembers[] = {Field<&CardMark::Halo>("halo"), Field<&CardMark::Tint>("tint"),
                                   Operation<&CardMark::Mark>("Mark")};
const zub::Member animMembers[] = {Required(Field<&ZoneAnim::Zone>("zone")),
                                   Required(Field<&ZoneAnim::Anim>("anim")),
                                   Operation<&ZoneAnim::Play>("Play")};
const zub::Member countMembers[] = {Required(Field<&ZoneCount::Zone>("zone"))};
const zub::Member wheelMembers[] = {Field<&WheelScrolling::Seconds>("seconds")};
const zub::Member pictureMembers[] = {Required(Field<&LayeredPicture::Layers>("layers"))};
const zub::Member viewMembers[] = {Field<&TableView::Size>("size")};

// How far a card may look out from under another one, in its widths.
constexpr float Overlap = 0.02f;

// Both lie still, one just above the other.
bool covers(const Object& upper, const Object& lower) {
    const Vector3 way = lower.Place().Position() - upper.Place().Position();
    return way.z > 0 && std::abs(way.x) < Overlap && std::abs(way.y) < Overlap &&
           upper.Need<TableCard>().IsDown() && lower.Need<TableCard>().IsDown();
}

} // namespace

const zub::MemberTable CardSupply::Members{"CardSupply", &Component::Members, supplyMembers};
const zub::MemberTable CardMark::Members{"CardMark", &Component::Members, glowMembers};
const zub::MemberTable ZoneAnim::Members{"ZoneAnim", &Component::Members, animMembers};
const zub::MemberTable ZoneCount::Members{"ZoneCount", &Component::Members, countMembers};
const zub::MemberTable WheelScrolling::Members{"WheelScrolling", &Component::Members, wheelMembers};
const zub::MemberTable LayeredPicture::Members{"LayeredPicture", &Component::Members, pictureMembers};
const zub::MemberTable CoveredCards::Members{"CoveredCards", &Component::Members, {}};
const zub::MemberTable TableView::Members{"TableView", &Component::Members, viewMembers};

void CardSupply::OnStart() {
    const Handle<Object> model = Template::Need("TableCard");
    ZubBaseScroller::ElementList cards;
    std::istringstream ids(Cards);
    for (std::string id; ids >> id;) {
        const Handle<Object> card = Copy(model, Owner());
        card->SetName(id);
        card->Need<TableCard>().SetCardId(id);
        cards.push_back(card);
    }
    Owner().Need<ZubBaseScroller>().ResetElements(cards);
}

void CardMark::Mark(Handle<Object> card) {
    card->Need<TableCard>().SetHalo(Halo);
    card->Need<TableCard>().Face->Need<WorldRenderer>().SetColor(Tint);
}

void ZoneAnim::Play() {
    auto all = std::make_shared<SeqAnim>(SeqAnim::Mode::Parallel);
    for (const Handle<Object>& card : Zone->elements()) {
        Anim->SetTargetParameter(card);
        all->Add(Anim->CreateAnim());
    }
    Anim->controller.Add(all);
}

void ZoneCount::OnFrame() {
    if (Zone->Count() == shown_) return;
    shown_ = Zone->Count();
    Owner().InChildren<Label>()->SetText(std::to_string(shown_));
}

void WheelScrolling::OnWheel(PointerRecord& record) {
    auto& zone = Owner().Need<ZubBaseScroller>();
    const int before = zone.scrollLoc;
    zone.scrollLoc = ZubBaseScroller::between(before - static_cast<int>(std::lround(record.Wheel.y)), 0,
                                              zone.MaxScrollLoc());
    if (zone.scrollLoc != before) zone.Refresh(Seconds);
}

void LayeredPicture::OnWake() {
    std::shared_ptr<Picture> all;
    for (std::string_view name : zub::Split(Layers, ',')) {
        const std::shared_ptr<Picture> layer = Textures::ReadPicture(zub::Trim(name));
        if (!layer) throw zub::KeyNotFoundError("There is no picture " + std::string(name));
        if (all) {
            cairo_t* brush = cairo_create(all->Surface());
            cairo_scale(brush, double(all->Width()) / layer->Width(),
                        double(all->Height()) / layer->Height());
            cairo_set_source_surface(brush, layer->Surface(), 0, 0);
            cairo_paint(brush);
            cairo_destroy(brush);
        } else {
            all = layer;
        }
    }
    Owner().Need<WorldRenderer>().SetTexture(Texture::Of(all, TextureUse::Scaled));
}

void CoveredCards::OnFrame() {
    const auto& cards = Owner().Need<ZubBaseScroller>().elements();
    for (const Handle<Object>& card : cards) {
        const bool isCovered = std::ranges::any_of(
            cards, [&](const Handle<Object>& other) { return other != card && covers(*other, *card); });
        card->Need<TableCard>().Body->SetActive(!isCovered);
    }
}

void TableView::OnFrame() {
    auto& camera = Owner().Need<Camera>();
    const float height = std::max(Size.y, Size.x / Camera::Aspect());
    const float distance = std::abs(Place().Position().z);
    camera.SetFieldOfView(2 * std::atan(height / 2 / distance) * 180 / std::numbers::pi_v<float>);
}

} // namespace quelt
