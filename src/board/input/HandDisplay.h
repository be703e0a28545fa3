#pragma once

#include "platform/core/scene/Component.h"
#include "platform/core/scene/Transform.h"

#include <array>

namespace quelt {

class Battleboard;
class ZubBaseScroller;

// Lays the player's hand out large over the table while a question is about all of it. The cards stay those of
// the hand, with all that can be done to them.
class HandDisplay : public platform::Component {
public:
    using Object = platform::Handle<platform::Object>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // The one around it when left empty.
    platform::Handle<Battleboard> battleboard;
    // Where the first and the last card lie then.
    Object from, to;
    // Over everything else; may be missing.
    Object veil;

    void Show();
    void Hide();

protected:
    void OnWake() override;

private:
    struct Slot {
        platform::Vector3 Position, Scale;
    };
    void LayOut(const std::array<Slot, 2>& slots, bool isLarge);

    std::array<Slot, 2> home_;
    bool isShown_ = false;
};

} // namespace quelt
