#pragma once

#include "platform/core/scene/Component.h"
#include "platform/core/scene/Geometry.h"

namespace platform {
class CanvasGroup;
class Image;
class Panel;
class RawImage;
class TextMesh;
} // namespace platform

namespace QueltServerCore {
struct DbCard;
}

namespace quelt {

// A narrow strip of a card: the middle of its picture, and its cost. So many cards fit side by side.
class DraftCardStrip : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::CanvasGroup> group;
    platform::Handle<platform::RawImage> picture;
    platform::Handle<platform::Panel> frame;
    platform::Handle<platform::Object> newest; // the light around the last one
    platform::Handle<platform::Image> coin;
    platform::Handle<platform::TextMesh> cost;

    void Show(const QueltServerCore::DbCard& card);
    // As a multiple of the card's width. The picture is cut, not squeezed.
    void SetSize(platform::Vector2 size);
    void SetNewest(bool isNewest);
};

} // namespace quelt
