#include "board/cards/CardMoves.h"

#include "board/cards/BoardLog.h"
#include "board/cards/CardsStacker.h"
#include "board/motions/AnimationPace.h"
#include "board/ui/BattleboardTransition.h"
#include "board/ViewCard.h"
#include "board/ViewPlayer.h"
#include "client/QueltPlayerPrefs.h"
#include "foundation/Clock.h"
#include "platform/core/scene/Object.h"
#include "uikit/anim/Animations.h"
#include "uikit/cards/ScrollerItem.h"
#include "uikit/cards/ZubBaseScroller.h"
#include "uikit/cards/ZubCardSystem.h"

#include <algorithm>

namespace quelt {

using platform::Handle;
using platform::Object;
using QueltServerCore::CardLocation;
using Reason = QueltServerCore::MoveCardReason;
using Scroller = Handle<ZubBaseScroller>;

namespace {

// Seconds between one card and the next, at the usual speed of animations.
constexpr float BanishPace = 0.07f, DealPace = 0.08f;

float speed() {
    return QueltPlayerPrefs::AnimationsSpeed.Value();
}

} // namespace

CardMoves::CardMoves(BoardTable& table, std::vector<CardData> cards, Reason reason, bool dontRestack)
    : table_(table), cards_(std::move(cards)), reason_(reason), dontRestack_(dontRestack),
      isMine_(table.IsMine(cards_.front())) {
    if (table.Surroundings.InitiativePlayer)
        localHasInitiative_ = table.Surroundings.InitiativePlayer() == table.MyId();
}

bool CardMoves::Is(std::initializer_list<Reason> reasons) const {
    return std::ranges::count(reasons, reason_) > 0;
}

void CardMoves::Start() {
    BoardLog().Log("[MoveCards] MoveCardReason = {0}, cards {1}", zub::ToText(reason_), cards_.size());
    if (Is({Reason::Draw, Reason::TricksterReveal, Reason::RevealDeck})) table_.AllocateDrawCards(cards_);
    if (Is({Reason::AddToken, Reason::AddCard})) table_.AllocateTokenCards(cards_);
    if (const Scroller to = table_.Zone(Destination())) MoveTo(to);
}

std::string CardMoves::Destination() const {
    const std::string side = isMine_ ? "Player." : "Opp.";
    const CardLocation location = cards_.front().Location;
    if (reason_ == Reason::Reveal && !isMine_) return "Opp.Reveal";
    if (reason_ == Reason::RevealDeck) return side + "RevealDeck";
    if (reason_ == Reason::TricksterReveal)
        return localHasInitiative_ ? "Player.AnyReveal" : "Opp.RevealDeck";
    if (location == CardLocation::RemovedFromGame) return side + "TokenEnd";
    if (Is({Reason::Attack, Reason::Block})) return side + "Combat";
    return side + zub::ToText(location);
}

MoveCardAnimItem::Transitions CardMoves::Transitions(const Scroller& to) const {
    const TransitionPlayer mover = isMine_ ? TransitionPlayer::Me : TransitionPlayer::Opponent;
    auto transitions = table_.motions->Owner().AllInChildren<BattleboardTransition>();
    std::erase_if(transitions, [&](const auto& transition) {
        return !transition->IsApplicable(to, reason_, mover, static_cast<int>(cards_.size())) ||
               LeavesOut(*transition);
    });
    return {transitions.begin(), transitions.end()};
}

bool CardMoves::LeavesOut(const BattleboardTransition& transition) const {
    const std::string& name = transition.Owner().Name();
    if (reason_ == Reason::TricksterReveal) return localHasInitiative_ && name == "RevealTrickster";
    if (reason_ != Reason::Banish || (name != "BanishOneOpp" && name != "BanishOnePlayer")) return false;
    if (cards_.size() > 1) return true;
    const Handle<ViewCard> card = table_.Register().View(cards_.front().Id);
    return table_.useFastRecycleAnimation && card && card->Card() &&
           card->Card()->Location == CardLocation::Discard;
}

void CardMoves::MoveTo(const Scroller& to) {
    BoardLog().Log("[HandleMove] {0} | reason = {1} | cards = {2}", zub::Clock::Current().RealTime(),
                   zub::ToText(reason_), cards_.size());
    if (Is({Reason::RevealDeck, Reason::Draw})) CallIfSet(table_.Surroundings.BeforeReveal);
    const auto move = std::make_shared<MoveCardAnim>();
    move->timeMultiplier = speed();
    if (cards_.size() > 1 && reason_ == Reason::Banish) move->delay = BanishPace;
    if (Is({Reason::Draw, Reason::Mulligan})) move->delay = DealPace * AnimationPace::Pace();
    const MoveCardAnimItem::Transitions transitions = Transitions(to);
    for (const CardData& card : cards_) Take(card, to, transitions, *move);

    ZubAnimHelper& queue = table_.cardSystem->animController;
    queue.Add(move);
    if (Is({Reason::AddToken, Reason::Play}))
        queue.Add([table = Handle<BoardTable>(table_), cards = cards_] {
            CallIfSet(table->Surroundings.PlayCardSound, cards);
        });
    // What has been revealed lies there to be read.
    if (!Is({Reason::RevealDeck, Reason::TricksterReveal})) ShowFaces(zoomed_, CardTextureSize::Normal);

    if (cards_.front().Location == CardLocation::RemovedFromGame)
        queue.Add([table = Handle<BoardTable>(table_), cards = cards_] { table->DeductTokenCards(cards); });

    if (!isMine_ && reason_ == Reason::RevealDeck) {
        table_.cardSystem->RefreshInputMode();
        WaitForClick();
    }
    if (!isMine_ && reason_ == Reason::Reveal) ShowOpponentsCards();
    queue.Add([table = Handle<BoardTable>(table_)] { table->UpdateInHandCounts(); });
}

void CardMoves::Take(const CardData& card, const Scroller& to,
                     const MoveCardAnimItem::Transitions& transitions, MoveCardAnim& move) {
    const Handle<ViewCard> view = table_.register_.View(card.Id);
    if (!view) return BoardLog().LogWarning("[HandleMove] there is no card {0}", card.ToString());
    table_.register_.SetController(card.Id, card.ControllerId);
    const CardLocation before = view->Card()->Location;
    view->SetLocation(card.Location);
    const Handle<Object> object = view->Owner();
    if (Is({Reason::Attack, Reason::Block}) && std::ranges::count(to->elements(), object)) return;

    if (before == CardLocation::InPlay && !dontRestack_)
        table_.cardSystem->animController.Add(Animations::Defer([stacker = table_.cardsStacker, object] {
            if (!object) return Animations::Empty();
            return stacker->GetUnStackInScrollerAnim({object->Parent()->Get<ZubBaseScroller>()});
        }));
    move.AddMove(object, to, IndexIn(to, *view), transitions, {});
    if (Is({Reason::Reveal, Reason::Banish, Reason::RevealDeck, Reason::Discard, Reason::Recall, Reason::Cast,
            Reason::Play, Reason::TricksterReveal})) {
        zoomed_.push_back(view);
        ShowFaces({view}, CardTextureSize::Zoom);
    }
    // From now on it is any card of that deck.
    if (before == CardLocation::Hand && to->Owner().Name() == "Opp.Deck") {
        table_.register_.Remove(card.Id);
        view->ForgetCard();
        table_.oppPlayer->DeckCards.push_back(view);
    }
}

// Below 0 for the end.
int CardMoves::IndexIn(const Scroller& to, const ViewCard& card) const {
    const auto& cards = to->elements();
    const auto place = std::ranges::find(cards, Handle<Object>(card.Owner()));
    if (place != cards.end()) return static_cast<int>(place - cards.begin());
    const std::string& name = to->Owner().Name();
    return name == "Player.Combat" ? -1 : card.GetScrollerItem()->GetIndexForScroller(name);
}

void CardMoves::ShowFaces(const ViewCards& cards, CardTextureSize size) const {
    table_.cardSystem->animController.Add([table = Handle<BoardTable>(table_), cards, size] {
        for (const Handle<ViewCard>& card : cards) table->SetCardFace(card, size);
    });
}

void CardMoves::WaitForClick() {
    if (table_.Surroundings.WaitForClick)
        table_.cardSystem->animController.Add(table_.Surroundings.WaitForClick());
}

// They stay before the player until he has seen them, and go back to their places.
void CardMoves::ShowOpponentsCards() {
    ShowFaces(zoomed_, CardTextureSize::Zoom);
    WaitForClick();
    const auto back = std::make_shared<MoveCardAnim>();
    back->timeMultiplier = speed();
    const Scroller hand = table_.Zone("Opp.Hand");
    for (const Handle<ViewCard>& card : zoomed_)
        back->AddMove(card->Owner(), hand, card->GetScrollerItem()->GetIndexForScroller("Opp.Hand"),
                      table_.cardSystem);
    table_.cardSystem->animController.Add(back);
    ShowFaces(zoomed_, CardTextureSize::Normal);
}

} // namespace quelt
