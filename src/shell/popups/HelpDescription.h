#pragma once

#include "platform/core/scene/Component.h"

#include <string>

namespace platform {
class Camera;
class CanvasGroup;
class TextMesh;
} // namespace platform

namespace quelt {

// A bubble that opens beside a thing and tells what it is, until the next press of the pointer.
class HelpDescription : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::TextMesh> text;
    // The bubble.
    platform::Handle<platform::Object> descriptionRt;
    platform::Handle<platform::CanvasGroup> descriptionCg;
    // For canvases in the 3D world: what shows them.
    platform::Handle<platform::Camera> uiCamera;

    void Show(std::string descriptionText, platform::Object& target);

protected:
    void OnFrame() override;
};

} // namespace quelt
