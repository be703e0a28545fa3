#pragma once

#include "platform/core/scene/Tween.h"
#include "platform/ui/PointerEvents.h"
#include "platform/ui/Selectable.h"

namespace platform {
class CanvasGroup;
class Image;
} // namespace platform

namespace quelt {

// A button that does something only after it has been held for a while, so that nobody does it by accident. A
// popup shows how far it is.
class NextGameButtonManager : public platform::Component,
                              public platform::PressHandler,
                              public platform::HoverHandler {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Image> buttonImage;
    // Has the colours of the image.
    platform::Handle<platform::Selectable> button;
    float holdToClickTime = 1;
    platform::Handle<platform::CanvasGroup> popup;
    platform::Handle<platform::Image> progressImage;
    // The colour of the progress image from its beginning to its end.
    platform::Gradient fillGradient;
    // Once for each time that it was held long enough.
    platform::Event<> onFullHold;

    void OnPointerDown(platform::PointerRecord& record) override;
    void OnPointerUp(platform::PointerRecord& record) override;
    void OnPointerCancelled(platform::PointerRecord& record) override { OnPointerUp(record); }
    void OnPointerEnter(platform::PointerRecord& record) override;
    void OnPointerExit(platform::PointerRecord& record) override;

protected:
    void OnFrame() override;

private:
    // Seconds so far.
    float holdProgress_ = 0;
    bool hold_ = false;
    bool over_ = false;
    platform::Tween fadeTweener_;
};

} // namespace quelt
