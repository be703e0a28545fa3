#pragma once

#include "BundleBuilder.h"

#include <string_view>

namespace art_build {

// Turns a score into the bytes of a MIDI file. resources/sound/README.md tells how scores are written. Throws
// a zub::FormatError with the line in question.
Bytes MidiOf(std::string_view score);

} // namespace art_build
