#pragma once

#include "client/IQuitGuard.h"
#include "platform/core/scene/Component.h"
#include "platform/ui/ControlLock.h"
#include "screens/deckbuilder/controller/DeckBuilderController.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace zub::diag {
class ConsoleInput;
}

namespace quelt {

class DeckBuilderView;
class InfoPopupV2;
class Nav2Manager;
class Nav2Screen;
class WwwCall;
class WwwCallPopupV2;

// Opens the deck builder. Whoever opens it says what becomes of the deck: `deckSaved` gets it whenever the
// player saves. By then, or soon after, the screen that asked is gone, so the action must hold all it needs.
// Without an action the deck goes into its slot on the game server.
//
// Who comes back to the deck builder, from a save that failed or from another screen, finds the deck as it
// was left. After a save he is asked before it is thrown away.
class DeckBuilderStart : public platform::Component, public IQuitGuard {
public:
    using Deck = QueltServerCore::Deck;
    using Pool = std::vector<QueltServerCore::DeckItem>;
    using OnSaved = DeckBuilderController::OnSaved;
    using Validator = DeckBuilderController::Validator;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<DeckBuilderView> view;
    platform::Handle<Nav2Screen> screen;
    // For decks that go straight into their slot.
    platform::Handle<WwwCall> _saveConstructedDeckCall;
    platform::Handle<WwwCallPopupV2> _wwwCallPopup;
    platform::Handle<InfoPopupV2> _infoPopup;
    // What developers type; may be missing.
    platform::Handle<zub::diag::ConsoleInput> consoleInput;

    // With the cards and rules of a script; an empty one stands for the deck builder's own. Throws when the
    // script is wrong.
    static void Open(Deck deck, std::string deckName, std::optional<int> slotNr, OnSaved deckSaved,
                     const std::string& customRules, DeckBuilderMode mode);
    // With the cards of a pool that was dealt. Without a script there are no rules.
    static void OpenSealed(const Deck& pool, Deck deck, std::string deckName, std::optional<int> slotNr,
                           OnSaved deckSaved, const std::string& customRules, DeckBuilderMode mode);
    // Only to look at the deck.
    static void OpenReadOnly(Pool pool, Deck deck, Validator validator, std::string deckName = "Arena Deck");
    // On top of a screen, with everything given.
    static void Open(Nav2Screen& screen, Pool pool, Deck deck, std::string deckName,
                     std::optional<int> slotNr, OnSaved deckSaved, Validator validator, DeckBuilderMode mode);

    // Into a slot of the game server. The deck builder is left when that has worked.
    void SaveOnlineDeck(const DeckBuilderProduct& product, int slotNr);

    // Asks what shall become of a deck with changes.
    bool AllowsQuit(const Leaving& leaving) override;

protected:
    void OnDestroyed() override;

private:
    // What the deck builder works on. It outlives the screen.
    struct Work {
        Pool pool;
        Deck deck;
        std::string deckName;
        std::optional<int> slotNr;
        OnSaved deckSaved;
        Validator validator;
        DeckBuilderMode mode = DeckBuilderMode::Online;
        bool wasSaved = false;
        std::string untouched; // what is saved
    };

    static void Push(Nav2Manager& navigation, Work work);
    void PreLoad(std::shared_ptr<Work> work);
    void StartDeckbuilder();
    void Save(const DeckBuilderProduct& product);
    zub::Routine SaveAndLeave(Leaving leaving);
    // The deck and its name, also while it is only just coming back.
    std::string Content() const;
    bool HasChanges() const;

    std::shared_ptr<Work> work_;
    platform::ControlLock comingBack_;
    std::unique_ptr<DeckBuilderController> controller_;
    std::string askedAbout_; // the deck for which he has been kept from closing the window
    // Where the player goes once the deck is saved; missing when he stays.
    std::function<void()> leave_;
};

} // namespace quelt
