#pragma once

#include "online/gloamdraft/board/DraftViewCard.h"

namespace platform {
class RawImage;
}

namespace quelt {

// The large picture of the strip that the pointer rests on, above it.
class DraftCloseUp : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Object> sheet;
    platform::Handle<platform::RawImage> face;
    // How far from the middle it may stand.
    float farthest = 4.8f;

    void SetFaceLoader(FaceLoader loader) { loader_ = std::move(loader); }
    void PointAt(const DraftViewCard& card, bool isPointedAt);
    void Hide();

private:
    void Show();

    FaceLoader loader_;
    platform::Handle<const DraftViewCard> card_;
};

} // namespace quelt
