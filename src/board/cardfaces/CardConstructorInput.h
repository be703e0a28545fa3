#pragma once

#include "platform/core/scene/Component.h"

namespace platform {
class InputField;
class Toggle;
} // namespace platform

namespace quelt {

class CardConstructorManager;

// A form for a card that is to be composed. Nothing is made of it yet.
class CardConstructorInput : public platform::Component {
public:
    using Field = platform::Handle<platform::InputField>;
    using Toggle = platform::Handle<platform::Toggle>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<CardConstructorManager> constructor;
    Field cardNameInput, descriptionInput, recallInput, subtypeInput, alignmentInput;
    Toggle championToggle, ambushToggle, goldToggle;
    Field textureInput, offenseInput, defenseinput, rarityInput, expansionInput;

    void GenerateClick() {}
};

} // namespace quelt
