#include "net/www/ZubNetwork.h"

#include "foundation/Clock.h"
#include "foundation/DateFormat.h"
#include "foundation/Format.h"
#include "platform/core/WebRequest.h"

namespace quelt {

const zub::MemberTable ZubNetwork::Members{"ZubNetwork", &Component::Members};

namespace {

zub::Routine wait(std::shared_ptr<platform::WebExchange> exchange, ZubNetwork::Callback callback) {
    co_await exchange;
    callback(ZubNetwork::ProcessResponse(exchange->Reply()));
}

} // namespace

void ZubNetwork::Send(const ZubNetworkRequest& request, Callback callback) {
    StartRoutine(wait(request.ToOrvelWebRequest().Send(), std::move(callback)));
}

ZubNetworkResponse ZubNetwork::ProcessResponse(const platform::WebReply& reply) {
    using enum ZubNetworkResponseStatus;
    if (reply.IsNetworkError()) {
        if (reply.Error == "Request timeout") return {Timeout, {}, {}, "Timeout"};
        return {Error, {}, {}, reply.Error};
    }
    if (reply.IsHttpError())
        return {HttpError, reply.Status, reply.Body, zub::Format("({0}) {1}", reply.Status, reply.Body)};
    return {Success, reply.Status, reply.Body};
}

std::string ZubNetwork::Timestamp() {
    return zub::FormatDate(zub::Clock::Current().Now(), "yyyyMMddHHmmss");
}

} // namespace quelt
