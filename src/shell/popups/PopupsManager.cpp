/*
 * Keeps a screen's popups by name and decides whether one opens now or waits. A name asked for is
 * looked up among the registered popups first, then among the children gathered at waking. Show
 * lists the popup as open; closing takes it off the list and leads to CheckForQueue, which shows
 * the next one waiting or switches the background off.
 */
#include "shell/popups/PopupsManager.h"

#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"

#include <algorithm>

using platform::Operation;

namespace quelt {

const zub::Member PopupsManager::members_[] = {
    zub::Field<&PopupsManager::background>("background"),
    Operation<&PopupsManager::ShowNamed>("Show"),
    Operation<&PopupsManager::CloseNamed>("Close"),
    Operation<&PopupsManager::CloseAllOpenedPopups>("CloseAllOpenedPopups"),
};
const zub::MemberTable PopupsManager::Members{"PopupsManager", &Component::Members, members_};

PopupsManager::PopupsManager() : Logger(zub::ZubLogger::GetLog("UI")) {}

void PopupsManager::OnWake() {
    // AddPopup searches only this list, so a popup created later is not found by name until it has
    // been passed to Show.
    _basePopups = Owner().AllInChildren<PopupBase>(platform::Search::All);
}

bool PopupsManager::IsPopupOpened(std::string_view name) const {
    return std::find(_openedPopupsList.begin(), _openedPopupsList.end(), name) != _openedPopupsList.end();
}

PopupsManager::Popup PopupsManager::GetOpenedPopupObject(std::string_view name) const {
    return IsPopupOpened(name) ? Registered(name) : nullptr;
}

PopupsManager::Popup PopupsManager::Registered(std::string_view name) const {
    for (const auto& [known, popup] : _activePopupsList)
        if (known == name) return popup;
    return {};
}

void PopupsManager::Register(PopupBase& popup) {
    const std::string& name = popup.Owner().Name();
    for (auto& [known, registered] : _activePopupsList) {
        if (known != name) continue;
        // One entry for each name: a second popup of the same name takes over the entry, and the
        // first is no longer found.
        registered = popup;
        return;
    }
    _activePopupsList.emplace_back(name, popup);
}

void PopupsManager::AddPopup(const std::string& name) {
    for (const Popup& popup : _basePopups)
        if (popup && popup->Owner().Name() == name) return Register(*popup);
    Logger->LogWarning("Error. Popup name = '{0}' not found in [this.popups]", name);
}

PopupsManager::Popup PopupsManager::FindPopup(const std::string& name) {
    // An entry whose popup has gone counts as missing too, so the children are searched again.
    if (!Registered(name)) AddPopup(name);
    return Registered(name);
}

PopupsManager::Popup PopupsManager::GetPopup(const std::string& name) {
    const Popup popup = FindPopup(name);
    if (!popup) Logger->LogWarning("Error. Popup is not found [{0}]", name);
    return popup;
}

void PopupsManager::TellMissing(const std::string& name, const Popup& popup) const {
    // A popup that was found but is of another class gets a different message from one that does
    // not exist.
    if (popup)
        Logger->LogError("Error! Cannot convert popup [{0}] to quelt.{0}", name);
    else
        Logger->LogError("Error! Popup is not found by name [{0}]", name);
}

void PopupsManager::Show(PopupBase& popup, bool ignoreOpenTest, bool, bool silentMode) {
    const std::string& name = popup.Owner().Name();
    if (!ignoreOpenTest && IsBlockerOpened()) {
        Logger->LogWarning("new popup [{0}] is not allowed! this.openedDialogs = {1}", name, openedPopups());
        // An open blocker is itself on the open list, so AddToQueue finds the list filled and
        // queues the popup instead of calling Show again.
        return AddToQueue(popup);
    }
    Register(popup);
    // Showing an open popup again moves it to the end without listing it twice: A, B becomes B, A
    // when A is shown.
    std::erase(_openedPopupsList, name);
    _openedPopupsList.push_back(name);
    popup.popupsManager = *this;
    popup.Owner().SetActive(true);
    popup.InitPopup();
    platform::CanvasGroup& group = popup.Group();
    group.SetAlpha(silentMode ? 0.f : 1.f);
    // Both values are set at every showing, so a popup that was once shown silently can be used
    // again the next time.
    group.IsInteractable = group.BlocksPointer = !silentMode;
    if (background) background->SetActive(!silentMode);
}

void PopupsManager::AddToQueue(PopupBase& popup) {
    // Stricter than Show: any open popup makes this one wait, not just a blocker.
    if (_openedPopupsList.empty())
        Show(popup);
    else
        _popupsQueue.push_back(popup);
}

void PopupsManager::Close(PopupBase& popup, bool) {
    // Taken off the list first, so the Forget that PopupClosed calls finds nothing and the queue
    // moves on once, below.
    std::erase(_openedPopupsList, popup.Owner().Name());
    popup.PopupClosed();
    CheckForQueue();
}

void PopupsManager::Forget(PopupBase& popup) {
    if (std::erase(_openedPopupsList, popup.Owner().Name()) > 0) CheckForQueue();
}

void PopupsManager::CloseAllOpenedPopups() {
    // The list is emptied before the loop because PopupClosed calls back into Forget. The loop
    // runs over its own copy, and the queue does not move until all of them are closed.
    for (const std::string& name : std::exchange(_openedPopupsList, {}))
        if (const Popup popup = Registered(name)) popup->PopupClosed();
    CheckForQueue();
}

bool PopupsManager::IsBlockerOpened() const {
    for (const auto& [name, popup] : _activePopupsList) {
        // Popups stay registered after closing, so a blocker counts only while its name is also on
        // the open list.
        if (!popup || !popup->isBlocker || !IsPopupOpened(name)) continue;
        Logger->Log(" BLOCKER -> {0}", name);
        return true;
    }
    return false;
}

void PopupsManager::CheckForQueue() {
    Logger->Log("[CheckForQueue] count = {0}", _popupsQueue.size());
    // Some may have gone while they waited.
    std::erase(_popupsQueue, nullptr);
    if (!_popupsQueue.empty() && !IsBlockerOpened()) {
        // Shows one popup for each call: with A and B waiting, A opens now and B stays until
        // something closes again. The handle is copied because pop_front removes the original.
        const Popup next = _popupsQueue.front();
        _popupsQueue.pop_front();
        Show(*next);
    } else if (_openedPopupsList.empty() && background) {
        background->SetActive(false);
    }
}

void PopupsManager::ShowNamed(std::string name) {
    if (const Popup popup = GetPopup(name)) Show(*popup);
}

void PopupsManager::CloseNamed(std::string name) {
    if (const Popup popup = GetPopup(name)) Close(*popup);
}

} // namespace quelt
