#pragma once

#include "platform/core/scene/Component.h"
#include "platform/core/scene/Curve.h"
#include "platform/ui/PointerEvents.h"
#include "uikit/cards/CoveredCards.h"

namespace quelt {

// Gives a card weight. Whoever moves the card moves its object, as evenly as he likes; what is seen of it
// starts gently, rises on its way, leans into it, and lands. It also rises under the pointer.
class CardMotion : public platform::Component, public platform::HoverHandler, public ICoverable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // What is seen of the card.
    platform::Handle<platform::Object> body;
    // The largest lean, in degrees, and how much of it a card gets for its way in one sixtieth of a second.
    float angle = 10;
    platform::Curve CardRotationMove;
    // Towards the viewer: on its way, and under the pointer. `shift` moves it up the screen there.
    float flightHeight = 0.9f, rise = 0.45f, shift = 0.08f;
    // How much of the way to its object it makes up in a second, as an exponent.
    float grip = 26;

    // To where its object is, without a flight.
    void Land();
    // Not seen for so many seconds, wherever it goes meanwhile.
    void Vanish(double seconds);

    platform::Handle<platform::Object> Picture() const override { return body; }
    bool IsDown() const override { return isDown_; }
    void OnPointerEnter(platform::PointerRecord& record) override;
    void OnPointerExit(platform::PointerRecord& record) override;

protected:
    void OnWake() override;
    void OnEnabled() override { Land(); }
    void OnFrame() override;

private:
    void Lean(platform::Vector3 way, float seconds);

    // Where it is seen, without what it rises.
    platform::Vector3 seen_;
    platform::Vector3 lean_;
    float height_ = 0, pointed_ = 0;
    unsigned placeVersion_ = 0;
    bool isPointedAt_ = false, isDown_ = true, isGone_ = false;
};

} // namespace quelt
