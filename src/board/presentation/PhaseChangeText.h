#pragma once

#include "engine/PhaseInfo.h"
#include "platform/core/scene/Component.h"

#include <string>

namespace platform {
class TextMesh;
}

namespace quelt {

class Battleboard;
class UITextAnimation;

// A line that tells whose turn and which phase it is, and a copy of it that flies by at each change.
class PhaseChangeText : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<Battleboard> battleboard;
    // Copied for every flight; has a rich text.
    platform::Handle<UITextAnimation> textAnimation;
    platform::Handle<platform::TextMesh> staticInfoText;

    void OnPhaseChange(const QueltServerCore::PhaseInfo& phase);
    static std::string GetPhaseDescription(const std::string& key);

private:
    void Fly(const std::string& words);

    // What the line will tell once the queue has come so far.
    std::string _staticInfoValue;
    // The phase and the player of the last change.
    std::string _lastPhase;
};

} // namespace quelt
