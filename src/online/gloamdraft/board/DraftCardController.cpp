#include "online/gloamdraft/board/DraftCardController.h"

#include "board/cards/CardMotion.h"
#include "cards/XmlLoaders.h"
#include "foundation/Errors.h"
#include "foundation/Format.h"
#include "foundation/Logging.h"
#include "foundation/Text.h"
#include "online/gloamdraft/board/DraftCardStrip.h"
#include "online/gloamdraft/board/DraftDeckRow.h"
#include "online/gloamdraft/core/GloamDraftLogic.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Random.h"
#include "platform/core/scene/Template.h"
#include "platform/core/scene/Tween.h"
#include "platform/drawing/DrawGroup.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/world/Collider.h"
#include "platform/world/MeshRenderer.h"
#include "uikit/anim/Animations.h"
#include "uikit/anim/WaitAnims.h"
#include "uikit/anim/ZubSound.h"
#include "uikit/cards/ScrollerExtensions.h"

#include <algorithm>

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

using This = DraftCardController;

// The cards of the opponent have no face until he hands them over.
constexpr const char* Placeholder = "";
// Until the opponent's cards set off to meet those that the player gives away.
constexpr float HeadStart = 0.1f;
// A card of the deck becomes a strip when it has nearly arrived.
constexpr double StripDelay = 0.26, StripSeconds = 0.16;
constexpr double BurnSeconds = 0.5;
constexpr Color Charred{0.3f, 0.08f, 0.04f, 1};

const zub::Member members[] = {
    Required(Field<&This::myHand>("myHand")),
    Required(Field<&This::myDeck>("myDeck")),
    Required(Field<&This::oppHand>("oppHand")),
    Required(Field<&This::oppDeck>("oppDeck")),
    Required(Field<&This::passScroller>("passScroller")),
    Required(Field<&This::burnScroller>("burnScroller")),
    Required(Field<&This::cardPrefab>("cardPrefab")),
    Required(Field<&This::source>("source")),
    Required(Field<&This::flames>("flames")),
    Field<&This::dealtSound>("dealtSound"),
    Field<&This::takenSound>("takenSound"),
    Field<&This::burnedSound>("burnedSound"),
    Field<&This::BaseAnimationTime>("BaseAnimationTime"),
};

// Takes one of them out, whichever.
Handle<Object> takeAny(ZubBaseScroller::ElementList& cards) {
    const auto card = cards.begin() + Random::Range(0, static_cast<int>(cards.size()));
    const Handle<Object> taken = *card;
    cards.erase(card);
    return taken;
}

void play(const Handle<ZubSound>& sound) {
    if (sound) sound->Play();
}

} // namespace

const zub::MemberTable This::Members{"DraftCardController", &Component::Members, members};

// --- Piles ---

This::Cards This::CardsOf(const ZubBaseScroller& pile) {
    Cards cards;
    for (const Handle<Object>& card : pile.elements())
        if (card) cards.push_back(card->Get<DraftViewCard>());
    return cards;
}

This::Ids This::DeckIds() const {
    Ids ids;
    for (const Handle<DraftViewCard>& card : CardsOf(*myDeck)) ids.push_back(card->CardId());
    return ids;
}

Object& This::CreateCard(const std::string& id) {
    const Handle<Object> object = Copy(cardPrefab, Owner());
    object->Place().SetPosition(source->Place().Position());
    object->Place().SetRotation(source->Place().Rotation());
    object->Place().SetLocalScale(source->Place().LocalScale());
    object->Need<CardMotion>().Land();
    auto& card = object->Need<DraftViewCard>();
    card.SetFaceLoader(loader_);
    card.SetCardId(id);
    card.SetHandlers(FlexEvents::Empty());
    return *object;
}

This::Elements This::MakeCards(const Ids& ids) {
    Elements cards;
    for (const std::string& id : ids) cards.emplace_back(CreateCard(id));
    return cards;
}

void This::Put(ZubBaseScroller& pile, const Elements& cards) {
    for (const Handle<Object>& card : cards) card->SetParent(pile.Owner());
    pile.SetElements(cards);
}

void This::PutAway(ZubBaseScroller& pile, const Elements& cards) {
    for (const Handle<Object>& card : pile.elements())
        if (card) card->Destroy();
    Put(pile, cards);
}

