// Saved games in forms that others cannot read.
#include "foundation/AesUtils.h"
#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "foundation/ObjectExtensions.h"
#include "foundation/Prefs.h"
#include "gamecontrol/saves/SaveGameRecord.h"
#include "gamecontrol/saves/SaveGameRepository.h"
#include "platform/core/DataFiles.h"

#include <nlohmann/json.hpp>
#include <random>
#include <zlib.h>

namespace quelt {

namespace {

using Json = nlohmann::ordered_json;

// Made for this device when it is first needed.
zub::Aes128Key deviceKey() {
    zub::PrefString stored("savedgames.key", true);
    // The key is made once and then read back from the settings. If the setting is lost, a new key
    // takes its place, and games saved under the old one can no longer be decoded.
    if (!stored.HasKey()) {
        std::random_device random;
        Json words = Json::array();
        // The cast keeps all 32 bits, 4294967295 becoming -1; four such words make the 128 bits of
        // the key.
        for (int i = 0; i < 4; ++i) words.push_back(static_cast<std::int32_t>(random()));
        stored.SetStringValue(words.dump());
    }
    const Json words = zub::ObjectExtensions::ParseJson(*stored.StringValue());
    return {words.at(0), words.at(1), words.at(2), words.at(3)};
}

// Runs one direction of the packer until it has given everything.
template <class Step>
std::string pump(z_stream& stream, std::string_view input, Step step) {
    std::string output;
    char buffer[4096];
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(input.data()));
    stream.avail_in = static_cast<uInt>(input.size());
    int result = Z_OK;
    // The whole input is there from the start, so each step asks to finish and only the output
    // comes in pieces: 10000 unpacked bytes arrive as 4096, 4096 and 1808.
    while (result == Z_OK) {
        stream.next_out = reinterpret_cast<Bytef*>(buffer);
        stream.avail_out = sizeof buffer;
        result = step(&stream, Z_FINISH);
        // Z_BUF_ERROR can mean a full buffer or input that ends too early. With room left in the
        // buffer it is the latter, so the loop ends and the bytes are refused below.
        if (result == Z_BUF_ERROR && stream.avail_out == 0) result = Z_OK; // there is more to come
        output.append(buffer, sizeof buffer - stream.avail_out);
    }
    if (result != Z_STREAM_END) throw zub::FormatError("These bytes are no gzip text");
    return output;
}

// In zlib, 16 added to the window bits selects the gzip format instead of zlib's own.
constexpr int gzip = 16 + MAX_WBITS;

} // namespace

void SaveGameRepository::Save(const std::string& itemId, const std::string& gameType,
                              const AiSaveGame& game) {
    zub::ZubLogger::Log("[SaveGameRepository]");
    try {
        // The type is encrypted together with the game, so that RestoreGameState can compare it
        // before it reads the game.
        const Json state{{"GameType", gameType}, {"Game", SaveGameRecord::Of(game).ToFile()}};
        const std::string text =
            zub::AesUtils::EncodeAesString(deviceKey(), zub::ObjectExtensions::PrintJson(state)).ToString();
        // The file lies in the same folder as the other saved games: an id equal to one of their
        // keys would overwrite that game, and ValidateStates deletes this file by age, too.
        platform::DataFiles::Shared().Write(SaveGameRecord::FileOf(itemId), text);
    } catch (const std::exception&) {
        const std::exception_ptr error = std::current_exception();
        zub::ZubLogger::LogError(zub::MessageOf(error) + " | " + zub::StackOf(error));
    }
}

std::optional<AiSaveGame> SaveGameRepository::RestoreGameState(const std::string& itemId,
                                                               const std::string& gameType) {
    try {
        const std::string text = platform::DataFiles::Shared().ReadText(SaveGameRecord::FileOf(itemId));
        const Json state =
            zub::ObjectExtensions::ParseJson(zub::AesUtils::DecodeAes128String(text, deviceKey()));
        // This comes before the game is parsed, and its throw ends in the log below like that of a
        // damaged file.
        if (state.at("GameType") != gameType) throw zub::FormatError("The game is of another type");
        return SaveGameRecord::FromFile(state.at("Game").get<std::string>()).ToGame();
    } catch (const std::exception&) {
        const std::exception_ptr error = std::current_exception();
        zub::ZubLogger::LogError("[RestoreGameState] Error: " + zub::MessageOf(error) +
                                 " | StackTrace: " + zub::StackOf(error));
        return std::nullopt;
    }
}

std::string SaveGameRepository::Zip(std::string_view text) {
    z_stream stream{};
    deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, gzip, 8, Z_DEFAULT_STRATEGY);
    // Frees the packer's memory also when pump throws. It is declared after the stream and so runs
    // while the stream still exists.
    const std::unique_ptr<z_stream, int (*)(z_stream*)> end(&stream, deflateEnd);
    return pump(stream, text, deflate);
}

std::string SaveGameRepository::Unzip(std::string_view bytes) {
    z_stream stream{};
    inflateInit2(&stream, gzip);
    // Damaged bytes make pump throw, so the clean-up must not depend on reaching the end of the
    // function.
    const std::unique_ptr<z_stream, int (*)(z_stream*)> end(&stream, inflateEnd);
    return pump(stream, bytes, inflate);
}

} // namespace quelt
