#include "screens/settings/GeneralPage.h"

#include "client/IOverlayManager.h"
#include "client/QueltPlayerPrefs.h"
#include "foundation/Logging.h"
#include "foundation/Text.h"
#include "platform/core/Build.h"
#include "platform/core/Quality.h"
#include "platform/core/scene/FrameLoop.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/drawing/Window.h"
#include "platform/ui/Dropdown.h"
#include "platform/ui/Slider.h"
#include "platform/ui/Toggle.h"
#include "platform/ui/UserInterface.h"
#include "screens/settings/DisplayOptions.h"
#include "shell/audio/MusicMan.h"
#include "shell/popups/InfoPopupV2TMP.h"

#include <fmt/format.h>

#include <algorithm>

using platform::Operation;
using platform::Quality;
using platform::Required;
using platform::ThisBuild;
using platform::Vector2;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Required(Field<&GeneralPage::infoPopup>("infoPopup")),
    Required(Field<&GeneralPage::useFoilCardsToggle>("useFoilCardsToggle")),
    Required(Field<&GeneralPage::BugReporterToggle>("BugReporterToggle")),
    Required(Field<&GeneralPage::HdArtToggle>("HdArtToggle")),
    Required(Field<&GeneralPage::fullScreenToggle>("fullScreenToggle")),
    Required(Field<&GeneralPage::musicVolumeSlider>("musicVolumeSlider")),
    Required(Field<&GeneralPage::sfxVolumeSlider>("sfxVolumeSlider")),
    Required(Field<&GeneralPage::TargetFPS>("TargetFPS")),
    Required(Field<&GeneralPage::graphicsSettingsDropdown>("graphicsSettingsDropdown")),
    Required(Field<&GeneralPage::resolutionDropdown>("resolutionDropdown")),
    Field<&GeneralPage::defaultResolution>("defaultResolution"),
    Operation<&GeneralPage::OnMusicSliderUpdate>("OnMusicSliderUpdate"),
    Operation<&GeneralPage::OnSfxSliderUpdate>("OnSfxSliderUpdate"),
    Operation<&GeneralPage::OnBugReporterUpdate>("OnBugReporterUpdate"),
    Operation<&GeneralPage::OnUseFoilCardsUpdate>("OnUseFoilCardsUpdate"),
    Operation<&GeneralPage::OnHDArtUpdate>("OnHDArtUpdate"),
    Operation<&GeneralPage::OnFullScreenUpdate>("OnFullScreenUpdate"),
};

platform::Window& window() {
    return platform::UserInterface::Current().Window();
}

std::string resolutionText(Vector2 size) {
    return fmt::format("{:.0f}x{:.0f}", size.x, size.y);
}

} // namespace

const zub::MemberTable GeneralPage::Members{"GeneralPage", &Component::Members, members};

void GeneralPage::OnWake() {
    UpdateUi();
    graphicsSettingsDropdown->OnValueChanged.Add(this, [this](int index) { OnQualityLevelSelected(index); });
    if (!ThisBuild.HasScreenOptions) return;
    const auto choose = [this](int index) { OnResolutionSelected(index); };
    resolutionDropdown->OnValueChanged.Add(this, choose);
    // It shows the first size when the window has none of them.
    resolutionDropdown->OnChosenAgain.Add(this, choose);
}

void GeneralPage::OnFrame() {
    if (!ThisBuild.HasScreenOptions) return;
    // F11 and the desktop change the window, too.
    const bool isShown =
        window().ChosenSize() == shownSize_ && window().IsFullScreen() == fullScreenToggle->IsOn();
    if (!isShown) UpdateUi();
}

void GeneralPage::UpdateUi() {
    UpdateToggles();
    UpdateSliders();
    UpdateDropdowns();
}

void GeneralPage::UpdateToggles() {
    useFoilCardsToggle->SetOnQuietly(QueltPlayerPrefs::UseFoilCards.Value());
    const auto overlay = platform::Find<IOverlayManager>();
    BugReporterToggle->SetOnQuietly(overlay && overlay->IsReportBugButtonEnabled());
    HdArtToggle->SetOnQuietly(QueltPlayerPrefs::UseHdArt.Value());
    if (ThisBuild.HasScreenOptions) fullScreenToggle->SetOnQuietly(window().IsFullScreen());
}

