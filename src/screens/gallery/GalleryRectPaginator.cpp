#include "screens/gallery/GalleryRectPaginator.h"

#include "platform/core/scene/Object.h"
#include "platform/core/scene/Transform.h"

namespace quelt {

namespace {

using Paginator = GalleryRectPaginator;

const zub::Member members[] = {
    platform::Required(zub::Field<&Paginator::prevParent>("prevParent")),
    platform::Required(zub::Field<&Paginator::nextParent>("nextParent")),
    zub::Field<&Paginator::zOffset>("zOffset"),
};
// More of a pile cannot be seen, and would be painted for nothing.
constexpr int Seen = 4;

} // namespace

const zub::MemberTable Paginator::Members{"GalleryRectPaginator", &RectPaginator::Members, members};

void Paginator::TransformSetup(platform::Object& item, bool initial) {
    const Item pile = item.Parent();
    item.SetActive(true);
    item.Place().SetLocalEuler({});
    // The card that came last lies on top; at first it is the one that is shown next.
    if (pile == prevParent || pile == nextParent) item.SetSiblingIndex(initial ? 0 : pile->ChildCount() - 1);
    Arrange(*prevParent);
    Arrange(*nextParent);
}

void Paginator::Arrange(platform::Object& pile) const {
    const int count = pile.ChildCount();
    for (int i = 0; i < count; ++i) {
        platform::Object& card = *pile.Child(i);
        platform::Vector3 place = card.Place().LocalPosition();
        place.z = zOffset * static_cast<float>(i);
        card.Place().SetLocalPosition(place);
        const int below = count - 1 - i;
        card.Place().SetLocalEuler({0, 0, static_cast<float>(below % Seen) * 4});
        card.SetActive(below < Seen);
    }
}

} // namespace quelt
