/*
 * Shows a player's health, gold, coins and warnings in step with the table's animations.
 * UpdateStatusCounters does not touch the labels itself but queues actions on the animController,
 * which work with a copy of the data from that call. prevData_ holds the data of the last call,
 * whether or not its actions have run, and serves to find healing and a changed number of
 * discards. WarningClick stands apart from the queue and opens or closes the list of warnings at
 * once.
 */
#include "board/cards/PlayerStatusManager.h"

#include "board/cards/BattleboardEffects.h"
#include "board/cards/BoardTable.h"
#include "board/cards/GoldPile.h"
#include "board/ui/WarningFlyingText.h"
#include "foundation/Format.h"
#include "foundation/Text.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "platform/core/scene/Tween.h"
#include "platform/drawing/RichText.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/TextMesh.h"
#include "shell/widgets/TextMeshValueManager.h"
#include "uikit/anim/Animations.h"
#include "uikit/anim/ZubSeqAnim.h"
#include "uikit/cards/ZubCardSystem.h"

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

// The text about discards: how far it rises, and for how long it is seen.
constexpr float RiseBy = 12, RiseSeconds = 4;

// The field table is not in this list, so code has to set it before UpdateStatusCounters, which
// takes the queue from it.
const zub::Member members[] = {
    Field<&PlayerStatusManager::offenseCouter>("offenseCouter"),
    Field<&PlayerStatusManager::silverCouter>("silverCouter"),
    Required(Field<&PlayerStatusManager::defenceCouter>("defenceCouter")),
    Required(Field<&PlayerStatusManager::goldCouter>("goldCouter")),
    Required(Field<&PlayerStatusManager::goodGold>("goodGold")),
    Required(Field<&PlayerStatusManager::evilGold>("evilGold")),
    Required(Field<&PlayerStatusManager::sageGold>("sageGold")),
    Required(Field<&PlayerStatusManager::wildGold>("wildGold")),
    Required(Field<&PlayerStatusManager::exclamationMarkParent>("exclamationMarkParent")),
    Required(Field<&PlayerStatusManager::exclamationCounter>("exclamationCounter")),
    Required(Field<&PlayerStatusManager::exclamationMark>("exclamationMark")),
    Required(Field<&PlayerStatusManager::warningPopup>("warningPopup")),
    Field<&PlayerStatusManager::warningPopupDeactivator>("warningPopupDeactivator"),
    Required(Field<&PlayerStatusManager::warningsText>("warningsText")),
    Required(Field<&PlayerStatusManager::textPrefab>("textPrefab")),
    Field<&PlayerStatusManager::textSpawnOffset>("textSpawnOffset"),
    Field<&PlayerStatusManager::textSpawnRotation>("textSpawnRotation"),
    Operation<&PlayerStatusManager::WarningClick>("WarningClick"),
};

} // namespace

const zub::MemberTable PlayerStatusManager::Members{"PlayerStatusManager", &Component::Members, members};

void PlayerStatusManager::OnStart() {
    // The same length and options for both tweens keep fading and shrinking in step.
    const TweenOptions pulse{.Ease = Ease::InQuint, .Loops = Endless, .ThereAndBack = true};
    Animate(Change(*exclamationMark, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, 0.8f), 1, pulse);
    Animate(ScaleTo(exclamationMark->Owner(), {0.95f, 0.95f, 0.95f}), 1, pulse);
}

void PlayerStatusManager::UpdateStatusCounters(const PlayerData& player) {
    ZubAnimHelper& queue = table->cardSystem->animController;
    // The earlier number of discards is captured now, because prevData_ may already hold the new
    // data when the action runs.
    queue.Add([self = Handle<PlayerStatusManager>(this), player,
               discarding = prevData_ ? prevData_->Discarding : 0] {
        if (self->offenseCouter) self->offenseCouter->Hide();
        if (self->silverCouter) self->silverCouter->Hide();
        player.Gold < 1 ? self->goldCouter->Hide() : self->goldCouter->Show(std::to_string(player.Gold));
        self->goodGold->SetGold(player.GoodGold);
        self->evilGold->SetGold(player.EvilGold);
        self->sageGold->SetGold(player.SageGold);
        self->wildGold->SetGold(player.WildGold);
        self->AnnounceDiscards(player, discarding);
        self->UpdateWarnings(player);
    });
    const auto showHealth = [label = defenceCouter, health = player.Health] {
        label->Show(std::to_string(health));
    };
    // From 40 to 43 the effect gets the text 3 and runs together with the new number. A first call
    // has nothing to compare with, and a loss only changes the number, so neither plays healing.
    if (prevData_ && player.Health > prevData_->Health) {
        ZubSeqAnim& heal = *table->effects->healAnim;
        heal.SetTargetParameter(Owner());
        heal.SetStringValueParameter(std::to_string(player.Health - prevData_->Health));
        queue.Add(Animations::Parallel({Animations::Action(showHealth), heal.CreateAnim()}));
    } else {
        queue.Add(showHealth);
    }
    // Has to come last, since the comparisons above need the data of the previous call.
    prevData_ = player;
}

void PlayerStatusManager::AnnounceDiscards(const PlayerData& player, int discardingBefore) {
    // Any change to a number above 0 is announced, a lower one too: 2 to 1 brings a text, 2 to 2
    // or 2 to 0 does not.
    if (player.Discarding <= 0 || player.Discarding == discardingBefore) return;
    const Handle<Object> text = Copy(textPrefab, Owner());
    text->Place().SetLocalPosition(textSpawnOffset);
    text->Place().SetLocalEuler(textSpawnRotation);
    // The name is escaped so that signs in it are not read as rich text markup.
    text->Need<WarningFlyingText>().Setup(zub::Format("{0} discards {1} cards at the end of turn.",
                                                      RichText::Escape(player.Name), player.Discarding),
                                          RiseBy, RiseSeconds);
}

void PlayerStatusManager::UpdateWarnings(const PlayerData& player) {
    const std::vector<std::string> warnings = player.Warnings();
    const std::string text = zub::Join(warnings, "\n");
    // The label's own text serves as the memory of the last warnings, so an unchanged list touches
    // nothing.
    if (text == warningsText->Text()) return;
    warningsText->SetText(text);
    exclamationCounter->SetText(std::to_string(warnings.size()));
    exclamationMarkParent->SetActive(!warnings.empty());
    // An open list closes when the last warning is gone, but a new warning does not open it.
    if (warnings.empty()) warningPopup->SetActive(false);
}

void PlayerStatusManager::WarningClick() {
    warningPopup->SetActive(!warningPopup->IsActiveSelf());
    // Only opening switches the deactivator on, and it may be missing; closing leaves it as it is.
    if (warningPopup->IsActiveSelf() && warningPopupDeactivator) warningPopupDeactivator->SetActive(true);
}

} // namespace quelt
