#pragma once

#include "foundation/Errors.h"
#include "foundation/ValueTypes.h"

namespace quelt {

// What a caller can do after a call to the game server.
enum class NetworkStatus : int {
    InProgress,
    Done,
    // No answer: the call may be repeated.
    RetryRequred,
    // The server refused the move order: the game must be opened anew.
    OutOfSync,
    FatalError
};

enum class NetworkMessageType : int { unknown, normal, timerOnly };

enum class NetworkEncryptedResultEnum : int { ok, err };
zub::EnumNames NamesOf(NetworkEncryptedResultEnum);

// The winner of a game, by these names.
enum class QueltNetworkGameResult : int { P1Win, P2Win, Draw };
zub::EnumNames NamesOf(QueltNetworkGameResult);

// Why a game ended, by these names.
enum class QueltNetworkGameEndReason : int { inProgress, win, timeout, concede };
zub::EnumNames NamesOf(QueltNetworkGameEndReason);

class NetworkException : public zub::Error {
public:
    NetworkException(const std::string& message, NetworkStatus status) : Error(message), status(status) {}
    const char* TypeName() const override { return "NetworkException"; }

    NetworkStatus status;
};

} // namespace quelt
