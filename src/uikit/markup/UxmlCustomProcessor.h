#pragma once

#include "platform/core/scene/Component.h"

namespace pugi {
class xml_node;
}

namespace quelt {

class UxmlContext;

// Adds something of its own to markup pages: it stands beside a UxmlContext and sees every element that is
// made. What it throws ends the page.
class UxmlCustomProcessor : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Before anything of a page is made.
    virtual void PreprocessUxml(UxmlContext&, const pugi::xml_node& /*root*/) {}
    // The object has its components set up, but neither children nor a place.
    virtual void ProcessElement(UxmlContext&, platform::Object&, const pugi::xml_node& /*element*/) {}
    // The object is in its place, with all its children.
    virtual void PostProcessElement(UxmlContext&, platform::Object&, const pugi::xml_node& /*element*/) {}
    virtual void PostprocessUxml(UxmlContext&, const pugi::xml_node& /*root*/) {}
};

} // namespace quelt
