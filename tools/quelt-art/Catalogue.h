#pragma once

#include <filesystem>
#include <string>

namespace art_build {

// Some collections are not read from the program's folder but asked for by name from an asset host. They lie
// as the host serves them: hosted/<collection>/bundles-standalone/<name>.assetbundle.
std::string HostedName(const std::string& collection, const std::string& bundle);

// Writes the catalogue of every hosted collection: its bundles with version and checksum.
void WriteCatalogues(const std::filesystem::path& bundles);

} // namespace art_build
