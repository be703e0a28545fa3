#pragma once

#include "platform/core/scene/Component.h"
#include "platform/core/scene/Tween.h"
#include "platform/ui/ControlLock.h"
#include "shell/popups/HintPopup.h"
#include "shell/widgets/IScreenPage.h"

#include <array>
#include <functional>
#include <optional>
#include <string>

namespace platform {
class Button;
class Image;
class TextMesh;
} // namespace platform

namespace quelt {

class CutsceneController;
namespace CampaignMissionDescription {
class DescriptionPanelStateMachine;
}

// A mission in the row of missions.
struct CampaignMissionData {
    std::string Number, Name;
    std::string SmallDescription, LargeDescription;
    std::function<void()> OnBeginClick;
    // The template of the scene behind it; empty for none.
    std::string CutScenePrefab;
    bool IsLocked = false;
};

// A mission that has been won.
struct CampaignNextMissionData {
    std::string CutScenePrefab;
    std::string Header, Description;
    std::function<void()> OnClickNext;
};

struct CampaignMissionsSliderData {
    // The one in the middle is seen.
    std::array<std::optional<CampaignMissionData>, 3> Infos;
    std::function<void()> OnPrevClick, OnNextClick;
};

// One mission, as large as the screen: its scene, its title and its story.
class CampaignMission : public platform::Component, public IScreenPage<CampaignNextMissionData> {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Object> cutCseneRoot;
    // The number and the coin on which it stands.
    platform::Handle<platform::TextMesh> missionNumberText;
    platform::Handle<platform::Object> numberCoin;
    platform::Handle<platform::TextMesh> missionNameText;
    platform::Handle<CampaignMissionDescription::DescriptionPanelStateMachine> descriptionPanel;

    void SetupMission(const CampaignMissionData& mission);
    void Setup(const CampaignNextMissionData& mission) override;
    void Clear() override { ResetCutsceneAnim(); }
    void StartCutsceneAnim();
    // Its pictures are read in the background. Calls at once when it is there already, or when there is none.
    void WhenSceneIsThere(std::function<void()> then);
    void ResetCutsceneAnim();

private:
    void SetupAsset(const std::string& cutScenePrefab);
    void MakeScene();
    void TellScene();
    void ShowNumber(const std::string& number);

    platform::Handle<platform::Object> currentPrefab;
    platform::Handle<CutsceneController> cutsceneController;
    // The scene that is there stays when the same one is asked for: nothing blinks.
    std::string prefabName_;
    bool isPlaying_ = false;
    std::function<void()> whenThere_;
};

enum class Positions : int { Left, Center, Right };

// The row of missions, which slides by one screen.
class CampaignMissionsHolder : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    static constexpr float MISSION_X_OFFSET = 2;

    platform::Handle<CampaignMission> left, center, right;
    float animationDuration = 0.5f;

    CampaignMission& operator[](Positions position) const;
    std::array<platform::Handle<CampaignMission>, 3> All() const { return {left, center, right}; }
    // Brings the neighbour into the middle: to the left side the next one. Nothing while it still slides.
    void Move(bool toLeftSide, std::function<void()> onEnd = {});

protected:
    void OnStart() override { PlaceMissions(); }
    void OnFrame() override;
    bool NeedsBox() const override { return true; }

private:
    void PlaceMissions();

    // One step. It follows the window.
    float missionWidth = 0;
    platform::Tween currentTween;
};

// Leads to a neighbour, or shows a padlock and says why not.
class CampaignLockableButton : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Button> Button;
    platform::Handle<platform::Image> lockedGraphic, unlockedGraphic;
    platform::Handle<HintPopup> hintPopup;
    std::string hint;

    void Setup(std::function<void()> onClick);
    void SetupLock();

private:
    void ShowGraphic(bool isLocked);
};

class CampaignMissionsSliderPage : public platform::Component,
                                   public IScreenPage<CampaignMissionsSliderData> {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<CampaignMissionsHolder> missions;
    platform::Handle<CampaignLockableButton> prevBtn, nextBtn;

    void Setup(const CampaignMissionsSliderData& data) override;
    void Clear() override;

private:
    void SetupButton(CampaignLockableButton& button, const std::function<void()>& action, bool isLeft,
                     bool isLocked);
    void SwitchAllControlsInteractability(bool isInteractable);

    platform::ControlLock slideLock_;
};

} // namespace quelt
