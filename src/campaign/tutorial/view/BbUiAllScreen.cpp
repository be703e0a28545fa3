/*
 * Gives the names of message locations and box positions, and builds the input records that a
 * screen carries.
 */
#include "campaign/tutorial/view/BbUiAllScreen.h"

namespace quelt {

namespace {

// The numbers must match the enumerators of MessageLocation, so a new location needs its entry
// here too.
constexpr zub::EnumName locationNames[] = {{"Default", 0}, {"Left", 1},   {"Right", 2},   {"Center", 3},
                                           {"Top", 4},     {"Bottom", 5}, {"TopRight", 6}};
constexpr zub::EnumName positionNames[] = {{"Bottom", 0}, {"Top", 1}};

} // namespace

zub::EnumNames NamesOf(MessageLocation) {
    return locationNames;
}
zub::EnumNames NamesOf(InputTargetPosition) {
    return positionNames;
}

CardInputs CardInputs::LeftClick(BbCardHighlight highlight, std::function<void()> action) {
    // The drop zone stays None and OnDrop stays empty, which keeps a clickable card from being
    // draggable.
    return {.Highlight = highlight, .OnLeftClick = std::move(action)};
}

CardInputs CardInputs::Drag(BbCardHighlight highlight, BbCardDropZone zone, std::function<void()> action) {
    return {.Highlight = highlight, .DropZone = zone, .OnDrop = std::move(action)};
}

TutorialInputChoice TutorialInputChoice::Of(const std::vector<std::string>& choices, int activeIndex,
                                            const std::string& imageId,
                                            const std::function<void()>& onSelect) {
    TutorialInputChoice all;
    // With three choices and activeIndex 1, just the middle one is active. An index outside the
    // list, such as -1, leaves them all inactive.
    for (int i = 0; i < static_cast<int>(choices.size()); ++i)
        all.Choices.push_back({choices[i], imageId, i == activeIndex, onSelect});
    return all;
}

} // namespace quelt
