/*
 * Shows one player's record on the panel and lets short texts fly across it. UpdatePlayerData has
 * to come first: it stores the record that UpdateStatusVisual and UpdateAvatarImage read without a
 * test. Each new record refreshes the status and the name and then raises OnStatus for the
 * listeners. Highlight, colour and debug value do not depend on the record.
 */
#include "board/ViewPlayer.h"

#include "board/cards/BoardLog.h"
#include "board/cards/EffectsManager.h"
#include "board/cards/PlayerStatusManager.h"
#include "board/ViewCard.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "platform/core/scene/Tween.h"
#include "platform/drawing/RichText.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/TextMesh.h"
#include "shell/widgets/TextMeshValueManager.h"
#include "uikit/cards/PrefabManager.h"
#include "uikit/cards/ZubInputAssignment.h"

#include <algorithm>

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

// Length of each of the two steps of a flying text, so a whole flight takes 2.4 seconds.
constexpr double TextSeconds = 1.2;

const zub::Member members[] = {
    Required(Field<&ViewPlayer::playerInfoCanvas>("playerInfoCanvas")),
    Field<&ViewPlayer::defaultAssignment>("defaultAssignment"),
    Required(Field<&ViewPlayer::playerStatus>("playerStatus")),
    Required(Field<&ViewPlayer::playerName>("playerName")),
    Required(Field<&ViewPlayer::avatar>("avatar")),
    Required(Field<&ViewPlayer::highlightPrefabManager>("highlightPrefabManager")),
    Required(Field<&ViewPlayer::effectsManager>("effectsManager")),
    Field<&ViewPlayer::aiEvalDebugValue>("aiEvalDebugValue"),
    Field<&ViewPlayer::prefabs>("prefabs"),
    Required(Field<&ViewPlayer::avatarInfoText>("avatarInfoText")),
    Required(Field<&ViewPlayer::avatarInfoStartT>("avatarInfoStartT")),
    Required(Field<&ViewPlayer::avatarInfoDestT>("avatarInfoDestT")),
    Field<&ViewPlayer::OnStatus>("OnStatus"),
};

} // namespace

const zub::MemberTable ViewPlayer::Members{"ViewPlayer", &Component::Members, members};

void ViewPlayer::UpdatePlayerData(PlayerData player) {
    player_ = std::move(player);
    UpdateStatusVisual();
}

// The name is escaped so that markup characters in it are shown as text. OnStatus comes last, so
// listeners find the panel already up to date.
void ViewPlayer::UpdateStatusVisual() {
    playerStatus->UpdateStatusCounters(*player_);
    playerName->SetText(RichText::Escape(player_->Name));
    OnStatus.Raise();
}

// The picture comes from the caller; the name filled in here changes only the stored record, and
// the next UpdatePlayerData replaces it again.
void ViewPlayer::UpdateAvatarImage(TexturePtr picture) {
    if (player_->Avatar.empty()) {
        player_->Avatar = "MurderousNecromancer";
        BoardLog().LogWarning("Empty avatar string for player: {0}", player_->Name);
    }
    avatar->Texture = std::move(picture);
    avatar->SetEnabled(true);
}

// The target is set before Assign, so that the assignment applies to this panel. With neither an
// argument nor a default nothing happens.
void ViewPlayer::ApplyAssignments(Handle<ZubInputAssignment> assignment) {
    if (!assignment) assignment = defaultAssignment;
    if (!assignment) return;
    assignment->target = Owner();
    assignment->Assign();
}

void ViewPlayer::HighlightOn(const std::string& glowTemplate) {
    highlightPrefabManager->SetPrefab(Template::Need(glowTemplate));
}

void ViewPlayer::HighlightOff() {
    highlightPrefabManager->Destroy();
}

void ViewPlayer::SetCardColor(Color color) {
    avatar->SetColor(color);
}

// Each call flies its own copy of the label, so several texts can be under way at once and the
// model keeps its place and colour.
void ViewPlayer::AnimateAvatarText(const std::string& text) {
    const Handle<Object> flying = Copy(avatarInfoText->Owner(), avatarInfoText->Owner().Parent());
    flying->SetActive(true);
    flying->Place().SetPosition(avatarInfoStartT->Place().Position());
    flying->Place().SetLocalScale(1);
    flying->Place().SetLocalEuler({});
    auto& label = flying->Need<TextMesh>();
    label.SetText(text);
    // Clear is the same colour with alpha 0, so only the opacity changes during the fade.
    const Color full = label.Color(), clear{full.r, full.g, full.b, 0};
    label.SetColor(clear);
    const auto fade = [&](Color to) { return Change(label, &TextMesh::Color, &TextMesh::SetColor, to); };
    Sequence flight;
    // Fading in, moving and growing to 1.3 run together for the first 1.2 seconds; fading out
    // follows at the destination.
    flight.Append(fade(full), TextSeconds)
        .Join(Move(*flying, avatarInfoDestT->Place().Position()), TextSeconds)
        .Join(ScaleTo(*flying, {1.3f, 1.3f, 1.3f}), TextSeconds)
        .Append(fade(clear), TextSeconds);
    // The copy belongs to nobody else, so the end of the flight has to destroy it.
    flight.Start({.OnEnd = [flying] { flying->Destroy(); }});
}

// Takes the first model whose name matches exactly; null, with a warning in the log, when there is
// none.
Handle<Object> ViewPlayer::GetPrefabByName(const std::string& name) const {
    const auto found =
        std::ranges::find_if(prefabs, [&](const Handle<Object>& model) { return model->Name() == name; });
    if (found != prefabs.end()) return *found;
    BoardLog().LogWarning("[ViewPlayer] [GetPrefabByName] cannot find prefab by name [{0}]", name);
    return {};
}

// No value hides the label, while 0 is shown as "0".
void ViewPlayer::UpdateAIDebugView(std::optional<int> value) {
    if (!aiEvalDebugValue) return;
    value ? aiEvalDebugValue->Show(std::to_string(*value)) : aiEvalDebugValue->Hide();
}

} // namespace quelt
