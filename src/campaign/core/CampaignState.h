#pragma once

#include "cards/DeckStruct.h"
#include "foundation/Exceptional.h"
#include "foundation/Prefs.h"

#include <map>
#include <memory>
#include <string>
#include <string_view>

namespace QueltCampaignCore {

// Stored as numbers.
enum class CampaignPhase : int {
    Prebattle,      // the missions are shown, and one may begin
    Battle,         // a battle has begun
    AfterBattleWin, // it was won, and the player has not seen so yet
    UpdatedNewCard, // he has seen the card that he won
    AfterBattleLoss,
    Ended, // the last mission is won
};

// How far a player has come in a campaign. Every operation returns a changed copy. Levels count from 1.
struct CampaignState {
    using CardCounts = std::map<std::string, int>;

    CampaignState() = default;
    // A new campaign. The inventory holds one of each card of the deck.
    explicit CampaignState(const DeckStruct* startingDeck);

    CampaignPhase Phase = CampaignPhase::Prebattle;
    int MaxLevel = 0, CurrentLevel = 0;
    CardCounts Inventory, UnclaimedRewards;
    // Without one, the first deck that the mission offers is played.
    std::shared_ptr<const QueltServerCore::DeckOptions> Deck;
    int NumberOfRestarts = 0;
    // Of the next battle: the decks and the game's generator.
    int RandomSeed = 0;

    // This mission's battle was won, and he has not gone on to the next one yet.
    bool IsMissionWon() const {
        return Phase == CampaignPhase::AfterBattleWin || Phase == CampaignPhase::UpdatedNewCard;
    }
    // How many missions he has won; of the last one only `CampaignStorage::WonToTheEnd` tells for good.
    int MissionsWon() const { return MaxLevel - (IsMissionWon() && CurrentLevel == MaxLevel ? 0 : 1); }

    CampaignState SetPhase(CampaignPhase phase) const;
    // A level above all reached ones counts as reached.
    CampaignState SetCurrentLevel(int level) const;
    CampaignState NextLevel() const;
    // After a loss: the same level, dealt anew.
    CampaignState ResetCampaign() const;
    CampaignState ClearMoves() const;
    CampaignState SetDeck(const QueltServerCore::Deck* deck) const;
    CampaignState AddCardToInventory(const QueltServerCore::DeckItem& item) const;
    CampaignState AddUnclaimedReward(const QueltServerCore::DeckItem& item) const;
    CampaignState ClearUnclaimedRewards() const;
};

struct CampaignLogic {
    static std::string Serialize(const CampaignState& state);
    // Throws a FormatError.
    static CampaignState DeserializeCampaign(std::string_view json);
    static CampaignState AddUnclaimedRewards(CampaignState state,
                                             const std::vector<QueltServerCore::DeckItem>& items);
    static CampaignState AddCardsToInventory(CampaignState state,
                                             const std::vector<QueltServerCore::DeckItem>& items);
};

class ICampaignStorage {
public:
    virtual ~ICampaignStorage() = default;
    // A failure when nothing is stored under this id, too.
    virtual zub::Exceptional<CampaignState> Load(const std::string& campaignId) const = 0;
    virtual void Save(const std::string& campaignId, const CampaignState& state) = 0;
    virtual void DeleteSave(const std::string& campaignId) = 0;
};

// Keeps campaigns in the store of secrets: their seeds tell what will be dealt. One that can't be read any
// more is put aside before another takes its place.
class CampaignStorage : public ICampaignStorage {
public:
    // Whether the last mission was ever won. The state forgets it as soon as the player looks at another
    // mission.
    static zub::PrefBool WonToTheEnd(const std::string& campaignId);

    zub::Exceptional<CampaignState> Load(const std::string& campaignId) const override;
    void Save(const std::string& campaignId, const CampaignState& state) override;
    void DeleteSave(const std::string& campaignId) override;
};

} // namespace QueltCampaignCore
