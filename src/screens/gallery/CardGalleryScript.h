#pragma once

#include "cards/CardDatabaseV2.h"
#include "cards/ItemRarity.h"
#include "cards/ItemRepository.h"
#include "platform/core/scene/Component.h"
#include "shell/bundles/ImageCache.h"

#include <functional>
#include <map>
#include <optional>

namespace platform {
class Label;
class RawImage;
} // namespace platform

namespace quelt {

class CardPropertyInfoPopup;
class GalleryRectPaginator;
class ZoomCardView;

struct CardGalleryVM {
    bool IsLoading = false;
};

// Every card of the regular sets, one set and alignment at a time.
class CardGalleryScript : public platform::Component {
public:
    using Expansions = QueltServerCore::Expansions;
    using DbCard = QueltServerCore::DbCard;
    using Object = platform::Handle<platform::Object>;
    using Text = platform::Handle<platform::Label>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    Text countLabel, expansionText, alignmentText;
    // Tells where the player's foils are, when none is shown.
    Text noFoils;
    Object foilToggle, activeStatus, cardTemplate;
    Object setButton, factionButton, foilButton, counterText;
    platform::Handle<GalleryRectPaginator> paginator;
    platform::Handle<ZoomCardView> closeUp;
    platform::Handle<CardPropertyInfoPopup> keywordMeaning;

    void Setup(CardGalleryVM model);
    void RefreshWithNewState(Expansions set, const std::string& alignment, bool foilOnly);
    void ShowCards(std::vector<DbCard> cards);
    void RefreshCounter(int current, int max);

    // The next set, the next alignment of this set, and owned foils only or all cards.
    void ToggleCards() { Run(nextSet_); }
    void FilterFactions() { Run(nextAlignment_); }
    void ToggleFoilOnly() { Run(otherFoils_); }

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    struct Shown {
        platform::Handle<platform::RawImage> picture;
        std::string cardId;
        ItemRarity rarity = ItemRarity::common;
        bool isLarge = false, awaitsFoil = false;
    };

    static void Run(std::function<void()> action); // which replaces itself
    void BuildTables();
    void ShowWheel(bool isLoading); // instead of everything else
    void Open();
    void AddCard(const DbCard& card);
    // At close range, with the ways to the cards beside it.
    void Enlarge(std::size_t index);
    zub::Routine LoadFoils();
    bool HasFoil(const std::string& cardId);
    std::string WhereFoilsAre();

    ImageCachePtr images_;
    std::optional<QueltServerCore::CardDatabaseV2> cards_;
    std::optional<QueltServerCore::ItemRepository> foils_;
    std::vector<std::pair<Expansions, std::vector<std::string>>> _expansions;
    std::function<void()> nextSet_, nextAlignment_, otherFoils_;
    std::vector<Shown> shown_;
    int page_ = 0, framesOnPage_ = 0;
    bool isReady_ = false;
};

} // namespace quelt
