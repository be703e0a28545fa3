#pragma once

#include "cards/IXmlLoader.h"

#include <filesystem>

namespace platform {
class TextResources;
}

namespace QueltServerCore {

// Reads the game's own text resources, whatever extension is asked for.
class OrvelXmlLoader : public IXmlLoader {
public:
    OrvelXmlLoader();
    explicit OrvelXmlLoader(const platform::TextResources& resources) : resources_(resources) {}

    std::string LoadFile(const std::string& filePath, const std::string& fileExtensionWithoutDot) override;
    std::vector<std::string> LoadFileLines(const std::string& filePath,
                                           const std::string& fileExtensionWithoutDot) override;

private:
    const platform::TextResources& resources_;
};

// Reads plain files below a folder, for tools that run outside the game:
// <folder>/Resources/<path>.<extension>.
class DefaultXmlLoader : public IXmlLoader {
public:
    // Without a path: the folder in which the program runs.
    explicit DefaultXmlLoader(std::filesystem::path basePath = {});

    std::string LoadFile(const std::string& filePath, const std::string& fileExtensionWithoutDot) override;
    std::vector<std::string> LoadFileLines(const std::string& filePath,
                                           const std::string& fileExtensionWithoutDot) override;

private:
    std::filesystem::path basePath_;
};

// The card table for tools that run outside the game, beside the files of the game server.
struct ValidationResources {
    // Gives a line that begins with "ERROR: " when there is no table.
    static std::string GetValidationData();
};

} // namespace QueltServerCore
