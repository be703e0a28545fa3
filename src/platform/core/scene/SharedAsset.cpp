/*
 * Reads shared assets from XML text resources and keeps one instance for each name until
 * ForgetAll. Register fills a table from class names to makers, which has to happen before an
 * asset of such a class is loaded. LoadAny finds the maker by the name of the root element, and
 * the typed Load in the header casts the result.
 */
#include "platform/core/scene/SharedAsset.h"

#include "foundation/Errors.h"
#include "foundation/XmlExtensions.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/core/TextResources.h"

#include <fmt/format.h>
#include <map>
#include <pugixml.hpp>

namespace platform {

namespace {

// The keys are views, so the characters of each ClassName must outlive this map.
std::map<std::string_view, SharedAsset::Class>& classes() {
    static std::map<std::string_view, SharedAsset::Class> classes;
    return classes;
}

std::map<std::string, std::shared_ptr<SharedAsset>, std::less<>>& assets() {
    static std::map<std::string, std::shared_ptr<SharedAsset>, std::less<>> assets;
    return assets;
}

} // namespace

void SharedAsset::Register(std::initializer_list<Class> added) {
    for (const Class& one : added) classes()[one.Members->ClassName] = one;
}

// Drops only the map's share: assets held elsewhere live on, while the next Load makes a new
// instance.
void SharedAsset::ForgetAll() {
    assets().clear();
}

std::shared_ptr<SharedAsset> SharedAsset::LoadAny(std::string_view name) {
    if (auto known = assets().find(name); known != assets().end()) return known->second;
    const std::string& text = SceneManager::Current().Texts().Load("assets/" + std::string(name));
    pugi::xml_document document;
    if (pugi::xml_parse_result result = document.load_buffer(text.data(), text.size()); !result)
        throw zub::FormatError(fmt::format("assets/{}: {}", name, result.description()));
    auto found = classes().find(document.document_element().name());
    if (found == classes().end())
        throw zub::KeyNotFoundError(
            fmt::format("assets/{}: there is no class '{}'", name, document.document_element().name()));
    std::shared_ptr<SharedAsset> asset = found->second.Make();
    // Known from now on, since its members may lead back to it.
    assets()[std::string(name)] = asset;
    // An asset that leads back to this one receives it only partly filled, and its own OnLoaded
    // may run first. A failure takes the entry out again, so that a later call reads the file anew
    // instead of finding half an asset.
    try {
        zub::XmlExtensions::SetAttributesFromXml(*asset, document.document_element());
        asset->OnLoaded();
    } catch (...) {
        assets().erase(assets().find(name));
        throw;
    }
    return asset;
}

void SharedAsset::ThrowWrongClass(std::string_view name, const std::type_info& type) {
    throw zub::CastError(fmt::format("assets/{} is no {}", name, detail::ClassText(type)));
}

} // namespace platform
