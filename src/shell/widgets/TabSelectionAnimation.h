#pragma once

#include "platform/core/scene/Component.h"
#include "platform/ui/Selectable.h"

#include <string>
#include <vector>

namespace platform {
class CanvasGroup;
class Label;
} // namespace platform

namespace quelt {

struct TabStruct : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // A Button, or a Toggle such as the template "tab" has.
    platform::Handle<platform::Selectable> selectButton;
    // The tab's page.
    platform::Handle<platform::CanvasGroup> root;
    platform::Handle<platform::Label> headerLabel;
};

// A strip of tabs: a click shows the tab's page, fades out the others, and moves a marker to the tab. It can
// remember the choice, so that the screen opens on the same tab next time.
//
//     <Object place="...">
//         <HorizontalLayout spacing="14"/>
//         <tab name="DecksTab" text="Decks"/>
//         ...
//         <TabSelectionAnimation prefsadress="Lobby.Tab">
//             <tabs selectbutton="#DecksTab" root="#DecksPage"/>
//             ...
class TabSelectionAnimation : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::vector<TabStruct> tabs;
    // The marker and its picture; both may be missing.
    platform::Handle<platform::Object> selectionRt;
    platform::Handle<platform::Graphic> selectionImage;
    float animTime = 0.5f;
    // Pages are shown and hidden by others.
    bool animateButtonsOnly = false;
    // Only SelectTabManually changes the tab.
    bool manualTabSelection = false;
    // The setting that keeps the name of the chosen page; empty to forget it.
    std::string prefsAdress;
    // Names of fonts; empty ones leave the labels alone.
    std::string normalFont;
    std::string selectedFont;
    platform::Color normalButtonColor;
    platform::Color selectedButtonColor;
    // In scene files "normalColorBlock.highlighted" and the like.
    platform::ColorBlock normalColorBlock;
    platform::ColorBlock selectedColorBlock;
    // -1 before the first choice.
    int CurrentTabIndx = -1;

    // Does nothing when it is selected already.
    void SelectTabManually(int index);

protected:
    void OnStart() override { StartRoutine(ChooseFirst()); }

private:
    zub::Routine ChooseFirst();
    void SwitchTo(int index, bool isImmediate);
    void Wire(int index);
    void ShowButton(const TabStruct& tab, bool isSelected, float seconds) const;
    void MoveMarker(platform::Object& button, bool isImmediate) const;
    void ShowPage(const TabStruct& tab, bool isSelected, float seconds);
    void Remember(const platform::Object& page) const;

    // While pages fade.
    std::vector<platform::ControlLock> locks_;
};

} // namespace quelt
