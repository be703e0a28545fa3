#include "campaign/missions/CampaignEnds.h"

#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/ui/TextMesh.h"
#include "shell/nav/Nav2Screen.h"

namespace quelt {

namespace {

const zub::Member members[] = {platform::Required(zub::Field<&WinScreenStart::storyText>("storyText"))};

} // namespace

const zub::MemberTable WinScreenStart::Members{"WinScreenStart", &Component::Members, members};

void WinScreenStart::Open(Nav2Screen& screen, std::function<void()> onOpen, std::string story) {
    screen.NavManager->PushScreen("CampaignWinScreen",
                                  [onOpen = std::move(onOpen), story = std::move(story)](Nav2Screen&) {
                                      platform::Find<WinScreenStart>()->storyText->SetText(story);
                                      if (onOpen) onOpen();
                                  });
}

void LossScreenStart::Open(Nav2Screen& screen) {
    screen.NavManager->PushScreen("CampaignLossScreen");
}

} // namespace quelt
