/*
 * Fills one line of a property list and, on a click, hands its texts to a popup. Init must come
 * before OnClick, since it stores the popup and both texts, converted by TextIconsMatcher. Explain
 * needs no line: it works out the description for a property from its data alone.
 */
#include "board/input/zoom/CardPropertyElementManager.h"

#include "board/input/zoom/CardPropertyInfoPopup.h"
#include "engine/CardData.h"
#include "engine/CardProperty.h"
#include "foundation/CommonUtils.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Button.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextMesh.h"

using platform::Required;
using zub::Field;

namespace quelt {

namespace {

using Line = CardPropertyElementManager;

const zub::Member members[] = {
    Required(Field<&Line::text>("text")),           Field<&Line::explanation>("explanation"),
    Field<&Line::borderImage>("borderImage"),       Field<&Line::tempElementColor>("tempElementColor"),
    Required(Field<&Line::button>("button")),       Field<&Line::_additionalIcon>("_additionalIcon"),
    platform::Operation<&Line::OnClick>("Explain"),
};

} // namespace

const zub::MemberTable Line::Members{"CardPropertyElementManager", &Component::Members, members};

void Line::Init(platform::Handle<CardPropertyInfoPopup> popup, const std::string& name,
                const std::string& description, QueltServerCore::BuffTiming timing,
                platform::SpritePtr icon) {
    _cardPropertyPopup = popup;
    _name = zub::CommonUtils::TextIconsMatcher(name);
    _description = zub::CommonUtils::TextIconsMatcher(description);
    text->SetText(_name);
    if (explanation) explanation->SetText(_description);
    // A permanent property leaves the border in the colour it already has.
    if (borderImage && timing != QueltServerCore::BuffTiming::Permanent)
        borderImage->SetColor(tempElementColor);
    // The object is named after the unconverted name, so "Armor" gives "ButtonArmor".
    button->Owner().SetName("Button" + name);
    if (!_additionalIcon) return;
    // Without an icon the whole image object is switched off, so no earlier sprite stays in view.
    _additionalIcon->Owner().SetActive(icon != nullptr);
    if (icon) _additionalIcon->SetSprite(std::move(icon));
}

void Line::OnClick() {
    _cardPropertyPopup->SetInfo(_name, _description.empty() ? "Please, add description for property " + _name
                                                            : _description);
    _cardPropertyPopup->ShowInstantly();
}

std::optional<std::string> Line::Explain(const QueltServerCore::PropertyData& property) {
    using namespace QueltServerCore;
    // A buff is explained by its source, before and without the lookup of a definition by name.
    if (property.Type == CardDataType::Buff)
        return "Buff from <b><#f3d85a><nobr>" + property.SourceName.Text() + "</nobr></color></b>";
    const PropertyDefinition& definition = CardProperties::Definition(CardProperties::Find(property.Name));
    // No value means hidden, which differs from an empty text: a visible property without a
    // description still gives a value, and OnClick puts a placeholder in for such a text.
    return definition.Visible ? std::optional(definition.Description) : std::nullopt;
}

} // namespace quelt
