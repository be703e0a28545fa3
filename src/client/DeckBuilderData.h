#pragma once

#include "cards/Deck.h"
#include "cards/DeckStruct.h"
#include "client/OnlineGameType.h"

#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <string>
#include <vector>

namespace quelt {

// One of the player's decks, as the deck lists hand it to whoever asked for a deck.
class DeckBuilderData {
public:
    // From the game server's record of it; none, with the reason in the log, when that can't be read.
    static std::optional<DeckBuilderData> Of(const nlohmann::ordered_json& deck);

    std::string CallerScreen;
    OnlineGameType DeckType = OnlineGameType::Constructed;
    int SlotNumber = 0;
    QueltServerCore::Deck DeckCards;
    std::string DeckCardsPoll; // the cards that the deck may be built from, as a deck's JSON
    std::string DeckId;
    bool Editable = false;

    // Without a name of its own the deck goes by its slot.
    std::string DeckName() const;
    // Blank names are ignored, long ones cut.
    void SetDeckName(std::string_view name);
    // For decks that come with the game: their names are as long as they like.
    void SetWholeName(std::string name) { deckName_ = std::move(name); }

private:
    std::string deckName_;
};

// How a screen opens the deck lists.
struct ListDecksDetails {
    // Gets the deck that the player chose, or none. Without it a click opens the deck in the deck builder.
    std::function<void(std::optional<DeckBuilderData>)> DeckAction;
    bool AllowEdit = false;
    std::vector<QueltCampaignCore::DeckStruct> AvailableDecks; // offered beside the player's own
    bool IncludeCampaignCards = false;
    bool AllowEmptySelection = false;
};

} // namespace quelt
