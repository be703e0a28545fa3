#pragma once

#include "platform/core/scene/Color.h"
#include "platform/core/scene/Component.h"

#include <string>

namespace platform {
class Button;
class TextMesh;
} // namespace platform

namespace quelt {

class HintPopup;

// A label that may be too short for its text: then a click shows all of it in a hint.
class TruncatedTextWithHint : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // The object's own label when the scene names none.
    platform::Handle<platform::TextMesh> tmp;
    platform::Handle<platform::Button> button;
    platform::Handle<HintPopup> hint;

    void SetText(std::string text);
    void SetTextColor(platform::Color color);
    void ShowHint(std::string text);

protected:
    void OnWake() override;
    void OnStart() override;
    void OnFrame() override;

private:
    void OfferHint(bool isOffered);

    bool isOffered_ = false;
};

} // namespace quelt
