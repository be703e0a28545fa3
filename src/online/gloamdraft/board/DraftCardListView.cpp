/*
 * Builds an input mode that lays out card ids in lines, with a title and a note for an empty list.
 * Show only packs ids and title into an action; Fill makes the cards when that action runs, and a
 * second action destroys them. A click on a card hands the whole list on to the zoom view.
 */
#include "online/gloamdraft/board/DraftCardListView.h"

#include "online/gloamdraft/board/DraftZoomCardView.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "platform/ui/Button.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/TextMesh.h"
#include "uikit/anim/Animations.h"
#include "uikit/input/InputModeBehaviour.h"
#include "uikit/input/InputModes.h"

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

using This = DraftCardListView;

const zub::Member members[] = {
    Required(Field<&This::inputModes>("inputModes")), Required(Field<&This::exitButtons>("exitButtons")),
    Required(Field<&This::title>("title")),           Required(Field<&This::emptyNote>("emptyNote")),
    Required(Field<&This::lines>("lines")),           Required(Field<&This::linePrefab>("linePrefab")),
    Required(Field<&This::cardPrefab>("cardPrefab")), Field<&This::cardsPerLine>("cardsPerLine"),
    Required(Field<&This::zoomView>("zoomView")),
};

} // namespace

const zub::MemberTable This::Members{"DraftCardListView", &Component::Members, members};

// Its cards stay while one of them is shown large, and with them the place to which the player has scrolled.
InputModePtr This::Show(std::vector<std::string> cardIds, std::string titleText) {
    const auto fill = [this, cardIds = std::move(cardIds), titleText = std::move(titleText)] {
        // Each showing sets the handlers anew: if they were added instead, they would pile up, and
        // one click would pop several modes.
        for (const Handle<Button>& button : exitButtons)
            button->OnClick.ReplaceAll([this] { inputModes->Pop(); });
        title->SetText(titleText);
        emptyNote->SetActive(cardIds.empty());
        Fill(cardIds);
    };
    return InputModes::Create(
        "ShowList", [] {}, InputModes::Objects{Owner()}, {}, Animations::Action(fill),
        Animations::Action([this] { lines->DestroyChildren(); }));
}

void This::Fill(const std::vector<std::string>& cardIds) {
    lines->DestroyChildren();
    Handle<Object> line;
    for (std::size_t i = 0; i < cardIds.size(); ++i) {
        // With 8 cards per line, cards 0, 8 and 16 each start a new one. The number divides here,
        // so it must not be zero.
        if (i % static_cast<std::size_t>(cardsPerLine) == 0) line = Copy(linePrefab, lines);
        Object& card = *Copy(cardPrefab, line);
        card.SetName(cardIds[i]);
        if (loader_) card.InChildren<RawImage>(Search::All)->Texture = loader_(cardIds[i]);
        // The index counts through the whole list, not within a line, so it fits the ids passed
        // with it.
        card.InChildren<Button>(Search::All)->OnClick.Add([this, cardIds, i] { zoomView->Open(cardIds, i); });
    }
}

} // namespace quelt
