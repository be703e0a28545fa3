#pragma once

#include "platform/core/scene/Component.h"
#include "platform/core/scene/Transform.h"

#include <array>
#include <vector>

namespace quelt {

class Battleboard;
class ZubBaseScroller;

// Lays the player's hand out large over the table while a question is about all of it. The cards stay those
// of the hand, with all that can be done to them. The player's own panel stays in the light.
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
    // Templates with a TargetDamageAssignmentManager: for chosen cards, and for their sum at the player's
    // heart.
    Object chosenMark, heartMark;

    void Show();
    void Hide();
    // Lifts the chosen cards of a hand that is shown, and tells what they cost.
    void ShowChosen(const std::vector<Object>& cards, int healthForEach);

protected:
    void OnWake() override;

private:
    struct Slot {
        platform::Vector3 Position, Scale;
    };
    void LayOut(const std::array<Slot, 2>& slots, bool isLarge);
    void Mark(const Object& mark, const Object& on, int health);

    std::array<Slot, 2> home_;
    std::vector<Object> chosen_, marks_;
    bool isShown_ = false;
};

} // namespace quelt
