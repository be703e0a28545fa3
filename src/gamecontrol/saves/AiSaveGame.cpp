/*
 * Names the kinds of games for saved records and reads a saved text of moves back into move
 * objects.
 */
#include "gamecontrol/saves/AiSaveGame.h"

#include "foundation/Text.h"

namespace quelt {

zub::EnumNames NamesOf(AiGameType) {
    using enum AiGameType;
    static constexpr zub::EnumName names[] = {{"none", int(none)},
                                              {"Beginner", int(Beginner)},
                                              {"Constructed", int(Constructed)},
                                              {"GloamDraft", int(GloamDraft)},
                                              {"Random30", int(Random30)}};
    return names;
}

SavedMoves::SavedMoves(std::string_view text) {
    // The "|" before the first record leaves an empty piece, which is skipped: "|a|b" gives two
    // moves, empty text none.
    for (std::string_view record : zub::Split(text, '|'))
        if (!zub::Trim(record).empty()) Moves.push_back(QueltServerCore::GameMove::Deserialize(record));
}

} // namespace quelt
