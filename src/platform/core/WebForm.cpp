/*
 * Percent-encodes names and values and joins them into form bodies and queries.
 */
#include "platform/core/WebForm.h"

namespace platform {

std::string EscapeUriData(std::string_view text) {
    constexpr std::string_view digits = "0123456789ABCDEF";
    constexpr std::string_view plain = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_.~";
    std::string escaped;
    // Unsigned, so that c >> 4 stays within 0 to 15. Each byte is taken alone: '/' (0x2F) becomes
    // "%2F", a blank "%20".
    for (const unsigned char c : text) {
        if (plain.find(static_cast<char>(c)) != plain.npos)
            escaped += static_cast<char>(c);
        else
            escaped += {'%', digits[c >> 4], digits[c & 15]};
    }
    return escaped;
}

std::string EncodeForm(const WebPairs& pairs) {
    std::string form;
    for (const auto& [name, value] : pairs) {
        if (!form.empty()) form += '&';
        form += EscapeUriData(name) + '=' + EscapeUriData(value);
    }
    return form;
}

// The parameter is added unescaped, which is left to the caller: "a?x=1" with "page=2" gives
// "a?x=1&page=2".
std::string AddParameter(const std::string& url, std::string_view parameter) {
    const std::size_t question = url.find('?');
    const bool hasQuery = question != url.npos && question > 0;
    return url + (hasQuery ? '&' : '?') + std::string(parameter);
}

} // namespace platform
