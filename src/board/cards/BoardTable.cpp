#include "board/cards/BoardTable.h"

#include "board/cards/BattleboardEffects.h"
#include "board/cards/BoardLog.h"
#include "board/cards/CardLook.h"
#include "board/cards/CardMoves.h"
#include "board/cards/CardsStacker.h"
#include "board/cards/PlayerStatusManager.h"
#include "board/motions/AnimationPace.h"
#include "board/ViewCard.h"
#include "board/ViewPlayer.h"
#include "client/UserProfile.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/TextMesh.h"
#include "platform/world/LayeredPicture.h"
#include "platform/world/MeshRenderer.h"
#include "shell/bundles/AssetBundleCacheExtensions.h"
#include "shell/bundles/BundleHelper.h"
#include "uikit/anim/ZubAnimController.h"
#include "uikit/cards/ZubBaseScroller.h"
#include "uikit/cards/ZubCardSystem.h"

#include <algorithm>

namespace quelt {

using namespace platform;
using QueltServerCore::CardLocation;
using QueltServerCore::MoveCardReason;
using zub::Field;

namespace {

constexpr double FadeSeconds = 1, PlaymatSeconds = 2;
// Removed cards are seen for so long.
constexpr double FarewellSeconds = 1;

const zub::Member members[] = {
    Required(Field<&BoardTable::cardSystem>("cardSystem")),
    Required(Field<&BoardTable::myPlayer>("myPlayer")),
    Required(Field<&BoardTable::oppPlayer>("oppPlayer")),
    Required(Field<&BoardTable::cardPrefab>("cardPrefab")),
    Required(Field<&BoardTable::effects>("effects")),
    Required(Field<&BoardTable::motions>("motions")),
    Required(Field<&BoardTable::cardsStacker>("cardsStacker")),
    Required(Field<&BoardTable::myInHandCounterText>("myInHandCounterText")),
    Required(Field<&BoardTable::oppInHandCounterText>("oppInHandCounterText")),
    Required(Field<&BoardTable::myPlaymat>("myPlaymat")),
    Required(Field<&BoardTable::oppPlaymat>("oppPlaymat")),
    Required(Field<&BoardTable::lane>("lane")),
    Field<&BoardTable::defaultAvatar>("defaultAvatar"),
    Field<&BoardTable::defaultEnvironment>("defaultEnvironment"),
    Field<&BoardTable::envBlankOut>("envBlankOut"),
    Field<&BoardTable::inactivePlaymatColor>("inactivePlaymatColor"),
    Field<&BoardTable::useFastRecycleAnimation>("useFastRecycleAnimation"),
};

Handle<ViewCard> takeTop(std::vector<Handle<ViewCard>>& deck) {
    const Handle<ViewCard> top = deck.back();
    deck.pop_back();
    return top;
}

} // namespace

const zub::MemberTable BoardTable::Members{"BoardTable", &Component::Members, members};

void BoardTable::UseArt(ImageCachePtr images, BundleCachePtr bundles) {
    imageCache_ = std::move(images);
    streamingAssetsCache_ = std::move(bundles);
}

void BoardTable::Watch(QueltServerCore::ViewBase& view) {
    view.InitUiAction.Subscribe(
        [this](const PlayerData& player, const PlayerData& opponent) { InitUi(player, opponent); });
    view.MoveCardsAction.Subscribe(
        [this](const QueltServerCore::MoveCardsAction& action) { MoveCards(action); });
    view.DealDamageAction.Subscribe(
        [this](const Damage& damage, const std::string& effectId) { DealDamage(damage, effectId); });
    view.SetPlayerAction.Subscribe([this](const PlayerData& player) { SetPlayerData(player); });
    view.SetCardsAction.Subscribe([this](const Cards& cards) { SetCardsData(cards); });
    view.StatusTextAction.Subscribe(
        [this](const std::string& message, bool isOwner) { ShowStatusText(message, isOwner); });
}

Handle<ZubBaseScroller> BoardTable::Zone(const std::string& name) const {
    return cardSystem->GetScroller(name);
}

// --- Building the table ---

void BoardTable::InitUi(PlayerData player, PlayerData opponent) {
    BoardLog().Log("--->>>>>> InitUi! <<<<<<");
    myId_ = player.Id;
    for (PlayerData* data : {&player, &opponent})
        if (data->Playmat.empty()) data->Playmat = "good1";
    CallIfSet(Surroundings.StoreNames, player.Name, opponent.Name);
    InitPlayer(*myPlayer, player, "Player.Deck");
    InitPlayer(*oppPlayer, opponent, "Opp.Deck");
    const std::pair<const PlayerData&, std::string> sides[] = {{player, "Player."}, {opponent, "Opp."}};
    for (const auto& [data, side] : sides) {
        InitCardsForScroller(data.Hand, side + "Hand");
        InitCardsForScroller(data.InPlay, side + "Combat",
                             [](const CardData& card) { return card.IsInCombat(); });
        InitCardsForScroller(data.InPlay, side + "InPlay",
                             [](const CardData& card) { return !card.IsInCombat(); });
        InitCardsForScroller(data.DiscardPile, side + "Discard");
        InitCardsForScroller(data.SpellCast, side + "SpellCast");
    }
    ShowPlaymats(player.Playmat, opponent.Playmat);
    UpdateInHandCounts();
}

void BoardTable::InitPlayer(ViewPlayer& avatar, const PlayerData& player, const std::string& deck) {
    avatar.playerStatus->table = this;
    avatar.UpdatePlayerData(player);
    AssetBundleCacheExtensions::LoadAsset<Texture>(
        streamingAssetsCache_, *this, BundleHelper::AVATARS_BUNDLE, player.Avatar,
        [this, shown = Handle<ViewPlayer>(avatar)](TexturePtr picture, bool) {
            shown->UpdateAvatarImage(picture ? picture : defaultAvatar);
        },
        [] { BoardLog().LogError("Cannot load avatars bundle"); });
    avatar.DeckCards.clear();
    ZubBaseScroller::ElementList cards;
    for (int i = 0; i < player.DeckCount; ++i) {
        avatar.DeckCards.push_back(MakeCard());
        cards.push_back(avatar.DeckCards.back()->Owner());
    }
    Zone(deck)->ResetElements(cards);
    if (const Handle<ZubBaseScroller> avatars = Zone("FakeAvatarsScroller"))
        avatars->AddElement(avatar.Owner());
}

void BoardTable::InitCardsForScroller(const std::optional<Cards>& cards, const std::string& zone,
                                      const std::function<bool(const CardData&)>& belongs) {
    ZubBaseScroller::ElementList objects;
    Cards shown;
    for (const CardData& card : cards.value_or(Cards{})) {
        if (belongs && !belongs(card)) continue;
        const Handle<ViewCard> view = MakeCard();
        Show(view, card);
        objects.push_back(view->Owner());
        shown.push_back(card);
    }
    Zone(zone)->ResetElements(objects);
    for (const CardData& card : shown) register_.View(card.Id)->ApplyUIAnims(card);
}

// Both mats and the lane are painted into one picture: three of this size would cost more than all cards.
void BoardTable::ShowPlaymats(const std::string& mine, const std::string& theirs) {
    const BundlePtr environments = streamingAssetsCache_->GetBundle(BundleHelper::ENVIRONMENTS_BUNDLE);
    if (!environments) return BoardLog().LogError("Cannot load environments bundle");
    const std::string bundle = std::string(BundleHelper::ENVIRONMENTS_BUNDLE) + "/";
    const auto half = [&](const std::string& playmat, const char* side) {
        // The server may know playmats that are newer than this game.
        const bool isKnown = std::ranges::count(environments->GetAllAssetNames(), playmat + side) > 0;
        return bundle + (isKnown ? playmat : UserProfile::ParsePlaymat("")) + side;
    };
    const auto layers = half(mine, "_bottom") + "," + half(theirs, "_top") + "," + bundle + "lane";
    const TexturePtr ground = Texture::Of(LayeredPicture::Paint(layers), TextureUse::Scaled);
    for (const Handle<MeshRenderer>& part : {myPlaymat, oppPlaymat, lane}) {
        part->SetTexture(ground);
        part->Owner().SetActive(true);
    }
    hasPlaymats_ = true;
    if (defaultEnvironment) defaultEnvironment->Destroy();
}

void BoardTable::FadeIn() {
    if (!envBlankOut) return;
    Animate(Change(*envBlankOut, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, 0.f), FadeSeconds,
            {.OnEnd = [cover = envBlankOut] { cover->Owner().Destroy(); }});
}

void BoardTable::AnimatePlaymatForMyTurn() {
    ColourPlaymats(White, inactivePlaymatColor);
}

void BoardTable::AnimatePlaymatForOppTurn() {
    ColourPlaymats(inactivePlaymatColor, White);
}

void BoardTable::ColourPlaymats(Color mine, Color theirs) {
    if (!hasPlaymats_) return;
    for (const auto& [mat, colour] : {std::pair{myPlaymat, mine}, {oppPlaymat, theirs}}) {
        Tweens::Kill(mat);
        Animate(Change(*mat, &MeshRenderer::Color, &MeshRenderer::SetColor, colour), PlaymatSeconds);
    }
}

// --- Changes ---

void BoardTable::SetPlayerData(const PlayerData& player) {
    for (const Handle<ViewPlayer>& avatar : {myPlayer, oppPlayer})
        if (avatar->Player() && avatar->Player()->Id == player.Id) return avatar->UpdatePlayerData(player);
    BoardLog().LogWarning("[SetPlayerData] cannot find player by Id {0}", player.Id);
}

void BoardTable::InTurn(std::function<void(BoardTable&)> follow) {
    cardSystem->animController.AnimController().AddSteps(
        [self = Handle<BoardTable>(this), follow = std::move(follow)] {
            if (self) follow(*self);
        });
}

void BoardTable::SetCardsData(const Cards& cards) {
    InTurn([cards](BoardTable& self) {
        for (const CardData& card : cards) self.SetCardData(card);
    });
}

void BoardTable::SetCardData(const CardData& card) {
    const Handle<ViewCard> view = register_.View(card.Id);
    if (!view) return BoardLog().LogWarning("[SetCardData] cannot find view card by id {0}", card.Id);
    view->ApplyUIAnims(card);
    // By then the object may show another card.
    cardSystem->animController.Add([view, card] {
        if (view && view->Card() && view->Card()->Id == card.Id) view->SetCard(card);
    });
}

void BoardTable::ShowStatusText(const std::string& message, bool isOwner) {
    if (isOwner || !Surroundings.ShowStatus) return;
    cardSystem->animController.Add([show = Surroundings.ShowStatus, message] { show(message); });
}

void BoardTable::UpdateInHandCounts() {
    myInHandCounterText->SetText(std::to_string(Zone("Player.Hand")->Count()));
    oppInHandCounterText->SetText(std::to_string(Zone("Opp.Hand")->Count()));
}

void BoardTable::MoveCards(const QueltServerCore::MoveCardsAction& action, bool dontRestack) {
    MoveCards(action.Cards, action.Reason, dontRestack);
}

void BoardTable::MoveCards(const Cards& cards, QueltServerCore::MoveCardReason reason, bool dontRestack) {
    if (cards.empty()) return;
    motions->Follow();
    CallIfSet(Surroundings.BeforeMove);
    InTurn([moves = CardMoves(*this, cards, reason, dontRestack)](BoardTable&) { CardMoves(moves).Start(); });
}

void BoardTable::PutBack(const Cards& cards) {
    InTurn([cards](BoardTable& self) {
        for (const CardData& card : cards) {
            const std::string home = (self.IsMine(card) ? "Player." : "Opp.") +
                                     (card.IsInCombat() ? std::string("Combat") : zub::ToText(card.Location));
            const Handle<ViewCard> view = self.register_.View(card.Id);
            if (view && view->Owner().Parent()->Name() != home)
                self.MoveCards({card}, card.IsInCombat() ? MoveCardReason::Attack : MoveCardReason::Move);
        }
    });
}

// --- Cards ---

Handle<ViewCard> BoardTable::MakeCard(Handle<Object> parent) {
    const Handle<ViewCard> view =
        Copy(cardPrefab, parent ? parent : Handle<Object>(Owner()))->Get<ViewCard>();
    view->battleboard = battleboard;
    view->table = this;
    return view;
}

void BoardTable::Show(const Handle<ViewCard>& view, const CardData& card) {
    register_.Add(card, view);
    view->SetCard(card);
    SetCardFace(view, CardTextureSize::Normal);
}

void BoardTable::SetCardFace(const Handle<ViewCard>& view, CardTextureSize size) {
    if (!view || !view->Card()) return;
    const CardData& card = *view->Card();
    view->look->ShowFace(imageCache_, card.StringId, card.IsFoil(), size == CardTextureSize::Zoom);
}

// Known cards come as cards of their deck. Those that have an object already keep it.
void BoardTable::AllocateDrawCards(const Cards& cards) {
    for (const CardData& card : cards) {
        if (register_.View(card.Id)) continue;
        ViewPlayer& avatar = IsMine(card) ? *myPlayer : *oppPlayer;
        if (avatar.DeckCards.empty()) {
            const Handle<ZubBaseScroller> deck = Zone(IsMine(card) ? "Player.Deck" : "Opp.Deck");
            avatar.DeckCards.push_back(MakeCard(deck->Owner()));
            ZubBaseScroller::ElementList all = deck->elements();
            all.push_back(avatar.DeckCards.back()->Owner());
            deck->ResetElements(all);
        }
        Show(takeTop(avatar.DeckCards), card);
    }
}

void BoardTable::AllocateTokenCards(const Cards& cards) {
    const Handle<ZubBaseScroller> start =
        Zone(IsMine(cards.front()) ? "Player.TokenStart" : "Opp.TokenStart");
    ZubBaseScroller::ElementList objects;
    for (const CardData& card : cards) {
        const Handle<ViewCard> view = MakeCard(start->Owner());
        Show(view, card);
        objects.push_back(view->Owner());
    }
    start->ResetElements(objects);
}

void BoardTable::DeductTokenCards(const Cards& cards) {
    for (const CardData& card : cards) {
        const Handle<ViewCard> view = register_.View(card.Id);
        if (!view) continue;
        view->DestroyWithDelay(FarewellSeconds);
        register_.Remove(card.Id);
    }
}

} // namespace quelt
