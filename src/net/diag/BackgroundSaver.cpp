/*
 * Carries one server call on an object copied from a template. Send starts the routine Call, which
 * waits for the request, logs how it went and then destroys the object, whether it succeeded or
 * not.
 */
#include "net/diag/BackgroundSaver.h"

#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "net/www/WwwCall.h"
#include "platform/core/scene/Template.h"

namespace quelt {

platform::Object& BackgroundSaver::CopyOf(const char* templateName) {
    const auto source = platform::Template::Load(templateName);
    if (!source) throw zub::KeyNotFoundError(std::string("There is no template '") + templateName + "'");
    const auto copy = platform::Copy(source);
    copy->SurviveLoads();
    return *copy;
}

void BackgroundSaver::Send(const WwwCall& call, WwwGenerator request) {
    // No routine will run to remove the object, so it has to go here.
    if (call.settings->GetServerUrl().empty()) return Owner().Destroy();
    const auto run = std::make_shared<WwwRun>(std::move(request));
    StartRoutine(Call(call.RunWww(run), run));
}

zub::Routine BackgroundSaver::Call(zub::Routine call, std::shared_ptr<WwwRun> run) {
    co_await call;
    const std::string source = zub::Format("[{0}] [Call] ", GetMembers().ClassName);
    zub::ZubLogger::Log(source + "www.text = " + run->TextOrError());
    // ProblemIn is asked just when the call itself went well; otherwise the error text is the
    // problem.
    const std::optional<std::string> problem = run->IsGood() ? ProblemIn(*run) : run->TextOrError();
    if (problem) zub::ZubLogger::LogError(source + "An error has occurred: Error: " + *problem);
    Owner().Destroy();
}

} // namespace quelt
