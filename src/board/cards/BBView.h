#pragma once

#include "cards/ItemRarity.h"
#include "platform/core/scene/Color.h"
#include "platform/core/scene/Component.h"
#include "platform/ui/Sprite.h"
#include "shell/bundles/ImageCache.h"

#include <array>
#include <functional>
#include <map>
#include <string>

namespace platform {
class Button;
class Image;
class RawImage;
class SoundSource;
class WorldRenderer;
} // namespace platform
namespace QueltServerCore {
struct DbCard;
}

namespace quelt {

class MusicMan;

// Where the panels that show cards large get their pictures and records from.
struct CardLoaders {
    using OnPicture = std::function<void(ImageCache::TexturePtr)>;

    std::function<void(const std::string& cardId, bool isFoiled, platform::RawImage&)> ZoomCard;
    std::function<ImageCache::TexturePtr(const std::string& cardId)> CardImage;
    std::function<void(const std::string& cardId, OnPicture)> BlankCardImage;
    std::function<const QueltServerCore::DbCard*(const std::string& cardId)> CardRecord;
};

// What is heard when the turn goes over, and the loaders for the board's panels.
class BBView : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::SoundSource> oppTurnAmbient, myTurnStart, oppTurnStart;
    CardLoaders Loaders;

    void PlayTurnSounds(bool isMyTurn);
    // When no turn goes on any more.
    void EndTurnSounds();
    // Missing when the scene has none.
    platform::Handle<MusicMan> MusicPlayer();

private:
    platform::Handle<MusicMan> _musicPlayer;
};

// The layers in which a card glows.
struct GlowSettings {
    platform::Color SlowGlowColor, FastGlowColor;
};
using GlowSettingsDictionary = std::map<ItemRarity, GlowSettings>;

// The rarity of a card that is shown large: a gem, its glow, and a sound for those who click it.
class RarityIndicatorController : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Image> icon;
    platform::Handle<platform::WorldRenderer> glowSlow, glowFast; // may be missing
    platform::Handle<platform::Button> playSoundButton;
    platform::Handle<platform::SoundSource> raritySound;

    static const GlowSettingsDictionary Glows;
    void SetupCardRarity(ItemRarity rarity);
    void SetupGlowSettings(const GlowSettings& settings);
};

} // namespace quelt
