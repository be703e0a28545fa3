#pragma once

#include "shell/popups/PopupAnswer.h"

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
    using Action = std::function<void()>;

    virtual ~IProfileScreenView() = default;
    virtual void SetupProfileInfo(const ProfileInfoVM& info) = 0;
    // Each button closes the message, then acts. The second is only there when it has a text.
    virtual void ShowProfilePopup(std::string description, std::string button1Text, Action button1Click,
                                  std::string button2Text = {}, Action button2Click = {},
                                  PopupAnswer harmless = PopupAnswer::None) = 0;
    // The same in a box that can also be closed.
    virtual void ShowScreenPopup(std::string text, std::string button1Text, Action button1Click = {},
                                 std::string button2Text = {}, Action button2Click = {}) = 0;
};

} // namespace quelt
