#pragma once

#include "engine/Enums.h"
#include "platform/core/scene/Component.h"

#include <memory>
#include <string>
#include <vector>

namespace platform {
class RawImage;
class TextMesh;
class Texture;
} // namespace platform

namespace quelt {

class ButtonWithTextMesh;

// A button for an effect or a power, with signs of what it costs and the card that it comes from.
class ButtonWithCostsManager : public platform::Component {
public:
    using Object = platform::Handle<platform::Object>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<ButtonWithTextMesh> button;
    Object cardImageHolder;
    platform::Handle<platform::RawImage> cardImage;
    Object breakCostIcon, coinCostIcon, expendCostIcon, healthCostIcon; // may be missing
    // A number, like "x3".
    platform::Handle<platform::TextMesh> multyInfo;
    int id = -1;

    void InitStatus(const std::vector<QueltServerCore::PowerCostEnum>& costs, bool available);
    // Without an id no card is shown.
    void InitCard(const std::string& cardStringId, std::shared_ptr<platform::Texture> texture);
};

} // namespace quelt
