#pragma once

#include "platform/core/scene/Component.h"
#include "platform/drawing/Texture.h"

#include <string>

namespace platform {
class RawImage;
class TextMesh;
} // namespace platform

namespace quelt {

class TextMeshValueManagerUI;

// The portrait of a player with the health.
class AvatarView : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::RawImage> avatar;
    platform::Handle<TextMeshValueManagerUI> healthText;

    void SetAvatar(platform::TexturePtr picture);
    void SetHealth(int health);
};

// One player of a board that knows no rules.
class PlayerView : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::TextMesh> nameText;
    platform::Handle<TextMeshValueManagerUI> goldText;
    platform::Handle<AvatarView> avatarView;

    void SetName(std::string name);
    // Nothing is shown for none.
    void SetGold(int gold);
};

} // namespace quelt
