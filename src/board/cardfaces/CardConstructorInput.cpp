/*
 * Registers the fields of the card form and its click operation by name, so that a scene can fill
 * in the one and call the other. There is no state beyond the handles.
 */
#include "board/cardfaces/CardConstructorInput.h"

#include "board/cardfaces/CardConstructorManager.h"
#include "platform/core/scene/Bindings.h"
#include "platform/ui/InputField.h"
#include "platform/ui/Toggle.h"

namespace quelt {

using zub::Field;
using This = CardConstructorInput;

namespace {

// None of the fields is marked as required. Each string repeats its member's name exactly, even
// the small i in `defenseinput`, so a renamed member needs a look at its string too.
const zub::Member members[] = {
    Field<&This::constructor>("constructor"),
    Field<&This::cardNameInput>("cardNameInput"),
    Field<&This::descriptionInput>("descriptionInput"),
    Field<&This::recallInput>("recallInput"),
    Field<&This::subtypeInput>("subtypeInput"),
    Field<&This::alignmentInput>("alignmentInput"),
    Field<&This::championToggle>("championToggle"),
    Field<&This::ambushToggle>("ambushToggle"),
    Field<&This::goldToggle>("goldToggle"),
    Field<&This::textureInput>("textureInput"),
    Field<&This::offenseInput>("offenseInput"),
    Field<&This::defenseinput>("defenseinput"),
    Field<&This::rarityInput>("rarityInput"),
    Field<&This::expansionInput>("expansionInput"),
    platform::Operation<&This::GenerateClick>("GenerateClick"),
};

} // namespace

const zub::MemberTable This::Members{"CardConstructorInput", &Component::Members, members};

} // namespace quelt
