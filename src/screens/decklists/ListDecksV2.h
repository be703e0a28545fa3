#pragma once

#include "platform/core/scene/Component.h"
#include "screens/decklists/ListDecksController.h"

namespace quelt {

class ListDecksView;

// The older list of decks, which only the scene "ListDecks" opens. Without the game server it shows nothing.
class ListDecksV2 : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<ListDecksView> view;

    void DefaultStart();

private:
    ListDecksController controller_;
};

} // namespace quelt
