/*
 * Builds requests from a configured endpoint and runs them with a timeout and retries. The
 * Generate methods put address, query, headers and body into a WwwGenerator; execute sends it from
 * the run, waits, and writes the outcome into that same WwwRun. An answer, a final timeout and a
 * request that cannot be made each set a response code and IsDone, which callers read once the
 * routine has ended.
 */
#include "net/www/WwwCall.h"

#include "foundation/Clock.h"
#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "foundation/Text.h"
#include "net/www/HttpStatusException.h"
#include "net/www/SessionExpiry.h"
#include "net/www/ZubNetwork.h"
#include "platform/core/Build.h"

namespace quelt {

using platform::AddParameter;
using zub::Field;
using zub::ZubLogger;

namespace {

const zub::Member members[] = {
    platform::Required(Field<&WwwCall::settings>("settings")),
    Field<&WwwCall::endpoint>("endpoint"),
    Field<&WwwCall::timeout>("timeout"),
    Field<&WwwCall::maxRetries>("maxRetries"),
    Field<&WwwCall::addTimestamp>("addTimestamp"),
    Field<&WwwCall::noLog>("noLog"),
};

// "HTTP/1.1 404 Not Found", or only the number.
int readStatus(const std::string& value) {
    // "404" is read whole, while in "HTTP/1.1 404 Not Found" the second word is the number.
    // Anything else gives 0, which finish treats as a failure.
    if (const auto number = zub::TryParseInt(value)) return *number;
    const auto words = zub::Split(value, ' ');
    if (const auto number = words.size() > 1 ? zub::TryParseInt(words[1]) : std::nullopt) return *number;
    ZubLogger::LogWarning("Cannot get response code from [" + value + "]");
    return 0;
}

int statusOf(const platform::Www& www) {
    const auto headers = www.ResponseHeaders();
    const auto status = headers.find("STATUS");
    if (status == headers.end()) {
        ZubLogger::LogError("Response headers has no STATUS.");
        return WwwRun::NoReply;
    }
    ZubLogger::Log(status->second);
    return readStatus(status->second);
}

void endForgottenSession(const WwwRun& run) {
    const WwwGenerator& call = run.Generator;
    EndForgottenSession(run.ResponseCode, call.url, {call.headers.begin(), call.headers.end()});
}

void finish(WwwRun& run, const platform::Www& www) {
    run.ResponseCode = statusOf(www);
    run.Text = www.Text();
    run.IsDone = true;
    if (run.ResponseCode == 200) return;
    // The transport's own error goes first. Without one, a 404 with the body "gone" reads "(404)
    // gone".
    run.Error = www.Error().empty() ? zub::Format("({0}) {1}", run.ResponseCode, run.Text) : www.Error();
    // Without the reply itself: it may hold what only this player may know.
    ZubLogger::LogWarning("WWWRun error: {0}, url: {1}", www.Error(), run.Generator.url);
    endForgottenSession(run);
}

// Leaves the session alone, unlike finish: a silent server has said nothing about the token.
void giveUp(WwwRun& run) {
    run.Error = "Timeout";
    run.ResponseCode = WwwRun::TimedOut;
    run.IsDone = true;
}

// None when it can't even be made; then the run tells why.
std::optional<platform::Www> send(WwwRun& run) {
    try {
        // Counted before the request is made; execute compares this number with maxRetries and
        // works out its pause from it.
        ++run.TryCount;
        return run.Generator.CreateWWW();
    } catch (const zub::ArgumentError&) {
        ZubLogger::LogException(std::current_exception());
        // Reported as a 401, so that a token that fits into no request ends the session like one
        // the server does not know. The empty result makes execute stop without another try.
        const HttpStatusException failure = HttpStatusException::BadToken();
        run.ResponseCode = static_cast<int>(failure.StatusCode);
        run.Text = run.Error = failure.Message();
        run.IsDone = true;
        endForgottenSession(run);
        return std::nullopt;
    }
}

// Takes its arguments by value, so they live in the coroutine and the WwwCall is not needed
// between tries.
zub::Routine execute(std::shared_ptr<WwwRun> run, double timeout, int maxRetries) {
    while (true) {
        std::optional<platform::Www> sent = send(*run);
        if (!sent) co_return;
        platform::Www& www = *sent;
        const double end = zub::Clock::Current().RealTime() + timeout;
        // The references point into this coroutine's own frame and hold during the wait. With a
        // timeout of 0 only an answer ends it.
        co_await zub::Until([&www, timeout, end] {
            return www.IsDone() || (timeout > 0 && zub::Clock::Current().RealTime() >= end);
        });
        // Asked before the limit is looked at, so an answer that is there when time runs out still
        // counts.
        if (www.IsDone()) {
            finish(*run, www);
            co_return;
        }
        // With maxRetries at 3 the third timeout gives up; at 0 the loop goes on until an answer
        // comes.
        if (maxRetries != 0 && run->TryCount >= maxRetries) {
            giveUp(*run);
            co_return;
        }
        ZubLogger::LogWarning("WwwCall Timeout {0} {1}", run->Generator.url, run->TryCount);
        www.Abort();
        // The pause grows with the square of the tries: 1 second after the first, 4 after the
        // second, 9 after the third.
        co_await zub::Seconds(static_cast<double>(run->TryCount) * run->TryCount);
    }
}

} // namespace

const zub::MemberTable WwwCall::Members{"WwwCall", &Component::Members, members};

std::string WwwCall::AddTimeStampToUrl(const std::string& url) {
    return AddParameter(url, "ts=" + ZubNetwork::Timestamp());
}

std::string WwwCall::AddressWith(const platform::WebPairs& getparams) const {
    std::string url = settings->GetServerUrl() + endpoint;
    if (addTimestamp) url = AddTimeStampToUrl(url);
    // Values go in as they are, so an unescaped "&" in one would begin another parameter.
    for (const auto& [name, value] : getparams) url = AddParameter(url, name + "=" + value);
    return url;
}

void WwwCall::LogCall(std::string_view words, const std::string& url) const {
    if (platform::IsDevelopmentBuild() && !noLog) ZubLogger::Log(std::string(words) + url);
}

// Takes address and headers from the query overload and adds the body afterwards, so the log line
// does not show the body.
WwwGenerator WwwCall::Generate(std::optional<std::string> post, const Headers& addheaders) const {
    WwwGenerator request = Generate(platform::WebPairs{}, addheaders);
    request.data = std::move(post);
    return request;
}

WwwGenerator WwwCall::Generate(const platform::WebPairs& getparams, const Headers& addheaders) const {
    WwwGenerator request{AddressWith(getparams), addheaders, {}};
    // Runs after the caller's headers are in, so the settings see them and have the last word.
    settings->PreCall(request.headers);
    LogCall("[ServerCall] ", request.url);
    return request;
}

WwwGenerator WwwCall::GenerateJson(std::string jsoncall, Headers addheaders) const {
    // Replaces an Accept or Content-Type that the caller has given, in a copy of the caller's map.
    for (const char* name : {"Accept", "Content-Type"}) addheaders[name] = "application/json";
    return Generate(std::move(jsoncall), addheaders);
}

// Turns the headers that PreCall sets into escaped query parameters. It adds no timestamp, even
// where addTimestamp is on.
std::string WwwCall::BuildUrl() const {
    std::string url = settings->GetServerUrl() + endpoint;
    Headers headers;
    settings->PreCall(headers);
    for (const auto& [name, value] : headers)
        url = AddParameter(url, name + "=" + platform::EscapeUriData(value));
    return url;
}

std::string WwwCall::SetupCallUrl(Headers& headers, std::string_view message, const Headers& addheaders,
                                  const platform::WebPairs& getparams) const {
    for (const auto& [name, value] : addheaders)
        if (!headers.emplace(name, value).second)
            throw zub::ArgumentError("There is a header " + name + " already");
    const std::string url = AddressWith(getparams);
    settings->PreCall(headers);
    LogCall("ServerCall ", url + " " + std::string(message));
    return url;
}

zub::Routine WwwCall::RunWww(std::shared_ptr<WwwRun> run) const {
    return execute(std::move(run), timeout, maxRetries);
}

} // namespace quelt
