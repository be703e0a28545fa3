#pragma once

#include "platform/core/scene/Component.h"
#include "platform/core/scene/Tween.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/PointerEvents.h"

#include <string>
#include <vector>

namespace platform {
class Label;
}

namespace quelt {

// A dotted road through the points on which its children stand. With dots close together it is a rope.
class DottedRoad : public platform::Graphic {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::TexturePtr Dot;
    float DotSize = 7;
    // From one to the next.
    float Step = 9;

    void Draw(const platform::DrawContext& context) override;
};

// A campaign to choose, with the road on which its missions stand as lamps.
class CampaignButton : public platform::Component, public platform::HoverHandler {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // One child for each mission.
    platform::Handle<platform::Object> road;
    // A lamp with the parts "Won", "Next" (with "Number") and "ToCome".
    platform::Handle<platform::Object> lamp;
    platform::Handle<platform::Label> count, all, next;

    void ShowProgress(const std::string& campaignId);
    // The lamps light up, one after the other, up to the next mission.
    void OnPointerEnter(platform::PointerRecord&) override;

private:
    std::vector<platform::Handle<platform::Object>> lamps_;
    std::size_t won_ = 0;
    platform::Tween wave_;
};

} // namespace quelt
