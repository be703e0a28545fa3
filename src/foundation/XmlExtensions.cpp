/*
 * Parses XML with pugixml, finds elements and attributes in the tree, and copies attributes into
 * the members of Bindable objects. A caller gets a document from ParseXml, picks nodes with the
 * element functions, and then reads attributes one at a time or passes a node to
 * SetAttributesFromXml. Nodes and attributes are handles into the document, so the document must
 * outlive them. A missing required item throws, while an optional one comes back as an empty node,
 * an empty optional or the caller's default.
 */
#include "foundation/XmlExtensions.h"

#include "foundation/Errors.h"
#include "foundation/Text.h"

#include <pugixml.hpp>
#include <sstream>

namespace zub::XmlExtensions {

namespace {

// The raw format adds no indentation or line breaks, so the element, children included, fits into
// an error message.
std::string outerXml(const pugi::xml_node& element) {
    std::ostringstream text;
    element.print(text, "", pugi::format_raw);
    return text.str();
}

// XML tells "Id" from "ID", so one element can carry both; the first in document order wins here.
pugi::xml_attribute attributeIgnoringCase(const pugi::xml_node& element, std::string_view name) {
    for (const pugi::xml_attribute& attribute : element.attributes())
        if (EqualsIgnoreCase(attribute.name(), name)) return attribute;
    return {};
}

// Sets one member from its attribute. A missing optional attribute leaves the member at the value
// it had.
void setFromAttribute(Bindable& target, const Member& member, const pugi::xml_node& element) {
    const std::string name(member.Name);
    const pugi::xml_attribute attribute = attributeIgnoringCase(element, member.AttributeName());
    if (!attribute) {
        if (member.IsRequired) throw Error("Unable to find attribute " + name + ":" + outerXml(element));
        return;
    }
    // Whatever the parser or setter throws is passed on inside an Error that names the member, so
    // the caller sees which one failed as well as why.
    try {
        SetMember(target, member, std::string_view(attribute.value()));
    } catch (...) {
        const char* kind = member.Set ? "property" : "field";
        throw Error("Error setting " + std::string(kind) + " value for " + name, std::current_exception());
    }
}

// Returning false makes pugixml's traverse stop and report failure. Children of the document have
// depth 0, so nodes at depths 0 to 99 pass and one at depth 100 ends the walk; texts count like
// elements.
struct DepthLimit : pugi::xml_tree_walker {
    bool for_each(pugi::xml_node&) override { return depth() < 100; }
};

// The name behind its namespace prefix.
std::string_view localName(const pugi::xml_node& element) {
    // Without a colon find returns npos, and npos + 1 wraps to 0, which keeps the whole name. For
    // "x:item" the colon is at 1, so the name starts at 2: "item".
    const std::string_view name = element.name();
    return name.substr(name.find(':') + 1);
}

} // namespace

pugi::xml_document ParseXml(std::string_view text, std::string_view name) {
    pugi::xml_document document;
    // load_buffer works on its own copy, so the caller's text need not outlive the call. A text
    // without a root element fails here too.
    const pugi::xml_parse_result result = document.load_buffer(text.data(), text.size());
    if (!result) throw FormatError(std::string(name) + " is not well-formed: " + result.description());
    // The depth is checked before the document is handed out, because InnerText calls itself once
    // per level.
    DepthLimit limit;
    if (!document.traverse(limit)) throw FormatError(std::string(name) + " is nested too deeply");
    return document;
}

// Climbs from the table of the object's own class through its bases, so inherited members are set
// last. Members set before a failure keep their new values.
void SetAttributesFromXml(Bindable& target, const pugi::xml_node& element) {
    for (const MemberTable* table = &target.GetMembers(); table; table = table->Base)
        for (const Member& member : table->Members) setFromAttribute(target, member, element);
}

std::vector<pugi::xml_node> GetElements(const pugi::xml_node& element) {
    std::vector<pugi::xml_node> elements;
    for (const pugi::xml_node& child : element.children())
        if (child.type() == pugi::node_element) elements.push_back(child);
    return elements;
}

std::vector<pugi::xml_node> GetElements(const pugi::xml_node& element, std::string_view name) {
    std::vector<pugi::xml_node> elements = GetElements(element);
    // Compares the full name, so "x:item" does not match "item"; GetChildElement would accept it.
    std::erase_if(elements, [&](const pugi::xml_node& child) { return child.name() != name; });
    return elements;
}

// An element's own value is empty, so its text comes from its descendants in document order:
// <a>x<b>y</b>w</a> gives "xyw".
std::string InnerText(const pugi::xml_node& element) {
    std::string text = element.value();
    for (const pugi::xml_node& child : element.children())
        if (child.type() != pugi::node_comment) text += InnerText(child);
    return text;
}

pugi::xml_node GetChildElement(const pugi::xml_node& element, std::string_view name) {
    return element.find_child([&](const pugi::xml_node& child) {
        // Processing instructions have names as well, so the type is tested along with the name.
        return child.type() == pugi::node_element && localName(child) == name;
    });
}

bool HasElement(const pugi::xml_node& element, std::string_view name) {
    return !GetChildElement(element, name).empty();
}

pugi::xml_node GetRequiredElement(const pugi::xml_node& element, std::string_view name) {
    if (pugi::xml_node child = GetChildElement(element, name)) return child;
    throw ArgumentError(std::string(name) + " element not found");
}

pugi::xml_node OnlyChildElement(const pugi::xml_node& element) {
    const std::vector<pugi::xml_node> elements = GetElements(element);
    if (elements.empty()) throw ArgumentError("OnlyChildElement(): no element found");
    if (elements.size() > 1) throw ArgumentError("OnlyChildElement(): too many elements found");
    return elements.front();
}

pugi::xml_node LastChildElement(const pugi::xml_node& element) {
    const std::vector<pugi::xml_node> elements = GetElements(element);
    if (elements.empty()) throw ArgumentError("OnlyChildElement(): no element found");
    return elements.back();
}

std::vector<pugi::xml_attribute> GetAttributes(const pugi::xml_node& element) {
    return {element.attributes_begin(), element.attributes_end()};
}

// An attribute that is present but empty gives an empty string, not nullopt.
std::optional<std::string> GetAttributeIgnoreCase(const pugi::xml_node& element, std::string_view name) {
    const pugi::xml_attribute attribute = attributeIgnoringCase(element, name);
    return attribute ? std::optional<std::string>(attribute.value()) : std::nullopt;
}

namespace {

// Looks for the exact name. Callers rely on the difference between absent (nullopt) and present
// but empty ("").
std::optional<std::string> find(const pugi::xml_node& element, std::string_view name) {
    for (const pugi::xml_attribute& attribute : element.attributes())
        if (attribute.name() == name) return attribute.value();
    return std::nullopt;
}

} // namespace

std::string GetRequiredAttribute(const pugi::xml_node& element, std::string_view name) {
    if (auto value = find(element, name)) return *value;
    throw ArgumentError(std::string(name) + " attribute not found");
}

std::string GetStringAttribute(const pugi::xml_node& element, std::string_view name) {
    return GetRequiredAttribute(element, name);
}
std::string GetStringAttribute(const pugi::xml_node& element, std::string_view name, std::string_view def) {
    return find(element, name).value_or(std::string(def));
}

int GetIntAttribute(const pugi::xml_node& element, std::string_view name) {
    return ParseInt(GetRequiredAttribute(element, name));
}
int GetIntAttribute(const pugi::xml_node& element, std::string_view name, int def) {
    const auto value = find(element, name);
    // The default stands in only for an absent attribute; an empty one still goes to ParseInt.
    return value ? ParseInt(*value) : def;
}

bool GetBoolAttribute(const pugi::xml_node& element, std::string_view name) {
    return ParseBool(GetRequiredAttribute(element, name));
}
bool GetBoolAttribute(const pugi::xml_node& element, std::string_view name, bool def) {
    const auto value = find(element, name);
    return value ? ParseBool(*value) : def;
}

} // namespace zub::XmlExtensions
