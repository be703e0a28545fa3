/*
 * Registers component classes of the card table with the ComponentFactory in a single call.
 */
#include "app/table/TableComponents.h"

#include "app/table/CardMark.h"
#include "app/table/CardRoute.h"
#include "app/table/CardSupply.h"
#include "app/table/CardTable.h"
#include "app/table/CloseUp.h"
#include "app/table/EvenRow.h"
#include "app/table/TableCard.h"
#include "app/table/ZoneAnim.h"
#include "platform/core/scene/ComponentFactory.h"

namespace quelt {

void RegisterTable() {
    using platform::ClassOf;
    // A component added to this list needs its header included above, because ClassOf is given the
    // class itself.
    platform::ComponentFactory::Add({ClassOf<CardMark>(), ClassOf<CardRoute>(), ClassOf<CardSupply>(),
                                     ClassOf<CardTable>(), ClassOf<CloseUp>(), ClassOf<EvenRow>(),
                                     ClassOf<TableCard>(), ClassOf<ZoneAnim>()});
}

} // namespace quelt
