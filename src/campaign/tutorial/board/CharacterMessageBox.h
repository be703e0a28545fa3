#pragma once

#include "platform/core/scene/Component.h"
#include "platform/core/scene/Object.h"

#include <functional>
#include <string>

namespace platform {
class Button;
class TextMesh;
} // namespace platform

namespace quelt {

// What the teacher says, letter by letter. A click shows the rest; the next one is an answer, if the speech
// waits for one. Until it is written out it has all clicks of the screen to itself, and then only if it
// waits.
class CharacterMessageBox : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::TextMesh> label;
    // The teacher with her speech, and the sheet that grows with the text.
    platform::Handle<platform::Object> boxTransform, sheet;
    // Covers the screen.
    platform::Handle<platform::Button> button;
    // Tells that a click goes on.
    platform::Handle<platform::Object> more;
    // In seconds, for each letter.
    float symbolAnimationTime = 0.014f;

    void Say(const std::string& text, std::function<void()> onClick);
    void RemoveClickAction();
    void Hide();

    bool IsSpeaking() const { return !typing_.IsDone(); }

protected:
    void OnWake() override;
    void OnFrame() override;

private:
    void FitBox(const std::string& text);
    void Click();
    void Finish();
    zub::Routine Type(std::string text);

    std::string text_;
    std::function<void()> onClick_;
    zub::RoutineHandle typing_;
};

} // namespace quelt
