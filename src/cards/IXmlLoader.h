#pragma once

#include <string>
#include <vector>

namespace QueltServerCore {

// Loads text resources; every card file, script and table is read through it. Safe to use from any thread.
class IXmlLoader {
public:
    virtual ~IXmlLoader() = default;
    // The path has no extension. Throws when there is no such resource.
    virtual std::string LoadFile(const std::string& filePath, const std::string& fileExtensionWithoutDot) = 0;
    virtual std::vector<std::string> LoadFileLines(const std::string& filePath,
                                                   const std::string& fileExtensionWithoutDot) = 0;
};

} // namespace QueltServerCore
