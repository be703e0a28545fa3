#include "board/cards/BoardCardComponents.h"

#include "board/cards/BattleboardEffects.h"
#include "board/cards/BattleboardListCardsManager.h"
#include "board/cards/BBView.h"
#include "board/cards/BoardRow.h"
#include "board/cards/BoardTable.h"
#include "board/cards/CardCountersManager.h"
#include "board/cards/CardHighlights.h"
#include "board/cards/CardLists.h"
#include "board/cards/CardLook.h"
#include "board/cards/CardMotion.h"
#include "board/cards/CardsListPopup.h"
#include "board/cards/CardsStacker.h"
#include "board/cards/EffectsManager.h"
#include "board/cards/GoldPile.h"
#include "board/cards/PlayerStatusManager.h"
#include "board/cards/ViewCardStacking.h"
#include "board/motions/AnimationPace.h"
#include "board/motions/RisingNote.h"
#include "board/motions/ZubHitAnim.h"
#include "board/motions/ZubTearAnim.h"
#include "board/ViewCard.h"
#include "board/ViewPlayer.h"
#include "platform/core/scene/ComponentFactory.h"

namespace quelt {

void RegisterBoardCards() {
    using platform::ClassOf;
    platform::ComponentFactory::Add({
        ClassOf<BattleboardListCardsManager>(),
        ClassOf<CardLists>(),
        ClassOf<CardsListPopup>(),
        ClassOf<AirborneEffectManager>(),
        ClassOf<BattleboardEffects>(),
        ClassOf<BBView>(),
        ClassOf<BoardRow>(),
        ClassOf<BoardTable>(),
        ClassOf<CardCountersManager>(),
        ClassOf<CardLook>(),
        ClassOf<CardMotion>(),
        ClassOf<CardsStacker>(),
        ClassOf<CombatAnimationManager>(),
        ClassOf<CounterManager>(),
        ClassOf<CounterTooltipManager>(),
        ClassOf<EffectsManager>(),
        ClassOf<GoldPile>(),
        ClassOf<HighlighterParticlesManager>(),
        ClassOf<HighlightParticlesSystemScaler>(),
        ClassOf<HighlightColorDict>(),
        ClassOf<ObjectHighlighter>(),
        ClassOf<PlayerStatusManager>(),
        ClassOf<RarityIndicatorController>(),
        ClassOf<ViewCard>(),
        ClassOf<ViewCardStacking>(),
        ClassOf<ViewPlayer>(),
        ClassOf<AnimationPace>(),
        ClassOf<CardMotion>(),
        ClassOf<RisingNote>(),
        ClassOf<ZubHitAnim>(),
        ClassOf<ZubTearAnim>(),
    });
}

} // namespace quelt
