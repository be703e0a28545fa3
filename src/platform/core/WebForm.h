#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace platform {

// Names and values in their order; names may repeat.
using WebPairs = std::vector<std::pair<std::string, std::string>>;

// The pairs as the body of a form post ("application/x-www-form-urlencoded").
std::string EncodeForm(const WebPairs& pairs);
// A text as part of an address: everything but letters, digits and "-_.~" becomes %XX.
std::string EscapeUriData(std::string_view text);
// The address with one more part in its query, such as "page=2".
std::string AddParameter(const std::string& url, std::string_view parameter);

} // namespace platform