void GeneralPage::UpdateSliders() {
    musicVolumeSlider->SetValueQuietly(Music().MusicVolume());
    sfxVolumeSlider->SetValueQuietly(Music().SfxVolume());
}

void GeneralPage::UpdateDropdowns() {
    TargetFPS->Owner().SetActive(false);
    fullScreenToggle->Owner().SetActive(ThisBuild.HasScreenOptions);
    resolutionDropdown->Owner().SetActive(ThisBuild.HasScreenOptions);
    if (ThisBuild.HasScreenOptions) {
        shownSize_ = window().ChosenSize();
        std::vector<std::string> sizes;
        for (const Vector2 size : window().DisplaySizes()) {
            std::string text = resolutionText(size);
            const bool isKnown = std::find(sizes.begin(), sizes.end(), text) != sizes.end();
            if (size.x > 0 && !isKnown) sizes.push_back(std::move(text));
        }
        if (sizes.empty()) sizes.push_back(resolutionText(shownSize_));
        const auto now = std::find(sizes.begin(), sizes.end(), resolutionText(shownSize_));
        const int index = now == sizes.end() ? 0 : static_cast<int>(now - sizes.begin());
        resolutionDropdown->SetOptions(std::move(sizes));
        resolutionDropdown->SetValueQuietly(index);
    }
    graphicsSettingsDropdown->SetOptions(Quality::Names());
    graphicsSettingsDropdown->SetValueQuietly(Quality::Level());
}

void GeneralPage::OnMusicSliderUpdate(float value) {
    Music().SetMusicVolume(value);
}

void GeneralPage::OnSfxSliderUpdate(float value) {
    Music().SetSfxVolume(value);
    Music().SetUIVolume(value);
    Music().SetNarratorVolume(value);
}

void GeneralPage::OnBugReporterUpdate() {
    if (const auto overlay = platform::Find<IOverlayManager>())
        overlay->SetReportBugButtonEnabled(BugReporterToggle->IsOn());
}

void GeneralPage::OnUseFoilCardsUpdate() {
    QueltPlayerPrefs::UseFoilCards.SetValue(useFoilCardsToggle->IsOn());
}

void GeneralPage::OnHDArtUpdate() {
    QueltPlayerPrefs::UseHdArt.SetValue(HdArtToggle->IsOn());
}

void GeneralPage::OnFullScreenUpdate(bool isOn) {
    if (!ThisBuild.HasScreenOptions) return;
    DisplayOptions::ChooseFullScreen(window(), isOn, defaultResolution);
}

void GeneralPage::OnQualityLevelSelected(int index) {
    zub::ZubLogger::LogError("[OnQualityLevelSelected]");
    infoPopup->Show({.text = "The app will now quit to apply the changes",
                     .button1Text = "OK",
                     .button1Click =
                         [index] {
                             DisplayOptions::StoreQuality(index);
                             platform::FrameLoop::Current().Quit();
                         },
                     .button2Text = "CANCEL",
                     .button2Click = [this] { graphicsSettingsDropdown->SetValueQuietly(Quality::Level()); },
                     .harmless = PopupAnswer::Second},
                    false);
}

void GeneralPage::OnResolutionSelected(int index) {
    const Vector2 size = GetResolutionValue(resolutionDropdown->Options()[static_cast<std::size_t>(index)]);
    DisplayOptions::ChooseResolution(window(), static_cast<int>(size.x), static_cast<int>(size.y));
}

Vector2 GeneralPage::GetResolutionValue(const std::string& text) {
    const std::size_t cross = text.find('x');
    return {static_cast<float>(zub::ParseInt(text.substr(0, cross))),
            static_cast<float>(zub::ParseInt(text.substr(cross + 1)))};
}

MusicMan& GeneralPage::Music() {
    if (!musicMan_) musicMan_ = platform::Find<MusicMan>();
    return *musicMan_;
}

} // namespace quelt
