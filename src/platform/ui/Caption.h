#pragma once

#include "platform/core/scene/Component.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextGraphic.h"

namespace platform {

// Lets the text and the icon inside an object be set from the outside, as attributes of the object itself:
// for templates such as badges. The first text and the image of the child "Icon" are meant.
class Caption : public Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string Text() const;
    void SetText(std::string text);
    platform::Color TextColor() const;
    void SetTextColor(platform::Color color);
    float TextSize() const;
    void SetTextSize(float size);
    SpritePtr Icon() const;
    // The icon's object is seen only while there is one.
    void SetIcon(SpritePtr icon);

private:
    Handle<TextGraphic> Words() const { return Owner().InChildren<TextGraphic>(Search::All); }
    Handle<Image> Picture() const;
    static const zub::Member members_[];
};

} // namespace platform
