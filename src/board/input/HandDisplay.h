#pragma once

#include "platform/core/scene/Component.h"
#include "platform/core/scene/Transform.h"

#include <array>
#include <vector>

namespace platform {
class Canvas;
}

namespace quelt {

class Battleboard;
enum class CardTextureSize : int;

// Lays the player's hand out large over the table while a question is about all of it. The cards stay those
// of the hand, with all that can be done to them.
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
    // Canvases that stay in the light, beside the player's own panel.
    std::vector<platform::Handle<platform::Canvas>> lit;
    // Templates with a TargetDamageAssignmentManager: for chosen cards, and for their sum at the player's
    // heart.
    Object chosenMark, heartMark;

    void Show();
    void Hide();
    // Lifts the chosen cards of a hand that is shown, and tells what they cost.
    void ShowChosen(const std::vector<Object>& cards, int healthForEach);

protected:
    void OnWake() override;
    void OnFrame() override;

private:
    // In the zone of the hand.
    struct Slot {
        platform::Vector3 Position, Scale;
    };
    // What marks the first or the last place there.
    platform::Transform& MarkOf(std::size_t end) const;
    void SwitchTo(CardTextureSize size);
    void LayOut(float seconds);
    void Mark(const Object& mark, const Object& on, int health);

    std::array<Slot, 2> home_;
    platform::Vector3 laidOutAt_;
    std::vector<Object> chosen_, marks_;
    bool isShown_ = false;
};

} // namespace quelt
