#pragma once

#include "online/gloamdraft/board/DraftViewCard.h"
#include "uikit/input/IZubInputMode.h"

namespace platform {
class Button;
class RawImage;
} // namespace platform

namespace quelt {

class CardSwipeManager;
class InputModeBehaviour;

// One card, as large as it can be read best, and the way to those beside it.
class DraftZoomCardView : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<InputModeBehaviour> inputModes;
    platform::Handle<platform::RawImage> face;
    std::vector<platform::Handle<platform::Button>> exitButtons;
    platform::Handle<CardSwipeManager> swipeManager;
    // Gets an object for each card, named by its id: those of the table may go while one is read.
    platform::Handle<platform::Object> pages;

    void SetFaceLoader(FaceLoader loader) { loader_ = std::move(loader); }
    // Shows one of these cards. It opens in its turn, like all input modes.
    void Open(const std::vector<std::string>& cardIds, std::size_t index);
    // Card ids, in order; `index` is that of the first one to see.
    InputModePtr Zoom(std::vector<std::string> cardIds, std::size_t index);

private:
    void Show(platform::Handle<platform::Object> page);

    FaceLoader loader_;
};

} // namespace quelt
