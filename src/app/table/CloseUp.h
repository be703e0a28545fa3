#pragma once

#include "platform/core/scene/Component.h"

namespace platform {
class Graphic;
class RawImage;
} // namespace platform

namespace quelt {

// Shows a card as large as the screen allows: it comes from its place on the table.
class CloseUp : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Where the card stands in the end.
    platform::Handle<platform::RawImage> Picture;
    // Darkens the table meanwhile.
    platform::Handle<platform::Graphic> Shade;

    void Show(platform::Handle<platform::Object> card);

protected:
    void OnWake() override;

private:
    platform::Vector2 size_;
    float darkness_ = 0;
};

} // namespace quelt
