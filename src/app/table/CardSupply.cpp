/*
 * Turns a string of ids into copies of the TableCard template and hands them as one list to the
 * scroller on the same object.
 */
#include "app/table/CardSupply.h"

#include "app/table/TableCard.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "uikit/cards/ZubBaseScroller.h"

#include <sstream>

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

const zub::Member members[] = {Required(Field<&CardSupply::Cards>("cards"))};

} // namespace

const zub::MemberTable CardSupply::Members{"CardSupply", &Component::Members, members};

void CardSupply::OnStart() {
    const Handle<Object> model = Template::Need("TableCard");
    ZubBaseScroller::ElementList cards;
    std::istringstream ids(Cards);
    // Whitespace of any length parts the ids, and an empty string gives no cards. "a b a" makes
    // three cards, two of them with the id a.
    for (std::string id; ids >> id;) {
        const Handle<Object> card = Copy(model, Owner());
        card->SetName(id);
        card->Need<TableCard>().SetCardId(id);
        cards.push_back(card);
    }
    Owner().Need<ZubBaseScroller>().ResetElements(cards);
}

} // namespace quelt
