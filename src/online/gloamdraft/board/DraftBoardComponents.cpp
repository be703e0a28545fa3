#include "online/gloamdraft/board/DraftBoardComponents.h"

#include "online/gloamdraft/board/DraftCardController.h"
#include "online/gloamdraft/board/DraftCardListView.h"
#include "online/gloamdraft/board/DraftCardStrip.h"
#include "online/gloamdraft/board/DraftCloseUp.h"
#include "online/gloamdraft/board/DraftDeckRow.h"
#include "online/gloamdraft/board/DraftScreen.h"
#include "online/gloamdraft/board/DraftStandardInputView.h"
#include "online/gloamdraft/board/DraftTimer.h"
#include "online/gloamdraft/board/DraftViewController.h"
#include "online/gloamdraft/board/DraftZoomCardView.h"
#include "online/gloamdraft/board/TableBackdrop.h"
#include "platform/core/scene/ComponentFactory.h"

namespace quelt {

void RegisterDraftBoard() {
    using platform::ClassOf;
    platform::ComponentFactory::Add(
        {ClassOf<DraftCardController>(), ClassOf<DraftCardListView>(), ClassOf<DraftCardStrip>(),
         ClassOf<DraftCloseUp>(), ClassOf<DraftDeckRow>(), ClassOf<DraftStandardInputView>(),
         ClassOf<DraftTimer>(), ClassOf<DraftViewCard>(), ClassOf<DraftViewController>(),
         ClassOf<DraftZoomCardView>(), ClassOf<TableBackdrop>()});
    // Nothing but scenes asks for these.
    platform::ComponentFactory::Add({ClassOf<DraftCardEvalInfo>(), ClassOf<DraftScreen>()});
}

} // namespace quelt
