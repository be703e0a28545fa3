/*
 * Compares the zone's element count with the number last shown, frame by frame, and writes the
 * label only when they differ.
 */
#include "uikit/cards/ZoneCount.h"

#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/TextGraphic.h"
#include "uikit/cards/ZubBaseScroller.h"

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

const zub::Member members[] = {Field<&ZoneCount::Zone>("zone")};

} // namespace

const zub::MemberTable ZoneCount::Members{"ZoneCount", &Component::Members, members};

void ZoneCount::OnFrame() {
    if (!Zone) Zone = Owner().InParents<ZubBaseScroller>();
    // shown_ starts at -1, so an empty zone still writes its 0.
    if (Zone->Count() == shown_) return;
    shown_ = Zone->Count();
    Owner().InChildren<TextGraphic>()->SetText(std::to_string(shown_));
}

} // namespace quelt
