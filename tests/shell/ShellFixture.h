#pragma once

#include "platform/core/scene/Object.h"
#include "support/PumpUntil.h"
#include "support/SceneFixture.h"
#include "support/TemporaryFolder.h"

#include <cstdlib>

// A world whose components can ask for files and web pages. What the game keeps for its user goes into a
// folder that lives as long as the test program.
class ShellFixture : public SceneFixture {
protected:
    ShellFixture() {
        static const TemporaryFolder data;
        setenv("QUELT_DATA", data.Path().c_str(), 1);
        Screen = platform::Object::Make("Screen");
        Host = Screen->Add<Idle>();
    }

    // Plays frames until something has happened that other threads have a part in; false when it did not
    // within ten seconds.
    template <class Condition>
    bool RunUntil(Condition condition, double frameSeconds = 0.5) {
        return RepeatUntil(condition, [&] { Frame(frameSeconds); });
    }
    bool Run(zub::Routine routine, double frameSeconds = 0.5) {
        const zub::RoutineHandle handle = Host->StartRoutine(std::move(routine));
        return RunUntil([&] { return handle.IsDone(); }, frameSeconds);
    }

    // Has routines and nothing else.
    struct Idle : platform::Component {};

    platform::Handle<platform::Object> Screen;
    platform::Handle<platform::Component> Host;
};
