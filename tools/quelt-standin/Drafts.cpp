#include "Drafts.h"

#include "cards/XmlLoaders.h"
#include "foundation/Text.h"
#include "foundation/ZubRandom.h"
#include "online/gloamdraft/core/DraftAiGame.h"
#include "online/gloamdraft/core/DraftPool.h"
#include "ReadyDecks.h"

#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>

namespace standin {

using namespace quelt;

namespace {

constexpr double secondsForOneCard = 30;
constexpr double secondsForTwoCards = 40;
constexpr double secondsByTurns = 48 * 60 * 60;
// Clients send what their player has chosen when their own clock has run out.
constexpr double secondsOfGrace = 4;
// Whoever misses so many turns has lost.
constexpr int mostMissedTurns = 3;

std::chrono::steady_clock::duration seconds(double count) {
    return std::chrono::duration_cast<std::chrono::steady_clock::duration>(
        std::chrono::duration<double>(count));
}

Json movesFrom(const std::vector<GloamDraftMoveData>& moves, int order) {
    Json list = Json::array();
    for (std::size_t i = order - 1; i < moves.size(); ++i)
        list.push_back({{"MoveType", static_cast<int>(moves[i].MoveType)}, {"Cards", moves[i].Cards}});
    return list;
}

const GloamDraftAI& computer() {
    static const GloamDraftAI player(
        GloamDraftAIParser::Parse(QueltServerCore::OrvelXmlLoader().LoadFile("OutputDraftCardsAI", "txt")));
    return player;
}

} // namespace

Drafts::Drafts(Accounts& accounts, Games& games, Channels& channels, Wire& net, bool isForPlayers,
               Ledger& ledger)
    : accounts_(accounts), games_(games), channels_(channels), net_(net), isForPlayers_(isForPlayers) {
    ledger.Keep("Drafts", std::bind_front(&Drafts::Write, this), std::bind_front(&Drafts::Restore, this));
}

void Drafts::Write(Ledger::Page& page) const {
    for (const auto& [id, draft] : drafts_) {
        Json record = {{"Id", id},
                       {"IsAsync", draft.IsAsync},
                       {"SecondsLeft", std::ceil(draft.SecondsLeft())},
                       {"Status", draft.Status},
                       {"Winner", draft.Winner ? draft.Winner->Id : 0},
                       {"Game", draft.Game},
                       {"Pool", draft.State.CardPool}};
        for (int i : {0, 1}) {
            const Seat& seat = draft.Seats[i];
            const GloamDraftPlayer& player = draft.State.GetPlayerFromIdx(i + 1);
            record["Seats"].push_back({{"Player", seat.Player->Id},
                                       {"Moves", movesFrom(seat.Moves, 1)},
                                       {"MissedTurns", seat.MissedTurns},
                                       {"IsComputer", seat.IsComputer},
                                       {"Deck", player.Deck},
                                       {"Passed", player.PassedCards},
                                       {"Burned", player.BurnedCards}});
        }
        page.Write(std::to_string(id), record);
    }
}

void Drafts::Restore(const std::string& id, const Json& value) {
    games_.TakeNumber(zub::ParseInt(id));
    Draft draft{value.at("Id"), value.at("IsAsync")};
    draft.SecondsAfterRest = value.at("SecondsLeft");
    draft.Status = value.at("Status");
    draft.Winner = accounts_.WithId(value.at("Winner").dump());
    draft.Game = value.at("Game");
    draft.State.CardPool = value.at("Pool").get<GloamDraftLogic::Ids>();
    for (int i : {0, 1}) {
        const Json& kept = value.at("Seats").at(i);
        Seat& seat = draft.Seats[i];
        GloamDraftPlayer& player = i ? draft.State.Player2 : draft.State.Player1;
        seat = {&accounts_.Kept(kept.at("Player")), {}, kept.at("MissedTurns"), kept.at("IsComputer")};
        for (const Json& move : kept.at("Moves")) {
            seat.Moves.emplace_back(move.at("MoveType"), move.at("Cards"));
            if (seat.Moves.back().MoveType == GloamDraftMoveType::receive)
                player.LastReceiveMove = seat.Moves.back();
        }
        player.Deck = kept.at("Deck").get<GloamDraftLogic::Ids>();
        player.PassedCards = kept.at("Passed").get<GloamDraftLogic::Ids>();
        player.BurnedCards = kept.at("Burned").get<GloamDraftLogic::Ids>();
    }
    drafts_.emplace(draft.Id, std::move(draft));
}

std::vector<const Account*> Drafts::Draft::People() const {
    std::vector<const Account*> people;
    for (const Seat& seat : Seats)
        if (!seat.IsComputer) people.push_back(seat.Player);
    return people;
}

double Drafts::Draft::SecondsLeft() const {
    if (SecondsAfterRest) return *SecondsAfterRest;
    return std::max(0.0, std::chrono::duration<double>(EndsAt - Time::now()).count());
}

int Drafts::Start(const Account& first, const Account& second, bool isAsync, std::array<bool, 2> computers) {
    zub::ZubRandom chance(zub::ZubRandom::GenerateRandomSeed());
    const auto range = RangeOf(chance);
    const int id = games_.NewNumber();
    Draft draft{id,
                isAsync,
                {Seat{&first, {}, 0, computers[0]}, Seat{&second, {}, 0, computers[1]}},
                GloamDraftLogic::Start(DraftPool(*Library().Database, range), range)};
    OpenHands(drafts_.emplace(id, std::move(draft)).first->second);
    return id;
}

Drafts::Draft& Drafts::Find(int id) {
    const auto found = drafts_.find(id);
    if (found == drafts_.end()) throw Refused(404, "There is no such draft.");
    Draft& draft = found->second;
    if (const auto left = std::exchange(draft.SecondsAfterRest, std::nullopt)) StartClock(draft, *left);
    if (draft.IsRunning() && Time::now() >= draft.EndsAt + seconds(secondsOfGrace)) PickForTheLate(draft);
    return draft;
}

Drafts::Side Drafts::SideOf(const std::string& id, const Account& player) {
    Draft& draft = Find(zub::ParseInt(id));
    Seat& first = draft.Seats[0];
    Seat& second = draft.Seats[1];
    if (first.Player == &player) return {draft, first, second};
    if (second.Player == &player) return {draft, second, first};
    throw Refused(403, "You are not a player in this draft.");
}

void Drafts::PassTime(int id, double passed) {
    Find(id).EndsAt -= seconds(passed);
    Find(id);
}

void Drafts::Take(const Side& side, int order, const Move& pick) {
    auto& [draft, own, other] = side;
    const int last = static_cast<int>(own.Moves.size());
    // After a lost answer clients send again.
    const Move* known = order >= 1 && order <= last ? &own.Moves[order - 1] : nullptr;
    if (known && known->MoveType == GloamDraftMoveType::send && known->Cards == pick.Cards) return;
    if (order != last + 1 || !draft.IsRunning() || own.HasPicked())
        throw Refused(409, "This pick came too late: the draft has moved on.");
    try {
        GloamDraftLogic::CheckMove(pick, own.Moves.back());
    } catch (const GloamDraftMoveException& error) {
        throw Refused(409, error.what());
    }
    own.Moves.push_back({GloamDraftMoveType::send, pick.Cards});
    if (other.HasPicked()) GoOn(draft);
}

void Drafts::PickForTheLate(Draft& draft) {
    std::vector<Seat*> losers;
    for (Seat& seat : draft.Seats) {
        if (seat.HasPicked()) continue;
        Move pick{GloamDraftMoveType::send, seat.Moves.back().Cards};
        pick.Cards.resize(GloamDraftLogic::GetSelectCardsCount(pick.Cards.size()).value());
        seat.Moves.push_back(std::move(pick));
        if (++seat.MissedTurns == mostMissedTurns) losers.push_back(&seat);
    }
    const auto& [first, second] = draft.Seats;
    if (losers.empty())
        GoOn(draft);
    else if (losers.size() == 2)
        End(draft, DraftStatus::BothTimeout, nullptr);
    else if (losers[0] == &first)
        End(draft, DraftStatus::P1Timeout, second.Player);
    else
        End(draft, DraftStatus::P2Timeout, first.Player);
}

void Drafts::GoOn(Draft& draft) {
    const auto& [first, second] = draft.Seats;
    draft.State = GloamDraftLogic::NextRound(draft.State, first.Moves.back(), second.Moves.back());
    OpenHands(draft);
    if (GloamDraftLogic::IsEnded(draft.State)) StartGame(draft);
    Tell(draft);
}

void Drafts::OpenHands(Draft& draft) {
    for (int i : {0, 1}) draft.Seats[i].Moves.push_back(*draft.State.GetPlayerFromIdx(i + 1).LastReceiveMove);
    const bool isForOne = GloamDraftLogic::IsRecieve5(draft.Seats[0].Moves.back());
    StartClock(draft, draft.IsAsync ? secondsByTurns : isForOne ? secondsForOneCard : secondsForTwoCards);
    for (int i : {0, 1})
        if (draft.Seats[i].IsComputer && !GloamDraftLogic::IsEnded(draft.State))
            draft.Seats[i].Moves.push_back(DraftAiGame::GenerateAiMove(computer(), draft.State, i + 1));
}

void Drafts::StartClock(Draft& draft, double time) {
    draft.EndsAt = Time::now() + seconds(time);
    // So that both hear at once when somebody is late.
    if (!draft.IsAsync) net_.After(time + secondsOfGrace, [this, id = draft.Id] { IsRunning(id); });
}

void Drafts::StartGame(Draft& draft) {
    const auto& [first, second] = draft.Seats;
    const auto deck = [&](int player) {
        std::vector<DeckCard> cards;
        for (const std::string& id : draft.State.GetPlayerFromIdx(player).Deck)
            cards.push_back({id, "regular", 1});
        return DeckText(cards);
    };
    draft.Game = games_.Start(*first.Player, *second.Player,
                              {.Type = "GloamDraft",
                               .IsAsync = draft.IsAsync,
                               .Decks = {deck(1), deck(2)},
                               .Computers = {first.IsComputer, second.IsComputer}});
    draft.Status = DraftStatus::Finished;
}

void Drafts::End(Draft& draft, DraftStatus status, const Account* winner) {
    draft.Status = status;
    draft.Winner = winner;
    Tell(draft);
}

Json Drafts::StandingOf(const Draft& draft) {
    return {{"secondsLeft", draft.SecondsLeft()},
            {"gameId", draft.Game ? Json(draft.Game) : Json()},
            {"status", static_cast<int>(draft.Status)},
            {"WinnerId", draft.Winner ? Json(draft.Winner->Id) : Json()}};
}

Json Drafts::WholeDraft(const Side& side) {
    Json whole = StandingOf(side.Of);
    whole.update({{"moves", movesFrom(side.Own.Moves, 1)},
                  {"timing", side.Of.IsAsync ? 1 : 0},
                  {"oppName", side.Other.Player->Name}});
    return whole;
}

Json Drafts::NewsFor(const Side& side, int order) {
    Json news = StandingOf(side.Of);
    news.update({{"moves", movesFrom(side.Own.Moves, order)},
                 {"movesFirstMoveOrder", order},
                 {"nextMoveOrder", side.Own.Moves.size() + 1},
                 {"MissedTurns", side.Own.MissedTurns}});
    return news;
}

void Drafts::Tell(Draft& draft) {
    auto& [first, second] = draft.Seats;
    for (const Side& side : {Side{draft, first, second}, Side{draft, second, first}}) {
        // From the last pick on: it may be the server's.
        const int order = static_cast<int>(side.Own.Moves.size()) - 1;
        channels_.SendMove(draft.Id, *side.Own.Player, NewsFor(side, order).dump());
        // Whoever plays by turns may be anywhere.
        if (draft.IsAsync) Notify(side);
    }
}

void Drafts::Notify(const Side& side) const {
    const Draft& draft = side.Of;
    const std::string& name = side.Other.Player->Name;
    const std::string news =
        draft.IsRunning() ? "New cards are waiting for you in your draft with " + name + "."
        : draft.Game      ? "Your draft is complete, and your game against " + name + " has begun."
                          : "Your draft with " + name + " has ended.";
    channels_.NotifyOfMatch(*side.Own.Player, news, draft.Game ? draft.Game : draft.Id);
}

std::string Drafts::StateOf(int id) {
    const Draft& draft = Find(id);
    Json state = StandingOf(draft);
    for (int i : {0, 1}) {
        state["missed"].push_back(draft.Seats[i].MissedTurns);
        state["decks"].push_back(draft.State.GetPlayerFromIdx(i + 1).Deck);
    }
    return state.dump();
}

std::vector<Drafts::Side> Drafts::SidesOf(const Account& player) {
    std::vector<Side> sides;
    for (auto draft = drafts_.rbegin(); draft != drafts_.rend(); ++draft) {
        auto& [first, second] = draft->second.Seats;
        if (first.Player != &player && second.Player != &player) continue;
        sides.push_back(SideOf(std::to_string(draft->first), player));
    }
    return sides;
}

Json Drafts::EntryFor(const Side& side) {
    return {{"type", "draft"},
            {"timing", side.Of.IsAsync ? "Async" : "RealTime"},
            {"actionneeded", side.Of.IsRunning() && !side.Own.HasPicked()},
            {"draftid", side.Of.Id},
            {"gameid", side.Of.Game ? Json(side.Of.Game) : Json()},
            {"gametype", "GloamDraft"},
            {"isarena", false},
            {"opponentname", side.Other.Player->Name},
            {"won", false}};
}

std::vector<Json> Drafts::EntriesFor(const Account& player) {
    ForgetOld(drafts_);
    std::vector<Json> entries;
    for (const Side& side : SidesOf(player))
        if (side.Of.IsRunning() || (!isForPlayers_ && side.Of.Game && games_.IsRunning(side.Of.Game)))
            entries.push_back(EntryFor(side));
    return entries;
}

std::optional<NextMatch> Drafts::NextFor(const Account& player) {
    std::optional<NextMatch> next;
    for (const Side& side : SidesOf(player)) {
        const double left = side.Of.SecondsLeft();
        if (side.Of.IsRunning() && !side.Own.HasPicked() && (!next || left < next->SecondsLeft))
            next = {
                left,
                OkReply({{"gameItem", EntryFor(side)}, {"gameData", ""}, {"draftData", WholeDraft(side)}})};
    }
    return next;
}

Reply Drafts::Load(const Request& request, const Account& caller) {
    const Side side = SideOf(request.QueryValue("draftid"), caller);
    const std::string order = request.QueryValue("moveorder");
    return JsonReply(order.empty() ? WholeDraft(side) : NewsFor(side, std::max(1, zub::ParseInt(order))));
}

Reply Drafts::Add(const Request& request, const Account& caller) {
    const Json body = ParseJson(request.Body);
    const Side side = SideOf(body.at("draftId"), caller);
    Take(side, zub::ParseInt(std::string(body.at("moveOrder"))),
         {GloamDraftMoveType::send, body.at("moveData").at("Cards")});
    Json answer = StandingOf(side.Of);
    answer.update({{"result", "OK"}, {"draftStatus", answer["status"]}, {"winnerId", answer["WinnerId"]}});
    return JsonReply(answer);
}

Reply Drafts::Concede(const Request& request, const Account& caller) {
    const Side side = SideOf(request.FormValue("draftid"), caller);
    if (!side.Of.IsRunning()) throw Failed("This draft has already ended.");
    const bool isFirst = &side.Own == &side.Of.Seats[0];
    End(side.Of, isFirst ? DraftStatus::P1Concede : DraftStatus::P2Concede, side.Other.Player);
    return OkReply();
}

void Drafts::Register(Calls& calls) {
    calls.AddForPlayers("GET /GloamDraft/LoadDraftMoves", std::bind_front(&Drafts::Load, this));
    calls.AddForPlayers("POST /GloamDraft/AddMove", std::bind_front(&Drafts::Add, this));
    calls.AddForPlayers("POST /GloamDraft/Concede", std::bind_front(&Drafts::Concede, this));
}

} // namespace standin
