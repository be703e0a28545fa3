#include "net/www/DoNetwork.h"

#include "net/www/DoNetworkScreen2.h"
#include "net/www/ZubNetworkRequest.h"
#include "platform/core/scene/SceneManager.h"
#include "shell/nav/Nav2Manager.h"

namespace quelt {

void DoNetwork::PushSubmitOnce(ZubNetworkRequest request, std::string title,
                               std::function<void(const std::string&)> onSuccess) {
    Nav2Manager::Instance()->PushScreen(Screen, [=](Nav2Screen&) {
        platform::Find<DoNetworkScreen2>()->SubmitOnce(request, title, onSuccess);
    });
}

} // namespace quelt
