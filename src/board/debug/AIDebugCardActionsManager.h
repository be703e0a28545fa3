#pragma once

#include "platform/core/scene/Component.h"

namespace quelt {

class Battleboard;
class CardSwipeManager;

// Clicks on what a developer looks at in AIDebugInput: opens the panel with the reasons behind a value.
class AIDebugCardActionsManager : public platform::Component {
public:
    using Object = platform::Handle<platform::Object>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<CardSwipeManager> cardSwipeManager; // may be missing
    platform::Handle<Battleboard> battleboard;           // the one around it when left empty

    void CardClick(Object object);

protected:
    void OnWake() override;

private:
    void ShowActions(const Object& card);
};

} // namespace quelt
