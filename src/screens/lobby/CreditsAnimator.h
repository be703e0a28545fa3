#pragma once

#include "platform/core/scene/Component.h"

#include <vector>

namespace platform {
class CanvasGroup;
class VerticalLayout;
} // namespace platform

namespace quelt {

// Lets the credits pass by from below; each section fades away at the top.
class CreditsAnimator : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // What moves, with its layout.
    platform::Handle<platform::Object> targetRt;
    platform::Handle<platform::VerticalLayout> vlg;
    std::vector<platform::Handle<platform::Object>> fadeOutSectionsRt;
    std::vector<platform::Handle<platform::CanvasGroup>> fadeOutSectionsCg;
    // Units in a sixtieth of a second.
    float speed = 1.5f;
    float yHidePadding = 0;

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    bool isAnimating = false;
    std::size_t activeSection = 0;
    std::size_t sectionsPassed = 0;
    float destY = 0;
    double lastTime = 0;
    // How far the content has come when a section has reached the top.
    std::vector<float> hidePositions;
};

} // namespace quelt
