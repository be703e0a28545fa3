#pragma once

#include "screens/profile/ICosmeticsSelectionScreenView.h"

namespace quelt {

class CosmeticsSelectionScreenController {
public:
    // `cosmetics` are the ids that the account owns.
    void SetUp(ICosmeticsSelectionScreenView& view, QueltServerCore::IXmlLoader& loader,
               ICosmeticsSelectionScreenView::Choice setCosmetic, const std::vector<std::string>& cosmetics,
               CosmeticsType type);
};

} // namespace quelt
