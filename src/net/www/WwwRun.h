#pragma once

#include "client/WwwCallSettings.h"

#include <optional>
#include <string>

namespace quelt {

// A prepared call: sent as a post when it has a body, else as a get.
struct WwwGenerator {
    std::string url;
    WwwCallSettings::Headers headers;
    std::optional<std::string> data;

    platform::Www CreateWWW() const { return platform::Www(url, data, headers); }
};

// One execution of a call, and what came of it. Make a new one for each request.
struct WwwRun {
    explicit WwwRun(WwwGenerator generator) : Generator(std::move(generator)) {}

    static constexpr int NoReply = -1;
    static constexpr int TimedOut = 408;

    // How often it has been sent.
    int TryCount = 0;
    WwwGenerator Generator;
    std::string Error;
    bool IsDone = false;
    // The reply as it came: what programs read.
    std::string Text;
    // The status, 0 when the server has sent none that can be read, or one of the two above.
    int ResponseCode = NoReply;

    bool IsGood() const { return IsDone && ResponseCode == 200; }
    // What people read of the result: the server's words where it has some, else what went wrong.
    std::string TextOrError() const;
    // Without the mark "EX" of the server's error texts, wherever it stands.
    static std::string StripError(const std::string& msg);
};

} // namespace quelt
