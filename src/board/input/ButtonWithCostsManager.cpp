/*
 * Dresses one button with the icons of its costs, its availability and the picture of a card.
 * InitStatus and InitCard are independent of each other, and both can be called again to replace
 * what an earlier call showed.
 */
#include "board/input/ButtonWithCostsManager.h"

#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/TextMesh.h"
#include "shell/widgets/ButtonWithTextMesh.h"

using platform::Required;
using QueltServerCore::PowerCostEnum;
using zub::Field;

namespace quelt {

namespace {

using Button = ButtonWithCostsManager;

const zub::Member members[] = {
    Required(Field<&Button::button>("button")),
    Field<&Button::cardImageHolder>("cardImageHolder"),
    Field<&Button::cardImage>("cardImage"),
    Field<&Button::breakCostIcon>("breakCostIcon"),
    Field<&Button::coinCostIcon>("coinCostIcon"),
    Field<&Button::expendCostIcon>("expendCostIcon"),
    Field<&Button::healthCostIcon>("healthCostIcon"),
    Field<&Button::multyInfo>("multyInfo"),
    Field<&Button::id>("id"),
};

} // namespace

const zub::MemberTable Button::Members{"ButtonWithCostsManager", &Component::Members, members};

// Shows which kinds of cost there are, not how much: {Coin, Coin, Health} lights the coin and
// health icons once each. An empty list leaves no icon lit.
void Button::InitStatus(const std::vector<PowerCostEnum>& costs, bool available) {
    button->SetInteractable(available);
    const std::pair<PowerCostEnum, Object> icons[] = {{PowerCostEnum::Coin, coinCostIcon},
                                                      {PowerCostEnum::Break, breakCostIcon},
                                                      {PowerCostEnum::Expend, expendCostIcon},
                                                      {PowerCostEnum::Health, healthCostIcon}};
    // Clears icons left from an earlier call. ChoiceEffectsPopup relies on this, as it calls
    // InitStatus with no costs first and with the real ones later.
    for (const auto& [cost, icon] : icons)
        if (icon) icon->SetActive(false);
    for (const PowerCostEnum cost : costs) {
        const std::string name = zub::ToText(cost);
        zub::ZubLogger::Log("[ButtonWithCostsManager] [InitStatus] cost -> " + name);
        const auto* known = std::find_if(std::begin(icons), std::end(icons),
                                         [cost](const auto& entry) { return entry.first == cost; });
        // A cost without an entry in the table is only logged, and the loop goes on with the rest.
        // A known cost whose icon is missing is passed over silently.
        if (known == std::end(icons)) {
            zub::ZubLogger::LogWarning("[ButtonWithCostsManager] [InitStatus] cost '" + name +
                                       "' is not handled");
        } else if (known->second) {
            known->second->SetActive(true);
        }
    }
}

void Button::InitCard(const std::string& cardStringId, std::shared_ptr<platform::Texture> texture) {
    zub::ZubLogger::Log("[ButtonWithCostsManager] [InitCard] " + cardStringId);
    // Picture and holder are used together; if either is missing, nothing changes.
    if (!cardImage || !cardImageHolder) return;
    // With an empty id the old texture stays in place, hidden with its holder.
    if (!cardStringId.empty()) cardImage->Texture = std::move(texture);
    cardImageHolder->SetActive(!cardStringId.empty());
}

} // namespace quelt
