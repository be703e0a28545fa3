#pragma once

#include "platform/core/scene/Event.h"
#include "uikit/anim/ZubAnim.h"

// Single steps that are set up in scenes: waits, templates, events.

namespace quelt {

// Does nothing for a while.
class ZubSleepAnim : public ZubAnim {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    float duration = 0;

    AnimPtr CreateAnim() override;
};

// The same as a sequence, as code makes its delays.
class ZubWaitAnim : public ZubAnim {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    float duration = 1;

    AnimPtr CreateAnim() override { return Delay(duration); }
    static AnimPtr Delay(float seconds);
};

// Puts a copy of a template into the scene.
class ZubPrefabAnim : public ZubAnim {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Object> prefab;

    AnimPtr CreateAnim() override;
};

using ZubEventAnimTarget = platform::Event<platform::Handle<platform::Object>>;
using ZubEventAnimString = platform::Event<std::string>;

// Raises events when its turn comes, with the parameters "target" and "stringValue" as they were when the
// animation was made.
class ZubEventAnim : public ZubAnim {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Event<> perform;
    // Only when there is a target, and a text.
    ZubEventAnimTarget performTarget;
    ZubEventAnimString performString;
    // The parameter "target" when this is empty or unknown.
    std::string targetParameter;

    AnimPtr CreateAnim() override;
};

} // namespace quelt
