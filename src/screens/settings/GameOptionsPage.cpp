#include "screens/settings/GameOptionsPage.h"

#include "client/QueltPlayerPrefs.h"
#include "platform/ui/Slider.h"
#include "platform/ui/Toggle.h"

using platform::Operation;
using platform::Required;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Required(Field<&GameOptionsPage::battlePassToggle>("battlePassToggle")),
    Required(Field<&GameOptionsPage::attackSeparatelyToggle>("attackSeparatelyToggle")),
    Required(Field<&GameOptionsPage::stackCardsToggle>("stackCardsToggle")),
    Required(Field<&GameOptionsPage::batteryLevelToggle>("batteryLevelToggle")),
    Required(Field<&GameOptionsPage::animationsSpeedSlider>("animationsSpeedSlider")),
    Operation<&GameOptionsPage::OnStackCardsUpdate>("OnStackCardsUpdate"),
    Operation<&GameOptionsPage::OnBattlePassUpdated>("OnBattlePassUpdated"),
    Operation<&GameOptionsPage::OnAttackSeparatelyUpdated>("OnAttackSeparatelyUpdated"),
    Operation<&GameOptionsPage::OnBatteryLevelUpdate>("OnBatteryLevelUpdate"),
    Operation<&GameOptionsPage::OnAnimationsSpeedSliderUpdate>("OnAnimationsSpeedSliderUpdate"),
};

} // namespace

const zub::MemberTable GameOptionsPage::Members{"GameOptionsPage", &Component::Members, members};

void GameOptionsPage::UpdateUi() {
    battlePassToggle->SetOnQuietly(QueltPlayerPrefs::BattlePassEnabled.Value());
    attackSeparatelyToggle->SetOnQuietly(QueltPlayerPrefs::AttackSeparatelyEnabled.Value());
    stackCardsToggle->SetOnQuietly(QueltPlayerPrefs::StackCards.Value());
    batteryLevelToggle->SetOnQuietly(QueltPlayerPrefs::UseBatteryLevel.Value());
    animationsSpeedSlider->SetValueQuietly(QueltPlayerPrefs::AnimationsSpeed.Value());
}

void GameOptionsPage::OnStackCardsUpdate() {
    QueltPlayerPrefs::StackCards.SetValue(stackCardsToggle->IsOn());
}

void GameOptionsPage::OnBattlePassUpdated() {
    QueltPlayerPrefs::BattlePassEnabled.SetValue(battlePassToggle->IsOn());
}

void GameOptionsPage::OnAttackSeparatelyUpdated() {
    QueltPlayerPrefs::AttackSeparatelyEnabled.SetValue(attackSeparatelyToggle->IsOn());
}

void GameOptionsPage::OnBatteryLevelUpdate() {
    QueltPlayerPrefs::UseBatteryLevel.SetValue(batteryLevelToggle->IsOn());
}

void GameOptionsPage::OnAnimationsSpeedSliderUpdate(float value) {
    QueltPlayerPrefs::AnimationsSpeed.SetValue(value);
}

} // namespace quelt
