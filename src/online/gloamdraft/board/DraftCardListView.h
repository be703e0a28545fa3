#pragma once

#include "online/gloamdraft/board/DraftViewCard.h"
#include "uikit/input/IZubInputMode.h"

namespace platform {
class Button;
class TextMesh;
} // namespace platform

namespace quelt {

class DraftZoomCardView;
class InputModeBehaviour;

// A list of cards over the table: what was drafted, passed or burned. A click on a card shows it large.
class DraftCardListView : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<InputModeBehaviour> inputModes;
    std::vector<platform::Handle<platform::Button>> exitButtons;
    platform::Handle<platform::TextMesh> title;
    platform::Handle<platform::Object> emptyNote;
    // Gets the lines with the cards.
    platform::Handle<platform::Object> lines;
    platform::Handle<platform::Object> linePrefab, cardPrefab;
    int cardsPerLine = 8;
    platform::Handle<DraftZoomCardView> zoomView;

    void SetFaceLoader(FaceLoader loader) { loader_ = std::move(loader); }
    InputModePtr Show(std::vector<std::string> cardIds, std::string titleText);

private:
    void Fill(const std::vector<std::string>& cardIds);

    FaceLoader loader_;
};

} // namespace quelt
