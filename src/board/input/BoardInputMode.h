#pragma once

#include "board/input/BoardInput.h"
#include "board/input/InputFilter.h"
#include "platform/core/scene/Component.h"

#include <optional>

namespace QueltServerCore {
enum class MoveCardReason : int;
} // namespace QueltServerCore

namespace quelt {

class Battleboard;
class BattleboardUIController;
class ViewCard;
class ZubInputMode;

// What the modes share in which the player decides something with the cards on the table. Each gives every
// card an input state; the scene tells what cards of that state do.
class BoardInputMode : public platform::Component {
public:
    using Object = platform::Handle<platform::Object>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // The one around it when left empty.
    platform::Handle<Battleboard> battleboard;
    platform::Handle<ZubInputMode> inputMode;

    using Evaluate = std::function<std::string(const Object& object)>;

    // These two count from the next refresh of the mode on.
    std::optional<InputFilter> inputFilter;
    // Gives the cards their states in the place of the mode's own rule and of the filter. Nothing in the game
    // sets one.
    Evaluate customEvaluator;

    // For what the player may neither use nor look at.
    static constexpr const char* NotViewable = "NotViewable";
    // For what takes no part in the decision.
    static constexpr const char* Default = "Default";

protected:
    void OnWake() override;
    BattleboardUIController& Ui() const;

    InputModeEnd Activate(ZubCardSystem& cardSystem, const Evaluate& evaluate);
    // Asked before an answer is sent.
    bool Accepts(const InputFilter::Answer& answer) const;
    // Once the cards have come to rest.
    void EnableButtonsLater();
    // Cards that are picked or put back. Others can be picked while they are on their way.
    void MovePicked(const std::vector<QueltServerCore::CardData>& cards,
                    QueltServerCore::MoveCardReason reason, bool dontRestack);
    bool IsMine(const QueltServerCore::CardData& card) const;
    // Missing for avatars and face-down cards.
    static const ViewCard* KnownCard(const Object& object);
    // What the filter makes of a state.
    std::string Filtered(const Object& object, std::string state) const;
};

} // namespace quelt
