#pragma once

#include "uikit/markup/UxmlCustomProcessor.h"

namespace quelt {

// Lets texts of pages look as their template does. What an element does not say about its own label is reset,
// so such templates have their label in an object within them, and this processor brings the "text" there.
class UxmlInnerText : public UxmlCustomProcessor {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    void ProcessElement(UxmlContext& context, platform::Object& object,
                        const pugi::xml_node& element) override;
};

} // namespace quelt
