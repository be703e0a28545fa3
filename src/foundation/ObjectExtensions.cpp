/*
 * Turns JSON texts into documents and back, and makes objects from class names. Texts pass a depth
 * check before the parser sees them, and parser errors leave as FormatError. Factories sit in one
 * registry shared by all threads under a lock, so a class must be registered before it can be
 * created.
 */
#include "foundation/ObjectExtensions.h"

#include "foundation/Text.h"

#include <map>
#include <mutex>
#include <nlohmann/json.hpp>

namespace zub::ObjectExtensions {

using Json = nlohmann::ordered_json;

namespace {

// No true record is nested so deeply, and copying or printing deeper ones would exhaust the stack.
constexpr int maxDepth = 200;

// Counts open brackets outside strings: 200 nested lists pass, the 201st `[` throws. Within a
// string a backslash skips the character after it, so an escaped quote does not end the string.
void checkDepth(std::string_view text) {
    int depth = 0;
    bool inString = false;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const char c = text[i];
        if (c == '"')
            inString = !inString;
        else if (inString)
            i += c == '\\';
        else if ((c == '[' || c == '{') && ++depth > maxDepth)
            throw FormatError("Unable to read JSON: it is nested too deeply");
        else if (c == ']' || c == '}')
            --depth;
    }
}

} // namespace

Json ParseJson(std::string_view text) {
    checkDepth(text);
    try {
        return Json::parse(text);
    } catch (const Json::exception& error) {
        throw FormatError(std::string("Unable to read JSON: ") + error.what());
    }
}

std::string PrintJson(const Json& json) {
    // With the library's default handler, dump throws on invalid UTF-8; this one writes a
    // replacement character.
    return json.dump(-1, ' ', false, Json::error_handler_t::replace);
}
std::string PrettyJson(const Json& json) {
    return json.dump(2, ' ', false, Json::error_handler_t::replace);
}

std::string Indent(std::string_view json) {
    return PrettyJson(ParseJson(json));
}

// The result points into the given object, so it must not outlive it.
const Json* FindMember(const Json& object, std::string_view name) {
    if (!object.is_object()) return nullptr;
    if (const auto exact = object.find(name); exact != object.end()) return &*exact;
    for (const auto& [key, value] : object.items())
        if (EqualsIgnoreCase(key, name)) return &value;
    return nullptr;
}

namespace {

struct Registry {
    std::mutex Guard;
    std::map<std::string, Factory, std::less<>> Factories;

    Factory Find(std::string_view typeName) {
        std::lock_guard lock(Guard);
        auto known = Factories.find(typeName);
        return known == Factories.end() ? nullptr : known->second;
    }
};

Registry& registry() {
    // Built on first use, so registration works even while other files' statics are being
    // initialised.
    static Registry classes;
    return classes;
}

} // namespace

void RegisterClass(std::string_view typeName, Factory make) {
    std::lock_guard lock(registry().Guard);
    // Registering a name again replaces its factory.
    registry().Factories[std::string(typeName)] = make;
}

bool TypeExists(std::string_view typeName) {
    return registry().Find(typeName) != nullptr;
}

std::unique_ptr<Bindable> CreateFromString(std::string_view typeName) {
    const Factory make = registry().Find(typeName);
    if (!make) throw ArgumentError("Unable to find type " + std::string(typeName));
    // Find has released the lock by now, so a factory may use the registry itself.
    return make();
}

} // namespace zub::ObjectExtensions
