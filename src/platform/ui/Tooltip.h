#pragma once

#include "platform/core/scene/Component.h"
#include "platform/ui/PointerEvents.h"
#include "platform/ui/Sprite.h"

#include <string>

namespace platform {

// Explains its object in a small paper note while the pointer rests on it.
class Tooltip : public Component, public HoverHandler {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string Title;
    // Rich text.
    std::string Text;
    SpritePtr Icon;
    // Seconds until it appears.
    float Delay = 0.45f;

    void Show();
    void Hide();
    bool IsShown() const { return bool(note_); }

    void OnPointerEnter(PointerRecord& record) override;
    void OnPointerExit(PointerRecord& record) override;

protected:
    void OnDisabled() override;

private:
    void PlaceNote();

    Handle<Object> note_;
};

} // namespace platform
