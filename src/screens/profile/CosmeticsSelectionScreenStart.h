#pragma once

#include "platform/core/scene/Component.h"
#include "screens/profile/CosmeticsStorage.h"

namespace quelt {

class CosmeticsSelectionScreen;
class Nav2Screen;

// Lets the player choose his avatar or playmat, and goes back once the server has it.
class CosmeticsSelectionScreenStart : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<CosmeticsSelectionScreen> _view;
    platform::Handle<Nav2Screen> _screen;

    // `cosmetics` are the ids that the account owns.
    static void Open(std::vector<std::string> cosmetics, CosmeticsType type);

private:
    void StartScreen(const std::vector<std::string>& cosmetics, CosmeticsType type);
};

} // namespace quelt
