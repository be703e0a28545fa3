#include "net/diag/Telemetry.h"

#include "client/ZubVersionNumber.h"
#include "foundation/Configuration.h"
#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "foundation/ObjectExtensions.h"
#include "foundation/Settings.h"
#include "platform/core/Build.h"
#include "platform/core/Device.h"
#include "platform/core/WebRequest.h"

#include <nlohmann/json.hpp>

namespace quelt {

using Json = nlohmann::ordered_json;
using platform::WebRequest;
using zub::Field;

namespace {

constexpr int timeoutSeconds = 10;
constexpr double retrySeconds = 10;

Json read(const std::string& reply) {
    try {
        return zub::ObjectExtensions::ParseJson(reply);
    } catch (const zub::FormatError&) {
        // Without the reason: it quotes the reply, and that may be the token.
        throw zub::FormatError("The answer is no token");
    }
}

const zub::Member propMembers[] = {
    Field<&TelemetryProp::Key>("Key"),
    Field<&TelemetryProp::Value>("Value"),
};

const zub::Member members[] = {
    Field<&Telemetry::ServerUrl>("ServerUrl"),
    Field<&Telemetry::PrefPrefix>("PrefPrefix"),
    Field<&Telemetry::StaticProps>("StaticProps"),
};

// Players have no use for these.
template <class... Arguments>
void log(std::string_view format, const Arguments&... arguments) {
    if (platform::IsDevelopmentBuild()) zub::ZubLogger::Log(zub::Format(format, arguments...));
}

void add(Json& event, const std::string& name, Json value) {
    if (event.contains(name)) throw zub::ArgumentError("The event has two values for " + name);
    event[name] = std::move(value);
}

Json toJson(const ITelemetry::Value& value) {
    if (const auto* text = std::get_if<std::string>(&value)) return *text;
    if (const auto* number = std::get_if<double>(&value)) return *number;
    return nullptr;
}

} // namespace

const zub::MemberTable TelemetryProp::Members{"TelemetryProp", nullptr, propMembers};
const zub::MemberTable Telemetry::Members{"Telemetry", &Component::Members, members};

void Telemetry::OnWake() {
    mProps = {{"Platform", std::string(platform::ThisBuild.PlatformName)},
              {"AppVersion", ZubVersionNumber::Instance().ToString()},
              {"OS", platform::Device::Facts().OperatingSystem},
              {"Device", platform::Device::Facts().Model}};
    for (const TelemetryProp& prop : StaticProps)
        if (!mProps.emplace(prop.Key, prop.Value).second)
            throw zub::ArgumentError("Telemetry has two values for " + prop.Key);

    const zub::KeyValueStore& settings = zub::Settings::Secure();
    mSendUrl = settings.GetText(PrefPrefix + ".sendurl");
    mAuth = settings.GetText(PrefPrefix + ".auth");
    log("Telemetry: {0}", mSendUrl);
    if (ServerUrl.empty()) ServerUrl = zub::Configuration::Value("telemetry-token");
    if (!HasToken() && !ServerUrl.empty()) StartRoutine(FetchToken());
}

zub::Routine Telemetry::FetchToken() {
    while (true) {
        WebRequest request("post", ServerUrl);
        request.Body = " ";
        request.Timeout = timeoutSeconds;
        const auto exchange = request.Send();
        co_await exchange;
        try {
            if (!exchange->Reply().IsSuccess()) throw zub::Error(exchange->Reply().Error);
            KeepToken(exchange->Reply().Body);
            co_return;
        } catch (const std::exception&) {
            log("Telemetry: no token from {0}: {1}", ServerUrl, zub::MessageOf(std::current_exception()));
        }
        co_await zub::Seconds(retrySeconds);
    }
}

void Telemetry::KeepToken(const std::string& reply) {
    const Json token = read(reply).at("token");
    const auto sendUrl = token.at("sendUrl").get<std::string>(), auth = token.at("auth").get<std::string>();
    mSendUrl = sendUrl;
    mAuth = auth;
    zub::KeyValueStore& settings = zub::Settings::Secure();
    settings.SetText(PrefPrefix + ".sendurl", mSendUrl);
    settings.SetText(PrefPrefix + ".auth", mAuth);
    settings.Save();
    log("Telemetry: {0}", mSendUrl);
}

void Telemetry::SetProp(const std::string& key, std::optional<std::string> value) {
    mProps[key] = std::move(value);
}

Json Telemetry::EventOf(const std::string& eventname, const std::vector<Value>& parms) const {
    Json event{{"event", eventname}};
    for (const auto& [key, value] : mProps) add(event, key, value ? Json(*value) : Json());
    for (std::size_t i = 0; i + 1 < parms.size(); i += 2)
        add(event, std::get<std::string>(parms[i]), toJson(parms[i + 1]));
    return event;
}

void Telemetry::Submit(const std::string& eventname, const std::vector<Value>& parms) {
    if (!HasToken()) return log("Telemetry: no token");
    try {
        std::string json = zub::ObjectExtensions::PrintJson(EventOf(eventname, parms));
        log("Telemetry: {0}", eventname);
        StartRoutine(Send(std::move(json)));
    } catch (const std::exception&) {
        log("Telemetry: {0}", zub::MessageOf(std::current_exception()));
    }
}

zub::Routine Telemetry::Send(std::string json) {
    WebRequest request("post", mSendUrl);
    request.SetHeader("Content-Type", "application/atom+xml;type=entry;charset=utf-8");
    request.SetHeader("Authorization", mAuth);
    request.Body = std::move(json);
    request.Timeout = timeoutSeconds;
    const auto exchange = request.Send();
    co_await exchange;
    if (!exchange->Reply().IsSuccess() && platform::IsDevelopmentBuild())
        zub::ZubLogger::LogWarning("Error submitting {0}:{1}", request.Url(), exchange->Reply().Error);
}

} // namespace quelt
