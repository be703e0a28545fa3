#pragma once

#include "platform/core/scene/Color.h"
#include "platform/core/scene/Component.h"
#include "platform/ui/PointerEvents.h"
#include "uikit/cards/CoveredCards.h"

#include <string>

namespace quelt {

// A card that lies on the table: shows its face, rises under the pointer, and can glow.
class TableCard : public platform::Component, public platform::HoverHandler, public ICoverable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // What is seen of the card. Only this rises; the card itself stays in its slot.
    platform::Handle<platform::Object> Body;
    // Shows the picture; the halo tells the card's role, the ring that the player has chosen it.
    platform::Handle<platform::Object> Face, Halo, Ring;
    // What is seen besides while others lie beneath it.
    platform::Handle<platform::Object> Stack;
    // How far it rises towards the player, and how far up the screen.
    float Rise = 0.5f, Shift = 0.08f;

    const std::string& CardId() const { return id_; }
    void SetCardId(std::string id);
    // A transparent colour takes it off.
    void SetHalo(platform::Color color);
    void SetChosen(bool isChosen);
    // How many of the same lie here, this one included. The others are hidden.
    int Count() const { return count_; }
    void SetCount(int count);
    // The card to take away from here: one from beneath, if there is any.
    platform::Handle<platform::Object> TakeOne();
    platform::Handle<platform::Object> Picture() const override { return Body; }
    bool IsDown() const override;

    void OnPointerEnter(platform::PointerRecord& record) override;
    void OnPointerExit(platform::PointerRecord& record) override;

private:
    void UpdateHeight();
    platform::Vector3 RisenPlace() const;

    std::string id_;
    int count_ = 1;
    bool isChosen_ = false;
    bool isPointedAt_ = false;
};

} // namespace quelt
