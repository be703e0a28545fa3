#include "screens/profile/CosmeticsStorage.h"

#include "cards/IXmlLoader.h"
#include "foundation/ObjectExtensions.h"

namespace quelt {

using zub::Field;

namespace {

const zub::Member itemMembers[] = {Field<&CosmeticsStorageItem::Id>("Id"),
                                   Field<&CosmeticsStorageItem::Title>("Title"),
                                   Field<&CosmeticsStorageItem::Description>("Description")};
const zub::Member avatarsMembers[] = {Field<&AvatarsStorage::avatars>("avatars")};
const zub::Member playmatsMembers[] = {Field<&PlaymatsStorage::playmats>("playmats")};

constexpr zub::EnumName types[] = {{"Avatars", 0}, {"Playmats", 1}};

} // namespace

const zub::MemberTable CosmeticsStorageItem::Members{"CosmeticsStorageItem", nullptr, itemMembers};
const zub::MemberTable AvatarsStorage::Members{"AvatarsStorage", nullptr, avatarsMembers};
const zub::MemberTable PlaymatsStorage::Members{"PlaymatsStorage", nullptr, playmatsMembers};

zub::EnumNames NamesOf(CosmeticsType) {
    return types;
}

std::vector<CosmeticsStorageItem> LoadCosmetics(QueltServerCore::IXmlLoader& loader, CosmeticsType type) {
    const std::string text = loader.LoadFile(zub::ToText(type), "txt");
    // The text tells which catalogue it is, not the name that it was asked for by.
    if (text.find("avatars") != text.npos)
        return zub::ObjectExtensions::DeSerializeJson<AvatarsStorage>(text).avatars;
    return zub::ObjectExtensions::DeSerializeJson<PlaymatsStorage>(text).playmats;
}

} // namespace quelt
