#pragma once

#include "platform/core/WebForm.h"

#include <string>

namespace platform {
class WebRequest;
}

namespace quelt {

enum class HttpMethod : int { Get, Post };
enum class PayloadType : int { None, Json, Form };

// What to ask a server, as a value: it can be sent again and again.
class ZubNetworkRequest {
public:
    using Pairs = platform::WebPairs;

    static ZubNetworkRequest Get(std::string url, Pairs headers = {});
    static ZubNetworkRequest Post(std::string url, Pairs headers);
    static ZubNetworkRequest FormPost(std::string url, Pairs headers, Pairs formData);
    // The pairs become part of the address as they are: escape what players have typed.
    static ZubNetworkRequest FormGet(std::string url, Pairs headers, const Pairs& formData);
    static ZubNetworkRequest JsonPost(std::string url, Pairs headers, std::string jsonPayload);

    const std::string& Url() const { return url_; }
    HttpMethod Method() const { return method_; }
    PayloadType Payload() const { return payload_; }
    const Pairs& Headers() const { return headers_; }
    const Pairs& FormData() const { return formData_; }
    const std::string& JsonPayload() const { return json_; }

    // Throws when a header holds a line break.
    platform::WebRequest ToOrvelWebRequest() const;

private:
    ZubNetworkRequest(std::string url, HttpMethod method, Pairs headers)
        : url_(std::move(url)), method_(method), headers_(std::move(headers)) {}

    std::string url_;
    HttpMethod method_;
    PayloadType payload_ = PayloadType::None;
    Pairs headers_;
    Pairs formData_;
    std::string json_;
};

} // namespace quelt
