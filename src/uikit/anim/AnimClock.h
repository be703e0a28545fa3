#pragma once

// Game time as animations measure it. Sums of frame times are never exact, so the last millionth of a second
// of a stretch counts as over: five frames of 0.1 s end an animation of 0.5 s on every machine.
namespace quelt::AnimClock {

double Now();
bool IsReached(double time);
// Later than that, not just there.
bool IsPast(double time);
// How much of a stretch of time is over, 0 to 1; one without length is over at once.
float Progress(double start, double seconds);

} // namespace quelt::AnimClock
