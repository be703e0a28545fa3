/*
 * Draws the deck list from a view model and passes requests for the deck builder and for popups on
 * to the components that handle them. Setup can be called again at any time: it sets every control
 * anew and rebuilds the deck elements from the template. The elements are kept in elements_, which
 * both feeds the paginator and tells the next Setup what to destroy.
 */
#include "screens/decklists/ListDecksView.h"

#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "platform/ui/Button.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Label.h"
#include "screens/deckbuilder/DeckBuilderStart.h"
#include "screens/decklists/ListDecksElementView.h"
#include "shell/nav/Nav2Screen.h"
#include "shell/popups/InfoPopupV2.h"
#include "shell/widgets/RectPaginator.h"
#include "uikit/input/FlexEvents.h"

#include <fmt/core.h>

namespace quelt {

using platform::Handle;
using platform::Required;
using zub::Field;
using View = ListDecksView;

namespace {

const zub::Member members[] = {
    Required(Field<&View::newDeckButton>("newDeckButton")),
    Required(Field<&View::selectNoneButton>("selectNoneButton")),
    Required(Field<&View::newDeckGlow>("newDeckGlow")),
    Required(Field<&View::title>("title")),
    Required(Field<&View::notice>("notice")),
    Required(Field<&View::pageNumber>("pageNumber")),
    Required(Field<&View::infoPopup>("infoPopup")),
    Required(Field<&View::paginator>("paginator")),
    Required(Field<&View::deckTemplate>("deckTemplate")),
    Required(Field<&View::screen>("screen")),
    Required(Field<&View::activeStatus>("activeStatus")),
};

// The action is set even for a hidden button, so the button does not keep one from an earlier view
// model.
void showButton(platform::Button& button, bool isShown, std::function<void()> onClick) {
    button.Owner().SetActive(isShown);
    FlexEvents::SetAction(button.OnClick, std::move(onClick));
}

} // namespace

const zub::MemberTable ListDecksView::Members{"ListDecksView", &Component::Members, members};

void ListDecksView::OnWake() {
    paginator->PageChanged.Add(*this, [this](int page, int count) {
        // A single page needs no number: page 2 of 3 reads "2 / 3", page 1 of 1 leaves the label
        // empty.
        pageNumber->SetText(count > 1 ? fmt::format("{} / {}", page, count) : "");
    });
    // The decks of other pages wait in these two storages. Their locks are put into locks_ so that
    // they outlast this call.
    for (const auto& outOfSight : {paginator->prevElementsStorage, paginator->nextElementsStorage})
        locks_.push_back(outOfSight->Need<platform::CanvasGroup>().Lock());
}

void ListDecksView::Setup(const ListDecks_ScreenVM& viewModel) {
    activeStatus->SetActive(viewModel.IsScreenLoading);
    title->SetText(viewModel.Title);
    showButton(*newDeckButton, viewModel.IsNewDeckButtonActive, viewModel.OnNewDeckClick);
    showButton(*selectNoneButton, viewModel.IsEmptySelectionButtonActive, viewModel.OnEmptyDeckClick);
    notice->SetText(viewModel.NotificationText);
    notice->Owner().SetActive(!viewModel.NotificationText.empty());
    // Needs both: a notice alone may be shown while no new deck can be made, and then there is no
    // button to point at.
    newDeckGlow->SetActive(!viewModel.NotificationText.empty() && viewModel.IsNewDeckButtonActive);

    // The old elements must be destroyed before the list is cleared, since it holds the handles by
    // which they are found.
    for (const Handle<platform::Object>& element : elements_) element->Destroy();
    elements_.clear();
    for (const ListDecks_DeckVM& deck : viewModel.Decks) {
        // The copy becomes a child of the paginator's object and is switched on by itself, so the
        // template can stay inactive in the scene.
        const Handle<platform::Object> element = platform::Copy(deckTemplate, paginator->Owner());
        element->SetName(deck.Name);
        element->SetActive(true);
        element->Need<ListDecksElementView>().Show(deck);
        elements_.push_back(element);
    }
    // Comes after the loop because the paginator takes the whole list at once. With no decks it is
    // given an empty list, which replaces the destroyed elements.
    paginator->FillPaginator(elements_);
}

void ListDecksView::OpenDeckbuilder(std::vector<QueltServerCore::DeckItem> pool, QueltServerCore::Deck deck,
                                    std::string deckName, std::optional<int> slotNr, DeckSaved deckSaved,
                                    Validator validator, DeckBuilderMode mode) {
    // The builder is opened from this view's own screen; all else is handed through unchanged.
    DeckBuilderStart::Open(*screen, std::move(pool), std::move(deck), std::move(deckName), slotNr,
                           std::move(deckSaved), std::move(validator), mode);
}

void ListDecksView::ShowInfoPopup(PopupMessage message) {
    infoPopup->Ask(std::move(message));
}

} // namespace quelt
