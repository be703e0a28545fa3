#pragma once

#include "platform/core/scene/Component.h"
#include "platform/core/scene/Tween.h"

#include <functional>
#include <string>

namespace platform {
class Button;
class TextMesh;
} // namespace platform

namespace quelt {

// A page beside the campaign's map that tells of one mission. Its handle pushes it aside and brings it back.
class MissionTab : public platform::Component {
public:
    using Action = std::function<void()>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Object> cutsceneRoot;
    platform::Handle<platform::TextMesh> encounter, description;
    platform::Handle<platform::Button> mainButton; // the handle
    platform::Handle<platform::Button> startBattleButton, backButton, nextMissionButton;

    // Keeps the present one when there is none of that name.
    void LoadCutScene(const std::string& name);
    // Comes in from one side of the screen. Empty texts leave those that are there.
    void Show(bool fromLeft, Action startBattle, const std::string& title, const std::string& story);
    // In the middle, after a victory.
    void ShowNextMission(Action onClick, const std::string& header, const std::string& text);
    void ChangePivot();

protected:
    bool NeedsBox() const override { return true; }

private:
    void HideAllButtons();
    void ShowTexts(const std::string& title, const std::string& story);
    // Stands at this share of the screen's width, and hides with that pivot.
    void StandAt(float x, platform::Vector2 visible, platform::Vector2 invisible);
    void SetPivot(platform::Vector2 pivot);
    void MoveXToPivot(Action then = {});

    bool isVisible = false;
    platform::Vector2 invisiblePivot, visiblePivot;
    platform::Handle<platform::Object> currentCutscene;
    platform::Tween currentTween;
};

} // namespace quelt
