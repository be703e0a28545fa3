#pragma once

#include "platform/ui/Sprite.h"
#include "uikit/markup/UxmlCustomProcessor.h"

#include <functional>
#include <string>
#include <variant>
#include <vector>

namespace quelt {

// What an element of a page is copied from.
struct UxmlPrefab : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    UxmlPrefab() = default;
    UxmlPrefab(std::string name, platform::Handle<platform::Object> prefab)
        : Name(std::move(name)), Prefab(prefab) {}

    std::string Name;
    platform::Handle<platform::Object> Prefab;
};

// The words of markup pages. Each child of its object is the template for the elements of that name; the
// processors stand on the object itself.
class UxmlContext : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    using Asset = std::variant<std::monostate, platform::SpritePtr, platform::TexturePtr>;

    // Shown where a picture is missing.
    platform::SpritePtr DefaultSprite;
    std::vector<UxmlPrefab> Prefabs;
    // What pages call by name alone.
    std::vector<platform::SpritePtr> Sprites;
    // Gets the "onclick" of the button that was clicked.
    std::function<void(const std::string&)> ClickHandler;
    std::vector<platform::Handle<UxmlCustomProcessor>> Decorators;
    // Serves "res://icons/cog"; by default from the game's own bundles.
    std::function<Asset(const std::string& path)> ResourceLoader;

    UxmlContext();

    // Calls one of their operations on all processors, in order.
    template <class... Parameters, class... Arguments>
    void Process(void (UxmlCustomProcessor::*operation)(UxmlContext&, Parameters...),
                 Arguments&... arguments) {
        // A processor may change the list.
        const std::vector<platform::Handle<UxmlCustomProcessor>> all = Decorators;
        for (const auto& processor : all)
            if (processor) (*processor.*operation)(*this, arguments...);
    }

protected:
    void OnWake() override;

private:
    std::vector<std::string> SpriteNames() const;
    void SetSpriteNames(std::vector<std::string> names);
    static const zub::Member members_[];
};

} // namespace quelt
