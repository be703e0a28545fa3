#pragma once

#include "uikit/markup/UxmlCustomProcessor.h"

#include <string_view>

namespace quelt {

// Brings the pictures of foil cards on pages into the shape of a card, just before what lies around them.
class UxmlFoilCardProcessor : public UxmlCustomProcessor {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    static constexpr std::string_view FoilCardElementName = "foilcard";

    void ProcessElement(UxmlContext& context, platform::Object& object,
                        const pugi::xml_node& element) override;

private:
    static zub::Routine Shape(platform::Handle<platform::Object> card);
};

} // namespace quelt
