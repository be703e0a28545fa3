#pragma once

#include "net/diag/DiagnosticReport.h"

namespace platform {
class WebExchange;
}

namespace quelt {

// A report of a fault. It holds much that is the player's own, and never goes into the log.
struct AddBugRequest {
    std::string bugsender;
    std::string issuedescription;
    std::string stepstoreproduce;
    // Facts about the device, a line each.
    std::optional<std::string> systeminfo = {};
    // A JPEG picture in Base64.
    std::optional<std::string> screenshot = {};
    std::vector<DiagnosticReport> reports = {};

    // As the service for such reports takes it.
    std::string ToJson() const;
    // With a long time-out: the player can call it off.
    std::shared_ptr<platform::WebExchange> SendTo(const std::string& server) const;
};

} // namespace quelt
