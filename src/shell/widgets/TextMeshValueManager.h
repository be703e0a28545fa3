#pragma once

#include "platform/core/scene/Component.h"
#include "platform/ui/TextMesh.h"

#include <string>

namespace quelt {

// A number that can be shown and hidden on a card in the 3D world.
class TextMeshValueManager : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::TextMesh> textValue;
    // A second label with the same text; may be missing.
    platform::Handle<platform::TextMesh> textValue2;
    bool hideOnStart = false;
    std::string defValue;

    void SetTextDisplay(std::string text);
    void Show(std::string text);
    void Show();
    // The same for events: "#Life.Show(5)", or "#Life.Show" for the text that it has.
    void ShowFor(std::string text) { text.empty() ? Show() : Show(std::move(text)); }
    void Hide();
    // Keeps the number upright on a card that is turned like this.
    void UpdateRotation(platform::Quaternion card);

protected:
    void OnStart() override;
};

// The same in the user interface. What is shown before its start stays.
class TextMeshValueManagerUI : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::TextMesh> textValue;
    bool hideOnStart = false;
    std::string defValue;

    void Show(std::string text);
    void Show();
    // The same for events: "#Life.Show(5)", or "#Life.Show" for the text that it has.
    void ShowFor(std::string text) { text.empty() ? Show() : Show(std::move(text)); }
    void Hide();
    void UpdateRotation(platform::Quaternion card);

protected:
    void OnStart() override;

private:
    bool _inited = false;
};

} // namespace quelt
