/*
 * Shows a damage number by instantiating an effect prefab and handing the value, as text, to the
 * TextMeshValueManager among its children.
 */
#include "board/cards/EffectsManager.h"

#include "platform/core/scene/Object.h"
#include "shell/widgets/TextMeshValueManager.h"
#include "uikit/cards/PrefabManager.h"

namespace quelt {

using platform::Operation;
using platform::Required;
using zub::Field;

namespace {

const zub::Member members[] = {Required(Field<&EffectsManager::dealDamageEffect>("dealDamageEffect")),
                               Operation<&EffectsManager::ShowDealDamageEffect>("ShowDealDamageEffect")};

} // namespace

const zub::MemberTable EffectsManager::Members{"EffectsManager", &Component::Members, members};

void EffectsManager::ShowDealDamageEffect(int value) {
    // No handle to the new object is kept, so nothing in this class can change or remove it later.
    dealDamageEffect->InstantiateNew()->InChildren<TextMeshValueManager>()->Show(std::to_string(value));
}

} // namespace quelt
