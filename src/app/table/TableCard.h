#pragma once

#include "platform/core/scene/Color.h"
#include "platform/core/scene/Component.h"
#include "platform/ui/PointerEvents.h"

#include <string>

namespace quelt {

// A card that lies on the table: shows its face, rises under the pointer, and can glow.
class TableCard : public platform::Component, public platform::HoverHandler {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // What is seen of the card. Only this rises; the card itself stays in its slot.
    platform::Handle<platform::Object> Body;
    // Shows the picture; the halo tells the card's role, the ring that the player has chosen it.
    platform::Handle<platform::Object> Face, Halo, Ring;
    // How far it rises.
    platform::Vector3 Rise{0, 0.06f, -0.5f};

    const std::string& CardId() const { return id_; }
    void SetCardId(std::string id);
    // A transparent colour takes it off.
    void SetHalo(platform::Color color);
    void SetChosen(bool isChosen);

    void OnPointerEnter(platform::PointerRecord& record) override;
    void OnPointerExit(platform::PointerRecord& record) override;

private:
    void UpdateHeight();

    std::string id_;
    bool isChosen_ = false;
    bool isPointedAt_ = false;
};

} // namespace quelt
