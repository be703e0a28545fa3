#include "cards/XmlLoaders.h"

#include "foundation/Errors.h"
#include "foundation/Text.h"
#include "platform/core/DataFiles.h"
#include "platform/core/TextResources.h"

#include <fstream>
#include <sstream>

namespace QueltServerCore {

OrvelXmlLoader::OrvelXmlLoader() : resources_(platform::TextResources::Shared()) {}

std::string OrvelXmlLoader::LoadFile(const std::string& filePath, const std::string&) {
    return resources_.Load(filePath);
}

std::vector<std::string> OrvelXmlLoader::LoadFileLines(const std::string& filePath, const std::string&) {
    std::vector<std::string> lines;
    for (std::string_view line : zub::Split(resources_.Load(filePath), '\n')) lines.emplace_back(line);
    return lines;
}

DefaultXmlLoader::DefaultXmlLoader(std::filesystem::path basePath)
    : basePath_(basePath.empty() ? std::filesystem::current_path() : std::move(basePath)) {}

std::string DefaultXmlLoader::LoadFile(const std::string& filePath,
                                       const std::string& fileExtensionWithoutDot) {
    const std::filesystem::path file = basePath_ / "Resources" / (filePath + "." + fileExtensionWithoutDot);
    std::ifstream stream(file, std::ios::binary);
    if (!stream) throw zub::KeyNotFoundError("Could not find file " + file.string());
    std::ostringstream text;
    text << stream.rdbuf();
    return text.str();
}

std::vector<std::string> DefaultXmlLoader::LoadFileLines(const std::string& filePath,
                                                         const std::string& fileExtensionWithoutDot) {
    std::istringstream text(LoadFile(filePath, fileExtensionWithoutDot));
    std::vector<std::string> lines;
    for (std::string line; std::getline(text, line);) {
        if (!line.empty() && line.back() == '\r') line.pop_back();
        lines.push_back(line);
    }
    return lines;
}

std::string ValidationResources::GetValidationData() {
    try {
        return platform::ReadFile("queltcardsshared/resources/cardsdb.txt");
    } catch (const std::exception& error) {
        return std::string("ERROR: File could not be read - ") + error.what();
    }
}

} // namespace QueltServerCore
