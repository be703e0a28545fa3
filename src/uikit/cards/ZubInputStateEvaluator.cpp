/*
 * Derives a card's input state from the scene tree: the name of its direct parent, or a fixed word
 * when it has none.
 */
#include "uikit/cards/ZubInputStateEvaluator.h"

#include "platform/core/scene/Object.h"

namespace quelt {

const zub::MemberTable ZubInputStateEvaluator::Members{"ZubInputStateEvaluator", &Component::Members};

std::string ZubInputStateEvaluator::ZoneName(platform::Handle<platform::Object> card) {
    platform::Handle<platform::Object> parent = card->Parent();
    return parent ? parent->Name() : "NoParent";
}

} // namespace quelt
