#pragma once

#include "cards/Deck.h"
#include "foundation/Members.h"

#include <optional>
#include <string>
#include <vector>

namespace quelt {

// Numbers as the game server sends them.
enum class ArenaState : int {
    NoArena,
    HasFreeRun,
    HasChest,
    CanStartGame,
    InQueue,
    GameInProgress,
    DraftInProgress,
    RunEnded
};
zub::EnumNames NamesOf(ArenaState);

// The one thing that the player can do next.
enum class ArenaAction : int { NoAction, OpenChest, StartRun, JoinQueue, JoinGame, JoinDraft, CantAfford };
zub::EnumNames NamesOf(ArenaAction);

// How the player stands in the arena. He pays for a run, or gets it free, and plays until he has lost too
// often; then there is a chest. Missing texts are empty, missing numbers 0.
struct ArenaModel : zub::Bindable {
    // The formats: with a deck of the player's own, with one that he builds for the arena, or with one of
    // dealt cards; and the draft.
    static constexpr const char* Constructed = "Constructed";
    static constexpr const char* ExtendedConstructed = "ExtendedConstructed";
    static constexpr const char* ExtendedSealConstructed = "ExtendedSealConstructed";
    static constexpr const char* GloamDraft = "GloamDraft";

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string ArenaFormat;
    std::string Message, Description;
    ArenaAction Action = ArenaAction::NoAction;
    // The card sets that are played with.
    std::vector<std::string> Expansions;
    // Paths of the game server: for the action, and to leave the queue.
    std::string ActionUrl, LeaveUrl;
    // As many gems, such as "5 gem".
    std::string EntryFee;
    // "gold" and "randomFoil".
    std::vector<std::string> Prizes;
    int Gems = 0;
    ArenaState State = ArenaState::NoArena;
    std::optional<int> GameId, DraftId;
    bool IsDraft() const { return DraftId.has_value(); }
    // Games won: in this run, in the best one, in all.
    int CurrentStreak = 0, BestStreak = 0, TotalWins = 0;
    std::string LeaderboardUrl;
    // False when the deck for the arena has yet to be built.
    bool DeckValid = true;
    // Paths for that deck. The second one has a query already.
    std::string SaveDeckUrl, GetDeckUrl;
};

// The deck for the arena, and what it may be built from.
struct ArenaDeckResponse : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // A script as DeckVerificationScript runs it. Without one the deck is only looked at.
    std::string Rules;
    QueltServerCore::Deck Deck;
    // The dealt cards; none where all cards may be used.
    QueltServerCore::Deck SealedPool;
    bool IsValid = false;
};

// A refusal.
struct ArenaStatusResponse : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Such as "CantAfford".
    std::string Result;
    // For the player, as rich text.
    std::string Error;
};

} // namespace quelt
