#pragma once

#include "online/tournaments/ITournamentTableView.h"
#include "platform/core/scene/Component.h"
#include "platform/core/scene/Tween.h"
#include "platform/ui/ControlLock.h"

namespace platform {
class Button;
class CanvasGroup;
class Label;
class Panel;
class ScrollView;
class TextMesh;
} // namespace platform

namespace quelt {

class InfoPopupV2;
class RoundsInfoPopup;
class ZubSound;

struct TournamentEntryColor : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    TournamentTableEntryColor entry = TournamentTableEntryColor::Transparent;
    platform::Color color;
};

// A player's row in the standings.
class TournamentTableEntryView : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::TextMesh> nameTxt;
    platform::Handle<platform::Label> currentRankTxt, pointsTxt, gameWonTxt, byesNumberTxt, opponentPointsTxt,
        secondsLeftTxt;
    platform::Handle<platform::Button> copyDeckButton;
    platform::Handle<platform::Panel> background;
    std::vector<TournamentEntryColor> colors;
    // Of the player's own name, and of all others.
    platform::Color ownColor, otherColor;

    void Setup(const TournamentTableEntryVM& row, bool isCopyDeckAvailable);
};

// What the tournament is about.
class TournamentInfoPopup : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Rich text.
    platform::Handle<platform::TextMesh> infoText;

    void Show(const std::string& info);
    void Close();
};

// While it loads, what is there already stays to be read and slowly fades.
class TournamentTableView : public platform::Component, public ITournamentTableView {
public:
    template <class T>
    using Handle = platform::Handle<T>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Everything but the way back.
    Handle<platform::CanvasGroup> controls;
    // Standings or rounds, and the wheel in their place.
    Handle<platform::CanvasGroup> content, loadingSpinner;
    // The standings.
    Handle<platform::Object> pageContentRoot;
    Handle<platform::Object> copyDeckHeader;
    // Its content has the rows.
    Handle<platform::ScrollView> entriesScroller;
    // A TournamentTableEntryView.
    Handle<platform::Object> entryPrefab;
    Handle<platform::Label> tournamentName, tournamentStartDate, userMessageTxt;
    Handle<platform::Button> registerButton, rankInfoButton, refreshButton, tournamentInfoButton;
    Handle<InfoPopupV2> infoPopup;
    Handle<TournamentInfoPopup> tournamentInfoPopup;
    Handle<RoundsInfoPopup> roundsInfoPopup;
    // May be missing.
    Handle<ZubSound> actionNeededSound;

    void Setup(const TournamentTableVM& model) override;
    void ShowInfoPopup(PopupMessage message) override;
    void OpenRoundsInfoPopup(const RoundsPopupData& data) override;
    void OpenTournamentInfoPopup(const std::string& info) override;
    void UpdateTournamentDate(const std::string& text) override;
    // Calls a player back who looks at another window. Nothing uses it today: the server notifies him.
    void PlayactionNeededSound();

private:
    void FadeOut();
    void ShowEntries(const TournamentTableVM& model);

    // Once the player has seen where he stands, the standings stay where he leaves them.
    bool hasShownOwnRow_ = false;
    platform::Tween fading_;
    platform::ControlLock lock_;
};

} // namespace quelt
