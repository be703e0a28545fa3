/*
 * Turns lines typed on the board into changes to the running game. HandleText splits a line into
 * words and looks for the first in two tables: one for commands that create cards, one for the
 * rest, with "cc", "play" and "set gold" handled between them. Some changes go to the board as
 * moves through ExecuteMove, others straight to its game controller. Lines are dropped unless a
 * developer is signed in and the board has game details.
 */
#include "devtools/console/BattleboardConsole.h"

#include "board/Battleboard.h"
#include "board/cards/BoardLog.h"
#include "board/debug/GameController.h"
#include "board/ui/StatusText.h"
#include "client/LoginInfo.h"
#include "engine/GameMove.h"
#include "engine/GameState.h"
#include "engine/IGameController.h"
#include "foundation/Prefs.h"
#include "foundation/Settings.h"
#include "foundation/Text.h"
#include "gamecontrol/saves/SaveGameRepository.h"
#include "platform/core/scene/Bindings.h"

namespace quelt {

using namespace QueltServerCore;
using zub::Split;
using zub::Trim;
using Side = TargetSelectorPlayerEnum;

namespace {

const zub::Member members[] = {
    platform::Required(zub::Field<&BattleboardConsole::battleboard>("battleboard")),
    platform::Operation<&BattleboardConsole::HandleText>("HandleText"),
};

constexpr Side me = Side::Initiative, opponent = Side::Opponent;

// --- Cards out of nowhere ---

struct NewCards {
    std::string_view Word;
    CardLocation Place;
    Side Owner;
    int Count = 1;
    // Else the name is one word.
    bool TakesWholeLine = false;
};
// A word with TakesWholeLine can have two letters at most, because HandleText cuts the first two
// characters off the line to get the name.
constexpr NewCards newCards[] = {
    {"topdeck", CardLocation::Deck, me},
    {"topdeckop", CardLocation::Deck, opponent},
    {"addinplay", CardLocation::InPlay, me},
    {"addinplayop", CardLocation::InPlay, opponent},
    {"addinplay5", CardLocation::InPlay, me, 5},
    {"adddiscard", CardLocation::Discard, me},
    {"adddiscardop", CardLocation::Discard, opponent},
    {"c", CardLocation::Hand, me, 1, true},
    {"co", CardLocation::Hand, opponent, 1, true},
    {"c2", CardLocation::Hand, me, 2, true},
    {"c5", CardLocation::Hand, me, 5, true},
};

void add(Battleboard& board, std::string_view card, const NewCards& how) {
    if (card.empty()) return;
    // Each copy is a move of its own, so "c5" runs five moves.
    for (int i = 0; i < how.Count; ++i)
        board.ExecuteMove(std::make_shared<AddCardMove>(std::string(card), how.Place, how.Owner));
}

// --- Everything else ---

using Words = std::vector<std::string_view>;

// An empty view stands for a missing word, which the callers below treat as no input.
std::string_view wordAt(const Words& words, std::size_t index) {
    return index < words.size() ? words[index] : std::string_view();
}

void play(Battleboard& board, std::string_view name) {
    std::string id;
    // Ids have an underscore where names have these marks: "Dragon-Lord's" is looked up as
    // "Dragon_Lord_s".
    for (const char letter : name) id += (letter == '\'' || letter == '-' || letter == '.') ? '_' : letter;
    if (id.empty() || !dynamic_cast<GameController*>(board.GameController())) return;
    // The start of an id is enough. Hands are searched in the order of Players, and the first
    // match is played with empty EffectInputs.
    for (const GamePlayer& player : board.State().Players())
        for (const GameCard& card : board.State().GetCards(CardLocation::Hand, player.PlayerId()))
            if (card.StringId().starts_with(id))
                return board.ExecuteMove(std::make_shared<PlayCardMove>(card.Id, EffectInputs{}, false));
}

// Only stored data goes; the game on the board is not touched.
void forgetBattle() {
    zub::PrefString("encounter.name", true).SetStringValue("");
    SaveGameRepository::DeleteGame("campaigngame");
    zub::Settings::Secure().Save();
}

struct Command {
    std::string_view Word;
    // With the number behind the word, if it takes one.
    void (*Run)(Battleboard&, int number);
    // When false, Run still gets a number, 0 if none was typed, and ignores it.
    bool TakesNumber = true;
};
constexpr Command otherCommands[] = {
    {"endgame",
     [](Battleboard& board, int winner) {
         board.ExecuteMove(std::make_shared<EndGameMove>(winner, EndGameReason::Concede));
     }},
    {"draw", [](Battleboard& board, int count) { board.GameController()->Draw(count, me); }},
    {"drawop", [](Battleboard& board, int count) { board.GameController()->Draw(count, opponent); }},
    {"discard",
     [](Battleboard& board, int count) { board.ExecuteMove(std::make_shared<DiscardMove>(count, me)); }},
    {"discardop", [](Battleboard& board,
                     int count) { board.ExecuteMove(std::make_shared<DiscardMove>(count, opponent)); }},
    {"throw", [](Battleboard& board, int) { board.GameController()->OnAbnormalSituation(); }, false},
    {"gold", [](Battleboard& board, int) { board.ExecuteMove(std::make_shared<GainGoldMove>()); }, false},
    {"resetstate", [](Battleboard&, int) { forgetBattle(); }, false},
    {"test_status", [](Battleboard& board, int) { board.statusText->BracketText("Hello", [] {}); }, false},
};

} // namespace

const zub::MemberTable BattleboardConsole::Members{"BattleboardConsole", &ConsoleInput::Members, members};

void BattleboardConsole::HandleText(const std::string& text) {
    if (!LoginInfo::Instance()->IsDev()) return;
    BoardLog().Log("Handle BattleboardConsole command '{0}'", ForLog(text));
    const std::string_view line = Trim(text);
    const Words words = Split(line, ' ');
    const std::string_view word = words.front();
    if (word.empty() || !battleboard->GameDetails()) return;
    // "c Gold Dragon" and "c2 Gold Dragon" both leave "Gold Dragon" here. The minimum keeps substr
    // from throwing on a line of one letter.
    const std::string_view rest = Trim(line.substr(std::min<std::size_t>(2, line.size())));

    // A match ends the handling, so a word in this table hides the same word in the code below.
    for (const NewCards& cards : newCards)
        if (cards.Word == word)
            return add(*battleboard, cards.TakesWholeLine ? rest : wordAt(words, 1), cards);
    // "cc Gorm, Succubus" puts one of each into the developer's hand.
    if (word == "cc")
        for (const std::string_view name : Split(rest, ','))
            add(*battleboard, Trim(name), {"cc", CardLocation::Hand, me});
    if (word == "play") play(*battleboard, wordAt(words, 1));
    const std::optional<int> gold = zub::TryParseInt(wordAt(words, 2));
    if (word == "set" && wordAt(words, 1) == "gold" && gold) battleboard->GameController()->SetGold(*gold);
    const std::optional<int> number = zub::TryParseInt(wordAt(words, 1));
    // "draw" without a number does nothing, while "gold" runs with or without one.
    for (const Command& command : otherCommands)
        if (command.Word == word && (number || !command.TakesNumber))
            return command.Run(*battleboard, number.value_or(0));
}

} // namespace quelt
