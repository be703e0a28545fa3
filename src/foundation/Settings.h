#pragma once

#include "foundation/KeyValueStore.h"

#include <filesystem>

namespace zub {

// The program's two stores. They are empty and forgetful until Open gives them a folder, so tests and tools
// need no care to keep the player's settings untouched.
class Settings {
public:
    // User options, decks, flags.
    static KeyValueStore& Plain();
    // What others must not read, such as the token of the signed-in user. Its keys are its own.
    static KeyValueStore& Secure();

    static void Open(const std::filesystem::path& folder);
    // Writes what is pending and begins with empty stores again. An orderly end of the program calls it.
    static void Close();
};

} // namespace zub
