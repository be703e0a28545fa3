#pragma once

#include "net/diag/BackgroundSaver.h"

namespace quelt {

// Keeps a JSON text on the game server under the name of what it is for.
class WwwJsonSaver : public BackgroundSaver {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<WwwCall> wwwSaveCall;

    // Never throws; what cannot be saved is told in the log.
    static void SaveJsonOnServer(std::string jsonString, std::string storagePurpose);

protected:
    std::optional<std::string> ProblemIn(const WwwRun& run) const override;
};

} // namespace quelt
