/*
 * Reads the list of bundles from XML into plain items and writes such items out again. Both
 * directions run over one table of fields, which pairs each string member with its attribute name
 * for reading and its element name for writing. The shared list is parsed from the text resource
 * on first use and is constant from then on.
 */
#include "shell/bundles/BundleMetaData.h"

#include "foundation/Errors.h"
#include "platform/core/Build.h"
#include "platform/core/TextResources.h"

#include <pugixml.hpp>
#include <sstream>

namespace quelt {

namespace {

constexpr const char* resourceName = "AssetBundles";

// Value is a pointer to a member, so one loop can fill or read whichever string a row names.
struct Field {
    const char* Attribute;
    const char* Element;
    std::string BundleMetaDataItem::*Value;
};

// A new string member needs a row here to be read and written. The order of the rows is the order
// of the elements in the output.
constexpr Field fields[] = {
    {"name", "Name", &BundleMetaDataItem::Name},
    {"hash", "Hash", &BundleMetaDataItem::Hash},
    {"filename", "Filename", &BundleMetaDataItem::Filename},
    {"url", "Url", &BundleMetaDataItem::Url},
    {"description", "Description", &BundleMetaDataItem::Description},
};

} // namespace

std::string BundleMetaDataItem::GetPlatformName(const platform::BuildKind& platform) {
    return std::string(platform.LegacyBundleName);
}

std::string BundleMetaDataItem::GetFilename(const platform::BuildKind& platform) const {
    // Put together from the name and the version; the listed Filename plays no part.
    return Name + "-" + GetPlatformName(platform) + "-v" + Hash + ".assetbundle";
}

const BundleMetaData& BundleMetaData::Instance() {
    // Runs once, at the first call. If parsing throws, the list stays uninitialised and the next
    // call tries again.
    static const BundleMetaData data = [] {
        const auto& texts = platform::TextResources::Shared();
        return texts.Exists(resourceName) ? Parse(texts.Load(resourceName)) : BundleMetaData();
    }();
    return data;
}

BundleMetaData BundleMetaData::Parse(std::string_view xml) {
    pugi::xml_document document;
    if (const auto result = document.load_buffer(xml.data(), xml.size()); !result)
        throw zub::FormatError(std::string("The list of bundles is no XML: ") + result.description());
    BundleMetaData data;
    // A missing root gives a null node without children, so XML of another shape yields an empty
    // list and no error.
    for (const pugi::xml_node bundle : document.child("AssetBundles").children("Bundle")) {
        BundleMetaDataItem item;
        // An attribute that is absent reads as an empty string, never as null, so it can be
        // assigned directly.
        for (const Field& field : fields) item.*field.Value = bundle.attribute(field.Attribute).value();
        data.Items.push_back(std::move(item));
    }
    return data;
}

std::string BundleMetaData::Serialize() const {
    pugi::xml_document document;
    // These are other element names than Parse looks for, so its output is not input for Parse.
    pugi::xml_node items = document.append_child("BundleMetaData").append_child("Items");
    for (const BundleMetaDataItem& item : Items) {
        pugi::xml_node element = items.append_child("BundleMetaDataItem");
        for (const Field& field : fields)
            element.append_child(field.Element).text().set((item.*field.Value).c_str());
    }
    std::ostringstream text;
    document.save(text, "  ");
    return text.str();
}

} // namespace quelt
