/*
 * Turns a saved game into five texts and back, and carries these between the game object, the text
 * of one file and five separate settings. The settings are reached through one table of suffixes
 * and members, so reading, writing and deleting cover the same entries.
 */
#include "gamecontrol/saves/SaveGameRecord.h"

#include "cards/Deck.h"
#include "cards/DeckValidator.h"
#include "foundation/EnumHelper.h"
#include "foundation/Prefs.h"
#include "foundation/Text.h"
#include "gamecontrol/saves/SaveGameRepository.h"

#include <algorithm>

namespace quelt {

namespace {

using Record = SaveGameRecord;

constexpr std::pair<const char*, std::string Record::*> copies[] = {{".seed", &Record::Seed},
                                                                    {".p1deck", &Record::P1Deck},
                                                                    {".p2deck", &Record::P2Deck},
                                                                    {".aigametype", &Record::Type},
                                                                    {".state", &Record::Moves}};

zub::PrefString copyOf(const std::string& key, const char* name) {
    return zub::PrefString(key + name, true);
}

} // namespace

Record Record::Of(const AiSaveGame& game) {
    Record record{std::to_string(game.Seed), game.P1Deck, game.P2Deck, zub::ToText(game.AiGameType), ""};
    // Each move brings its own leading bar, the first one too, so a later move can be appended
    // without looking at what is there.
    for (const auto& move : game.GameMoves.Moves)
        record.Moves += "|" + SaveGameRepository::BuildMoveJson(*move);
    return record;
}

AiSaveGame Record::ToGame() const {
    // The parsed decks are dropped; only a throw matters here, and the game keeps the texts.
    for (const std::string& deck : {P1Deck, P2Deck}) QueltServerCore::DeckValidator::DeckFromString(deck);
    return {zub::ParseInt(Seed), P1Deck, P2Deck, zub::EnumHelper::Parse<AiGameType>(Type), SavedMoves(Moves)};
}

Record Record::FromFile(std::string_view text) {
    Record record;
    for (std::string* line : {&record.Seed, &record.P1Deck, &record.P2Deck, &record.Type}) {
        // Without a line break the rest of the text is taken, so a text that ends early leaves the
        // later fields empty.
        const std::size_t end = std::min(text.find('\n'), text.size());
        *line = text.substr(0, end);
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    // Skips the empty line: of "1\nA\nB\nT\n\n|{}" the loop leaves "\n|{}", which gives "|{}".
    record.Moves = text.substr(text.starts_with('\n') ? 1 : 0);
    return record;
}

std::string Record::ToFile() const {
    return Seed + "\n" + P1Deck + "\n" + P2Deck + "\n" + Type + "\n\n" + Moves;
}

Record Record::FromCopies(const std::string& key) {
    Record record;
    for (const auto& [name, text] : copies) record.*text = copyOf(key, name).StringValue().value_or("");
    return record;
}

void Record::WriteCopies(const std::string& key, const Record& old) const {
    // The old record must hold what is stored now, since a text equal to it is not written.
    for (const auto& [name, text] : copies)
        if (this->*text != old.*text) copyOf(key, name).SetStringValue(this->*text);
}

void Record::DeleteCopies(const std::string& key) {
    for (const auto& [name, text] : copies) copyOf(key, name).Delete();
}

} // namespace quelt
