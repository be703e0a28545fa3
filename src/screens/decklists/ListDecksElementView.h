#pragma once

#include "platform/core/scene/Component.h"

namespace platform {
class Button;
class Image;
class Label;
} // namespace platform

namespace quelt {

struct ListDecks_DeckVM;

// One deck of the list.
class ListDecksElementView : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Button> mainButton, ResetButton;
    platform::Handle<platform::Label> DeckNameTxt, CardsCountTxt;
    platform::Handle<platform::Image> BackgroundImage;
    // Pictures for the background, in the order of CardAlignment.
    std::vector<std::string> backgroundImages;
    // Holds an icon for each alignment, under its name.
    platform::Handle<platform::Object> AlignmentSprites;

    void Show(const ListDecks_DeckVM& deck);
};

} // namespace quelt
