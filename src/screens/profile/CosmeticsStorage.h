#pragma once

#include "foundation/Members.h"

#include <string>
#include <vector>

namespace QueltServerCore {
class IXmlLoader;
}

namespace quelt {

// What players choose to be seen by. The names are also those of the catalogues.
enum class CosmeticsType : int { Avatars, Playmats };
zub::EnumNames NamesOf(CosmeticsType);

// One entry of a catalogue.
class CosmeticsStorageItem : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // The name of its picture, and the one that the server knows.
    std::string Id;
    std::string Title;
    std::string Description;
};

class AvatarsStorage : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::vector<CosmeticsStorageItem> avatars;
};

class PlaymatsStorage : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::vector<CosmeticsStorageItem> playmats;
};

// All that there are, in the order in which they are shown.
std::vector<CosmeticsStorageItem> LoadCosmetics(QueltServerCore::IXmlLoader& loader, CosmeticsType type);

} // namespace quelt
