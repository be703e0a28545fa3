#pragma once

#include "platform/ui/TextGraphic.h"

namespace platform {

// A plain text: what looks like a tag is shown as it is.
class Label : public TextGraphic {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    Label() : TextGraphic(false) {}

    Anchor Placing() const;
    void SetPlacing(Anchor anchor);
    platform::FontStyle FontStyle() const;
    void SetFontStyle(platform::FontStyle style);
    // The largest size between these at which the text fits its box; 0,0 turns it off.
    Vector2 BestFit() const;
    void SetBestFit(Vector2 range);

private:
    HorizontalOverflow AcrossOverflow() const;
    void SetAcrossOverflow(HorizontalOverflow overflow);
    VerticalOverflow UpOverflow() const;
    void SetUpOverflow(VerticalOverflow overflow);
    Vector2 Shadow() const;
    void SetShadow(Vector2 distance);
    platform::Color ShadowColor() const;
    void SetShadowColor(platform::Color color);
    static const zub::Member members_[];
};

} // namespace platform
