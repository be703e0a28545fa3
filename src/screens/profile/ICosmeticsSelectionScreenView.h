#pragma once

#include "screens/profile/CosmeticsStorage.h"

#include <functional>
#include <string>
#include <vector>

namespace quelt {

// One avatar or playmat to choose.
struct CosmeticItem {
    std::string Id;
    std::string Title;
    std::string Description;
    // The account owns it.
    bool IsEnabled = false;
    // It is in use.
    bool IsSelected = false;
    CosmeticsType ItemType = CosmeticsType::Avatars;
};

class ICosmeticsSelectionScreenView {
public:
    using Choice = std::function<void(const std::string& id)>;

    virtual ~ICosmeticsSelectionScreenView() = default;
    virtual void Init(std::string screenName, Choice setCosmetic, const std::vector<CosmeticItem>& items) = 0;
};

} // namespace quelt
