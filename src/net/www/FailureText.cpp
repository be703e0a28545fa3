#include "net/www/FailureText.h"

#include "client/QueltClientConfig.h"
#include "foundation/Errors.h"
#include "foundation/Format.h"
#include "foundation/Logging.h"
#include "foundation/Text.h"
#include "net/www/HttpStatusException.h"
#include "net/www/ServerReply.h"
#include "net/www/WwwRun.h"
#include "platform/drawing/RichText.h"

namespace quelt {

namespace {

// The server's sentence: its answer may be one, marked by "EX" or not, or a record that holds one. Empty when
// it says nothing to players.
std::string sentenceIn(const std::string& answer) {
    const std::string text(zub::Trim(answer));
    if (text.starts_with("EX")) return WwwRun::StripError(text);
    // Something on the way to the server answers with a page of its own.
    if (text.starts_with('<')) return {};
    return text.starts_with('{') || text.starts_with('[') ? ServerReply(text).Message : text;
}

// What is wrong with the answer, in brackets and types, is for engineers.
std::string unreadable(std::exception_ptr failure) {
    zub::ZubLogger::LogException(failure);
    return "Unable to parse result";
}

} // namespace

std::string FailureText(const HttpStatusException& failure) {
    const std::string message = sentenceIn(failure.Message());
    if (failure.StatusCode != 0 && message.empty())
        return zub::Format("The server has a problem. Please try again later ({0}).", failure.StatusCode);
    if (failure.StatusCode == 0 && QueltClientConfig::GameServerUrl().empty())
        return "No game server is set up, so you cannot go online.";
    // What the network library puts into brackets is for engineers.
    if (failure.StatusCode == 0)
        return message.substr(0, message.find(" (")) + ". Please check your connection and try again.";
    const std::string words = platform::RichText::Escape(message);
    // Below 400 there was an answer, but a useless one. A whole sentence tells enough.
    const bool isSentence = std::string_view(".!?").find(words.back()) != std::string_view::npos;
    return failure.StatusCode < 400 && !isSentence ? words + ". Please try again later." : words;
}

std::string FailureText(std::exception_ptr failure) {
    try {
        std::rethrow_exception(failure);
    } catch (const nlohmann::json::exception&) {
        return unreadable(failure);
    } catch (const zub::FormatError&) {
        return unreadable(failure);
    } catch (...) {
        return platform::RichText::Escape(zub::MessageOf(failure));
    }
}

} // namespace quelt
