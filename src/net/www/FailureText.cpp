#include "net/www/FailureText.h"

#include "client/QueltClientConfig.h"
#include "foundation/Errors.h"
#include "foundation/Format.h"
#include "foundation/Logging.h"
#include "foundation/Text.h"
#include "net/www/HttpStatusException.h"
#include "platform/drawing/RichText.h"

#include <nlohmann/json.hpp>

namespace quelt {

std::string FailureText(const HttpStatusException& failure) {
    const std::string message(zub::Trim(failure.Message()));
    // Something on the way to the server answers with a page of its own, or with nothing.
    const bool isSentence = !message.empty() && !message.starts_with('<');
    if (failure.StatusCode != 0 && !isSentence)
        return zub::Format("The server has a problem. Please try again later ({0}).", failure.StatusCode);
    if (failure.StatusCode == 0 && QueltClientConfig::GameServerUrl().empty())
        return "This game has no game server set up, so nothing can be done online.";
    // What the network library puts into brackets is for engineers.
    if (failure.StatusCode == 0)
        return message.substr(0, message.find(" (")) + ". Please check your connection and try again.";
    const std::string words = platform::RichText::Escape(message);
    // Below 400 there was an answer, but a useless one.
    return failure.StatusCode < 400 ? words + ". Please try again later." : words;
}

std::string FailureText(std::exception_ptr failure) {
    try {
        std::rethrow_exception(failure);
    } catch (const nlohmann::json::exception&) {
        // It tells of brackets and types: for engineers.
        zub::ZubLogger::LogException(failure);
        return "Unable to parse result";
    } catch (...) {
        return platform::RichText::Escape(zub::MessageOf(failure));
    }
}

} // namespace quelt
