#pragma once

#include "engine/Enums.h"
#include "platform/core/scene/Component.h"
#include "platform/ui/Sprite.h"

#include <optional>
#include <string>

namespace platform {
class Button;
class Graphic;
class Image;
class TextMesh;
} // namespace platform

namespace QueltServerCore {
struct PropertyData;
}

namespace quelt {

class CardPropertyInfoPopup;

// One line in the list of what a card has: a click explains it.
class CardPropertyElementManager : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::TextMesh> text;
    // Where there is room for the explanation itself; may be missing.
    platform::Handle<platform::TextMesh> explanation;
    platform::Handle<platform::Graphic> borderImage;
    // For what does not stay.
    platform::Color tempElementColor = platform::White;
    platform::Handle<platform::Button> button;
    platform::Handle<platform::Image> _additionalIcon; // may be missing

    // The icon may be null.
    void Init(platform::Handle<CardPropertyInfoPopup> popup, const std::string& name,
              const std::string& description, QueltServerCore::BuffTiming timing, platform::SpritePtr icon);
    void OnClick();

    // What explains something that a card has; nothing for what players are not to see.
    static std::optional<std::string> Explain(const QueltServerCore::PropertyData& property);

private:
    platform::Handle<CardPropertyInfoPopup> _cardPropertyPopup;
    std::string _name, _description;
};

} // namespace quelt
