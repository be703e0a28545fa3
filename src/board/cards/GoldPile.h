#pragma once

#include "platform/core/scene/Color.h"
#include "platform/core/scene/Component.h"
#include "platform/ui/Sprite.h"

#include <vector>

namespace quelt {

// As many coins as a player has of one alignment, one shifted over the other.
class GoldPile : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::SpritePtr sprite;
    // From coin to coin.
    platform::Vector3 offset;
    // The outline that keeps coins apart.
    platform::Color borderColor{0.9f, 0.8f, 0.5f, 1};
    platform::Vector2 borderDelta{12, 12};

    void SetGold(int amount);

private:
    void AddCoin();

    std::vector<platform::Handle<platform::Object>> coins_;
};

} // namespace quelt
