/*
 * Takes the player from the arena screen to whatever comes next: the reward, a draft, a game, the
 * queue, the list of decks or the deck builder. Each method passes its arguments on to the class
 * that opens the target, and nothing is remembered between calls. Choices and saved decks come
 * back through the callbacks that the caller gave.
 */
#include "online/arena/ArenaRequestNav.h"

#include "online/arena/ArenaRewardsScreen.h"
#include "online/arena/ArenaWaitingScreenStarter.h"
#include "online/hub/PlayOnlineNet.h"
#include "online/PlayOnlineScreenStarter.h"
#include "screens/deckbuilder/DeckBuilderStart.h"
#include "screens/decklists/ListDecksStarter.h"
#include "shell/nav/Nav2Manager.h"

namespace quelt {

using This = ArenaRequestNav;

namespace {

constexpr const char* deckName = "Arena deck";

DeckBuilderMode modeFor(bool isReadOnly) {
    return isReadOnly ? DeckBuilderMode::ReadOnly : DeckBuilderMode::Online;
}

// The builder reports a whole product, while callers here want just the deck, so the rest is
// dropped.
DeckBuilderStart::OnSaved onlyDeck(This::OnDeck onSaved) {
    return [onSaved = std::move(onSaved)](const DeckBuilderProduct& product) { onSaved(product.Deck); };
}

} // namespace

void This::ShowReward(const std::string& actionPath) {
    ArenaRewardsScreen::ShowReward(actionPath);
}

void This::JoinDraft(int draftId) {
    PlayOnlineNet().StartDraft(draftId);
}

// No screens are given up, so the arena is still below the game when that ends.
void This::JoinGame(int gameId) {
    PlayOnlineScreenStarter::OpenOnlineGame(gameId, 0);
}

void This::GetInQueue(const std::string& joinPath, const std::string& leavePath) {
    ArenaWaitingScreenStarter::Open(joinPath, leavePath);
}

// The callback gets only the slot number. The list has to hand over a deck, since value() throws
// when there is none.
void This::SelectDeck(std::function<void(int slotNumber)> onChosen) {
    ListDecksDetails details;
    details.DeckAction = [onChosen = std::move(onChosen)](const std::optional<DeckBuilderData>& deck) {
        // The list makes way for the screen that waits.
        Nav2Manager::Instance()->SetupPop(1);
        onChosen(deck.value().SlotNumber);
    };
    ListDecksStarter::Open(details);
}

// The builder gets the fixed deck name, and no value for the optional argument after it.
void This::OpenDeckbuilder(const Deck& deck, const std::string& rules, OnDeck onSaved, bool isReadOnly) {
    DeckBuilderStart::Open(deck, deckName, std::nullopt, onlyDeck(std::move(onSaved)), rules,
                           modeFor(isReadOnly));
}

void This::OpenReadOnlyDeckbuilder(Pool pool, const Deck& deck, Validator validator) {
    DeckBuilderStart::OpenReadOnly(std::move(pool), deck, std::move(validator));
}

// OpenSealed takes the pool before the deck, the other way round than here. Both are of type Deck,
// so the compiler would not notice a mix-up.
void This::OpenSealerDeckbuilder(const Deck& deck, const Deck& pool, const std::string& rules, OnDeck onSaved,
                                 bool isReadOnly) {
    DeckBuilderStart::OpenSealed(pool, deck, deckName, std::nullopt, onlyDeck(std::move(onSaved)), rules,
                                 modeFor(isReadOnly));
}

void This::Leave() {
    Nav2Manager::Instance()->PopScreen();
}

} // namespace quelt
