#include "net/diag/ZubTelemetry.h"

#include "engine/QueltConfig.h"
#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "foundation/ObjectExtensions.h"
#include "foundation/Text.h"
#include "platform/core/scene/ErrorGuard.h"
#include "platform/core/WebRequest.h"

#include <nlohmann/json.hpp>

namespace quelt {

namespace {

constexpr int timeoutSeconds = 10;

platform::WebRequest postTo(const std::string& url, std::string body) {
    platform::WebRequest request("post", url);
    request.Body = std::move(body);
    request.Timeout = timeoutSeconds;
    return request;
}

} // namespace

std::string ZubTelemetry::AppName, ZubTelemetry::BaseUrl, ZubTelemetry::ExceptionsBaseUrl;

void ZubTelemetry::Initialize(std::string appName, std::string eventsBaseUrl, std::string exceptionsBaseUrl) {
    AppName = std::move(appName);
    BaseUrl = std::move(eventsBaseUrl);
    ExceptionsBaseUrl = std::move(exceptionsBaseUrl);
}

void ZubTelemetry::Initialize(std::string uri) {
    BaseUrl = std::move(uri);
}

void ZubTelemetry::Post(const char* path, const Properties& form) {
    if (BaseUrl.empty()) return;
    platform::Guarded([&] {
        // With something to call it goes on by itself.
        postTo(BaseUrl + path, platform::EncodeForm(form)).Send([](const platform::WebReply&) {});
    });
}

void ZubTelemetry::TrackEvent(const std::string& name, const Properties& props, const Metrics& metrics) {
    Properties form{{"name", name}};
    form.insert(form.end(), props.begin(), props.end());
    for (const auto& [metric, value] : metrics) form.emplace_back("metric_" + metric, zub::NumberText(value));
    Post("/TrackEvent", form);
}

void ZubTelemetry::TrackError(std::exception_ptr exception, const Properties& props) {
    Properties form{{"message", zub::FullText(exception)}};
    form.insert(form.end(), props.begin(), props.end());
    Post("/TrackError", form);
}

zub::Routine ZubTelemetry::TrackError(std::string source, std::exception_ptr exception) {
    if (ExceptionsBaseUrl.empty()) co_return;
    const nlohmann::ordered_json report{
        {"name", source}, {"app", AppName}, {"error", zub::FullText(exception)}};
    platform::WebRequest request =
        postTo(ExceptionsBaseUrl + "/TrackError", zub::ObjectExtensions::PrintJson(report));
    request.SetHeader("Content-Type", "application/json");
    const auto exchange = request.Send();
    co_await exchange;
    const platform::WebReply& reply = exchange->Reply();
    const std::string outcome = zub::Format("Exception in {0} sent with code {1}", source, reply.Status);
    if (reply.IsSuccess())
        zub::ZubLogger::Log(outcome);
    else
        zub::ZubLogger::LogError(outcome + " " + reply.Error);
}

void TrackUsage(const std::string& name, const ZubTelemetry::Properties& props,
                const ZubTelemetry::Metrics& metrics) {
    ZubTelemetry::Initialize(QueltServerCore::QueltConfig::TelemetryUrl());
    ZubTelemetry::TrackEvent(name, props, metrics);
}

} // namespace quelt
