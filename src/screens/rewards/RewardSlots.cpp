#include "screens/rewards/RewardSlots.h"

#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/CanvasGroup.h"

namespace quelt {

using platform::Handle;
using platform::Required;
using zub::Field;

namespace {

const zub::Member members[] = {
    Required(Field<&RewardSlots::leftReward>("leftReward")),
    Required(Field<&RewardSlots::centerReward>("centerReward")),
    Required(Field<&RewardSlots::rightReward>("rightReward")),
};

constexpr double secondsBetween = 0.5;

} // namespace

const zub::MemberTable RewardSlots::Members{"RewardSlots", &Component::Members, members};

void RewardSlots::OnStart() {
    // All come by the middle.
    leftReward->firstMoveDestination = rightReward->firstMoveDestination = centerReward->moveDestination;
}

std::vector<Handle<RewardTweener>> RewardSlots::SlotsFor(std::size_t count) const {
    if (count == 1) return {centerReward};
    if (count == 2) return {leftReward, rightReward};
    return {leftReward, centerReward, rightReward};
}

void RewardSlots::Show(const Things& things, float scale, std::function<void()> onArrived,
                       std::stop_token cancellation) {
    const std::vector<Handle<RewardTweener>> slots = SlotsFor(things.size());
    std::vector<std::function<void()>> steps;
    for (std::size_t i = 0; i < things.size(); ++i) {
        const bool isLast = i + 1 == things.size();
        slots[i]->scaleMultiplier = scale;
        steps.push_back([this, slot = slots[i], thing = Handle(things[i]->Owner()),
                         callback = isLast ? onArrived : std::function<void()>(),
                         token = isLast ? cancellation : std::stop_token()] {
            StartRoutine(slot->AnimateRewardItem(thing, callback, token));
        });
    }
    StartRoutine(InTurn(std::move(steps)));
}

void RewardSlots::Replace(const Things& before, const Things& things, float scale,
                          std::function<void()> onArrived) {
    const std::vector<Handle<RewardTweener>> slots = SlotsFor(before.size());
    std::vector<std::function<void()>> steps;
    for (std::size_t i = 0; i < before.size(); ++i)
        steps.push_back([this, slot = slots[i], thing = Handle(before[i]->Owner())] {
            StartRoutine(slot->DissolveRewardItem(thing));
        });
    steps.push_back(
        [this, things, scale, onArrived = std::move(onArrived)] { Show(things, scale, onArrived); });
    StartRoutine(InTurn(std::move(steps)));
}

void RewardSlots::PutOutLamps() {
    for (const auto& slot : {leftReward, rightReward}) {
        if (!slot->lamp) continue;
        platform::Tweens::Kill(slot->lamp);
        slot->lamp->SetAlpha(0);
        slot->lamp->Owner().SetActive(false);
    }
}

zub::Routine RewardSlots::InTurn(std::vector<std::function<void()>> steps) {
    for (const auto& step : steps) {
        step();
        co_await zub::Seconds(secondsBetween);
    }
}

} // namespace quelt
