#pragma once

#include "shell/widgets/RectPaginator.h"

namespace quelt {

// Pages of cards between two piles: those seen and those to come.
class GalleryRectPaginator : public RectPaginator {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    Item prevParent, nextParent;
    // From card to card of a pile, for canvases that have depth.
    float zOffset = 0;

protected:
    void TransformSetup(platform::Object& item, bool initial) override;

private:
    void Arrange(platform::Object& pile) const;
};

} // namespace quelt
