#pragma once

#include "online/tournaments/ITournamentTableView.h"
#include "platform/core/scene/Component.h"

namespace platform {
class Button;
class Label;
class Panel;
class RawImage;
class ScrollView;
class TextMesh;
} // namespace platform

namespace quelt {

// Two players of a round, and how their game stands.
class TournamentGameEntry : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Seen when the game can be played.
    platform::Handle<platform::Button> button;
    platform::Handle<platform::TextMesh> player1, player2;
    platform::Handle<platform::Label> gameStatusText;
    platform::Handle<platform::Panel> player1Background, player2Background;
    platform::Handle<platform::Object> p1wonImage, p2wonImage;
    // Between two players who only can be watched.
    platform::Handle<platform::Object> versusImage;

    void Setup(const TournamentGameVM& game);

private:
    void ShowPlayer(const TournamentGameVM::Player& player, bool isOwnGame, platform::TextMesh& name,
                    platform::Panel& ground, platform::Object& wonImage);
};

// The rounds of a tournament, one a page; its winner comes last.
class RoundsInfoPopup : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Label> header, additionalInfo;
    platform::Handle<platform::Button> nextButton, previousButton;
    // Stands outside, and is seen while the rounds are.
    platform::Handle<platform::Button> closeButton;
    // Its content has the games.
    platform::Handle<platform::ScrollView> gamesScroller;
    // A TournamentGameEntry.
    platform::Handle<platform::Object> gameEntry;
    platform::Handle<platform::Object> winnerPageRoot;
    platform::Handle<platform::RawImage> winnerAvatar;
    platform::Handle<platform::TextMesh> winnerText;

    // Throws an ArgumentError when there is no such first page.
    void Open(const RoundsPopupData& data, std::function<void()> onClose);
    void Close();

private:
    void TurnTo(int pageIdx);
    void OfferPage(platform::Button& button, int pageIdx);
    void Show(const RoundInfoPopupPage& page);
    void ShowGames(const RoundInfoPage& page, bool isSeenAlready);

    std::vector<std::shared_ptr<const RoundInfoPopupPage>> pages;
    std::function<void()> onClose_;
};

} // namespace quelt
