#pragma once

#include "platform/core/scene/Color.h"
#include "platform/core/scene/Component.h"
#include "platform/ui/PointerEvents.h"

#include <string>
#include <vector>

// Small things that a card table is made of, each for one purpose.

namespace quelt {

class ZubAnim;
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

// Shows on cards what role they have.
class CardMark : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Color Halo = platform::Transparent;
    // Of the whole card.
    platform::Color Tint = platform::White;

    void Mark(platform::Handle<platform::Object> card);
};

// Plays an animation of the scene for each card of a zone, all at once.
class ZoneAnim : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<ZubBaseScroller> Zone;
    platform::Handle<ZubAnim> Anim;

    void Play();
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

// Paints several pictures over each other once, and shows them as one: a table is as large as the screen, and
// each layer would cost as much as all cards together.
class LayeredPicture : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Their names with commas between, the lowest first. The others are stretched to its size.
    std::string Layers;

protected:
    void OnWake() override;
};

// Does not draw the cards of its zone that lie wholly beneath others.
class CoveredCards : public platform::Component {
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
