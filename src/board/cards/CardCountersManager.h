#pragma once

#include "platform/core/scene/Component.h"

#include <map>
#include <string>
#include <vector>

namespace platform {
class Object;
class TextMesh;
} // namespace platform

namespace quelt {

class CardCountersManager;

// Explains a badge for a few seconds.
class CounterTooltipManager : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::TextMesh> textValue;
    float showTime = 3;

    void Show(std::string description);

protected:
    void OnFrame() override;

private:
    double showStarted_ = 0;
};

// One badge: how many counters of a kind lie on the card.
class CounterManager : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::TextMesh> textValue;

    void Init(CardCountersManager& manager, std::string count, std::string description);
    void OnClick();

private:
    std::string description_;
    platform::Handle<CardCountersManager> manager_;
};

// The badges of one card, one for each kind of counter.
class CardCountersManager : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Object> counterPrefab;
    // Made from a template of this name when it is first wanted.
    platform::Handle<platform::Object> tooltip;

    // A name for every counter.
    void UpdateCounters(const std::vector<std::string>& names);
    void ShowTip(platform::Object& badge, std::string description);

private:
    CounterManager& AddCounter(const std::string& name);

    std::map<std::string, platform::Handle<CounterManager>> activeCounters_;
    platform::Handle<CounterTooltipManager> shownTip_;
};

} // namespace quelt
