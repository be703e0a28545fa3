#pragma once

#include "engine/CardData.h"
#include "platform/core/scene/Handle.h"

#include <string>
#include <utility>
#include <vector>

namespace platform {
class Object;
}

namespace quelt {

class ViewCard;

// The cards on the table that show a known card, by their ids, in the order in which they came. The face-down
// cards of the decks are not among them.
class CardRegister {
public:
    using CardData = QueltServerCore::CardData;
    struct Entry {
        CardData Card; // as it was when it came
        platform::Handle<ViewCard> View;
        int ControllerId; // on whose side the events have put it last
    };

    void Add(const CardData& card, platform::Handle<ViewCard> view);
    void Remove(int id);
    void SetController(int id, int playerId);
    int ControllerOf(int id) const; // -1 for unknown cards
    const std::vector<Entry>& Entries() const { return entries_; }

    // Missing handles and null when there is none.
    platform::Handle<ViewCard> View(int id) const;
    platform::Handle<ViewCard> View(const std::string& stringId) const;
    const CardData* Card(int id) const;
    const CardData* Card(const std::string& stringId) const;
    // The cards of this owner in these places, as they are shown now.
    std::vector<CardData> CardsIn(int ownerId,
                                  const std::vector<QueltServerCore::CardLocation>& locations) const;

private:
    template <class Condition>
    const Entry* Find(Condition condition) const;

    std::vector<Entry> entries_;
};

} // namespace quelt
