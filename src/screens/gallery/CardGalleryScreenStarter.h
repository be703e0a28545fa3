#pragma once

#include "platform/core/scene/Component.h"

namespace quelt {

class CardGalleryScript;

class CardGalleryScreenStarter : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<CardGalleryScript> view;

    // In place of so many screens.
    static void Open(int screensToPop);
    void StartScreen();
};

} // namespace quelt
