#pragma once

#include "platform/core/scene/Component.h"

#include <string>

namespace quelt {

// Tells the input state of a card: by it, input modes choose what the pointer does there.
class IZubInputStateEvaluator {
public:
    virtual ~IZubInputStateEvaluator() = default;
    virtual std::string EvaluateState(platform::Handle<platform::Object> card) = 0;
};

// The usual rule: the state is the name of the zone that the card lies in.
class ZubInputStateEvaluator : public platform::Component, public IZubInputStateEvaluator {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string EvaluateState(platform::Handle<platform::Object> card) override { return ZoneName(card); }
    // "NoParent" for a card that lies nowhere.
    static std::string ZoneName(platform::Handle<platform::Object> card);
};

} // namespace quelt
