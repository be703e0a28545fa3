/*
 * Gives cards and players their visual cues: tints on materials, particle glows, signs of whose
 * turn it is, and a slow swelling. The components don't depend on each other. The tinting methods
 * all end in UpdateObjectColor, and the highlighted and muted looks start from the normal one so
 * that they don't mix. CombatAnimationManager is driven by phase changes and passes a change of
 * turn on to the table, while AirborneEffectManager works frame by frame from the size it found at
 * the start.
 */
#include "board/cards/CardHighlights.h"

#include "board/cards/BoardLog.h"
#include "board/cards/BoardTable.h"
#include "board/cards/CardLook.h"
#include "board/PhaseEvent.h"
#include "board/ViewCard.h"
#include "board/ViewPlayer.h"
#include "foundation/Clock.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/RawImage.h"
#include "platform/world/ParticleSystem.h"
#include "platform/world/WorldRenderer.h"
#include "uikit/input/DragHandler.h"

#include <algorithm>

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

constexpr Color Highlight{0.3f, 0.3f, 0.3f, 1}, Muted{0.7f, 0.7f, 0.7f, 1};
constexpr float Swell = 0.1f;
// At this pace a card's edge moves by less than a quarter of a pixel at once.
constexpr double StepsPerSecond = 15;

const zub::Member highlighterMembers[] = {
    Field<&ObjectHighlighter::dragAssignDamage>("dragAssignDamage"),
    Operation<&ObjectHighlighter::NormalObjectColor>("NormalObjectColor"),
    Operation<&ObjectHighlighter::HighLightObjectColor>("HighLightObjectColor"),
    Operation<&ObjectHighlighter::MuteObjectColor>("MuteObjectColor"),
    Operation<&ObjectHighlighter::ResetNoDropObject>("ResetNoDropObject"),
};
const zub::Member scalerMembers[] = {
    Required(Field<&HighlightParticlesSystemScaler::particleSystemForScale>("particleSystemForScale"))};
const zub::Member particlesMembers[] = {
    Required(Field<&HighlighterParticlesManager::mainFrameParticles>("mainFrameParticles"))};
const zub::Member combatMembers[] = {
    Required(Field<&CombatAnimationManager::myAvatarGlow>("myAvatarGlow")),
    Required(Field<&CombatAnimationManager::oppAvatarGlow>("oppAvatarGlow")),
    Required(Field<&CombatAnimationManager::table>("table")),
    Field<&CombatAnimationManager::notCombatPhases>("notCombatPhases"),
    Operation<&CombatAnimationManager::OnPhaseChange>("OnPhaseChange"),
};
const zub::Member colourMembers[] = {Field<&HighlightColorDict::None>("none"),
                                     Field<&HighlightColorDict::Normal>("normal"),
                                     Field<&HighlightColorDict::Selected>("selected")};
const zub::Member airborneMembers[] = {Field<&AirborneEffectManager::animationSpeed>("animationSpeed")};

} // namespace

const zub::MemberTable ObjectHighlighter::Members{"ObjectHighlighter", &Component::Members,
                                                  highlighterMembers};
const zub::MemberTable HighlightParticlesSystemScaler::Members{"HighlightParticlesSystemScaler",
                                                               &Component::Members, scalerMembers};
const zub::MemberTable HighlighterParticlesManager::Members{"HighlighterParticlesManager",
                                                            &Component::Members, particlesMembers};
const zub::MemberTable CombatAnimationManager::Members{"CombatAnimationManager", &Component::Members,
                                                       combatMembers};
const zub::MemberTable HighlightColorDict::Members{"HighlightColorDict", &Component::Members, colourMembers};
const zub::MemberTable AirborneEffectManager::Members{"AirborneEffectManager", &Component::Members,
                                                      airborneMembers};

// Colours the face of a card or the avatar of a player, looking for a ViewCard first. A null
// object, or one that is neither, is left alone, so callers need not check what lies under the
// pointer.
void ObjectHighlighter::UpdateObjectColor(const ObjectHandle& object, const std::string& property,
                                          Color color) {
    if (!object) return;
    std::shared_ptr<Material> look;
    if (const Handle<ViewCard> card = object->Get<ViewCard>()) {
        look = card->look->face->Need<WorldRenderer>().Material();
    } else if (const Handle<ViewPlayer> player = object->Get<ViewPlayer>()) {
        // An avatar without a material gets one of its own here, which later calls find again and
        // recolour.
        if (!player->avatar->Material) player->avatar->Material = std::make_shared<Material>("UI/Default");
        look = player->avatar->Material;
    }
    if (!look) return;
    // Shaders that compile emission as a variant ignore _EmissionColor until this keyword is on.
    look->EnableKeyword("_EMISSION");
    look->SetColor(property, color);
}

