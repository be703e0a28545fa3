#include "campaign/map/MissionTab.h"

#include "campaign/missions/CampaignScreen.h"
#include "foundation/Text.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "platform/ui/Button.h"
#include "platform/ui/TextMesh.h"
#include "shell/widgets/QueltStringsProcessor.h"
#include "uikit/input/FlexEvents.h"

namespace quelt {

using platform::Required;
using platform::Vector2;
using zub::Field;

namespace {

constexpr double slideSeconds = 0.35;

const zub::Member members[] = {
    Required(Field<&MissionTab::cutsceneRoot>("cutsceneRoot")),
    Required(Field<&MissionTab::encounter>("encounter")),
    Required(Field<&MissionTab::description>("description")),
    Required(Field<&MissionTab::mainButton>("mainButton")),
    Required(Field<&MissionTab::startBattleButton>("startBattleButton")),
    Required(Field<&MissionTab::backButton>("backButton")),
    Required(Field<&MissionTab::nextMissionButton>("nextMissionButton")),
};

void offer(platform::Button& button, std::function<void()> action) {
    button.Owner().SetActive(true);
    FlexEvents::SetAction(button.OnClick, std::move(action));
}

} // namespace

const zub::MemberTable MissionTab::Members{"MissionTab", &Component::Members, members};

void MissionTab::LoadCutScene(const std::string& name) {
    const std::string path = CampaignScreen::CutScene(name);
    if (path.empty()) return;
    if (currentCutscene) currentCutscene->Destroy();
    currentCutscene = platform::Copy(platform::Template::Need(path), cutsceneRoot);
    currentCutscene->SetSiblingIndex(0);
}

void MissionTab::Show(bool fromLeft, Action startBattle, const std::string& title, const std::string& story) {
    Owner().SetActive(true);
    HideAllButtons();
    FlexEvents::SetAction(mainButton->OnClick, [this] { ChangePivot(); });
    offer(*startBattleButton, std::move(startBattle));
    offer(*backButton, [this] { Owner().SetActive(false); });
    ShowTexts(title, zub::ReplaceAll(story, "{offense}", "{offence}"));
    const float y = Box().AnchoredPosition().y;
    if (fromLeft) {
        StandAt(0, {0, 0.5f}, {0.8f, 0.5f});
        Box().SetAnchoredPosition({-300, y});
    } else {
        StandAt(1, {1, 0.5f}, {0.2f, 0.5f});
        Box().SetAnchoredPosition({0, y});
    }
    MoveXToPivot();
}

void MissionTab::ShowNextMission(Action onClick, const std::string& header, const std::string& text) {
    Owner().SetActive(true);
    HideAllButtons();
    FlexEvents::SetAction(mainButton->OnClick, {});
    ShowTexts(header, text);
    StandAt(0.5f, {0.5f, 0.5f}, {-1, 0.5f});
    MoveXToPivot();
    offer(*nextMissionButton, [this, onClick = std::move(onClick)] {
        nextMissionButton->Owner().SetActive(false);
        isVisible = false;
        SetPivot(invisiblePivot);
        MoveXToPivot(onClick);
    });
}

void MissionTab::ChangePivot() {
    isVisible = !isVisible;
    SetPivot(isVisible ? visiblePivot : invisiblePivot);
    MoveXToPivot();
}

void MissionTab::HideAllButtons() {
    for (const auto& button : {startBattleButton, backButton, nextMissionButton})
        button->Owner().SetActive(false);
}

void MissionTab::ShowTexts(const std::string& title, const std::string& story) {
    if (!title.empty()) encounter->SetText(title);
    if (!story.empty()) description->SetText(QueltStringsProcessor::TextIconsMatcher(story));
}

void MissionTab::StandAt(float x, Vector2 visible, Vector2 invisible) {
    Box().SetAnchorMin({x, 0});
    Box().SetAnchorMax({x, 1});
    Box().SetPivot(visible);
    visiblePivot = visible;
    invisiblePivot = invisible;
    isVisible = true;
}

// It stays where it is seen.
void MissionTab::SetPivot(Vector2 pivot) {
    const Vector2 shift = (pivot - Box().Pivot()) * Box().Size();
    const platform::Vector3 seen = Place().LocalRotation() * Scaled(shift, Place().LocalScale());
    const Vector2 position = Box().AnchoredPosition() + seen.Flat();
    Box().SetPivot(pivot);
    Box().SetAnchoredPosition(position);
}

void MissionTab::MoveXToPivot(Action then) {
    currentTween.Kill();
    currentTween = platform::Animate(platform::MoveAnchored(Owner(), {0, Box().AnchoredPosition().y}),
                                     slideSeconds, {.OnEnd = std::move(then)});
}

} // namespace quelt
