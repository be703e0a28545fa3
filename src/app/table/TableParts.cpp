/*
 * Implements several small scene components that share no state with each other. Some act once or
 * on an event: filling a zone at the start, setting a halo, scrolling by the wheel. The others
 * compare or compute something on each frame: a zone's count, the input mode on top, the camera's
 * field of view. They find what they work on through their own object, a parent or a wired handle.
 */
#include "app/table/TableParts.h"

#include "app/table/TableCard.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "platform/ui/Label.h"
#include "platform/world/Camera.h"
#include "uikit/cards/ZubBaseScroller.h"
#include "uikit/cards/ZubCardSystem.h"
#include "uikit/cards/ZubInputMode.h"

#include <cmath>
#include <numbers>
#include <sstream>

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

const zub::Member supplyMembers[] = {Required(Field<&CardSupply::Cards>("cards"))};
const zub::Member glowMembers[] = {Field<&RoleGlow::Color>("color"), Operation<&RoleGlow::Mark>("Mark")};
const zub::Member countMembers[] = {Required(Field<&ZoneCount::Zone>("zone"))};
const zub::Member wheelMembers[] = {Field<&WheelScrolling::Seconds>("seconds")};
const zub::Member viewMembers[] = {Field<&TableView::Size>("size")};

} // namespace

const zub::MemberTable CardSupply::Members{"CardSupply", &Component::Members, supplyMembers};
const zub::MemberTable RoleGlow::Members{"RoleGlow", &Component::Members, glowMembers};
const zub::MemberTable ZoneCount::Members{"ZoneCount", &Component::Members, countMembers};
const zub::MemberTable WheelScrolling::Members{"WheelScrolling", &Component::Members, wheelMembers};
const zub::MemberTable ModeKeys::Members{"ModeKeys", &Component::Members, {}};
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

void RoleGlow::Mark(Handle<Object> card) {
    card->Need<TableCard>().SetHalo(Color);
}

void ZoneCount::OnFrame() {
    // The field starts at -1, which no count equals, so even an empty zone gets its 0 on the first
    // frame. Later the text is set only when the count changes.
    if (Zone->Count() == shown_) return;
    shown_ = Zone->Count();
    Owner().InChildren<Label>()->SetText(std::to_string(shown_));
}

void WheelScrolling::OnWheel(PointerRecord& record) {
    auto& zone = Owner().Need<ZubBaseScroller>();
    const int before = zone.scrollLoc;
    // Turning the wheel up lowers the location: from 3, a step of 1 leads to 2. Steps that round
    // to zero, or that end at the same limit, cause no refresh.
    zone.scrollLoc = ZubBaseScroller::between(before - static_cast<int>(std::lround(record.Wheel.y)), 0,
                                              zone.MaxScrollLoc());
    if (zone.scrollLoc != before) zone.Refresh(Seconds);
}

void ModeKeys::OnFrame() {
    const InputModeManager& modes = Owner().InParents<ZubCardSystem>()->InputManager();
    // The object must bear the name of its mode, as that is how the two are matched.
    if (!modes.IsEmpty() && modes.PeekName() == Owner().Name()) Owner().Need<ZubInputMode>().HandleKeys();
}

void TableView::OnFrame() {
    auto& camera = Owner().Need<Camera>();
    // The height needed to fit both sides of Size. For 12.8 by 7.2 a 16:9 screen needs 7.2, but a
    // 4:3 screen needs 12.8 / (4 / 3) = 9.6 to keep the full width.
    const float height = std::max(Size.y, Size.x / Camera::Aspect());
    const float distance = std::abs(Place().Position().z);
    // Takes the table to lie at z = 0. A height of 7.2 seen from 3.6 away gives 2 * atan(1), which
    // is 90 degrees.
    camera.SetFieldOfView(2 * std::atan(height / 2 / distance) * 180 / std::numbers::pi_v<float>);
}

} // namespace quelt
