#pragma once

#include "board/input/zoom/CardActionButtons.h"
#include "cards/KeywordsRepository.h"
#include "engine/CardData.h"
#include "platform/ui/Sprite.h"
#include "shell/popups/PanelBase.h"

#include <functional>
#include <optional>

namespace platform {
class RawImage;
class TextMesh;
} // namespace platform

namespace quelt {

class BBView;
class ButtonWithTextMesh;
class CardPropertyInfoPopup;
class RarityIndicatorController;
class TextMeshValueManagerUI;
class ZubSound;

// One picture for a property.
struct CardIcon : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string name;
    platform::SpritePtr icon;
};

// A card shown large, with all that it has and all that it can do now.
class CardActionsPanel : public PanelBase {
public:
    using CardData = QueltServerCore::CardData;
    using Number = platform::Handle<TextMeshValueManagerUI>;
    using Object = platform::Handle<platform::Object>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    static constexpr float PanelHeight = 550, ButtonHeight = 70;
    static constexpr const char* ORIGIN_MODE_BUTTON_TEXT = "Showing Original";
    static constexpr const char* BUFFED_MODE_BUTTON_TEXT = "Showing Current";

    platform::Handle<Battleboard> battleboard; // the one around it when left empty
    platform::Handle<CardPropertyInfoPopup> cardPropertyInfoPopup;
    CardActionButtons::Buttons buttons;
    platform::Handle<platform::RawImage> cardSprite;
    std::vector<CardIcon> cardIcons;
    Object propertiesListHolder, propertyManagerPrefab;
    Object buttonsLayout, propertiesLayout;
    platform::Handle<ButtonWithTextMesh> toggleModeBtn;
    // Over the face, whose numbers are the printed ones.
    Number offenseManager, currentDefenseManager, currentDamageManager;
    platform::Handle<RarityIndicatorController> rarityIndicator; // may be missing
    platform::Handle<ZubSound> zoomInSound, zoomOutSound;
    // Questions that the panel would cover: they move aside while it is open.
    std::vector<Object> questions;

    void SetAction(ActionCardPtr actionCard, bool declaresOnly);
    virtual void SetPropertiesCard(const CardData& card);
    void OnClick(int buttonIndex);
    // Between the card as it is now and as it is printed.
    void ToggleModeButton();
    void Close() { HideInstantly(); }

protected:
    void OnWake() override;
    void OnFrame() override;
    void OnEnabled() override;
    void OnDisabled() override;

    virtual void ShowCard();
    virtual void ClearLines();
    virtual void AddLine(const std::string& name, const std::string& text,
                         QueltServerCore::BuffTiming timing);

    std::optional<CardData> card_;
    bool isBuffedMode = true;

private:
    void MoveQuestions(float way);
    void ShowNumbers();
    void ShowProperties();
    void AddPropertyEntries(const std::function<bool(const QueltServerCore::PropertyData&)>& isWanted);
    static const zub::Member members_[];

    CardActionButtons actions_;
    // What the game has told of the card, and what it lets the player do with it, when it was shown.
    std::optional<CardData> known_;
    ActionCardPtr offered_;
    bool declaresOnly_ = false;
    std::optional<QueltServerCore::KeywordsRepository> _keywordsRepository;
};

} // namespace quelt
