#include "campaign/tutorial/view/BbUiAllScreen.h"

namespace quelt {

CardInputs CardInputs::LeftClick(BbCardHighlight highlight, std::function<void()> action) {
    return {.Highlight = highlight, .OnLeftClick = std::move(action)};
}

CardInputs CardInputs::Drag(BbCardHighlight highlight, BbCardDropZone zone, std::function<void()> action) {
    return {.Highlight = highlight, .DropZone = zone, .OnDrop = std::move(action)};
}

TutorialInputChoice TutorialInputChoice::Of(const std::vector<std::string>& choices, int activeIndex,
                                            const std::string& imageId,
                                            const std::function<void()>& onSelect) {
    TutorialInputChoice all;
    for (int i = 0; i < static_cast<int>(choices.size()); ++i)
        all.Choices.push_back({choices[i], imageId, i == activeIndex, onSelect});
    return all;
}

} // namespace quelt
