#pragma once

#include "net/www/WwwRun.h"
#include "platform/core/scene/Component.h"

#include <memory>
#include <string_view>

namespace quelt {

// A call to a server as scene data describes it. Whoever uses it makes a request of it, and runs that:
//
//     auto run = std::make_shared<WwwRun>(saveCall->Generate(platform::EncodeForm({{"deckname", name}})));
//     StartRoutine(Save(run));
//     ...
//     zub::Routine call = saveCall->RunWww(run);
//     co_await call;
//     if (run->IsGood()) ...
//
// WwwCallPopupV2 does so while the player waits.
class WwwCall : public platform::Component {
public:
    using Headers = WwwCallSettings::Headers;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::shared_ptr<WwwCallSettings> settings;
    // Its path on the server.
    std::string endpoint;
    // In seconds; without one a silent server is waited for as long as it takes.
    float timeout = 0;
    // How often it is sent in all when the server stays silent; 0 tries for ever.
    int maxRetries = 1;
    // Keeps replies from coming out of a cache.
    bool addTimestamp = true;
    bool noLog = false;

    WwwGenerator Generate(std::optional<std::string> post = {}, const Headers& addheaders = {}) const;
    // A get with this query; values that players have typed come escaped.
    WwwGenerator Generate(const platform::WebPairs& getparams, const Headers& addheaders = {}) const;
    WwwGenerator GenerateJson(std::string jsoncall, Headers addheaders = {}) const;

    // For whoever sends the request another way. This one holds all that the server wants to know in its
    // query: never log it.
    std::string BuildUrl() const;
    // This one gives the headers apart; `message` tells the log what is asked for.
    std::string SetupCallUrl(Headers& headers, std::string_view message, const Headers& addheaders = {},
                             const platform::WebPairs& getparams = {}) const;

    // Sends the request until there is an end to tell, which the run then holds. It needs the call only until
    // its first wait.
    zub::Routine RunWww(std::shared_ptr<WwwRun> run) const;

    static std::string AddTimeStampToUrl(const std::string& url);

private:
    std::string AddressWith(const platform::WebPairs& getparams) const;
    void LogCall(std::string_view words, const std::string& url) const;
};

} // namespace quelt
