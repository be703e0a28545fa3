/*
 * Answers lookups by name from the environment first, then from a table that Load fills. The table
 * has no lock, so loading must be over before other threads read.
 */
#include "foundation/Configuration.h"

#include "foundation/Text.h"

#include <cstdlib>
#include <fstream>
#include <map>

namespace zub {

namespace {

using Values = std::map<std::string, std::string, std::less<>>;

Values& fileValues() {
    static Values& values = *new Values;
    return values;
}

std::string variableOf(std::string_view name) {
    return "QUELT_" + ReplaceAll(ToUpper(name), "-", "_");
}

} // namespace

void Configuration::Load(const std::filesystem::path& file) {
    fileValues().clear();
    std::ifstream input(file);
    for (std::string line; std::getline(input, line);) {
        std::string_view text = Trim(line);
        std::size_t equals = text.find('=');
        // Only the first '=' separates, so a value may contain more of them. A name given twice
        // keeps its last value.
        if (text.starts_with('#') || equals == std::string_view::npos) continue;
        fileValues()[std::string(Trim(text.substr(0, equals)))] = Trim(text.substr(equals + 1));
    }
}

std::string Configuration::Value(std::string_view name) {
    // A variable that is set but empty still wins over the file.
    if (const char* value = std::getenv(variableOf(name).c_str())) return value;
    auto value = fileValues().find(name);
    return value == fileValues().end() ? std::string() : value->second;
}

} // namespace zub
