/*
 * Ties the fields of the arena records to the names they have in the server's data, and the two
 * enums to their texts. Each record passes its list of fields to a member table, which its
 * GetMembers returns to whoever reads or writes the record.
 */
#include "online/arena/ArenaRecords.h"

#include "foundation/RecordValues.h"

namespace quelt {

using zub::Field;

namespace {

using Model = ArenaModel;

// The texts are the server's and do not always follow the C++ names: Description is read from
// "arenaDescription", and "Expansions" alone begins with a capital. A changed text cuts the field
// off from its data.
const zub::Member modelMembers[] = {
    Field<&Model::ArenaFormat>("arenaFormat"),
    Field<&Model::Message>("message"),
    Field<&Model::Description>("arenaDescription"),
    Field<&Model::Action>("action"),
    Field<&Model::Expansions>("Expansions"),
    Field<&Model::ActionUrl>("actionUrl"),
    Field<&Model::LeaveUrl>("leaveUrl"),
    Field<&Model::EntryFee>("entryFee"),
    Field<&Model::Prizes>("prizes"),
    Field<&Model::Gems>("gems"),
    Field<&Model::State>("state"),
    Field<&Model::GameId>("gameId"),
    Field<&Model::DraftId>("draftId"),
    Field<&Model::CurrentStreak>("currentStreak"),
    Field<&Model::BestStreak>("bestStreak"),
    Field<&Model::TotalWins>("totalWins"),
    Field<&Model::LeaderboardUrl>("leaderboardUrl"),
    Field<&Model::DeckValid>("deckValid"),
    Field<&Model::SaveDeckUrl>("saveDeckUrl"),
    Field<&Model::GetDeckUrl>("getDeckUrl"),
};
// Rules goes by the longer name "deckValidationRules".
const zub::Member deckMembers[] = {
    Field<&ArenaDeckResponse::Rules>("deckValidationRules"), Field<&ArenaDeckResponse::Deck>("deck"),
    Field<&ArenaDeckResponse::SealedPool>("sealedPool"), Field<&ArenaDeckResponse::IsValid>("isValid")};
// Both names begin with a capital here, unlike those of the deck above.
const zub::Member statusMembers[] = {Field<&ArenaStatusResponse::Result>("Result"),
                                     Field<&ArenaStatusResponse::Error>("Error")};

} // namespace

const zub::MemberTable ArenaModel::Members{"ArenaModel", nullptr, modelMembers};
const zub::MemberTable ArenaDeckResponse::Members{"ArenaDeckResponse", nullptr, deckMembers};
const zub::MemberTable ArenaStatusResponse::Members{"ArenaStatusResponse", nullptr, statusMembers};

// The parameter has no name because its type alone picks the overload. The numbers come from the
// enum, so "InQueue" stands for 4 as long as the order in the header stays. A new state needs a
// row here too.
zub::EnumNames NamesOf(ArenaState) {
    using enum ArenaState;
    static constexpr zub::EnumName names[] = {
        {"NoArena", int(NoArena)},
        {"HasFreeRun", int(HasFreeRun)},
        {"HasChest", int(HasChest)},
        {"CanStartGame", int(CanStartGame)},
        {"InQueue", int(InQueue)},
        {"GameInProgress", int(GameInProgress)},
        {"DraftInProgress", int(DraftInProgress)},
        {"RunEnded", int(RunEnded)},
    };
    return names;
}

// Works as for the states, with numbers of its own: "JoinQueue" is 3 here.
zub::EnumNames NamesOf(ArenaAction) {
    using enum ArenaAction;
    static constexpr zub::EnumName names[] = {
        {"NoAction", int(NoAction)},     {"OpenChest", int(OpenChest)}, {"StartRun", int(StartRun)},
        {"JoinQueue", int(JoinQueue)},   {"JoinGame", int(JoinGame)},   {"JoinDraft", int(JoinDraft)},
        {"CantAfford", int(CantAfford)},
    };
    return names;
}

} // namespace quelt
