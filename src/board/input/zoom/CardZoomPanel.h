#pragma once

#include "board/input/zoom/CardActionsPanel.h"

namespace quelt {

// A card shown large with all that it has in one text, instead of the rest of the screen.
class CardZoomPanel : public CardActionsPanel {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    static constexpr const char* ORIGIN_MODE_BUTTON_TEXT = "Show Buffed";
    static constexpr const char* BUFFED_MODE_BUTTON_TEXT = "Show Original";

    platform::Handle<platform::TextMesh> propertiesText, cardNameText;
    Object mainCanvas; // hidden meanwhile; may be missing

    void SetPropertiesCard(const CardData& card) override;
    void SetCanvasActive(bool active);

protected:
    void OnDisabled() override;
    void ShowCard() override;
    void ClearLines() override;
    void AddLine(const std::string& name, const std::string& text,
                 QueltServerCore::BuffTiming timing) override;
};

} // namespace quelt
