#include "Request.h"

#include "foundation/Text.h"
#include "foundation/Unicode.h"

#include <algorithm>
#include <charconv>

namespace standin {

namespace {

// A text as it was before it went into an address or a form. It can be written as JSON, whatever was sent.
std::string plainText(std::string_view escaped) {
    std::string text;
    for (std::size_t i = 0; i < escaped.size(); ++i) {
        unsigned char code = 0;
        const char* digits = escaped.data() + i + 1;
        if (escaped[i] == '%' && i + 2 < escaped.size() &&
            std::from_chars(digits, digits + 2, code, 16).ptr == digits + 2) {
            text += static_cast<char>(code);
            i += 2;
        } else
            text += escaped[i] == '+' ? ' ' : escaped[i];
    }
    return zub::FromLetters(zub::ToLetters(text));
}

platform::WebPairs pairsOf(std::string_view text) {
    platform::WebPairs pairs;
    for (const std::string_view pair : zub::Split(text, '&')) {
        const std::size_t sign = std::min(pair.find('='), pair.size());
        if (!pair.empty())
            pairs.emplace_back(plainText(pair.substr(0, sign)),
                               plainText(pair.substr(std::min(sign + 1, pair.size()))));
    }
    return pairs;
}

std::string valueOf(const platform::WebPairs& pairs, std::string_view name) {
    const auto pair = std::ranges::find_if(
        pairs, [&](const auto& candidate) { return zub::EqualsIgnoreCase(candidate.first, name); });
    return pair == pairs.end() ? "" : pair->second;
}

} // namespace

std::string Request::Path() const {
    return Target.substr(0, Target.find('?'));
}

std::string Request::Header(const std::string& name) const {
    const auto header = Headers.find(name);
    return header == Headers.end() ? "" : header->second;
}

platform::WebPairs Request::Query() const {
    const std::size_t sign = Target.find('?');
    return sign == Target.npos ? platform::WebPairs{} : pairsOf(std::string_view(Target).substr(sign + 1));
}

platform::WebPairs Request::Form() const {
    return pairsOf(Body);
}

std::string Request::QueryValue(std::string_view name) const {
    return valueOf(Query(), name);
}

std::string Request::FormValue(std::string_view name) const {
    return valueOf(Form(), name);
}

} // namespace standin
