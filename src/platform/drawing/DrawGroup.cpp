#include "platform/drawing/DrawGroup.h"

#include "platform/core/scene/Object.h"
#include "platform/drawing/DrawList.h"

namespace platform {

namespace {

const zub::Member members[] = {zub::Field<&DrawGroup::Order>("order")};

// More than any scene uses, so that the orders of two cameras never mix.
constexpr int OrdersOfCamera = 1000;

} // namespace

const zub::MemberTable DrawGroup::Members{"DrawGroup", &Component::Members, members};

DrawGroup::Rank DrawGroup::RankOf(const Object& thing, const CameraView& view, int order) {
    Handle<DrawGroup> group = thing.InParents<DrawGroup>(Search::All);
    Vector3 place = group ? group->Place().Position() : thing.Place().Position();
    return {view.Order * OrdersOfCamera + (group ? group->Order : order), view.Depth(place)};
}

void DrawGroup::Enter(DrawList& list, const Object& thing, int order) {
    Rank rank = RankOf(thing, list.View(), order);
    list.SetOrder(rank.Layer, rank.Depth);
}

} // namespace platform
