#pragma once

#include "platform/core/scene/Color.h"
#include "platform/core/scene/Component.h"
#include "platform/ui/PointerEvents.h"

#include <string>
#include <vector>

// Small things that a card table is made of, each for one purpose.

namespace quelt {

class ZubBaseScroller;

// Fills its zone with cards as the scene starts.
class CardSupply : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Their ids, with blanks between; the last one lies uppermost.
    std::string Cards;

protected:
    void OnStart() override;
};

// Gives cards the halo of a role.
class RoleGlow : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Color Color = platform::Transparent;

    void Mark(platform::Handle<platform::Object> card);
};

// Shows how many cards a zone has on the label of its object.
class ZoneCount : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<ZubBaseScroller> Zone;

protected:
    void OnFrame() override;

private:
    int shown_ = -1;
};

// Lets the wheel scroll the zone of its object.
class WheelScrolling : public platform::Component, public platform::WheelHandler {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    float Seconds = 0.12f;

    void OnWheel(platform::PointerRecord& record) override;
};

// Listens to the keys of an input mode while that is the one on top.
class ModeKeys : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

protected:
    void OnFrame() override;
};

// Keeps so much of the table in view, whatever shape the screen has.
class TableView : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Vector2 Size{12.8f, 7.2f};

protected:
    void OnWake() override { OnFrame(); }
    void OnFrame() override;
};

} // namespace quelt
