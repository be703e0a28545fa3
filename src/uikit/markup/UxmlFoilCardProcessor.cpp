#include "uikit/markup/UxmlFoilCardProcessor.h"

#include "platform/core/scene/Object.h"
#include "platform/ui/RawImage.h"

#include <pugixml.hpp>

namespace quelt {

const zub::MemberTable UxmlFoilCardProcessor::Members{"UxmlFoilCardProcessor", &UxmlCustomProcessor::Members};

void UxmlFoilCardProcessor::ProcessElement(UxmlContext&, platform::Object& object,
                                           const pugi::xml_node& element) {
    const std::string_view name = element.name();
    const std::string_view localName = name.substr(name.find(':') + 1);
    if (localName == FoilCardElementName && object.Get<platform::RawImage>()) StartRoutine(Shape(object));
}

zub::Routine UxmlFoilCardProcessor::Shape(platform::Handle<platform::Object> card) {
    // By then the card has its place.
    co_await zub::NextFrame();
    if (!card) co_return;
    card->Place().Translate({0, 0, -0.01f});
    card->Place().SetLocalScale({0.7f, 1, 1});
}

} // namespace quelt
