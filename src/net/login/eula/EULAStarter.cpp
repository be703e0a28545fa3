#include "net/login/eula/EULAStarter.h"

#include "net/login/eula/EULAView.h"
#include "platform/core/TextResources.h"
#include "shell/nav/Nav2Screen.h"

namespace quelt {

namespace {

const zub::Member members[] = {platform::Required(zub::Field<&EULAStarter::view>("view"))};

} // namespace

const zub::MemberTable EULAStarter::Members{"EULAStarter", &Component::Members, members};

void EULANet::FetchEULAData(std::function<void(const std::string&)> onSuccess,
                            std::function<void(const HttpStatusException&)>) {
    onSuccess(platform::TextResources::Shared().Load("Licence"));
}

void EULAStarter::Open(std::function<void()> onApply) {
    Nav2Manager::Instance()->PushScreen("EULAScreen", [onApply](Nav2Screen& screen) {
        screen.Owner().InChildren<EULAStarter>()->StartScreen(onApply);
    });
}

void EULAStarter::StartScreen(std::function<void()> onApply) {
    std::make_shared<EULAController>()->Startup(view, net_, std::move(onApply));
}

} // namespace quelt
