/*
 * Writes the shortened value of a badge element into the label beneath the object and switches its
 * picture on; elements with another name are left alone.
 */
#include "uikit/markup/ValueBadgeDecorator.h"

#include "platform/ui/Image.h"
#include "platform/ui/TextMesh.h"
#include "uikit/markup/Uxml.h"

#include <pugixml.hpp>

namespace quelt {

namespace {

constexpr std::size_t LongestText = 5;

} // namespace

const zub::MemberTable ValueBadgeDecorator::Members{"ValueBadgeDecorator", &UxmlCustomProcessor::Members};

std::string ValueBadgeDecorator::Shorten(int value) {
    std::string suffix;
    // The suffix counts towards the limit, and the division drops the remainder: 12345 keeps its
    // five signs, while 1234567 becomes 1234k.
    while (std::to_string(value).size() + suffix.size() > LongestText) {
        suffix += 'k';
        value /= 1000;
    }
    return std::to_string(value) + suffix;
}

void ValueBadgeDecorator::ProcessElement(UxmlContext&, platform::Object& object,
                                         const pugi::xml_node& element) {
    using platform::Search;
    if (std::string_view(element.name()) != "badge") return;
    const std::string text = Shorten(Uxml::GetAttr(element, "value", 0));
    if (const auto label = object.InChildren<platform::TextMesh>(Search::All)) label->SetText(text);
    if (const auto image = object.InChildren<platform::Image>(Search::All)) image->SetEnabled(true);
}

} // namespace quelt
