#pragma once

#include "shell/popups/PopupMessage.h"

#include <functional>
#include <optional>
#include <string>
#include <utility>

namespace quelt {

class Nav2Screen;

// What the profile shows.
struct ProfileInfoVM {
    using Progress = std::optional<std::pair<int, int>>; // so many steps of so many

    bool IsLoading = false;
    bool ShouldHideView = false;
    std::string ScreenName;
    // Names of pictures; empty for none.
    std::string AvatarImage, BattleboardImage;
    std::function<void(const Nav2Screen&current)> OnAvatarClick, OnBattleboardClick;
    std::string CountGems, CountGold;
    int GoldTicketsCount = 0;
    std::function<void()> OnStoreClick, OnLogoutClick;
    Progress ConstructedProgress, DDProgress, R30Progress;
    std::string ConstructedLevelTxt, DDLevelTxt, R30LevelTxt;
};

class IProfileScreenView {
public:
    virtual ~IProfileScreenView() = default;
    virtual void SetupProfileInfo(const ProfileInfoVM& info) = 0;
    // Each button closes the message, then acts. The second is only there when it has a text.
    virtual void ShowProfilePopup(PopupMessage message) = 0;
    // The same in a box that can also be closed.
    virtual void ShowScreenPopup(PopupMessage message) = 0;
};

} // namespace quelt
