#include "net/diag/WwwJsonSaver.h"

#include "foundation/Logging.h"
#include "net/www/ServerReply.h"
#include "net/www/WwwCall.h"
#include "platform/core/scene/ErrorGuard.h"

namespace quelt {

namespace {

const zub::Member members[] = {
    platform::Required(zub::Field<&WwwJsonSaver::wwwSaveCall>("wwwSaveCall")),
};

} // namespace

const zub::MemberTable WwwJsonSaver::Members{"WwwJsonSaver", &Component::Members, members};

void WwwJsonSaver::SaveJsonOnServer(std::string jsonString, std::string storagePurpose) {
    platform::Guarded([&] {
        WwwJsonSaver& saver = Make<WwwJsonSaver>("WwwJsonSaverPrefab");
        const std::string form = platform::EncodeForm(
            {{"jsonstring", std::move(jsonString)}, {"storagepurpose", std::move(storagePurpose)}});
        saver.Send(*saver.wwwSaveCall, saver.wwwSaveCall->Generate(form));
    });
}

std::optional<std::string> WwwJsonSaver::ProblemIn(const WwwRun& run) const {
    const ServerReply reply(run.Text);
    if (!reply.Result.empty()) zub::ZubLogger::Log("[WwwJsonSaver] [Call] Result is " + reply.Result);
    return reply.IsOk() ? std::nullopt : std::optional(reply.Message);
}

} // namespace quelt
