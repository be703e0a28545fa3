#pragma once

#include <functional>

namespace platform {

// Tells whether whoever asked for something is still there to hear of it. An empty one always is. Only the
// main thread asks it.
using StillThere = std::function<bool()>;

// Runs what other threads have handed to the main thread, in order. The frame loop calls it once a frame.
// What is handed over meanwhile waits for the next call; whatever the work throws is logged.
void Pump();

// Hands work to the next Pump(), from any thread. It is dropped when its owner has gone by then.
void PostToMainThread(std::function<void()> work, StillThere owner = {});

// Runs work that may block, such as reading files, on a background thread, one piece after the other, and
// then `then` on the main thread. The work must own everything it touches.
void RunInBackground(std::function<void()> work, std::function<void()> then, StillThere owner = {});

} // namespace platform
