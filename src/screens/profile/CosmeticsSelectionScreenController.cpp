#include "screens/profile/CosmeticsSelectionScreenController.h"

#include "client/LoginInfo.h"

#include <algorithm>

namespace quelt {

void CosmeticsSelectionScreenController::SetUp(ICosmeticsSelectionScreenView& view,
                                               QueltServerCore::IXmlLoader& loader,
                                               ICosmeticsSelectionScreenView::Choice setCosmetic,
                                               const std::vector<std::string>& cosmetics,
                                               CosmeticsType type) {
    const UserProfile& profile = LoginInfo::Instance()->Profile();
    std::vector<CosmeticItem> items;
    for (CosmeticsStorageItem& item : LoadCosmetics(loader, type)) {
        const bool isOwned = std::ranges::count(cosmetics, item.Id) > 0;
        const bool isUsed = item.Id == profile.UserAvatar || item.Id == profile.UserPlaymat;
        items.push_back(
            {std::move(item.Id), std::move(item.Title), std::move(item.Description), isOwned, isUsed, type});
    }
    std::ranges::stable_partition(items, &CosmeticItem::IsEnabled);
    view.Init(type == CosmeticsType::Playmats ? "Battleboards" : "Avatars", std::move(setCosmetic), items);
}

} // namespace quelt
