/*
 * Converts a scenario to and from JSON, starts a game from it and describes a game as JSON. Begun
 * is the usual way in: it prepares a context with two players, sets the recording flag, then runs
 * the chosen start and lays the snapshot, if there is one, over the result. PlayAndDescribe then
 * takes a single move and reports the new state together with the log lines and view actions that
 * came with it. The scenario's own moves are only read and written here, not played. The
 * describing functions just read the game they are given.
 */
#include "engine/Scenario.h"

#include "cards/CardDatabaseV2.h"
#include "cards/CardRepository.h"
#include "cards/Deck.h"
#include "cards/DeckValidator.h"
#include "cards/IXmlLoader.h"
#include "engine/GamePhase.h"
#include "engine/PhaseInfo.h"
#include "engine/StateSnapshot.h"
#include "foundation/Errors.h"
#include "foundation/ObjectExtensions.h"

#include <nlohmann/json.hpp>

namespace QueltServerCore {

namespace {

using Json = nlohmann::ordered_json;

// A missing member and an explicit null both leave the fallback. The fallback also sets the type:
// passing 0 reads an int.
template <class T>
T valueOf(const Json& object, const char* name, T fallback) {
    if (const auto member = object.find(name); member != object.end() && !member->is_null())
        zub::TypeOf<T>().FromJson(&fallback, *member);
    return fallback;
}

// Each id becomes an item of its own with a count of 1, so the order is kept and a repeated id
// stays repeated.
std::vector<DeckItem> singleCards(const Json& ids) {
    std::vector<DeckItem> items;
    for (const Json& id : ids) items.push_back({id.get<std::string>(), DeckItem::VARIANT_REGULAR, 1});
    return items;
}

// Members that the JSON leaves out keep the defaults of Scenario::Player.
Scenario::Player readPlayer(const Json& json) {
    Scenario::Player player;
    player.Name = valueOf(json, "name", player.Name);
    player.Avatar = valueOf(json, "avatar", player.Avatar);
    player.Playmat = valueOf(json, "playmat", player.Playmat);
    player.First = valueOf(json, "first", player.First);
    player.IsAi = valueOf(json, "isAi", player.IsAi);
    player.Health = valueOf(json, "health", player.Health);
    const Json deck = json.value("deck", Json());
    const std::vector<DeckItem> hand = singleCards(json.value("hand", Json::array()));
    // The deck may take four forms. An array lists single cards, a string goes to DeckFromString
    // as it is, and an object is first turned back into text for the same parser. Without a deck
    // the options keep their defaults and the hand is not passed on.
    DeckOptions options = deck.is_array() ? DeckOptions(Deck(singleCards(deck)), hand)
                          : deck.is_string()
                              ? DeckOptions(DeckValidator::DeckFromString(deck.get<std::string>()), hand)
                          : deck.is_null() ? DeckOptions()
                                           : DeckOptions(DeckValidator::DeckFromString(deck.dump()), hand);
    // Who lists single cards means their order.
    options.Shuffle = valueOf(json, "shuffle", !deck.is_array());
    player.Deck = std::make_shared<const DeckOptions>(std::move(options));
    return player;
}

BoardSetup::Cards readBoardCards(const Json& pairs) {
    BoardSetup::Cards cards;
    // Each entry is a pair of card id and position. A shorter one makes at() throw, which FromJson
    // reports as a format error.
    for (const Json& pair : pairs) {
        CardPosition position{};
        zub::TypeOf<CardPosition>().FromJson(&position, pair.at(1));
        cards.emplace_back(pair.at(0).get<std::string>(), position);
    }
    return cards;
}

BoardSetup readBoard(const Json& json) {
    return {valueOf(json, "EmptyHands", false), readBoardCards(json.value("P1InPlay", Json::array())),
            readBoardCards(json.value("P2InPlay", Json::array()))};
}

GameMovePtr readMove(const Json& json) {
    // Deserialize takes text, so a move written as a nested object is dumped first.
    std::shared_ptr<GameMove> move =
        GameMove::Deserialize(json.is_string() ? json.get<std::string>() : json.dump());
    // The sender is read separately, and only from an object; without the member it is set to 0. A
    // move given as a string keeps what Deserialize has set.
    if (json.is_object()) move->SenderIdx = valueOf(json, "SenderIdx", 0);
    return move;
}

Json writeBoardCards(const BoardSetup::Cards& cards) {
    // Starting from an array and not from null makes an empty board come out as [], and makes the
    // braces below add a two-element array, the form that readBoardCards expects.
    Json pairs = Json::array();
    for (const auto& [id, position] : cards) pairs.push_back({id, zub::ToText(position)});
    return pairs;
}

Json writePlayer(const Scenario::Player& player) {
    Json json{
        {"name", player.Name}, {"first", player.First}, {"isAi", player.IsAi}, {"health", player.Health}};
    // Empty texts are left out, and reading then falls back to the default.
    if (!player.Avatar.empty()) json["avatar"] = player.Avatar;
    if (!player.Playmat.empty()) json["playmat"] = player.Playmat;
    if (!player.Deck) return json;
    // Parsed again so that the deck is nested as JSON instead of appearing as one quoted string.
    json["deck"] = Json::parse(player.Deck->Source().ToJson());
    json["hand"] = Json::array();
    // Only the name of each item is written, as singleCards will make it one regular card again.
    for (const DeckItem& item : player.Deck->Hand) json["hand"].push_back(item.Name);
    // Always written, because the default on reading depends on the form of the deck: false for an
    // array, true otherwise.
    json["shuffle"] = player.Deck->Shuffle;
    return json;
}

// The id is the seat, 0 or 1, and matches the player's place in Scenario::Players.
GamePlayer makePlayer(const Scenario::Player& player, int id) {
    GamePlayer made({id, player.Name, player.Avatar, player.Playmat, player.Deck, player.IsAi, 0},
                    player.Health);
    made.IsFirst = player.First;
    return made;
}

// The counters are optional on the card but always present in the output, as an empty list if
// there are none, so two descriptions can be compared member by member.
Json describeCard(const CardData& card) {
    return {{"id", card.Id},
            {"card", card.StringId.Text()},
            {"zone", zub::ToText(card.Location)},
            {"owner", card.OwnerId},
            {"controller", card.ControllerId},
            {"position", zub::ToText(card.Position)},
            {"offense", card.Offense},
            {"defense", card.Defense},
            {"damage", card.Damage},
            {"properties", card.PropertyNames()},
            {"counters", card.Counters.value_or(std::vector<std::string>{})}};
}

Json describeCards(const std::vector<CardData>& cards) {
    Json list = Json::array();
    for (const CardData& card : cards) list.push_back(describeCard(card));
    return list;
}

Json describePlayer(const PlayerData& player) {
    return {{"id", player.Id},
            {"health", player.Health},
            {"gold",
             {{"plain", player.Gold},
              {"Good", player.GoodGold},
              {"Sage", player.SageGold},
              {"Wild", player.WildGold},
              {"Evil", player.EvilGold}}},
            {"deck", player.DeckCount},
            {"properties", player.Properties}};
}

Json describeTarget(const EffectTarget& target) {
    return {{"type", zub::ToText(target.TargetType)}, {"id", target.Id}};
}

Json describeTargets(const std::vector<EffectTarget>& targets) {
    Json list = Json::array();
    for (const EffectTarget& target : targets) list.push_back(describeTarget(target));
    return list;
}

Json describeAmounts(const std::vector<std::pair<EffectTarget, int>>& amounts) {
    Json list = Json::array();
    for (const auto& [target, amount] : amounts) {
        list.push_back(describeTarget(target));
        // The amount is added to the target just appended, so type, id and amount end up in one
        // flat object.
        list.back()["amount"] = amount;
    }
    return list;
}

Json describeAssignments(const std::vector<DamageAssignment>& assignments) {
    Json list = Json::array();
    for (const DamageAssignment& assignment : assignments) {
        // One assignment may carry several damage types, hence a list of names even for a single
        // one.
        std::vector<std::string> types;
        for (DamageType type : assignment.DamageType) types.push_back(zub::ToText(type));
        list.push_back({{"source", assignment.SourceId},
                        {"target", assignment.TargetId},
                        {"type", zub::ToText(assignment.TargetType)},
                        {"damage", assignment.Damage},
                        {"damageType", types}});
    }
    return list;
}

Json describePrompt(const EffectInfo& prompt, EffectQueueEnum queue) {
    // Every prompt gets this full set of members, so a reader can ask for "min" or "choices"
    // without knowing the kind. The branches below overwrite or extend them.
    Json json{{"id", prompt.Id},
              {"kind", "EffectInfo"},
              {"source", prompt.SourceId},
              {"text", prompt.Description},
              {"min", 0},
              {"max", 0},
              {"targets", Json::array()},
              {"choices", Json::array()},
              {"queue", zub::ToText(queue)}};
    if (auto* targeted = dynamic_cast<const TargetedEffectInfo*>(&prompt)) {
        json["kind"] = "TargetedEffectInfo";
        json["min"] = targeted->MinTargets;
        json["max"] = targeted->MaxTargets;
        json["targets"] = describeTargets(targeted->Targets);
        json["optional"] = targeted->Optional;
    } else if (auto* choice = dynamic_cast<const ChoiceEffectInfo*>(&prompt)) {
        json["kind"] = "ChoiceEffectInfo";
        for (const ChoiceInfo& info : choice->Choices)
            json["choices"].push_back({{"text", info.Description}, {"available", info.Available}});
    } else if (auto* damage = dynamic_cast<const AssignDamageEffectInfo*>(&prompt)) {
        json["kind"] = "AssignDamageEffectInfo";
        // Here each target also carries the most damage it may be given, while the "min" and "max"
        // of the prompt itself stay 0.
        for (const DamageTarget& target : damage->Targets)
            json["targets"].push_back(
                {{"type", zub::ToText(target.Type)}, {"id", target.Id}, {"max", target.MaxDamage}});
        json["sources"] = Json::array();
        for (const DamageSource& source : damage->Sources)
            json["sources"].push_back({{"id", source.CardId}, {"damage", source.Damage}});
        json["assignments"] = describeAssignments(damage->Assignments);
    }
    return json;
}

Json describeAction(const ViewAction& action) {
    // The kind is written for every action, so one without a branch below still appears in the
    // list, just without details.
    Json json{{"kind", action.Kind()}};
    if (auto* status = dynamic_cast<const StatusTextAction*>(&action)) {
        json["message"] = status->Message;
        json["isOwner"] = status->IsOwner;
    } else if (auto* init = dynamic_cast<const InitUiAction*>(&action)) {
        json["player"] = describePlayer(init->Player);
        json["opponent"] = describePlayer(init->Opponent);
    } else if (auto* player = dynamic_cast<const SetPlayerAction*>(&action)) {
        json["player"] = describePlayer(player->Player);
    } else if (auto* cards = dynamic_cast<const SetCardsAction*>(&action)) {
        json["cards"] = describeCards(cards->Cards);
    } else if (auto* damage = dynamic_cast<const DealDamageAction*>(&action)) {
        json["damage"] = describeAmounts(damage->DamageData);
        json["uiEffect"] = damage->UiEffectId;
    } else if (auto* move = dynamic_cast<const MoveCardsAction*>(&action)) {
        json["reason"] = zub::ToText(move->Reason);
        json["cards"] = describeCards(move->Cards);
    } else if (auto* phase = dynamic_cast<const PhaseChangeAction*>(&action)) {
        // Reads through the PhaseInfo pointer without a check, so a phase change must come with
        // one.
        json["phase"] = zub::ToText(phase->PhaseInfo->Phase);
        json["lastPhase"] = zub::ToText(phase->LastPhase);
        json["warnings"] = phase->PhaseInfo->Warnings;
    } else if (auto* pass = dynamic_cast<const PassAction*>(&action)) {
        json["player"] = pass->PlayerId;
    } else if (auto* targets = dynamic_cast<const TargetsSelectedAction*>(&action)) {
        json["targets"] = describeTargets(targets->Targets);
    } else if (auto* choice = dynamic_cast<const ChoiceSelectedAction*>(&action)) {
        json["card"] = choice->CardId;
        json["choice"] = choice->ChoiceIdx;
    } else if (auto* assigned = dynamic_cast<const DamageAssignedAction*>(&action)) {
        json["assignments"] = describeAssignments(assigned->Assignments);
    } else if (auto* gold = dynamic_cast<const GainGoldAction*>(&action)) {
        json["player"] = gold->PlayerId;
        json["alignment"] = gold->Alignment;
    } else if (auto* health = dynamic_cast<const GainHealthAction*>(&action)) {
        json["heal"] = describeAmounts(health->HealData);
    } else if (auto* property = dynamic_cast<const PropertyChangedAction*>(&action)) {
        json["card"] = property->CardId;
        json["property"] = property->PropertyName;
        json["added"] = property->Added;
    } else if (auto* end = dynamic_cast<const EndGameAction*>(&action)) {
        json["winner"] = end->WinnerId;
    } else if (auto* log = dynamic_cast<const LogViewAction*>(&action)) {
        json["message"] = log->Message;
    }
    return json;
}

} // namespace

// A new way to begin needs a name here as well as a case in BeginIn.
zub::EnumNames NamesOf(Scenario::Begin) {
    using enum Scenario::Begin;
    static constexpr zub::EnumName names[] = {{"StartGame2", int(StartGame2)},
                                              {"StartGame", int(StartGame)},
                                              {"StartSnapshotGame", int(StartSnapshotGame)}};
    return names;
}

// Database dereferences the member Loader, not the parameter, which has been moved from by then.
// Loader must therefore stay declared before Database and Repository.
CardLibrary::CardLibrary(std::shared_ptr<IXmlLoader> loader)
    : Loader(std::move(loader)), Database(std::make_shared<CardDatabaseV2>(*Loader)),
      Repository(std::make_shared<CardRepository>(Loader, Database)) {}

// Every error of the JSON library, such as a missing "players" or a wrong type, leaves as a
// FormatError. Other exceptions pass through unchanged.
Scenario Scenario::FromJson(std::string_view text) {
    try {
        const Json json = zub::ObjectExtensions::ParseJson(text);
        if (!json.is_object()) throw zub::FormatError("A scenario must be a JSON object");
        Scenario scenario;
        scenario.Seed = valueOf(json, "seed", 0);
        scenario.GameType = valueOf(json, "gameType", scenario.GameType);
        scenario.Start = valueOf(json, "start", scenario.Start);
        for (const Json& player : json.at("players")) scenario.Players.push_back(readPlayer(player));
        // Exactly two, since Prepared seats the first two entries without checking the number
        // again.
        if (scenario.Players.size() != 2) throw zub::FormatError("A scenario needs two players");
        if (json.contains("board")) scenario.Board = readBoard(json["board"]);
        // The snapshot is kept as text whether it was given as a string or as a nested object;
        // BeginIn parses it later.
        if (json.contains("snapshot"))
            scenario.Snapshot =
                json["snapshot"].is_string() ? json["snapshot"].get<std::string>() : json["snapshot"].dump();
        for (const Json& move : json.value("moves", Json::array())) scenario.Moves.push_back(readMove(move));
        return scenario;
    } catch (const Json::exception& error) {
        throw zub::FormatError(error.what());
    }
}

std::string Scenario::ToJson() const {
    Json json{{"seed", Seed}, {"gameType", zub::ToText(GameType)}, {"players", Json::array()}};
    for (const Player& player : Players) json["players"].push_back(writePlayer(player));
    // Board and snapshot appear only if they are set, so reading the text back does not invent an
    // empty board.
    if (Board)
        json["board"] = {{"EmptyHands", Board->EmptyHands},
                         {"P1InPlay", writeBoardCards(Board->P1InPlay)},
                         {"P2InPlay", writeBoardCards(Board->P2InPlay)}};
    json["start"] = zub::ToText(Start);
    // The kept text has to be valid JSON; otherwise the parser's exception leaves from here.
    if (Snapshot) json["snapshot"] = Json::parse(*Snapshot);
    json["moves"] = Json::array();
    for (const GameMovePtr& move : Moves) {
        Json record = Json::parse(GameMove::Serialize(*move));
        // Zero is what readMove assumes for a missing member, so it need not be written.
        if (move->SenderIdx != 0) record["SenderIdx"] = move->SenderIdx;
        json["moves"].push_back(std::move(record));
    }
    // Indents by one blank per level.
    return json.dump(1);
}

// Expects two players, as FromJson ensures; a scenario put together in code must have them too.
// The same seed is handed to the state's random generator each time.
GameContext Scenario::Prepared(const CardLibrary& library) const {
    GameState state(zub::ZubRandom(Seed), GameConfig::GetConfig(GameType, library.Loader), library.Repository,
                    [](const std::string&) { return false; });
    return GameContext(std::move(state), {makePlayer(Players[0], 0), makePlayer(Players[1], 1)});
}

void Scenario::BeginIn(GameContext& context, const CardLibrary& library) const {
    // A null pointer tells the start functions that the scenario has no board.
    const BoardSetup* board = Board ? &*Board : nullptr;
    switch (Start) {
    case Begin::StartGame2:
        // The enemies of a campaign wait at the table.
        if (GameType == GameType::Campaign) context.SetBoardUp(board);
        context.StartGame2(*library.Database, board);
        break;
    case Begin::StartGame:
        context.StartGame(*library.Database, board);
        break;
    case Begin::StartSnapshotGame:
        context.StartSnapshotGame(*library.Database, board);
        break;
    }
    // Comes after the start, so the snapshot has the last word over what dealing and setting up
    // did to the state. The other way round, the start would run on top of the restored game.
    if (Snapshot) StateSnapshotExtensions::FromSnapshot(context.State, StateSnapshot::FromJson(*Snapshot));
}

GameContext Scenario::Begun(const CardLibrary& library, bool recordsActions) const {
    GameContext context = Prepared(library);
    // Set before the game begins, so that the flag already holds for the actions of the start.
    context.RecordsActions = recordsActions;
    BeginIn(context, library);
    return context;
}

// Changes the game it is given. A failed move does not throw to the caller: the message goes into
// "error", and the description of the game follows all the same.
Json PlayAndDescribe(GameContext& game, const GameMove& move) {
    Json result = Json::object();
    const std::size_t logged = game.State.LogSize();
    // Drops the actions of earlier moves, so that "views" shows only what this one caused.
    game.ClearActions();
    try {
        // Validity is asked only for a sender other than 0, and it is just reported: the move is
        // processed whatever the answer.
        if (move.SenderIdx != 0) result["valid"] = zub::ToText(move.MoveValid(game, false));
        // The result replaces the game only once ProcessMove has returned; if it throws, this
        // assignment does not take place.
        game = move.ProcessMove(game);
    } catch (const std::exception& error) {
        result["error"] = error.what();
    }
    // Merges the description into the same object. Its members share no name with "valid" or
    // "error", so those two survive.
    result.update(DescribeGame(game, logged));
    return result;
}

Json DescribeGame(const GameContext& game, std::size_t firstLogLine) {
    Json json = DescribeState(game.State);
    json["log"] = DescribeLog(game.State, firstLogLine);
    json["views"] = DescribeActions(game);
    return json;
}

Json DescribeState(const GameState& state) {
    Json json{{"phase", zub::ToText(state.Phase().Name())},
              {"current", state.CurrentPlayerId()},
              {"initiative", state.InitiativePlayerId()},
              {"resolving", state.ResolvingPlayerId()},
              {"acting", state.ActingPlayer().PlayerId()},
              {"winner", state.WinnerId()},
              {"reason", zub::ToText(state.EndGameReason())},
              {"seed", state.Random.Seed},
              {"players", Json::array()},
              {"cards", Json::array()}};
    for (const GamePlayer& player : state.Players()) {
        Json described = describePlayer(state.GetPlayerData(player.PlayerId(), false));
        // Added here because describePlayer does not write the turn number.
        described["turn"] = player.TurnNumber;
        json["players"].push_back(std::move(described));
    }
    for (const GameCard& card : state.AllCards()) json["cards"].push_back(describeCard(card.CardData(state)));
    json["prompts"] = DescribePrompts(state);
    return json;
}

Json DescribePrompts(const GameState& state) {
    Json list = Json::array();
    // The queue is a property of the state and not of a prompt, so all entries carry the same
    // name.
    for (const EffectInfoPtr& prompt : state.EffectsQueue())
        list.push_back(describePrompt(*prompt, state.ResolvingQueue()));
    return list;
}

Json DescribeActions(const GameContext& context) {
    Json list = Json::array();
    for (const ViewActionPtr& action : context.Actions()) list.push_back(describeAction(*action));
    return list;
}

Json DescribeLog(const GameState& state, std::size_t first) {
    Json list = Json::array();
    const std::vector<LoggerItem> log = state.Log();
    // A first line at or past the end gives an empty list, and 0 gives the whole log.
    for (std::size_t i = first; i < log.size(); ++i)
        list.push_back({{"owner", log[i].Owner}, {"text", log[i].Text}});
    return list;
}

} // namespace QueltServerCore
