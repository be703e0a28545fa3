#pragma once

#include "board/ViewCard.h"
#include "platform/core/scene/Component.h"

#include <string>

namespace quelt {

class CardConstructorPortable;
class CardConstructorResources;

// For developers: saves the faces of all cards as pictures, first as they are and then blank, among the
// program's data. The scene "CardFaces" does it.
class NewCardsGenerator : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    CardTextureSize targetSize = CardTextureSize::Zoom;
    platform::Handle<CardConstructorPortable> cs;
    platform::Handle<CardConstructorResources> csResources;
    // The bundle with the art, named by the ids of the cards.
    std::string resourcesPath = "cardsfacescropped";

protected:
    void OnStart() override;
};

} // namespace quelt
