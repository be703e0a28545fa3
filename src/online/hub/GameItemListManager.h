#pragma once

#include "online/hub/IPlayOnlineView.h"
#include "platform/core/scene/Color.h"
#include "platform/core/scene/Component.h"

namespace platform {
class Button;
class Label;
class RawImage;
} // namespace platform

namespace quelt {

// One row of the list of games.
class GameItemListManager : public platform::Component {
public:
    using Part = platform::Handle<platform::Object>;
    // Explains a sign of the row.
    using HelpAction = std::function<void(platform::Object& sender, const std::string& message)>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::RawImage> tileImage;
    // Pictures by PreviewSprite.
    std::vector<std::string> previewSprites;
    // Of the pictures of own challenges, and of games that were won.
    platform::Color dimColor, colorWon;
    platform::Handle<platform::Label> oppName, gameType;
    platform::Handle<platform::Label> yourTurn, oppTurn, yourTimerText, oppTimerText;
    Part yourRealtime, oppRealtime, yourArena, oppArena;
    // Seen where the player has to act.
    Part yourTurnBorder;
    Part overlayWon, overlayLost;
    // Seen while an opponent is looked for.
    Part waiting;
    platform::Handle<platform::Button> button;

    void Init(const GameViewItem& row, HelpAction onHelpClick);

    static std::string GetTimeSpanStringFormatted(double secondsLeft);

private:
    void ShowPicture(const GameViewItem& row);
    void ExplainOnClick(const Part& sign, const char* message, const HelpAction& onHelpClick);
    void DisplayTime();
    void TimerTick();

    std::pair<DisplayOption, double> timeDisplay_;
};

} // namespace quelt
