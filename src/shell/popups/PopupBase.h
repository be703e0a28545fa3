#pragma once

#include "shell/popups/UIBase.h"

#include <optional>
#include <string>

namespace quelt {

class PopupsManager;

// Something that is shown over a screen until the player has dealt with it. Its object is named like its
// class. Its buttons call DoAction with a word that tells what was clicked:
//
//     <button name="Ok" text="OK" onclick="#ConfirmPopup.DoAction(ok)"/>
//
// Popups that may have to wait for each other are shown by a PopupsManager, others directly.
class PopupBase : public UIBase {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // The one that showed it last.
    platform::Handle<PopupsManager> popupsManager;
    // Where it stands whenever it opens; where the scene has put it when this is not given.
    platform::Vector3 defaultLocalPosition;
    // Others wait until it is closed.
    bool isBlocker = false;

    void ShowInstantly();
    // These two also tell its manager, so that the next one can come.
    void HideInstantly();
    void Close() { PopupClosed(); }
    void PopupClosed();

    // It is there: buttons work a moment later, so that no click meant for something else hits them.
    virtual void PopupOpened();
    // It has closed.
    virtual void ResetPopup() {}
    // What a manager calls to open it.
    virtual void InitPopup() { PopupOpened(); }
    virtual void InitSpecialElements() {}
    virtual void DoAction(std::string actionType);

protected:
    void ReturnHome();

private:
    friend class PopupsManager;

    void AllowClick() { clickAllowed = true; }

    // As its parent sees it, whatever size the screen takes.
    std::optional<platform::Vector2> scenePlace_;
};

} // namespace quelt
