#pragma once

#include "screens/rewards/RewardAnimations.h"

#include <vector>

namespace quelt {

// Three places on which won things are shown, one after the other.
class RewardSlots : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    using Things = std::vector<platform::Handle<BaseRewardAnimation>>;

    platform::Handle<RewardTweener> leftReward, centerReward, rightReward;

    static constexpr std::size_t Count = 3;

    // Up to three: one in the middle, two at the sides. `onArrived` follows when the last one is there.
    void Show(const Things& things, float scale, std::function<void()> onArrived,
              std::stop_token cancellation = {});
    // The same after others, which make room first.
    void Replace(const Things& before, const Things& things, float scale, std::function<void()> onArrived);
    // Lamps at the sides are lit only while something is shown there.
    void PutOutLamps();

protected:
    void OnStart() override;

private:
    std::vector<platform::Handle<RewardTweener>> SlotsFor(std::size_t count) const;
    // Half a second lies between two of them.
    static zub::Routine InTurn(std::vector<std::function<void()>> steps);
};

} // namespace quelt
