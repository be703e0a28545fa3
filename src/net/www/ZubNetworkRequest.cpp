#include "net/www/ZubNetworkRequest.h"

#include "platform/core/WebRequest.h"

namespace quelt {

ZubNetworkRequest ZubNetworkRequest::Get(std::string url, Pairs headers) {
    return {std::move(url), HttpMethod::Get, std::move(headers)};
}

ZubNetworkRequest ZubNetworkRequest::Post(std::string url, Pairs headers) {
    return {std::move(url), HttpMethod::Post, std::move(headers)};
}

ZubNetworkRequest ZubNetworkRequest::FormPost(std::string url, Pairs headers, Pairs formData) {
    ZubNetworkRequest request(std::move(url), HttpMethod::Post, std::move(headers));
    request.payload_ = PayloadType::Form;
    request.formData_ = std::move(formData);
    return request;
}

ZubNetworkRequest ZubNetworkRequest::FormGet(std::string url, Pairs headers, const Pairs& formData) {
    if (!url.ends_with('&')) url += '?';
    for (const auto& [name, value] : formData) url += name + "=" + value + "&";
    return Get(std::move(url), std::move(headers));
}

ZubNetworkRequest ZubNetworkRequest::JsonPost(std::string url, Pairs headers, std::string jsonPayload) {
    ZubNetworkRequest request(std::move(url), HttpMethod::Post, std::move(headers));
    request.payload_ = PayloadType::Json;
    request.json_ = std::move(jsonPayload);
    return request;
}

platform::WebRequest ZubNetworkRequest::ToOrvelWebRequest() const {
    platform::WebRequest request(method_ == HttpMethod::Get ? "get" : "post", url_);
    if (payload_ == PayloadType::Json) {
        request.Body = json_;
        request.SetHeader("Content-Type", "application/json");
    } else if (payload_ == PayloadType::Form) {
        request.SetHeader("Content-Type", "application/x-www-form-urlencoded");
        if (!formData_.empty()) request.Body = platform::EncodeForm(formData_);
    }
    for (const auto& [name, value] : headers_) request.SetHeader(name, value);
    return request;
}

} // namespace quelt
