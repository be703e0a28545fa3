#pragma once

#include "foundation/Option.h"
#include "shell/popups/PopupBase.h"

#include <deque>
#include <string>
#include <utility>
#include <vector>

namespace quelt {

// Stands on the common parent of a screen's popups and lets them wait for each other: while a blocker is
// open, others queue. Popups are known by the names of their objects.
//
//     manager->Show<ConfirmPopup>();
class PopupsManager : public platform::Component {
public:
    using Popup = platform::Handle<PopupBase>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    PopupsManager();

    // Darkens the screen while popups are open; may be missing.
    platform::Handle<platform::Object> background;
    std::shared_ptr<zub::ZubLog> Logger;

    int openedPopups() const { return static_cast<int>(_openedPopupsList.size()); }
    bool IsPopupOpened(std::string_view name) const;
    // Missing unless it is open.
    Popup GetOpenedPopupObject(std::string_view name) const;
    // Missing, with a warning in the log, when the screen has none of this name.
    Popup GetPopup(const std::string& name);
    // The popup whose object is named like its class.
    template <class T>
    zub::Option<platform::Handle<T>> GetPopup() {
        const std::string name(T::Members.ClassName);
        const Popup popup = FindPopup(name);
        if (T* found = dynamic_cast<T*>(popup.Get())) return zub::Option<platform::Handle<T>>(found);
        TellMissing(name, popup);
        return {};
    }

    // Shows it, or queues it behind an open blocker. In silent mode it is open but neither seen nor felt.
    void Show(PopupBase& popup, bool ignoreOpenTest = false, bool allowSound = true, bool silentMode = false);
    // Throws when there is none.
    template <class T>
    void Show(bool ignoreOpenTest = false, bool allowSound = true, bool silentMode = false) {
        Show(*GetPopup<T>().Value(), ignoreOpenTest, allowSound, silentMode);
    }
    // Shows it when nothing else is open.
    void AddToQueue(PopupBase& popup);

    void Close(PopupBase& popup, bool allowSound = true);
    void CloseImmediately(PopupBase& popup) { Close(popup); }
    void CloseAllOpenedPopups();
    bool IsBlockerOpened() const;

protected:
    void OnWake() override;

private:
    friend class PopupBase;

    // It has closed by itself.
    void Forget(PopupBase& popup);
    Popup Registered(std::string_view name) const;
    void Register(PopupBase& popup);
    void AddPopup(const std::string& name);
    Popup FindPopup(const std::string& name);
    void TellMissing(const std::string& name, const Popup& popup) const;
    void CheckForQueue();
    void ShowNamed(std::string name);
    void CloseNamed(std::string name);
    static const zub::Member members_[];

    std::vector<Popup> _basePopups;
    // In the order in which they were first asked for or shown.
    std::vector<std::pair<std::string, Popup>> _activePopupsList;
    // The oldest first.
    std::vector<std::string> _openedPopupsList;
    std::deque<Popup> _popupsQueue;
};

} // namespace quelt
