#include "screens/profile/CosmeticsSelectionScreenStart.h"

#include "cards/XmlLoaders.h"
#include "net/www/DoNetworkScreen.h"
#include "screens/profile/CosmeticsSelectionScreen.h"
#include "screens/profile/CosmeticsSelectionScreenController.h"
#include "shell/nav/Nav2Screen.h"

namespace quelt {

using This = CosmeticsSelectionScreenStart;

namespace {

const zub::Member members[] = {
    platform::Required(zub::Field<&This::_view>("_view")),
    platform::Required(zub::Field<&This::_screen>("_screen")),
};

} // namespace

const zub::MemberTable This::Members{"CosmeticsSelectionScreenStart", &Component::Members, members};

void This::Open(std::vector<std::string> cosmetics, CosmeticsType type) {
    Nav2Manager::Instance()->PushScreen("CosmeticsSelectionScreen",
                                        [cosmetics = std::move(cosmetics), type](Nav2Screen& screen) {
                                            screen.Owner().InChildren<This>()->StartScreen(cosmetics, type);
                                        });
}

void This::StartScreen(const std::vector<std::string>& cosmetics, CosmeticsType type) {
    QueltServerCore::OrvelXmlLoader loader;
    const auto choose = [this, type](const std::string& id) {
        (type == CosmeticsType::Playmats ? DoNetworkScreen::SetPlaymat : DoNetworkScreen::SetAvatar)(*_screen,
                                                                                                     id);
    };
    CosmeticsSelectionScreenController().SetUp(*_view, loader, choose, cosmetics, type);
}

} // namespace quelt
