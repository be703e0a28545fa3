/*
 * Keeps a card's place in a pile: the cards beneath it, with a counter for them, and the master it
 * lies under. The two sides are set separately, so callers have to keep them in agreement.
 */
#include "board/cards/ViewCardStacking.h"

#include "platform/core/scene/Object.h"
#include "shell/widgets/TextMeshValueManager.h"

namespace quelt {

using platform::Required;
using zub::Field;

namespace {

const zub::Member members[] = {Required(Field<&ViewCardStacking::stackedVal>("stackedVal")),
                               Field<&ViewCardStacking::edges>("edges")};

} // namespace

const zub::MemberTable ViewCardStacking::Members{"ViewCardStacking", &Component::Members, members};

void ViewCardStacking::SetAsMaster(CardObjects children) {
    childStackCards_ = std::move(children);
    // The count includes the card itself: two children show x3, while none gives 0 and hides the
    // counter.
    ShowStacked(childStackCards_.empty() ? 0 : static_cast<int>(childStackCards_.size()) + 1);
}

void ViewCardStacking::ShowStacked(int value) {
    if (edges) edges->SetActive(value > 1);
    value >= 1 ? stackedVal->Show("x" + std::to_string(value)) : stackedVal->Hide();
}

} // namespace quelt
