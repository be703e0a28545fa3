#include "app/table/TableComponents.h"

#include "app/table/CardRoute.h"
#include "app/table/CardTable.h"
#include "app/table/CloseUp.h"
#include "app/table/EvenRow.h"
#include "app/table/TableCard.h"
#include "app/table/TableParts.h"
#include "platform/core/scene/ComponentFactory.h"

namespace quelt {

void RegisterTable() {
    using platform::ClassOf;
    platform::ComponentFactory::Add({ClassOf<CardRoute>(), ClassOf<CardSupply>(), ClassOf<CardTable>(),
                                     ClassOf<CloseUp>(), ClassOf<EvenRow>(), ClassOf<ModeKeys>(),
                                     ClassOf<RoleGlow>(), ClassOf<TableCard>(), ClassOf<TableView>(),
                                     ClassOf<WheelScrolling>(), ClassOf<ZoneCount>()});
}

} // namespace quelt
