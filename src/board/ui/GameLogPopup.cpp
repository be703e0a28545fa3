/*
 * Shows the battle log as a scrolling list and opens a card when its link is clicked. Each frame
 * OnFrame compares the log's size with shownLines_; on a change Fill cuts the whole log into
 * entries again, sets their texts and makes elements for the new ones. ShowNewest runs a little
 * later through Schedule, on opening and for a reader who is already at the newest end. The
 * elements share the popup's cardViewPanel, which HandleLink fills and shows.
 */
#include "board/ui/GameLogPopup.h"

#include "board/Battleboard.h"
#include "board/cards/BoardLog.h"
#include "board/ui/CardViewPanel.h"
#include "foundation/CommonUtils.h"
#include "foundation/Text.h"
#include "platform/core/scene/Template.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/TextMesh.h"
#include "shell/popups/PopupsManager.h"

#include <algorithm>

namespace quelt {

using platform::Handle;
using platform::Required;
using zub::Field;

namespace {

// By then the entries have their places.
constexpr double ScrollAfterSeconds = 0.1;

const zub::Member entryMembers[] = {
    Required(Field<&GameLogListElementManager::title>("title")),
};
const zub::Member members[] = {
    Required(Field<&GameLogPopup::battleboard>("battleboard")),
    Required(Field<&GameLogPopup::cardViewPanel>("cardViewPanel")),
    Required(Field<&GameLogPopup::scrollList>("scrollList")),
    Required(Field<&GameLogPopup::listElement>("listElement")),
    Required(Field<&GameLogPopup::otherElement>("otherElement")),
};

// The first line of each entry, without empty ones.
std::vector<std::string> entriesOf(const std::string& log) {
    // Both separators become one, so a single search finds every cut. "Ann plays--==Bob draws"
    // gives "Ann plays" and "Bob draws": the empty piece between the two separators is dropped.
    const std::string text = zub::ReplaceAll(log, "==", "--");
    std::vector<std::string> entries;
    for (std::size_t start = 0; start < text.size();) {
        // Without a further separator find returns npos, and min turns that into the end of the
        // text, so the last entry needs no separator behind it.
        const std::size_t end = std::min(text.find("--", start), text.size());
        const std::string entry = text.substr(start, end - start);
        if (const std::size_t first = entry.find_first_not_of("\r\n"); first != std::string::npos)
            entries.push_back(entry.substr(first, entry.find_first_of("\r\n", first) - first));
        // May pass the end by two, which simply ends the loop.
        start = end + 2;
    }
    return entries;
}

} // namespace

const zub::MemberTable GameLogListElementManager::Members{"GameLogListElementManager", &Component::Members,
                                                          entryMembers};
const zub::MemberTable GameLogPopup::Members{"GameLogPopup", &PopupBase::Members, members};

// --- An entry ---

void GameLogListElementManager::OnPointerClick(platform::PointerRecord& pointer) {
    if (const auto link = title->LinkAt(pointer.Position)) HandleLink(*link);
}

void GameLogListElementManager::HandleLink(const std::string& link) {
    BoardLog().Log("[HandleLink] linkid = {0}", link);
    const std::string prefix = "card:";
    if (!link.starts_with(prefix)) return;
    // What follows the prefix is the card's id: "card:abc" shows the card "abc".
    cardViewPanel->SetCard(link.substr(prefix.size()));
    cardViewPanel->ShowInstantly();
}

// --- The list ---

void GameLogPopup::InitPopup() {
    Fill();
    Schedule<&GameLogPopup::ShowNewest>(ScrollAfterSeconds);
    PopupOpened();
}

void GameLogPopup::OnFrame() {
    if (battleboard->State().LogSize() == shownLines_) return;
    // Who reads older entries is not taken away from them.
    if (scrollList->VerticalPosition() < 0.01f) Schedule<&GameLogPopup::ShowNewest>(ScrollAfterSeconds);
    // After the test of the position, which has to see the list as the reader left it.
    Fill();
}

void GameLogPopup::Fill() {
    shownLines_ = battleboard->State().LogSize();
    const auto entries = entriesOf(zub::CommonUtils::TextIconsMatcher(battleboard->GetGameLog()));
    for (std::size_t i = 0; i < entries.size(); ++i) {
        // Elements are made only for entries beyond those already there. Their side is chosen
        // once, here, and later calls change just the text, so entry i has to stay with the same
        // player as the log grows.
        if (i == _logListElements.size()) {
            const bool isOwn = entries[i].find("<align=\"left\">") != std::string::npos;
            const auto made = platform::Copy(isOwn ? listElement : otherElement, scrollList->Content);
            made->SetActive(true);
            _logListElements.push_back(made->Get<GameLogListElementManager>());
            _logListElements.back()->cardViewPanel = cardViewPanel;
        }
        _logListElements[i]->title->SetText(entries[i]);
    }
}

void GameLogPopup::ShowNewest() {
    scrollList->SetVerticalPosition(0);
}

void GameLogPopup::DoAction(std::string actionType) {
    if (!clickAllowed) return BoardLog().LogWarning("[GameLogPopup] [DoAction] clicking is not allowed yet");
    // Compared in lower case, so "Close" works too.
    if (zub::ToLower(actionType) != "close")
        return BoardLog().LogWarning("[GameLogPopup] [DoAction] Action '" + actionType + "' is not allowed");
    popupsManager ? popupsManager->Close(*this) : HideInstantly();
}

} // namespace quelt
