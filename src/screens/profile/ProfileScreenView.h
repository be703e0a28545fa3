#pragma once

#include "platform/core/scene/Component.h"
#include "screens/profile/IProfileScreenView.h"

namespace platform {
class Button;
class Label;
class RawImage;
} // namespace platform

namespace quelt {

class InfoPopupV2;
class InfoPopupV2TMP;
class ProfileLevel;

class ProfileScreenView : public platform::Component, public IProfileScreenView {
public:
    template <class T>
    using Handle = platform::Handle<T>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    Handle<platform::Object> contentRoot, profileSpinner;
    Handle<platform::Label> screenName, countGemsText, countGoldText, goldenTicketsText;
    // What is seen of the golden tickets, if there are any.
    Handle<platform::Object> goldenTickets;
    Handle<platform::RawImage> avatarImage, battleboardImage;
    Handle<platform::Button> avatarButton, battleboardButton, storeButton, logoutButton;
    Handle<ProfileLevel> constructedLevel, DDLevel, R30Level;
    Handle<InfoPopupV2> infoPopup;
    Handle<InfoPopupV2TMP> logoutPopup;
    Handle<Nav2Screen> screen;

    void SetupProfileInfo(const ProfileInfoVM& info) override;
    void ShowProfilePopup(PopupMessage message) override;
    void ShowScreenPopup(PopupMessage message) override;

protected:
    void OnWake() override;
};

} // namespace quelt
