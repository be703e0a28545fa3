#include "screens/profile/CosmeticsSelectionScreen.h"

#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "platform/ui/Label.h"
#include "screens/profile/CosmeticItemView.h"

namespace quelt {

using platform::Handle;
using platform::Object;
using platform::Required;
using zub::Field;
using This = CosmeticsSelectionScreen;

namespace {

constexpr std::size_t AvatarsInRow = 5, PlaymatsInRow = 4;

const zub::Member members[] = {
    Required(Field<&This::_grid>("_grid")),
    Required(Field<&This::rowPrefab>("rowPrefab")),
    Required(Field<&This::avatarPrefab>("avatarPrefab")),
    Required(Field<&This::playmatPrefab>("playmatPrefab")),
    Required(Field<&This::_header>("_header")),
};

} // namespace

const zub::MemberTable This::Members{"CosmeticsSelectionScreen", &Component::Members, members};

void This::Init(std::string screenName, Choice setCosmetic, const std::vector<CosmeticItem>& items) {
    _header->SetText(std::move(screenName));
    Handle<Object> row;
    for (std::size_t i = 0; i < items.size(); ++i) {
        const bool isPlaymat = items[i].ItemType == CosmeticsType::Playmats;
        if (i % (isPlaymat ? PlaymatsInRow : AvatarsInRow) == 0) {
            row = platform::Copy(rowPrefab, _grid);
            row->SetActive(true);
        }
        const Handle<Object> tile = platform::Copy(isPlaymat ? playmatPrefab : avatarPrefab, row);
        tile->SetName(items[i].Id);
        tile->Need<CosmeticItemView>().SetUp(items[i], setCosmetic);
    }
}

} // namespace quelt
