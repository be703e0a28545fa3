#pragma once

#include "platform/core/scene/Component.h"
#include "screens/store/GoldStoreRecords.h"

#include <functional>
#include <string>

namespace platform {
class Button;
class Label;
class RawImage;
} // namespace platform

namespace quelt {

// Shows an offer large before the player is asked whether to buy it.
class GoldStorePurchasePopup : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Label> header, costTxt;
    platform::Handle<platform::Button> button;
    platform::Handle<platform::RawImage> BattleboardImage, AvatarImage, FoilImage;
    platform::Handle<platform::Object> DeckSlotsImage;

    // `source` shows the offer already; deck slots need none.
    void Show(const platform::Handle<platform::RawImage>& source, ItemType type, std::string headerText,
              std::string cost, std::function<void()> onClick);
    void Close();

private:
    // None for deck slots.
    const platform::Handle<platform::RawImage>& PictureFor(ItemType type) const;
};

} // namespace quelt
