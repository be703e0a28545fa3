#pragma once

#include "platform/core/scene/Component.h"

#include <string>
#include <vector>

namespace quelt {

class ZubCardSystem;

// Moves all cards of one zone to another, for scenes that show cards without a game.
class CardSystemHelper : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<ZubCardSystem> cardSystem;
    // Seconds between one card and the next.
    float moveCardsTiming = 0;
    platform::Handle<platform::Object> inputTarget;

    // The cards that lie there when their turn in the queue comes.
    void MoveCards(const std::string& sourceName, const std::string& destName);
    // The same for events: "#Helper.MoveCards(Deck,Hand)".
    void MoveCardsBetween(std::vector<std::string> names) { MoveCards(names.at(0), names.at(1)); }
    void SetTarget(platform::Handle<platform::Object> object) { inputTarget = object; }
};

} // namespace quelt
