#pragma once

#include "platform/core/WebForm.h"

#include <map>
#include <string>
#include <string_view>

namespace standin {

// What a client asked for.
struct Request {
    std::string Method;                         // "GET" or "POST"
    std::string Target;                         // the path with its query, as it came
    std::map<std::string, std::string> Headers; // names in lower case
    std::string Body;
    bool IsWebSocket = false;

    std::string Path() const;
    // All of them read as empty when they are missing; names of values match in any letter case.
    std::string Header(const std::string& name) const;
    std::string QueryValue(std::string_view name) const;
    std::string FormValue(std::string_view name) const;
    platform::WebPairs Query() const;
    platform::WebPairs Form() const;
};

struct Reply {
    // The status that lets a websocket open.
    static constexpr int SocketOpens = 101;

    int Status = 200;
    std::string Body = {};
    std::string Type = "application/json";
};

} // namespace standin
