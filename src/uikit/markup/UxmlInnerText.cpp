#include "uikit/markup/UxmlInnerText.h"

#include "platform/ui/InputField.h"
#include "platform/ui/TextGraphic.h"
#include "uikit/markup/Uxml.h"

#include <pugixml.hpp>

namespace quelt {

const zub::MemberTable UxmlInnerText::Members{"UxmlInnerText", &UxmlCustomProcessor::Members};

void UxmlInnerText::ProcessElement(UxmlContext&, platform::Object& object, const pugi::xml_node& element) {
    // Controls have texts of their own.
    if (object.Get<platform::Selectable>()) return;
    if (const auto label = object.InChildren<platform::TextGraphic>(platform::Search::All))
        Uxml::Optional(element, "text", [&label](const std::string& text) { label->SetText(text); });
}

} // namespace quelt
