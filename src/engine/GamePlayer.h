#pragma once

#include "engine/CardProperty.h"
#include "engine/Enums.h"
#include "foundation/Shared.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace QueltServerCore {

class DeckOptions;
class GameState;
struct GameCard;

// One player within a state: who it is, health, the gold of the turn, the standing pass and what was counted
// so far. A value: change a copy and put it back with GameState::WithPlayer.
class GamePlayer {
public:
    // What stays the same for the whole game.
    struct Identity {
        int PlayerId = 0; // 0 or 1
        std::string Name, Avatar, Playmat;
        std::shared_ptr<const QueltServerCore::DeckOptions> DeckOptions;
        bool IsAi = false;
        int NetId = 0; // account id on the game server, 0 in local games
    };

    GamePlayer(Identity identity, int health);

    PassEnum PassType = PassEnum::Normal;
    int TurnNumber = 0;
    int CardsPlayed = 0;
    int Gold = 1; // pays for anything
    int WildGold = 0, EvilGold = 0, SageGold = 0, GoodGold = 0;
    int TotalOffense = 0, TotalBreakthrough = 0;
    bool IsFirst = false;
    int Health = 0;

    int PlayerId() const { return playerId_; }
    const std::string& Name() const { return identity_->Name; }
    const std::string& Avatar() const { return identity_->Avatar; }
    const std::string& Playmat() const { return identity_->Playmat; }
    const std::shared_ptr<const QueltServerCore::DeckOptions>& DeckOptions() const {
        return identity_->DeckOptions;
    }
    bool IsAi() const { return identity_->IsAi; }
    int NetId() const { return identity_->NetId; }
    void SetAvatar(std::string avatar);
    void SetPlaymat(std::string playmat);

    bool HasGold() const;
    // The alignment is "Evil", "Good", "Sage" or "Wild"; any other text means plain gold.
    int GetGold(std::string_view alignment) const;
    void SetGold(int value, std::string_view alignment);
    void AddGold(int value, std::string_view alignment);
    void AddHealth(int value) { Health += value; }

    // Ids of the player's own cards that were banished, in that order, without repeats.
    const std::vector<int>& Banished() const { return *banished_; }
    void AddBanished(int cardId);

    bool CanPay(const GameCard& card, const GameState& state, bool isPower) const;
    // Takes one gold, faction gold first. Test CanPay before.
    void PayGold(const GameCard& card, const GameState& state);
    bool Is(const GameState& state, PropertyId property) const;
    GamePlayer Buffed(const GameState& state) const;
    std::string ToString() const;

private:
    int playerId_; // also here, because it is asked for all the time
    std::shared_ptr<const Identity> identity_;
    zub::Shared<std::vector<int>> banished_;
};

} // namespace QueltServerCore
