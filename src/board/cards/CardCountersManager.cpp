/*
 * Shows the counters on a card as badges and explains a badge when it is clicked. UpdateCounters
 * turns a flat list of names into one badge per name and keeps the badges between calls in a map
 * under that name. A click goes from the badge back to the manager it was given in Init, which
 * moves its one tooltip above the badge and shows it. The tooltip then hides itself by the clock.
 */
#include "board/cards/CardCountersManager.h"

#include "foundation/Clock.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "platform/ui/TextMesh.h"
#include "shell/widgets/QueltStringsProcessor.h"

#include <algorithm>

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

// From a badge up to its tooltip.
constexpr float TipHeight = 50;

const zub::Member tipMembers[] = {Required(Field<&CounterTooltipManager::textValue>("textValue")),
                                  Field<&CounterTooltipManager::showTime>("showTime")};
const zub::Member badgeMembers[] = {Required(Field<&CounterManager::textValue>("textValue")),
                                    Operation<&CounterManager::OnClick>("Explain")};
const zub::Member members[] = {Required(Field<&CardCountersManager::counterPrefab>("counterPrefab")),
                               Required(Field<&CardCountersManager::tooltip>("tooltip"))};

} // namespace

const zub::MemberTable CounterTooltipManager::Members{"CounterTooltipManager", &Component::Members,
                                                      tipMembers};
const zub::MemberTable CounterManager::Members{"CounterManager", &Component::Members, badgeMembers};
const zub::MemberTable CardCountersManager::Members{"CardCountersManager", &Component::Members, members};

void CounterTooltipManager::Show(std::string description) {
    // Set anew by each Show, so a second click while the tip is up gives it the full showTime
    // again.
    showStarted_ = zub::Clock::Current().RealTime();
    textValue->SetText(std::move(description));
    Owner().SetActive(true);
}

void CounterTooltipManager::OnFrame() {
    if (zub::Clock::Current().RealTime() - showStarted_ > showTime) Owner().SetActive(false);
}

void CounterManager::Init(CardCountersManager& manager, std::string count, std::string description) {
    textValue->SetText(std::move(count));
    description_ = QueltStringsProcessor::TextIconsMatcher(std::move(description));
    manager_ = manager;
}

void CounterManager::OnClick() {
    manager_->ShowTip(Owner(), description_);
}

// Counts names in the order they first appear: Lock, Buff, Lock gives Lock 2 and Buff 1. An empty
// list removes every badge.
void CardCountersManager::UpdateCounters(const std::vector<std::string>& names) {
    std::vector<std::pair<std::string, int>> counts;
    for (const std::string& name : names) {
        const auto known = std::ranges::find(counts, name, &std::pair<std::string, int>::first);
        known == counts.end() ? void(counts.emplace_back(name, 1)) : void(++known->second);
    }
    std::erase_if(activeCounters_, [&](const auto& badge) {
        if (std::ranges::find(counts, badge.first, &std::pair<std::string, int>::first) != counts.end())
            return false;
        // Erasing the entry only drops the handle, so the badge's object has to be destroyed here.
        badge.second->Owner().Destroy();
        return true;
    });
    for (const auto& [name, count] : counts) {
        const auto badge = activeCounters_.find(name);
        // Badges that stay go through Init as well, since their count may have changed.
        CounterManager& shown = badge == activeCounters_.end() ? AddCounter(name) : *badge->second;
        shown.Init(*this, std::to_string(count), name);
    }
}

CounterManager& CardCountersManager::AddCounter(const std::string& name) {
    auto& badge = Copy(counterPrefab, Owner())->Need<CounterManager>();
    activeCounters_[name] = badge;
    return badge;
}

void CardCountersManager::ShowTip(Object& badge, std::string description) {
    if (!shownTip_) shownTip_ = Copy(tooltip, Owner())->Get<CounterTooltipManager>();
    const Vector3 place = shownTip_->Place().LocalPosition();
    // Only the height follows the badge: one at y 20 puts the tip at y 70, while x and z stay as
    // they were.
    shownTip_->Place().SetLocalPosition({place.x, badge.Place().LocalPosition().y + TipHeight, place.z});
    shownTip_->Show(std::move(description));
}

} // namespace quelt
