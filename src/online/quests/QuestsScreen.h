#pragma once

#include "platform/core/scene/Component.h"

namespace quelt {

class InfoPopupV2;

// What there is to do for a reward. Its QuestsTile loads by itself.
class QuestsScreen : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<InfoPopupV2> infoPopup;

    static void Open();
    // For a scene that nobody has opened: says that players have to sign in.
    void EditorStart();
    // Quests want decks of all kinds.
    void OpenDeckbuilder();
};

} // namespace quelt
