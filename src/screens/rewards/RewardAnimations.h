#pragma once

#include "cards/ItemRarity.h"
#include "foundation/Routine.h"
#include "platform/core/scene/Component.h"
#include "platform/core/scene/Tween.h"

#include <functional>
#include <optional>
#include <stop_token>

namespace platform {
class Animator;
class Button;
class CanvasGroup;
class Graphic;
class ParticleSystem;
class RawImage;
class SoundSource;
} // namespace platform

namespace quelt {

struct GlowSettings;
class ZubSound;

// A place to which won things fly, and grow on their way.
class RewardTweener : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    using Callback = std::function<void()>;

    // In seconds.
    float animDelay = 3.8f, moveTime = 1.1f, scaleTime = 0.9f;
    platform::Ease moveEase = platform::Ease::OutQuart, scaleEase = platform::Ease::InOutBack;
    float scaleMultiplier = 1.8f;
    // A stop on the way; may be missing.
    platform::Handle<platform::Object> firstMoveDestination;
    platform::Handle<platform::Object> moveDestination;
    // Lights up there; may be missing.
    platform::Handle<platform::CanvasGroup> lamp;
    // Only for cards from packs.
    platform::Handle<platform::Object> revealDestination, highlight, openParticles;
    platform::Handle<platform::ParticleSystem> particles;
    platform::Handle<platform::Button> button;

    // What is hidden is first seen when it sets off. Whoever cancels ends the wait, not the flight.
    zub::Routine AnimateRewardItem(platform::Handle<platform::Object> target, Callback callback = {},
                                   std::stop_token cancellation = {});
    // Makes room for the next.
    zub::Routine DissolveRewardItem(platform::Handle<platform::Object> target, Callback callback = {},
                                    std::stop_token cancellation = {});

    // A card slips out of its pack and flies to its place.
    zub::Routine AnimatePackRewardItem(platform::Handle<platform::Object> target, Callback cardRevealed);
    // A rare one waits there face down, until the player clicks the pack's button.
    zub::Routine AnimateRarePackRewardItem(platform::Handle<platform::Object> target, Callback cardRevealed);
    void ButtonHighlightOn();
    void ButtonHighlightOff();

private:
    void DimLamp(float alpha, double seconds);
    void LeavePack(platform::Object& card, Callback onArrived);
    void TurnRareCard(platform::Handle<platform::Object> target, Callback cardRevealed);
};

// What a won thing does once it has arrived.
class BaseRewardAnimation : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    virtual void Animate(const std::function<void()>& callback);
};

// Each rarity has a sound of its own.
class ItemRaritySoundManager : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::SoundSource> audioSource;

    void PlaySound(ItemRarity rarity);
};

// A card glows in the colour of its rarity, which is also heard.
class CardRewardAnimation : public BaseRewardAnimation {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Graphic> outline, glowSlow, glowFast;
    platform::Handle<ItemRaritySoundManager> raritySoundManager;
    // Lets the card shine; off until then.
    platform::Handle<platform::Animator> animator;
    // Opens the close-up where there is one. Only foils have it.
    platform::Handle<platform::Button> zoomButton;
    std::optional<ItemRarity> Rarity;

    void Animate(const std::function<void()>& callback) override;
    void SetupGlowSettings(const GlowSettings& settings);
};

// A card that fades to grey, and lets what comes in its place grow out of it.
class DuplicateRewardArena : public BaseRewardAnimation {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Graphic> face;

    void SetRewardTransform(platform::Handle<platform::Object> reward);
    void Animate(const std::function<void()>& callback) override;

private:
    platform::Handle<platform::Object> reward_;
};

// Shows a won foil as large as the window allows, until the next click.
class FoilCardZoomPanel : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // What is seen only then.
    platform::Handle<platform::Object> panel;
    platform::Handle<platform::RawImage> image;

    void ZoomFoil(const platform::RawImage& foil);
    void Close();
};

// The moments at which a chest is heard.
class RewardsChestSounds : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<ZubSound> keyUnlockSound, creakSound;

    // Each plays the other one: the chests' animations count on it.
    void PlayKeyUnlockSound();
    void PlayCreakSound();
};

} // namespace quelt
