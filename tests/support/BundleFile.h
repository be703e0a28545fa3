/*
 * Packs names and contents held in memory into a zip archive on disk, in place of one that was
 * there.
 */
#pragma once

#include <string>
#include <utility>
#include <vector>
#include <zip.h>

// Writes a bundle with these files in it.
inline void WriteBundle(const std::string& path,
                        const std::vector<std::pair<std::string, std::string>>& files) {
    zip_t* zip = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    for (const auto& [name, content] : files)
        zip_file_add(zip, name.c_str(), zip_source_buffer(zip, content.data(), content.size(), 0), 0);
    // The contents are read only here, so they must stay alive until now.
    zip_close(zip);
}