// --- Moves ---

AnimPtr This::Animate(const GloamDraftMoveData& move) {
    zub::ZubLogger::Log(zub::Format("Animate {0} {1}", move.MoveType, zub::Join(move.Cards, ",")));
    if (GloamDraftLogic::IsEndMove(move)) return Animations::Empty();
    const auto change = GloamDraftLogic::IsRecieve5(move)   ? &This::DealNewHands
                        : GloamDraftLogic::IsRecieve4(move) ? &This::SwapHands
                        : GloamDraftLogic::IsSend1(move)    ? &This::PassRest
                        : GloamDraftLogic::IsSend2(move)    ? &This::BurnRest
                                                            : nullptr;
    if (!change) throw zub::ArgumentError("Unhandled animation");
    const bool isReceived = move.MoveType == GloamDraftMoveType::receive;
    return Animations::Defer(
        [self = Handle<This>(this), change, cards = move.Cards, isReceived]() -> AnimPtr {
            if (!self) return Animations::Empty();
            (*self.*change)(cards);
            self->Fly();
            if (!isReceived) return std::make_shared<SleepAnim>(HeadStart);
            return Animations::Animate([self] { return !self || self->flight_.IsDone(); });
        });
}

void This::Fly() {
    StopRoutine(flight_);
    std::vector<AnimPtr> moves;
    for (const Handle<ZubBaseScroller>& pile :
         {myHand, Handle<ZubBaseScroller>(myDeck), oppHand, oppDeck, passScroller, burnScroller})
        moves.push_back(ScrollerExtensions::Refresh(*pile, BaseAnimationTime, Elements(pile->elements())));
    flight_ = StartRoutine(Play(Animations::Parallel(std::move(moves))));
}

zub::Routine This::Play(AnimPtr anim) {
    anim->Start();
    for (anim->Tick(); !anim->IsEnded(); anim->Tick()) co_await zub::NextFrame();
}

// The opponent takes two of the cards that he still has, and burns the others.
void This::DealNewHands(const Ids& ids) {
    Elements theirs = oppHand->elements();
    if (!theirs.empty()) {
        Elements taken;
        while (!theirs.empty() && taken.size() < 2) taken.push_back(takeAny(theirs));
        PutAway(*burnScroller, theirs);
        PutAway(*oppDeck, taken);
    }
    PutAway(*myHand, MakeCards(ids));
    Put(*oppHand, MakeCards(Ids(ids.size(), Placeholder)));
    play(dealtSound);
}

// The opponent takes one of his cards and hands over the others, which show their faces now.
void This::SwapHands(const Ids& ids) {
    Elements theirs = oppHand->elements();
    // A draft that goes on here begins with cards that nobody has seen coming.
    const bool isBeginning = theirs.empty();
    if (!isBeginning) PutAway(*oppDeck, {takeAny(theirs)});
    while (theirs.size() < ids.size()) theirs.emplace_back(CreateCard(Placeholder));
    for (std::size_t i = 0; i < ids.size(); ++i) theirs[i]->Need<DraftViewCard>().SetCardId(ids[i]);
    PutAway(*myHand, theirs);
    Put(*oppHand, isBeginning ? MakeCards(Ids(ids.size(), Placeholder)) : passScroller->elements());
    passScroller->SetElements({});
    play(dealtSound);
}

void This::Take(const Ids& ids) {
    Elements deck = myDeck->elements(), rest;
    for (const Handle<DraftViewCard>& card : CardsOf(*myHand)) {
        card->SetHandlers(FlexEvents::Empty());
        card->SetHighlight({});
        card->SetRaised(false);
        (std::ranges::count(ids, card->CardId()) > 0 ? deck : rest).push_back(card->Owner());
    }
    Put(*myDeck, deck);
    PrepareDeck();
    myHand->SetElements(rest);
    play(takenSound);
}

void This::PassRest(const Ids& taken) {
    Take(taken);
    Put(*passScroller, myHand->elements());
    myHand->SetElements({});
}

void This::BurnRest(const Ids& taken) {
    Take(taken);
    for (const Handle<DraftViewCard>& card : PlayerCards()) Burn(*card);
    PutAway(*burnScroller, myHand->elements());
    myHand->SetElements({});
    play(burnedSound);
}

