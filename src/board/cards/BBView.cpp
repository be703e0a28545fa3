/*
 * Plays the sounds and music for a change of turn, and dresses the rarity gem of a card with its
 * picture, glow colours and sound. PlayTurnSounds starts what belongs to the side whose turn
 * begins, and EndTurnSounds silences the ambient sound. SetupCardRarity derives all it needs from
 * the rarity alone.
 */
#include "board/cards/BBView.h"

#include "platform/core/scene/SceneManager.h"
#include "platform/sound/SoundSource.h"
#include "platform/ui/Button.h"
#include "platform/ui/Image.h"
#include "platform/world/WorldRenderer.h"
#include "shell/audio/MusicMan.h"

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

// The ambient sound goes without Required, and both methods that use it check for it first.
const zub::Member members[] = {Field<&BBView::oppTurnAmbient>("oppTurnAmbient"),
                               Required(Field<&BBView::myTurnStart>("myTurnStart")),
                               Required(Field<&BBView::oppTurnStart>("oppTurnStart"))};
const zub::Member rarityMembers[] = {
    Required(Field<&RarityIndicatorController::icon>("icon")),
    Field<&RarityIndicatorController::glowSlow>("glowSlow"),
    Field<&RarityIndicatorController::glowFast>("glowFast"),
    Required(Field<&RarityIndicatorController::playSoundButton>("playSoundButton")),
    Required(Field<&RarityIndicatorController::raritySound>("raritySound")),
};

} // namespace

const zub::MemberTable BBView::Members{"BBView", &Component::Members, members};
const zub::MemberTable RarityIndicatorController::Members{"RarityIndicatorController", &Component::Members,
                                                          rarityMembers};

// Searches the scene until a player has been found, then keeps the handle. The result is empty if
// there is none, so callers have to check it.
Handle<MusicMan> BBView::MusicPlayer() {
    if (_musicPlayer) return _musicPlayer;
    const auto all = FindAll<MusicMan>();
    return _musicPlayer = all.empty() ? nullptr : all.front();
}

void BBView::PlayTurnSounds(bool isMyTurn) {
    if (oppTurnAmbient) {
        // Comes before Play, since a call of EndTurnSounds or a turn of one's own has left the
        // source disabled.
        oppTurnAmbient->SetEnabled(!isMyTurn);
        if (!isMyTurn) oppTurnAmbient->Play();
    }
    (isMyTurn ? myTurnStart : oppTurnStart)->Play();
    if (const Handle<MusicMan> music = MusicPlayer()) music->SetPlayList(isMyTurn ? "myturn" : "oppturn");
}

// Touches just the ambient sound; the playlist chosen by PlayTurnSounds goes on.
void BBView::EndTurnSounds() {
    if (oppTurnAmbient) oppTurnAmbient->SetEnabled(false);
}

// The gems have their colours by themselves.
const GlowSettingsDictionary RarityIndicatorController::Glows{
    {ItemRarity::legendary, {{1, 0.6f, 0.24f, 1}, {1, 0.86f, 0.6f, 1}}},
    {ItemRarity::rare, {{0.37f, 0.64f, 1, 1}, {0.72f, 0.86f, 1, 1}}},
    {ItemRarity::uncommon, {{0.31f, 0.82f, 0.61f, 1}, {0.7f, 1, 0.86f, 1}}},
    {ItemRarity::common, {{0.66f, 0.71f, 0.77f, 1}, {0.88f, 0.92f, 0.97f, 1}}},
};

// The rarity needs an entry in Glows. Its text becomes part of two resource names: "rare" leads to
// the sprite cardparts/gem_rare and the sound sounds/rarity_rare.
void RarityIndicatorController::SetupCardRarity(ItemRarity rarity) {
    SetupGlowSettings(Glows.at(rarity));
    const std::string name = zub::ToText(rarity);
    icon->SetSprite(Sprite::Need("cardparts/gem_" + name));
    // Replaces the handlers instead of adding one, so a second setup doesn't make the button play
    // two sounds. The handler holds its own copies of the sound handle and the name.
    playSoundButton->OnClick.ReplaceAll(
        [sound = raritySound, name] { sound->PlaySound("sounds/rarity_" + name); });
}

// Either glow may be missing and is then skipped.
void RarityIndicatorController::SetupGlowSettings(const GlowSettings& settings) {
    if (glowSlow) glowSlow->Material()->SetColor("_TintColor", settings.SlowGlowColor);
    if (glowFast) glowFast->Material()->SetColor("_TintColor", settings.FastGlowColor);
}

} // namespace quelt
