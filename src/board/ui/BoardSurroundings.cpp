#include "board/ui/BoardSurroundings.h"

#include "board/ui/BattleboardTransition.h"
#include "platform/core/scene/ComponentFactory.h"

namespace quelt {

void RegisterBoardSurroundings() {
    using platform::ClassOf;
    platform::ComponentFactory::Add({ClassOf<BattleboardTransition>()});
}

} // namespace quelt
