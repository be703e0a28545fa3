#pragma once

#include "platform/core/scene/Object.h"

#include <memory>
#include <optional>
#include <string>

namespace quelt {

class WwwCall;
struct WwwGenerator;
struct WwwRun;

// Sends one thing to the game server, on an object of its own that survives scene changes and goes when the
// call has ended. Players hear nothing of it; the log does.
class BackgroundSaver : public platform::Component {
protected:
    // A new one, from the template of this name. Throws when there is no such template.
    template <class Saver>
    static Saver& Make(const char* templateName) {
        return CopyOf(templateName).Need<Saver>();
    }
    // Once for each saver.
    void Send(const WwwCall& call, WwwGenerator request);
    // What the server has against it, though it has answered.
    virtual std::optional<std::string> ProblemIn(const WwwRun&) const { return {}; }

private:
    static platform::Object& CopyOf(const char* templateName);
    zub::Routine Call(zub::Routine call, std::shared_ptr<WwwRun> run);
};

} // namespace quelt
