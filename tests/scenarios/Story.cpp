/*
 * Turns the steps of a story into game moves and checks what came of them. FindMove splits the
 * words, looks up the first one in a table and lets that entry build the move from the current
 * state, so a step must be read just before it is played. Names become ids by searching the
 * player's cards or what the first waiting effect offers. Differences goes the other way: it finds
 * each expected place in the JSON description of the position and reports what does not match.
 * Words that fit nothing in the position mostly end in an ArgumentError.
 */
#include "Story.h"

#include "foundation/Errors.h"
#include "foundation/Text.h"

#include <algorithm>
#include <fmt/core.h>

namespace QueltServerCore {

namespace {

using Json = nlohmann::ordered_json;
using Words = std::vector<std::string>;

// "attack wolf, hare" is attack, wolf, hare.
Words wordsOf(const std::string& text) {
    // Only commas at the end of a word are cut off, so "a,b" stays one word. Empty words, as from
    // two spaces, and words of nothing but commas are dropped.
    Words words;
    for (std::string_view word : zub::Split(text, ' '))
        if (const auto end = word.find_last_not_of(','); end != word.npos)
            words.emplace_back(word.substr(0, end + 1));
    return words;
}

// The card of that name which the player has there. "wolf#2" is the second wolf.
int cardId(const GameState& state, const std::string& word, int player, CardLocation zone) {
    // Without a mark, substr(0, npos) below is the whole word and the number is 1. For "wolf#2"
    // the first wolf lowers the number to 1 and the second to 0, which is the one returned. Cards
    // of other names don't count, because the name is compared first.
    const std::size_t mark = word.find('#');
    int number = mark == word.npos ? 1 : zub::ParseInt(word.substr(mark + 1));
    for (const GameCard& card : state.GetCards(zone, player))
        if (card.StringId() == word.substr(0, mark) && --number == 0) return card.Id;
    throw zub::ArgumentError("the player has no " + word + " there");
}

// Looks the words up from index first on, among the cards of the player with the initiative. Each
// word is searched for by itself, so "wolf, wolf" is the same card twice, and two wolves are
// "wolf, wolf#2".
std::vector<int> inPlay(const GameState& state, const Words& words, std::size_t first) {
    std::vector<int> ids;
    for (std::size_t i = first; i < words.size(); ++i)
        ids.push_back(cardId(state, words[i], state.InitiativePlayerId(), CardLocation::InPlay));
    return ids;
}

// An unknown name gives -1 and no exception.
int playerId(const GameState& state, const std::string& name) {
    const auto player = std::ranges::find(state.Players(), name, &GamePlayer::Name);
    return player == state.Players().end() ? -1 : player->PlayerId();
}

// The reference points into the state's queue, so it is good only while that state is unchanged.
const EffectInfo& firstPrompt(const GameState& state) {
    if (state.EffectsQueue().empty()) throw zub::ArgumentError("nothing is asked");
    return *state.EffectsQueue().front();
}

// The type must be looked at first, because it decides whether the id is that of a player or of a
// card.
bool isCalled(const GameState& state, TargetType type, int id, const std::string& name) {
    return type == TargetType::Player ? state.GetPlayer(id).Name() == name
                                      : state.GetCard(id).StringId() == name;
}

// Keeps the order of the words. The cast throws std::bad_cast when the first effect asks for
// something other than targets. Names are compared whole, so "wolf#2" does not work here, and a
// repeated name finds the same target again.
std::vector<EffectTarget> targets(const GameState& state, const Words& names, std::size_t first) {
    const auto& prompt = dynamic_cast<const TargetedEffectInfo&>(firstPrompt(state));
    std::vector<EffectTarget> found;
    for (std::size_t i = first; i < names.size(); ++i) {
        const auto target = std::ranges::find_if(prompt.Targets, [&](const EffectTarget& offered) {
            return isCalled(state, offered.TargetType, offered.Id, names[i]);
        });
        if (target == prompt.Targets.end()) throw zub::ArgumentError(names[i] + " is not offered");
        found.push_back(*target);
    }
    return found;
}

// "assign 2 wall 3 wolf": damage of the first source, by target.
std::vector<DamageAssignment> assignments(const GameState& state, const Words& words) {
    const auto& prompt = dynamic_cast<const AssignDamageEffectInfo&>(firstPrompt(state));
    // at() throws when there is no source.
    const DamageSource& source = prompt.Sources.at(0);
    std::vector<DamageAssignment> found;
    // The words go in pairs after the first: i = 1 reads 2 and wall, i = 3 reads 3 and wolf.
    for (std::size_t i = 1; i + 1 < words.size(); i += 2)
        for (const DamageTarget& target : prompt.Targets)
            if (isCalled(state, target.Type, target.Id, words[i + 1]))
                found.push_back(
                    {source.CardId, target.Id, target.Type, zub::ParseInt(words[i]), source.DamageType});
    return found;
}

// Gives a pointer to the base class for every kind of move, so that the lambdas in the table share
// one return type and fit MakeMove.
template <class Move, class... Arguments>
std::shared_ptr<GameMove> make(Arguments&&... arguments) {
    return std::make_shared<Move>(std::forward<Arguments>(arguments)...);
}

using State = const GameState&;
using MakeMove = std::shared_ptr<GameMove> (*)(State state, const Words& words);
// The lambdas capture nothing, which is what lets them become plain function pointers. A new word
// needs only a new entry here.
const std::pair<std::string_view, MakeMove> moves[] = {
    {"pass", [](State, const Words&) { return make<PassMove>(); }},
    {"play",
     [](State state, const Words& words) {
         // The card is sought in the hand of the player with the initiative, so a card that is
         // already in play is not found.
         const int player = state.InitiativePlayerId();
         return make<PlayCardMove>(cardId(state, words.at(1), player, CardLocation::Hand), EffectInputs(),
                                   false);
     }},
    {"use",
     [](State state, const Words& words) {
         // Only the first card is used, but any further words must name cards in play too, or the
         // search throws.
         const GameCard card = state.GetCard(inPlay(state, words, 1).at(0));
         return make<PlayPowerMove>(card.FirstPowerId, nullptr);
     }},
    {"attack", [](State state,
                  const Words& words) { return make<DeclareAttackersMove>(inPlay(state, words, 1), false); }},
    {"block",
     [](State state, const Words& words) { return make<DeclareBlockersMove>(inPlay(state, words, 1)); }},
    {"target",
     [](State state, const Words& words) {
         // The answer carries the id of the effect at the front of the queue, the same one whose
         // targets are searched.
         return make<ResolveTargetedEffectMove>(firstPrompt(state).Id, targets(state, words, 1));
     }},
    {"decline",
     [](State state, const Words&) {
         // Declining is the answer to a targeted effect with an empty list of targets.
         return make<ResolveTargetedEffectMove>(firstPrompt(state).Id, std::vector<EffectTarget>());
     }},
    {"choose",
     [](State state, const Words& words) {
         return make<ResolveChoiceEffectMove>(firstPrompt(state).Id, zub::ParseInt(words.at(1)));
     }},
    {"assign",
     [](State state, const Words& words) {
         return make<ResolveAssignDamageEffectMove>(firstPrompt(state).Id, assignments(state, words));
     }},
    {"concede", [](State state, const Words& words) {
         // Without a name, the player whose turn it is to act gives up.
         return make<ConcedeMove>(words.size() > 1 ? playerId(state, words[1])
                                                   : state.ActingPlayer().PlayerId());
     }}};

// "phase", "Ann health", "Ann Hand" (the number of cards) or "Ann wolf damage", of the wolf in play if
// there is one.
Json find(const Json& happened, const Words& place, const Scenario& story) {
    // A first word that is no player's name is a key of the whole description, and null if that
    // has no such key.
    const auto player = std::ranges::find(story.Players, place.at(0), &Scenario::Player::Name);
    if (player == story.Players.end()) return happened.value(place[0], Json());
    // A player's place in the scenario serves as the index of the record and as the controller of
    // the cards.
    const auto id = player - story.Players.begin();
    if (place.size() == 2) {
        // A field of the player's record comes first. Only when there is none is the word taken
        // for a zone and the cards there counted, so a zone without cards gives 0.
        const Json& record = happened["players"][id];
        if (record.contains(place[1])) return record[place[1]];
        return std::ranges::count_if(happened["cards"], [&](const Json& card) {
            return card["controller"] == id && card["zone"] == place[1];
        });
    }
    // The order of the zones decides between cards of one name: with a wolf in play and another in
    // the discard, "Ann wolf damage" is about the one in play. Within a zone the first card listed
    // is taken.
    for (const char* zone : {"InPlay", "SpellCast", "Discard", "Hand", "Deck"})
        for (const Json& card : happened["cards"])
            if (card["controller"] == id && card["card"] == place.at(1) && card["zone"] == zone)
                return card.value(place.at(2), Json());
    return {};
}

// A list must hold what is expected, and may hold more.
bool matches(const Json& expected, const Json& found) {
    // Order and number don't matter between two lists: [1, 1] matches [2, 1], and an empty list
    // matches any list. Everything else must be equal.
    if (!expected.is_array() || !found.is_array()) return expected == found;
    return std::ranges::all_of(
        expected, [&](const Json& item) { return std::ranges::find(found, item) != found.end(); });
}

} // namespace

// A step that is no list is the move alone, and Expected stays an empty object.
StoryStep::StoryStep(const Json& step) : Name(step.dump()), Move(step) {
    if (!step.is_array()) return;
    Move = step.at(0);
    if (step.size() > 1) Expected = step[1];
}

// A move record is returned as it was read. Words are looked up in the table and given their
// sender here.
GameMovePtr StoryStep::FindMove(const GameContext& game) const {
    if (Move.is_object()) return GameMove::Deserialize(Move.dump());
    const Words words = wordsOf(Move.get<std::string>());
    for (const auto& [word, make] : moves) {
        if (word != words.at(0)) continue;
        const std::shared_ptr<GameMove> move = make(game.State, words);
        // Senders are counted from 1 and player ids from 0, so player 0 sends as 1.
        move->SenderIdx = game.State.ActingPlayer().PlayerId() + 1;
        return move;
    }
    throw zub::ArgumentError("no move is called " + words[0]);
}

// Gives one line for each mismatch, so that a failed step shows them all at once. An "error" or
// "valid" that the story doesn't mention is still checked if the description has it.
std::string StoryStep::Differences(const Json& happened, const Scenario& story) const {
    std::string differences;
    const auto compare = [&](const std::string& place, const Json& expected, const Json& found) {
        if (!matches(expected, found))
            differences += fmt::format("{} is {}, not {}\n", place, found.dump(), expected.dump());
    };
    for (const auto& [place, value] : Expected.items())
        compare(place, value, find(happened, wordsOf(place), story));
    // Nothing goes wrong unless the story says so.
    for (const auto& [place, usual] : {std::pair("error", Json()), std::pair("valid", Json("Valid"))})
        if (!Expected.contains(place) && happened.contains(place)) compare(place, usual, happened[place]);
    return differences;
}

} // namespace QueltServerCore
