#pragma once

#include "platform/core/scene/Component.h"
#include "screens/profile/ICosmeticsSelectionScreenView.h"

namespace platform {
class Button;
class Label;
class RawImage;
} // namespace platform

namespace quelt {

class CosmeticItemView : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::RawImage> image;
    platform::Handle<platform::Button> button;
    platform::Handle<platform::Label> text;
    platform::Handle<platform::Object> lockIcon;
    // All that marks the one in use.
    std::vector<platform::Handle<platform::Object>> selection;

    void SetUp(const CosmeticItem& item, const ICosmeticsSelectionScreenView::Choice& setCosmetic);
};

} // namespace quelt
