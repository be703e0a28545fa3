#pragma once

#include "platform/core/scene/Component.h"
#include "platform/core/scene/Geometry.h"

#include <string>

namespace platform {
class Dropdown;
class Slider;
class Toggle;
} // namespace platform

namespace quelt {

class InfoPopupV2TMP;
class MusicMan;

// The settings of sound and picture. Every change holds at once, but a new quality needs a new start.
class GeneralPage : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<InfoPopupV2TMP> infoPopup;
    platform::Handle<platform::Toggle> useFoilCardsToggle;
    platform::Handle<platform::Toggle> BugReporterToggle;
    platform::Handle<platform::Toggle> HdArtToggle;
    platform::Handle<platform::Toggle> fullScreenToggle;
    platform::Handle<platform::Slider> musicVolumeSlider;
    platform::Handle<platform::Slider> sfxVolumeSlider;
    // Hidden: the screen sets the pace.
    platform::Handle<platform::Dropdown> TargetFPS;
    platform::Handle<platform::Dropdown> graphicsSettingsDropdown;
    platform::Handle<platform::Dropdown> resolutionDropdown;
    // Of the picture in full screen, until the player chooses one. With zeros it is the display's.
    platform::Vector2 defaultResolution{1280, 800};

    void UpdateUi();
    void OnMusicSliderUpdate(float value);
    void OnSfxSliderUpdate(float value);
    void OnBugReporterUpdate();
    void OnUseFoilCardsUpdate();
    void OnHDArtUpdate();
    void OnFullScreenUpdate(bool isOn);

    // The two numbers of "1920x1080".
    static platform::Vector2 GetResolutionValue(const std::string& text);

protected:
    void OnWake() override;
    void OnFrame() override;

private:
    void UpdateToggles();
    void UpdateSliders();
    void UpdateDropdowns();
    void OnQualityLevelSelected(int index);
    void OnResolutionSelected(int index);
    MusicMan& Music();

    platform::Handle<MusicMan> musicMan_;
    // The window's, as the page shows it.
    platform::Vector2 shownSize_;
};

} // namespace quelt
