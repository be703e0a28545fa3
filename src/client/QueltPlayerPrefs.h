/*
 * Gathers the user options, each tying a stored key to a type and to the value it has while
 * nothing is stored. They are static, so reading or writing one needs no instance of the component
 * and goes through PlayerOption to the settings.
 */
#pragma once

#include "client/PlayerOption.h"
#include "client/SingletonAsComponent.h"

namespace quelt {

// The user options: `if (QueltPlayerPrefs::Tips.Value()) ...`, `QueltPlayerPrefs::Tips.SetValue(false)`.
class QueltPlayerPrefs : public SingletonAsComponent<QueltPlayerPrefs> {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // The key, not the member's name, leads to the saved value: a member can be renamed freely,
    // but with another key the player's choice is no longer found and the default returns.
    static inline const PlayerOption<bool> StackCards{"Settings.StackCards2", false};
    static inline const PlayerOption<bool> UseFoilCards{"Settings.UseFoilCards", false};
    static inline const PlayerOption<bool> UseBatteryLevel{"Settings.UseBatteryLevel", false};
    static inline const PlayerOption<bool> UseHdArt{"Settings.UseHdArt", false};
    static inline const PlayerOption<bool> Tips{"Settings.Tips", true};
    static inline const PlayerOption<float> AnimationsSpeed{"Settings.AnimationsSpeed", 0.75f};
    // True while nothing is stored, so it stays true until some code sets it to false.
    static inline const PlayerOption<bool> IsFirstTime{"IsFirstTime", true};
    // Takes no default, because PlayerOption for moments supplies its own.
    static inline const PlayerOption<zub::DateTime> StoreVisitedAt{"StoreVisitedAt"};
    static inline const PlayerOption<std::int32_t> IosTargetFps{"IosFrameRate", 30};
    // QueltClientConfig::FrameRate and SetFrameRate use this option; SetFrameRate below reads
    // another key.
    static inline const PlayerOption<std::int32_t> AndroidTargetFps{"AndroidFrameRate", 60};
    static inline const PlayerOption<OptionalText> SelectedTournamentType{"Tournaments.TournamentType", {}};
    // Has no text while nothing is stored, so test the optional before using what is in it.
    static inline const PlayerOption<OptionalText> LocalDecks{"Deckbuilder.Decks", {}};
    static inline const PlayerOption<OptionalText> LastTournamentBaseUrl{"Tournaments.LastTournamentBaseUrl",
                                                                         ""};
    // Reads as -1 while no number is stored.
    static inline const PlayerOption<std::int32_t> LastTournamentId{"Tournaments.LastTournamentId", -1};
    // The player who was challenged last, or chosen among the friends to be.
    static inline const PlayerOption<OptionalText> ChallengeOppName{"PlayOnline.ChallengeOppName", {}};
    static inline const PlayerOption<bool> BattlePassEnabled{"GameOptions.BattlePassEnabled", false};
    static inline const PlayerOption<bool> AttackSeparatelyEnabled{"GameOptions.AttackSeparatelyEnabled",
                                                                   false};

    // Draws so many frames a second instead of following the screen. -1 takes the saved rate, or 30 when none
    // has been saved.
    static void SetFrameRate(int fr);
    // Stores the rate without applying it; SetFrameRate(-1) picks it up.
    static void SaveFrameRate(int fr);
};

} // namespace quelt
