#pragma once

#include "net/www/ZubNetworkRequest.h"
#include "platform/core/scene/Component.h"

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

namespace platform {
struct WebReply;
}

namespace quelt {

enum class ZubNetworkResponseStatus : int { Success, HttpError, Timeout, Error };

struct ZubNetworkResponse {
    ZubNetworkResponseStatus Status = ZubNetworkResponseStatus::Success;
    // None without an answer.
    std::optional<std::int64_t> ResponseCode = {};
    std::string ResponseData = {};
    std::string ErrorMessage = {};

    bool IsSuccess() const { return Status == ZubNetworkResponseStatus::Success; }
};

class IZubNetwork {
public:
    using Callback = std::function<void(const ZubNetworkResponse&)>;

    virtual ~IZubNetwork() = default;
    virtual void Send(const ZubNetworkRequest& request, Callback callback) = 0;
};

// Sends requests and tells what came of each, however long it takes.
class ZubNetwork : public platform::Component, public IZubNetwork {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    void Send(const ZubNetworkRequest& request, Callback callback) override;

    static ZubNetworkResponse ProcessResponse(const platform::WebReply& reply);
    // The local time as "20241231230500". Part of an address ("ts="), it keeps old answers from being given
    // again.
    static std::string Timestamp();
};

} // namespace quelt
