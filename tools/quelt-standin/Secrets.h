#pragma once

#include <string>

namespace standin {

// Proves a password without telling it; it differs each time. The cost is a power of 2: the higher, the
// longer does it take to make it, and to try out passwords for it.
std::string ProofOf(const std::string& password, int cost);
bool IsPassword(const std::string& password, const std::string& proof);

// Nobody can guess it.
std::string RandomToken();
// For a token alone: passwords are easier to guess.
std::string DigestOf(const std::string& token);

} // namespace standin
