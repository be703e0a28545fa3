#include "screens/gallery/CardGalleryScript.h"

#include "board/input/zoom/CardPropertyInfoPopup.h"
#include "cards/XmlLoaders.h"
#include "foundation/Logging.h"
#include "foundation/Text.h"
#include "foundation/TextOrder.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "platform/core/scene/Transform.h"
#include "platform/ui/Button.h"
#include "platform/ui/Label.h"
#include "platform/ui/RawImage.h"
#include "screens/deckbuilder/ZoomCardView.h"
#include "screens/gallery/GalleryRectPaginator.h"

#include <algorithm>
#include <set>

using platform::Operation;
using platform::Required;
using zub::Field;

namespace quelt {

namespace {

using Gallery = CardGalleryScript;

const zub::Member members[] = {
    Required(Field<&Gallery::countLabel>("countLabel")),
    Required(Field<&Gallery::expansionText>("expansionText")),
    Required(Field<&Gallery::alignmentText>("alignmentText")),
    Required(Field<&Gallery::noFoils>("noFoils")),
    Required(Field<&Gallery::foilToggle>("foilToggle")),
    Required(Field<&Gallery::activeStatus>("activeStatus")),
    Required(Field<&Gallery::cardTemplate>("cardTemplate")),
    Required(Field<&Gallery::setButton>("setButton")),
    Required(Field<&Gallery::factionButton>("factionButton")),
    Required(Field<&Gallery::foilButton>("foilButton")),
    Required(Field<&Gallery::counterText>("counterText")),
    Required(Field<&Gallery::paginator>("paginator")),
    Required(Field<&Gallery::closeUp>("closeUp")),
    Required(Field<&Gallery::keywordMeaning>("keywordMeaning")),
    Operation<&Gallery::ToggleCards>("ToggleCards"),
    Operation<&Gallery::FilterFactions>("FilterFactions"),
    Operation<&Gallery::ToggleFoilOnly>("ToggleFoilOnly"),
};

constexpr const char* AllCards = "All";
constexpr int PageSize = 8;

std::string betterName(const std::string& text) {
    return text == "coreset" ? "Core Set" : zub::ToTitleCase(text);
}

// The one after it, and after the last the first.
template <class Range, class Match>
const auto& following(const Range& range, Match isCurrent) {
    const auto current = std::ranges::find_if(range, isCurrent);
    const auto next = current == range.end() ? range.begin() : std::next(current);
    return next == range.end() ? range.front() : *next;
}

} // namespace

const zub::MemberTable Gallery::Members{"CardGalleryScript", &Component::Members, members};

void Gallery::Run(std::function<void()> action) {
    if (action) action();
}

void Gallery::OnStart() {
    paginator->PageChanged.Add(*this, [this](int page, int count) {
        page_ = page - 1;
        framesOnPage_ = 0;
        RefreshCounter(page, count);
    });
    StartRoutine(ImageCache::LoadAsync(
        *this,
        [this](ImageCachePtr images) {
            images_ = std::move(images);
            BuildTables();
            if (isReady_) Open();
            StartRoutine(LoadFoils());
        },
        [] { zub::ZubLogger::LogError("Fail"); }));
}

void Gallery::BuildTables() {
    QueltServerCore::OrvelXmlLoader loader;
    cards_.emplace(loader);
    foils_.emplace(QueltServerCore::ItemRepository::FoilCategory);
    for (const Expansions set :
         {Expansions::coreset, Expansions::bramble, Expansions::cinder, Expansions::thistle}) {
        std::set<std::string> alignments;
        for (const DbCard& card :
             QueltServerCore::ListCardsExtensions::GetCardsBySets(cards_->Cards(), {set}))
            alignments.insert(card.alignment);
        std::vector<std::string> choices{AllCards};
        choices.insert(choices.end(), alignments.begin(), alignments.end());
        _expansions.emplace_back(set, std::move(choices));
    }
}

void Gallery::Setup(CardGalleryVM model) {
    const bool wasReady = std::exchange(isReady_, !model.IsLoading);
    if (model.IsLoading) return ShowWheel(true);
    // The wheel goes on until the cards are there, so that all comes at once.
    if (!wasReady && cards_) Open();
}

void Gallery::ShowWheel(bool isLoading) {
    activeStatus->SetActive(isLoading);
    for (const Object& part : {setButton, factionButton, foilButton, counterText, Object(paginator->Owner())})
        part->SetActive(!isLoading);
}

void Gallery::Open() {
    ShowWheel(false);
    RefreshWithNewState(_expansions.front().first, AllCards, false);
}

bool Gallery::HasFoil(const std::string& cardId) {
    return foils_->HaveItem(cardId);
}

std::string Gallery::WhereFoilsAre() {
    std::string sets;
    for (const auto& [set, alignments] : _expansions)
        if (std::ranges::any_of(QueltServerCore::ListCardsExtensions::GetCardsBySets(cards_->Cards(), {set}),
                                [this](const DbCard& card) { return HasFoil(card.stringId); }))
            sets += (sets.empty() ? "" : ", ") + betterName(zub::ToText(set));
    return sets.empty() ? "You don't have any foils yet."
                        : "You have no foils here.\nYou have some in: " + sets;
}

void Gallery::RefreshWithNewState(Expansions set, const std::string& alignment, bool foilOnly) {
    const auto isSet = [set](const auto& entry) { return entry.first == set; };
    const auto& alignments = std::ranges::find_if(_expansions, isSet)->second;
    nextSet_ = [this, next = following(_expansions, isSet).first, foilOnly] {
        RefreshWithNewState(next, AllCards, foilOnly);
    };
    nextAlignment_ = [this, set, foilOnly, next = following(alignments, [&](const auto& one) {
                                               return one == alignment;
                                           })] { RefreshWithNewState(set, next, foilOnly); };
    otherFoils_ = [=, this] { RefreshWithNewState(set, alignment, !foilOnly); };

    foilToggle->SetActive(foilOnly);
    expansionText->SetText(betterName(zub::ToText(set)));
    alignmentText->SetText(betterName(alignment));

    std::vector<DbCard> cards = QueltServerCore::ListCardsExtensions::GetCardsBySets(cards_->Cards(), {set});
    std::erase_if(cards, [&](const DbCard& card) {
        return (alignment != AllCards && card.alignment != alignment) ||
               (foilOnly && !HasFoil(card.stringId));
    });
    noFoils->Owner().SetActive(foilOnly && cards.empty());
    if (noFoils->Owner().IsActive()) noFoils->SetText(WhereFoilsAre());
    ShowCards(std::move(cards));
}

void Gallery::ShowCards(std::vector<DbCard> cards) {
    std::ranges::stable_sort(cards, zub::NameOrder(), &DbCard::stringId);
    for (const Shown& old : shown_)
        if (old.picture) old.picture->Owner().Destroy();
    shown_.clear();
    std::vector<Object> items;
    for (const DbCard& card : cards) {
        AddCard(card);
        items.emplace_back(shown_.back().picture->Owner());
    }
    paginator->FillPaginator(items);
    if (items.empty()) RefreshCounter(0, 0);
}

void Gallery::AddCard(const DbCard& card) {
    const Object element = platform::Copy(cardTemplate, Object(paginator->Owner()));
    element->SetName(card.stringId);
    element->SetActive(true);
    const platform::Handle<platform::RawImage> picture = element->InChildren<platform::RawImage>();
    picture->Texture = images_->GetCardFace256(card.stringId);
    element->Need<platform::Button>().OnClick.Add(*this, [this, index = shown_.size()] { Enlarge(index); });
    shown_.push_back({picture, card.stringId, ItemRarityExtensions::ToItemRarity(card.rarity)});
}

void Gallery::Enlarge(std::size_t index) {
    const auto wayTo = [this](std::size_t other) -> std::function<void()> {
        if (other >= shown_.size()) return {};
        return [this, other] { Enlarge(other); };
    };
    const Shown& card = shown_[index];
    closeUp->ShowCard(keywordMeaning, {.Name = card.cardId, .Rarity = card.rarity}, {}, {}, wayTo(index - 1),
                      wayTo(index + 1), images_->GetCardFace(card.cardId));
    if (card.picture->Material) closeUp->ApplyFoil(card.picture->Material);
}

// One after the other, for cards that have their large face.
zub::Routine Gallery::LoadFoils() {
    while (true) {
        const auto next = std::ranges::find_if(
            shown_, [](const Shown& card) { return card.picture && card.isLarge && card.awaitsFoil; });
        if (next == shown_.end()) {
            co_await zub::NextFrame();
            continue;
        }
        next->awaitsFoil = false;
        zub::Routine load = images_->GetFoilAsync(
            *this, next->cardId, [picture = next->picture](const ImageCache::MaterialPtr& foil) {
                if (picture) picture->Material = foil;
            });
        co_await load;
    }
}

// Large faces and foils take much memory, and a moment each: only this page and its neighbours have them.
// Those of the neighbours are read while nothing moves.
void Gallery::OnFrame() {
    const bool isResting = ++framesOnPage_ > 30;
    const auto isNear = [this](int index) { return std::abs(index / PageSize - page_) <= 1; };
    for (std::size_t i = 0; i < shown_.size(); ++i) {
        Shown& card = shown_[i];
        if (!card.picture || card.isLarge == isNear(static_cast<int>(i))) continue;
        if (!card.isLarge && !isResting && static_cast<int>(i) / PageSize != page_) continue;
        card.isLarge = !card.isLarge;
        card.picture->Texture =
            card.isLarge ? images_->GetCardFace(card.cardId) : images_->GetCardFace256(card.cardId);
        card.picture->Material = nullptr;
        card.awaitsFoil = HasFoil(card.cardId);
        if (card.isLarge) return; // one a frame
    }
}

void Gallery::RefreshCounter(int current, int max) {
    countLabel->SetText(max == 0 ? "0 / 0" : std::to_string(current) + " / " + std::to_string(max));
}

} // namespace quelt
