#include "online/gloamdraft/DraftRecords.h"

namespace quelt {

using zub::Field;
using zub::Member;
using zub::MemberTable;

const MemberTable& DraftLoadMoves::GetMembers() const {
    using Record = DraftLoadMoves;
    static const Member members[] = {
        Field<&Record::moves>("moves"),       Field<&Record::secondsLeft>("secondsLeft"),
        Field<&Record::timing>("timing"),     Field<&Record::oppName>("oppName"),
        Field<&Record::gameId>("gameId"),     Field<&Record::status>("status"),
        Field<&Record::WinnerId>("WinnerId"),
    };
    static const MemberTable table{"DraftLoadMoves", nullptr, members};
    return table;
}

const MemberTable& DraftMoveReturn::GetMembers() const {
    using Record = DraftMoveReturn;
    static const Member members[] = {
        Field<&Record::moves>("moves"),
        Field<&Record::movesFirstMoveOrder>("movesFirstMoveOrder"),
        Field<&Record::secondsLeft>("secondsLeft"),
        Field<&Record::gameId>("gameId"),
        Field<&Record::status>("status"),
        Field<&Record::WinnerId>("WinnerId"),
        Field<&Record::MissedTurns>("MissedTurns"),
    };
    static const MemberTable table{"DraftMoveReturn", nullptr, members};
    return table;
}

const MemberTable& DraftMoveSend::GetMembers() const {
    using Record = DraftMoveSend;
    static const Member members[] = {Field<&Record::draftId>("draftId"),
                                     Field<&Record::moveOrder>("moveOrder"),
                                     Field<&Record::moveData>("moveData")};
    static const MemberTable table{"DraftMoveSend", nullptr, members};
    return table;
}

const MemberTable& DraftSendReturn::GetMembers() const {
    using Record = DraftSendReturn;
    static const Member members[] = {
        Field<&Record::result>("result"),           Field<&Record::secondsLeft>("secondsLeft"),
        Field<&Record::draftStatus>("draftStatus"), Field<&Record::winnerId>("winnerId"),
        Field<&Record::gameId>("gameId"),
    };
    static const MemberTable table{"DraftSendReturn", nullptr, members};
    return table;
}

} // namespace quelt
