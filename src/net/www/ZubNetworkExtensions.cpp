#include "net/www/ZubNetworkExtensions.h"

#include "foundation/Logging.h"
#include "net/www/SessionExpiry.h"
#include "platform/core/scene/Component.h"
#include "platform/core/WebRequest.h"

namespace quelt {

using platform::WebExchange;
using platform::WebReply;
using platform::WebRequest;
using zub::ZubLogger;

namespace {

void warnOfFailure(const std::string& url, const WebReply& reply) {
    if (reply.IsNetworkError())
        ZubLogger::LogWarning(url + " => " + reply.Error);
    else
        ZubLogger::LogWarning("Status {0} \"{1}\" from {2}", reply.Status, reply.Body, url);
}

} // namespace

void ZubNetworkExtensions::SubmitOnce(const ZubNetworkRequest& request, platform::Component& owner,
                                      Success success, Failure onError, int timeout) {
    std::optional<WebRequest> webRequest;
    try {
        webRequest = request.ToOrvelWebRequest();
    } catch (const zub::ArgumentError&) {
        ZubLogger::LogException(std::current_exception());
        const HttpStatusException failure = HttpStatusException::BadToken();
        EndForgottenSession(failure.StatusCode, request.Url(), request.Headers());
        return onError(failure);
    }
    webRequest->Timeout = timeout;
    owner.StartRoutine(SubmitOnce(std::move(*webRequest), std::move(success), std::move(onError)));
}

zub::Routine ZubNetworkExtensions::SubmitOnce(WebRequest request, Success success, Failure onError) {
    ZubLogger::Log("SubmitOnce " + request.Url());
    const std::shared_ptr<WebExchange> exchange = request.Send();
    co_await exchange;
    const WebReply& reply = exchange->Reply();
    ZubLogger::Log("Got an answer from " + request.Url());
    if (reply.IsSuccess()) {
        success(reply.Body);
        co_return;
    }
    const HttpStatusException error(reply.Status, reply.IsNetworkError() ? reply.Error : reply.Body);
    ZubLogger::LogException(std::make_exception_ptr(error));
    EndForgottenSession(reply.Status, request.Url(), request.Headers());
    onError(error);
}

void ZubNetworkExtensions::start(platform::Component& owner, zub::Routine routine) {
    owner.StartRoutine(std::move(routine));
}

zub::Routine ZubNetworkExtensions::submitUntilTaken(ZubNetworkRequest request, Take take,
                                                    SubmitOptions options) {
    while (true) {
        WebRequest webRequest = request.ToOrvelWebRequest();
        webRequest.Timeout = options.timeout;
        const std::shared_ptr<WebExchange> exchange = webRequest.Send();
        co_await exchange;
        const WebReply& reply = exchange->Reply();
        if (reply.IsSuccess()) {
            ZubLogger::Log("{0} => {1}:{2}", request.Url(), reply.Status, reply.Body);
            std::function<void()> deliver;
            try {
                deliver = take(reply.Body);
            } catch (...) {
                ZubLogger::LogException(std::current_exception());
            }
            if (deliver) {
                deliver();
                co_return;
            }
        } else {
            EndForgottenSession(reply.Status, request.Url(), request.Headers());
            if (reply.IsHttpError() && reply.Status == options.errorStatusCode) {
                if (options.errorCallback) options.errorCallback();
                co_return;
            }
            warnOfFailure(request.Url(), reply);
        }
        co_await zub::Seconds(options.retryTime);
    }
}

} // namespace quelt
