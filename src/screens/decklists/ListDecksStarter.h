#pragma once

#include "client/DeckBuilderData.h"
#include "platform/core/scene/Component.h"

namespace quelt {

// Lets the player choose a deck.
class ListDecksStarter : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Holds one button, which is copied for each deck.
    platform::Handle<platform::Object> decks;

    static void Open(ListDecksDetails details);

private:
    void show(const ListDecksDetails& details);
};

} // namespace quelt
