#pragma once

#include "board/cards/CardRegister.h"
#include "engine/ViewManager.h"
#include "platform/core/scene/Color.h"
#include "platform/core/scene/Component.h"
#include "platform/drawing/Material.h"
#include "shell/bundles/ImageCache.h"
#include "uikit/anim/IZubAnim.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace platform {
class CanvasGroup;
class MeshRenderer;
class TextMesh;
} // namespace platform

namespace quelt {

class AnimationPace;
class Battleboard;
class BattleboardEffects;
class BattleboardTransition;
class CardsStacker;
class ViewCard;
class ViewPlayer;
class ZubBaseScroller;
class ZubCardSystem;
enum class CardTextureSize : int;

// What the table asks of the rest of the board. Whatever is missing is left out.
struct TableSurroundings {
    // Until the player has looked at cards that are shown to him.
    std::function<AnimPtr()> WaitForClick;
    // Before cards are shown that were hidden so far.
    std::function<void()> BeforeReveal;
    // Buttons, lists and the camera make way for cards that are about to move.
    std::function<void()> BeforeMove;
    // The player who may act, once the first phase has been announced.
    std::function<std::optional<int>()> InitiativePlayer;
    std::function<void(const std::string&)> ShowStatus;
    // Of cards that come into play.
    std::function<void(const std::vector<QueltServerCore::CardData>&)> PlayCardSound;
    std::function<void(const std::string& player, const std::string& opponent)> StoreNames;
};

// Shows a game as cards on a table: builds the table from both players' data, and follows every event of a
// view, each when its turn comes in the animation queue.
//
//     table->UseArt(images, bundles);
//     table->Watch(view);
//     table->InitUi(me, opponent);
//     table->FadeIn();
class BoardTable : public platform::Component {
public:
    using CardData = QueltServerCore::CardData;
    using PlayerData = QueltServerCore::PlayerData;
    using Cards = std::vector<CardData>;
    using Damage = std::vector<std::pair<QueltServerCore::EffectTarget, int>>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<Battleboard> battleboard; // for cards; may be missing

    // --- Set in the scene ---
    platform::Handle<ZubCardSystem> cardSystem;
    platform::Handle<ViewPlayer> myPlayer, oppPlayer;
    platform::Handle<platform::Object> cardPrefab;
    platform::Handle<BattleboardEffects> effects;
    platform::Handle<AnimationPace> motions; // what cards do on their way
    platform::Handle<CardsStacker> cardsStacker;
    platform::Handle<platform::TextMesh> myInHandCounterText, oppInHandCounterText;
    // The three parts of the ground: the two playmats, and the lane between them.
    platform::Handle<platform::MeshRenderer> myPlaymat, oppPlaymat, lane;
    platform::TexturePtr defaultAvatar;
    platform::Handle<platform::Object> defaultEnvironment;
    platform::Handle<platform::CanvasGroup> envBlankOut;
    platform::Color inactivePlaymatColor{0.78f, 0.78f, 0.84f, 1};
    // Shortens the way of a single card from a discard pile out of the game.
    bool useFastRecycleAnimation = false;

    TableSurroundings Surroundings;

    void UseArt(ImageCachePtr images, BundleCachePtr bundles);
    void Watch(QueltServerCore::ViewBase& view);

    // --- The events of the view ---
    void InitUi(PlayerData player, PlayerData opponent);
    void SetPlayerData(const PlayerData& player);
    void SetCardsData(const Cards& cards);
    void ShowStatusText(const std::string& message, bool isOwner);
    void MoveCards(const QueltServerCore::MoveCardsAction& action, bool dontRestack = false);
    void MoveCards(const Cards& cards, QueltServerCore::MoveCardReason reason, bool dontRestack = false);
    void DealDamage(const Damage& damage, const std::string& effectId);
    // Those of these cards that lie elsewhere go to where their records have them.
    void PutBack(const Cards& cards);

    void FadeIn();
    void AnimatePlaymatForMyTurn();
    void AnimatePlaymatForOppTurn();

    // --- What lies on the table ---
    const CardRegister& Register() const { return register_; }
    int MyId() const { return myId_; }
    bool IsMine(const CardData& card) const { return card.ControllerId == myId_; }
    platform::Handle<ZubBaseScroller> Zone(const std::string& name) const;
    void UpdateInHandCounts();

    // --- For cards and lists of cards ---
    // A face-down card that lies nowhere yet.
    platform::Handle<ViewCard> MakeCard(platform::Handle<platform::Object> parent = {});
    void SetCardFace(const platform::Handle<ViewCard>& card, CardTextureSize size);
    void DeductTokenCards(const Cards& cards);

private:
    friend class CardMoves;

    void InitPlayer(ViewPlayer& avatar, const PlayerData& player, const std::string& deck);
    void InitCardsForScroller(const std::optional<Cards>& cards, const std::string& zone,
                              const std::function<bool(const CardData&)>& belongs = nullptr);
    void ShowPlaymats(const std::string& mine, const std::string& theirs);
    void SetCardData(const CardData& card);
    // Queues what an event brings. It finds the table as the events before have left it.
    void InTurn(std::function<void(BoardTable&)> follow);
    void ShowDamage(const Damage& damage, const std::string& effectId);
    void AllocateDrawCards(const Cards& cards);
    void AllocateTokenCards(const Cards& cards);
    // Lets the object show the card from now on.
    void Show(const platform::Handle<ViewCard>& view, const CardData& card);
    platform::Handle<platform::Object> HurtObject(const QueltServerCore::EffectTarget& target) const;
    AnimPtr Strike(const AnimPtr& hits);
    void ColourPlaymats(platform::Color mine, platform::Color theirs);

    CardRegister register_;
    ImageCachePtr imageCache_;
    BundleCachePtr streamingAssetsCache_;
    int myId_ = -1;
    bool hasPlaymats_ = false;
};

} // namespace quelt
