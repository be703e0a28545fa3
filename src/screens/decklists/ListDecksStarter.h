#pragma once

#include "client/DeckBuilderData.h"
#include "platform/core/scene/Component.h"
#include "screens/decklists/ListDecksController.h"

namespace quelt {

class ListDecksView;

// Opens the list of the player's decks: to build and edit them, or to choose one.
class ListDecksStarter : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<ListDecksView> view;

    // Players have to be signed in. Whoever is not does so on the way.
    static void Open(ListDecksDetails details);
    // For a scene that nobody has opened with details.
    void DefaultStart();

private:
    static void PushThis(ListDecksDetails details);
    void InitializeScreen(ListDecksDetails details);

    ListDecksController controller_;
};

} // namespace quelt
