#pragma once

#include "foundation/Members.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace pugi {
class xml_attribute;
class xml_document;
class xml_node;
} // namespace pugi

// Walking XML documents, and filling objects from their attributes. "Element" leaves out texts and comments;
// names count with their letter case unless said otherwise.
namespace zub::XmlExtensions {

// Reads any text, whoever has sent it. Throws a FormatError that begins with the name, also when elements lie
// so deep in each other that walking through them would exhaust the stack.
pugi::xml_document ParseXml(std::string_view text, std::string_view name);

// Gives the members of the object the values of the attributes that name them, in any letter case. Attributes
// that no member claims are ignored. The first failure ends it: an Error that names the member.
void SetAttributesFromXml(Bindable& target, const pugi::xml_node& element);

std::vector<pugi::xml_node> GetElements(const pugi::xml_node& element);
// Those of this name, prefix included.
std::vector<pugi::xml_node> GetElements(const pugi::xml_node& element, std::string_view name);
// The first child of this name, with any prefix; an empty node when there is none.
pugi::xml_node GetChildElement(const pugi::xml_node& element, std::string_view name);
bool HasElement(const pugi::xml_node& element, std::string_view name);
// These three throw an ArgumentError when there is no such child, the second also when there are several.
pugi::xml_node GetRequiredElement(const pugi::xml_node& element, std::string_view name);
pugi::xml_node OnlyChildElement(const pugi::xml_node& element);
pugi::xml_node LastChildElement(const pugi::xml_node& element);

// All its texts joined, also where comments or CDATA sections part them.
std::string InnerText(const pugi::xml_node& element);

std::vector<pugi::xml_attribute> GetAttributes(const pugi::xml_node& element);
std::optional<std::string> GetAttributeIgnoreCase(const pugi::xml_node& element, std::string_view name);

// Without a default a missing attribute is an ArgumentError. A value of the wrong form is a FormatError in
// any case.
std::string GetRequiredAttribute(const pugi::xml_node& element, std::string_view name);
std::string GetStringAttribute(const pugi::xml_node& element, std::string_view name);
std::string GetStringAttribute(const pugi::xml_node& element, std::string_view name, std::string_view def);
int GetIntAttribute(const pugi::xml_node& element, std::string_view name);
int GetIntAttribute(const pugi::xml_node& element, std::string_view name, int def);
bool GetBoolAttribute(const pugi::xml_node& element, std::string_view name);
bool GetBoolAttribute(const pugi::xml_node& element, std::string_view name, bool def);

} // namespace zub::XmlExtensions