// A picture of the card burns in its place; the card itself is out of sight by then.
void This::Burn(DraftViewCard& card) const {
    const MeshRenderer& face = *card.face;
    Object& burning = *Object::Make("Burning");
    burning.Add<DrawGroup>();
    burning.Place().SetPosition(face.Owner().Place().Position());
    // Flat, for what lies behind a card would show through.
    burning.Place().SetLocalScale(Scaled(face.Owner().Place().Scale(), {1, 1.4f, 1}));
    const Handle<MeshRenderer> picture = burning.Add<MeshRenderer>();
    picture->SetMaterial(std::make_shared<Material>(face.Materials().At(0)));
    const auto fade = [&](Color color, double delay) {
        platform::Animate(Change(*picture, &MeshRenderer::Color, &MeshRenderer::SetColor, color),
                          BurnSeconds / 2, {.Ease = Ease::Linear, .Delay = delay});
    };
    fade(Charred, 0);
    fade(Charred.WithAlpha(0), BurnSeconds / 2);
    Copy(flames)->Place().SetPosition(burning.Place().Position() + flames->Place().LocalPosition());
    burning.Destroy(BurnSeconds);
    card.Owner().Need<CardMotion>().Vanish(BurnSeconds);
}

// --- The own deck ---

void This::PrepareDeck() {
    if (!cards_) {
        QueltServerCore::OrvelXmlLoader loader;
        cards_.emplace(loader);
    }
    const Cards deck = CardsOf(*myDeck);
    const Vector2 size = myDeck->VisibleSize(static_cast<int>(deck.size()));
    for (const Handle<DraftViewCard>& card : deck) {
        DraftCardStrip& strip = *card->strip;
        if (!card->OnPointedAt) {
            const auto& all = cards_->Cards();
            const auto known = std::ranges::find(all, card->CardId(), &QueltServerCore::DbCard::stringId);
            // A newer server may deal others: their strips stay dark.
            if (known != all.end()) strip.Show(*known);
            strip.group->SetAlpha(0);
            platform::Animate(Change(*strip.group, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, 1.f),
                              StripSeconds,
                              {.Delay = StripDelay, .OnEnd = [card] { card->turning->SetActive(false); }});
            card->OnPointedAt = [this, card](bool isPointedAt) {
                if (OnDeckCardPointedAt) OnDeckCardPointedAt(*card, isPointedAt);
            };
            card->SetHandlers(FlexEvents::Click([this, card](Handle<Object>) {
                if (OnDeckCardClick) OnDeckCardClick(*card);
            }));
        }
        strip.SetSize(size);
        // Else the pointer finds the card beside it, whose larger part lies beneath.
        card->Owner().Need<BoxCollider>().Size = {size.x, size.y, 0};
        strip.SetNewest(card == deck.back());
    }
}

void This::ShowDeck(const Ids& ids) {
    if (ids == DeckIds()) return;
    Elements before = myDeck->elements(), deck;
    for (const std::string& id : ids) {
        const auto known =
            std::ranges::find(before, id, [](const Handle<Object>& card) { return card->Name(); });
        deck.push_back(known != before.end() ? *known : Handle<Object>(CreateCard(id)));
        if (known != before.end()) before.erase(known);
    }
    for (const Handle<Object>& card : before) card->Destroy();
    Put(*myDeck, deck);
    PrepareDeck();
    ScrollerExtensions::InitializeElements(*myDeck, deck);
}

void This::CreateDecks(int count) {
    const Ids cards(static_cast<std::size_t>(std::max(0, count)), Placeholder);
    ShowDeck(cards);
    PutAway(*oppDeck, MakeCards(cards));
    ScrollerExtensions::InitializeElements(*oppDeck, oppDeck->elements());
}

InputModePtr This::NullInput() {
    const auto activate = [self = Handle<This>(this)] {
        if (!self) return;
        for (const Handle<DraftViewCard>& card : self->PlayerCards()) {
            card->SetHandlers(FlexEvents::Empty());
            card->SetHighlight({});
        }
    };
    return InputModes::Create("NullInput", activate, InputModes::Objects{});
}

} // namespace quelt
