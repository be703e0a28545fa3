#pragma once

#include "uikit/markup/UxmlCustomProcessor.h"

#include <string>

namespace quelt {

// Shows the "value" of badges on pages: an amount, in as few signs as fit.
class ValueBadgeDecorator : public UxmlCustomProcessor {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    void ProcessElement(UxmlContext& context, platform::Object& object,
                        const pugi::xml_node& element) override;

    // 123456 is "123k".
    static std::string Shorten(int value);
};

} // namespace quelt
