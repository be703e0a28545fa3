#pragma once

#include "cards/KeywordsRepository.h"
#include "screens/deckbuilder/IDeckBuilderView.h"
#include "shell/bundles/ImageCache.h"
#include "shell/popups/PanelBase.h"

#include <optional>

namespace platform {
class Button;
class Label;
class RawImage;
} // namespace platform

namespace QueltServerCore {
struct PropertyData;
enum class BuffTiming : int;
} // namespace QueltServerCore

namespace quelt {

class CardPropertyInfoPopup;
class RarityIndicatorController;

// A card of the deck builder in all its beauty, with its keywords explained, and buttons that put copies of
// it into the deck or take them out. The template `deckzoom` has all its parts.
class ZoomCardView : public PanelBase {
public:
    using Action = IDeckBuilderView::Action;
    using GetInfo = IDeckBuilderView::GetZoomInfo;
    using Button = platform::Handle<platform::Button>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // All but the veil behind it.
    platform::Handle<platform::Object> sheet;
    platform::Handle<platform::RawImage> cardSprite;
    platform::Handle<platform::Label> cardCount;
    Button addButton, removeButton, prevButton, nextButton;
    // Where the keywords stand, and what is copied for each of them.
    platform::Handle<platform::Object> propertiesListHolder, propertyManagerPrefab;
    platform::Handle<RarityIndicatorController> rarityIndicator;

    // Takes the place of the card before. The popup explains a keyword that is clicked.
    void ShowCard(platform::Handle<CardPropertyInfoPopup> popup, const ZoomCardInfo& cardInfo, GetInfo onAdd,
                  GetInfo onRemove, Action onPrev, Action onNext, ImageCache::TexturePtr cardTexture);
    // Lays a foil over the face, once it is there.
    void ApplyFoil(const ImageCache::MaterialPtr& foil);
    void Close();

    // A line about something that the card has. The deck builder has only keywords to explain.
    void AddProperty(const platform::Handle<CardPropertyInfoPopup>& popup, const std::string& name,
                     const std::string& text, QueltServerCore::BuffTiming timing);
    void AddProperty(const platform::Handle<CardPropertyInfoPopup>& popup,
                     const QueltServerCore::PropertyData& property);

private:
    void BindChange(const Button& button, GetInfo onChange);
    static void BindWay(const Button& button, Action onClick);
    void UpdateState(const ZoomCardInfo& info);
    void SetCardProperties(const platform::Handle<CardPropertyInfoPopup>& popup, const std::string& id);

    static const zub::Member members_[];

    std::optional<QueltServerCore::KeywordsRepository> _keywordsRepository;
};

} // namespace quelt