void ObjectHighlighter::NormalObjectColor(ObjectHandle object) {
    UpdateObjectColor(object, "_EmissionColor", Black);
    UpdateObjectColor(object, "_Color", White);
}

void ObjectHighlighter::HighLightObjectColor(ObjectHandle object) {
    // Clears a muted _Color first; otherwise an object that was muted before would be highlighted
    // and grey at once.
    NormalObjectColor(object);
    UpdateObjectColor(object, "_EmissionColor", Highlight);
}

void ObjectHighlighter::MuteObjectColor(ObjectHandle object) {
    NormalObjectColor(object);
    UpdateObjectColor(object, "_Color", Muted);
}

void ObjectHighlighter::ResetNoDropObject() {
    // The last target may be empty, which UpdateObjectColor lets pass.
    if (dragAssignDamage) NormalObjectColor(dragAssignDamage->lastDragTarget);
}

void HighlightParticlesSystemScaler::OnStart() {
    Schedule<&HighlightParticlesSystemScaler::Fit>(0.1);
}

// Multiplies the style in place, so each run adds to the one before: at scale 0.5 a start size of
// 2 becomes 1, and a second run would make it 0.5. Only x is read, which takes the card to be
// scaled evenly.
void HighlightParticlesSystemScaler::Fit() {
    const Handle<ViewCard> card = Owner().InParents<ViewCard>();
    if (!card) return BoardLog().LogWarning("[HighlightParticlesSystemScaler] ViewCard not found in parent");
    const float scale = card->cardObject->Place().LocalScale().x;
    ParticleStyle& style = particleSystemForScale->Style;
    style.StartSpeed = style.StartSpeed * scale;
    style.StartSize = style.StartSize * scale;
}

void HighlighterParticlesManager::SetColor(Color color) {
    mainFrameParticles->Style.StartColor = color;
}

void CombatAnimationManager::OnPhaseChange(const QueltServerCore::PhaseInfo& phase) {
    const bool isMyTurn = phase.CurrentPlayerId == table->MyId();
    myAvatarGlow->SetActive(isMyTurn);
    oppAvatarGlow->SetActive(!isMyTurn);
    // The stored turn is empty at first and so differs from both true and false: the first phase
    // always starts a playmat animation. After that only a change of turn does; phases of mine,
    // mine, theirs animate at the first and the third.
    if (std::exchange(isMyTurn_, isMyTurn) != isMyTurn)
        isMyTurn ? table->AnimatePlaymatForMyTurn() : table->AnimatePlaymatForOppTurn();
    // Hides this component's own object in the listed phases; with an empty list it stays visible
    // in all of them.
    Owner().SetActive(!std::ranges::count(notCombatPhases, phase.Phase));
}

Color HighlightColorDict::operator[](BbCardHighlight highlight) const {
    return highlight == BbCardHighlight::Selected ? Selected
           : highlight == BbCardHighlight::Normal ? Normal
                                                  : None;
}

// Needs a ViewCard among its parents. The size is taken before the first swell, so that every
// later size is worked out from it and rounding can't build up.
void AirborneEffectManager::OnStart() {
    card_ = Owner().InParents<ViewCard>()->cardObject;
    startSize_ = card_->Place().LocalScale();
}

void AirborneEffectManager::OnFrame() {
    // Time adds up in every frame, also in those that return early below, so the pace does not
    // depend on how often the card is resized.
    animTime_ += static_cast<float>(zub::Clock::Current().FrameTime()) * animationSpeed;
    // All cards swell in the same frames, and between them the screen need not be painted.
    const auto step = static_cast<std::int64_t>(zub::Clock::Current().Time() * StepsPerSecond);
    // Stores the new step while comparing it with the old. Time 2.00 gives step 30, 2.05 still
    // gives 30 and returns, and 2.07 gives 31 and resizes the card.
    if (std::exchange(step_, step) == step) return;
    // PingPong runs from 0 to 1 and back, so the factor is 1.05 at animTime_ 0.5, 1.1 at 1 and
    // 1.05 again at 1.5. At a speed of 0.3 one swell takes about 3.3 seconds.
    card_->Place().SetLocalScale(startSize_ * (1 + Swell * PingPong(animTime_, 1)));
}

void AirborneEffectManager::OnDestroyed() {
    // The effect can end in the middle of a swell, and the card would keep that size. The handle
    // is empty if OnStart never ran.
    if (card_) card_->Place().SetLocalScale(startSize_);
}

} // namespace quelt
