#pragma once

#include "platform/core/scene/Component.h"
#include "uikit/anim/ZubAnimHelper.h"

#include <functional>
#include <memory>
#include <string>

namespace platform {
class CanvasGroup;
class TextMesh;
} // namespace platform
namespace zub {
class ZubLog;
}

namespace quelt {

// The line that tells what the opponent does. Messages come one after the other, each as long as it takes to
// read it.
class StatusText : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    StatusText();

    // Copied for every message, with the CanvasGroup around it.
    platform::Handle<platform::TextMesh> text;
    platform::Handle<platform::Object> startPosition;
    platform::Handle<platform::Object> moveToPosition;
    // Seconds at least, and for each letter: until the label is there, and until it goes again.
    float minAnimationTime = 1;
    float animationSpeedModifier = 0.025f;
    float animationDelayModifier = 0.02f;
    // A queue of its own lets the board go on meanwhile.
    ZubAnimHelper animHelper;
    std::shared_ptr<zub::ZubLog> Logger;

    // Icon tokens like "{gold}" become signs; everything else is shown as it is. The action runs at once.
    void BracketText(const std::string& txt, const std::function<void()>& act);
    // An empty text takes the label away.
    void SetText(const platform::Handle<platform::CanvasGroup>& label, const std::string& s);
    platform::Handle<platform::CanvasGroup> CreateNextText();
};

} // namespace quelt
