#pragma once

#include "client/ITelemetry.h"
#include "platform/core/scene/Component.h"

#include <map>
#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <string>
#include <vector>

namespace quelt {

// A fact that goes along with every event.
class TelemetryProp : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string Key;
    std::string Value;
};

// Sends events to the place that a token service names, together with the right to send them there. Both are
// remembered, so the service is asked once for each installation. It stands among the objects that survive
// scene changes.
class Telemetry : public platform::Component, public ITelemetry {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // The token service. Where the scene names none it is the configuration's "telemetry-token"; without
    // either nothing is sent.
    std::string ServerUrl;
    std::string PrefPrefix = "telemetry";
    std::vector<TelemetryProp> StaticProps;

    void SetProp(const std::string& key, std::optional<std::string> value) override;
    void Submit(const std::string& eventname, const std::vector<Value>& parms) override;
    bool HasToken() const { return !mSendUrl.empty() && !mAuth.empty(); }

protected:
    void OnWake() override;

private:
    zub::Routine FetchToken();
    void KeepToken(const std::string& reply);
    // Throws when a name comes twice.
    nlohmann::ordered_json EventOf(const std::string& eventname, const std::vector<Value>& parms) const;
    zub::Routine Send(std::string json);

    std::string mSendUrl;
    // Never log it.
    std::string mAuth;
    std::map<std::string, std::optional<std::string>> mProps;
};

} // namespace quelt
