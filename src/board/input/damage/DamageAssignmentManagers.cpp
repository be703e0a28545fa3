/*
 * Writes amounts of damage onto the marks of sources and targets. Both components get all values
 * with each call and keep none, so the caller decides when they are renewed. A target's mark has
 * two forms, and whether it has a bar decides which one is used.
 */
#include "board/input/damage/DamageAssignmentManagers.h"

#include "platform/core/scene/Object.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextMesh.h"

#include <algorithm>

using platform::Required;
using QueltServerCore::DamageType;
using zub::Field;

namespace quelt {

namespace {

using Source = SourceDamageAssignmentManager;
using Target = TargetDamageAssignmentManager;

const zub::Member sourceMembers[] = {
    Required(Field<&Source::currentOffenceValue>("currentOffenceValue")),
    Field<&Source::breakthroughDamageIcon>("breakthroughDamageIcon"),
    Field<&Source::deathTouchIcon>("deathTouchIcon"),
};
const zub::Member targetMembers[] = {
    Required(Field<&Target::currentDamageValue>("currentDamageValue")),
    Field<&Target::bar>("bar"),
    Field<&Target::breaks>("breaks"),
};

} // namespace

const zub::MemberTable Source::Members{"SourceDamageAssignmentManager", &Component::Members, sourceMembers};
const zub::MemberTable Target::Members{"TargetDamageAssignmentManager", &Component::Members, targetMembers};

void Source::UpdateVisual(const QueltServerCore::DamageSource& source, int freeDamage) {
    currentOffenceValue->SetText(std::to_string(freeDamage));
    const auto show = [&source](const platform::Handle<platform::Object>& icon, DamageType type) {
        // Icons are switched off as well as on, so a mark that is used again does not keep an old
        // sign.
        if (icon) icon->SetActive(std::ranges::find(source.DamageType, type) != source.DamageType.end());
    };
    show(breakthroughDamageIcon, DamageType::Breakthrough);
    show(deathTouchIcon, DamageType::DeathTouch);
}

void Target::UpdateVisual(const QueltServerCore::DamageTarget& target, int damage, int wounds,
                          bool isDeadly) {
    // With no damage the mark hides its whole object; the texts are still written.
    Owner().SetActive(damage > 0);
    // Without a bar only the new damage counts: 3 reads "−3", and the limit, the wounds and
    // isDeadly are not used.
    if (!bar) return currentDamageValue->SetText("−" + std::to_string(damage));
    const int all = damage + wounds;
    // 2 wounds and 3 new damage against a maximum of 6 read "2+3 / 6", and without wounds "3 / 6".
    currentDamageValue->SetText((wounds > 0 ? std::to_string(wounds) + "+" : "") + std::to_string(damage) +
                                " / " + std::to_string(target.MaxDamage));
    // In that example the bar is filled to 5/6. At or above the maximum it is full, and because
    // the comparison comes first, a maximum of 0 is not divided by.
    bar->SetFillAmount(target.MaxDamage > all ? static_cast<float>(all) / static_cast<float>(target.MaxDamage)
                                              : 1);
    // Deadly damage shows the sign below the maximum too, for example at 1 of 6.
    if (breaks) breaks->SetActive(isDeadly || all >= target.MaxDamage);
}

} // namespace quelt
