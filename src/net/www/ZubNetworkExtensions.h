#pragma once

#include "foundation/Routine.h"
#include "net/www/HttpStatusException.h"
#include "net/www/ZubNetworkRequest.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace platform {
class Component;
class WebRequest;
} // namespace platform

namespace quelt {

struct SubmitOptions {
    // Both in seconds.
    int timeout = 10;
    float retryTime = 10;
    // The one status that must not be tried again; it ends the submission with `errorCallback`.
    std::optional<int> errorStatusCode = {};
    std::function<void()> errorCallback = {};
};

// Sending requests in the name of a component: when it goes or is hidden, the request is abandoned and nobody
// is called.
class ZubNetworkExtensions {
public:
    using Success = std::function<void(const std::string& reply)>;
    using Failure = std::function<void(const HttpStatusException&)>;

    // Asks once. Exactly one of the two is called, once.
    static void SubmitOnce(const ZubNetworkRequest& request, platform::Component& owner, Success success,
                           Failure onError, int timeout = 10);
    // The same as a routine that the caller starts.
    static zub::Routine SubmitOnce(platform::WebRequest request, Success success, Failure onError);

    // Asks until there is an answer that `parse` takes without throwing; then `callback` has its result.
    template <class Value>
    static void Submit(const ZubNetworkRequest& request, platform::Component& owner,
                       std::function<Value(const std::string& reply)> parse,
                       std::function<void(Value)> callback, SubmitOptions options = {}) {
        start(owner, Submit(request, std::move(parse), std::move(callback), std::move(options)));
    }
    // The same as a routine that the caller starts.
    template <class Value>
    static zub::Routine Submit(const ZubNetworkRequest& request,
                               std::function<Value(const std::string& reply)> parse,
                               std::function<void(Value)> callback, SubmitOptions options = {}) {
        return submitUntilTaken(
            request,
            [parse = std::move(parse), callback = std::move(callback)](const std::string& reply) {
                auto value = std::make_shared<Value>(parse(reply));
                return [callback, value] { callback(std::move(*value)); };
            },
            std::move(options));
    }

private:
    // Throws when the reply is none; else gives what to do with it.
    using Take = std::function<std::function<void()>(const std::string& reply)>;

    static void start(platform::Component& owner, zub::Routine routine);
    static zub::Routine submitUntilTaken(ZubNetworkRequest request, Take take, SubmitOptions options);
};

} // namespace quelt
