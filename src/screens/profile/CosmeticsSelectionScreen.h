#pragma once

#include "platform/core/scene/Component.h"
#include "screens/profile/ICosmeticsSelectionScreenView.h"

namespace platform {
class Label;
}

namespace quelt {

// Shows all avatars or all playmats.
class CosmeticsSelectionScreen : public platform::Component, public ICosmeticsSelectionScreenView {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // The column of rows, and one of them.
    platform::Handle<platform::Object> _grid, rowPrefab;
    // Each has a CosmeticItemView.
    platform::Handle<platform::Object> avatarPrefab, playmatPrefab;
    platform::Handle<platform::Label> _header;

    void Init(std::string screenName, Choice setCosmetic, const std::vector<CosmeticItem>& items) override;
};

} // namespace quelt
