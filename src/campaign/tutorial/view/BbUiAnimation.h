#pragma once

#include "board/cards/CardHighlights.h"
#include "campaign/tutorial/view/IBbView.h"

#include <map>

namespace quelt {

enum class BbCardRotation : int { Normal, Expended, Flipped };
enum class CardIndicatorType : int { Sleep, Damage, Offense, CardHighlight, Defense };
enum class CardPropertyType : int { Deploy };
enum class PlayerUiVar : int { HealthHeal, HealthDamage, Gold };
enum class CameraPosition : int { Default, ZoomAttack };
enum class BbTutorialEffect : int { Remove, Damage, Combat };

// For scene files.
zub::EnumNames NamesOf(CardIndicatorType);
zub::EnumNames NamesOf(CameraPosition);
zub::EnumNames NamesOf(BbTutorialEffect);

// What changes on a card; what is not set stays.
struct BbCardSettings {
    std::optional<BbCardRotation> Rotation;
    // Whoever changes anything else on a card takes its highlight away, too, unless told otherwise.
    std::optional<BbCardHighlight> Highlight = BbCardHighlight::None;
    // 0 takes the mark away.
    std::optional<int> Damage;
    std::optional<int> Offense;
    std::optional<int> Defense;
    // Stay until they are replaced; an empty list takes them away.
    std::optional<std::vector<CardPropertyType>> Properties;
    // Stay to the end of the step.
    std::optional<std::vector<CardIndicatorType>> Indicators;

    void CleanProperties() { Properties.emplace(); }
    void CleanIndicators() { Indicators.emplace(); }
    void AddProperty(CardPropertyType property);
    void AddIndicator(CardIndicatorType indicator);
};

// A counter on a card: so much of so much.
struct BbTutorialCardSettings {
    BbTutorialEffect TutorialEffect = BbTutorialEffect::Remove;
    int CurrentValue = 0;
    int MaxValue = 0;
};

struct PlayerVarAnimation {
    PlayerIdx Player = PlayerIdx::Local;
    PlayerUiVar UiVar = PlayerUiVar::Gold;
    int Value = 0;
    // By how much health has changed.
    int Change = 0;
};

// Changes of the board that are shown together, in the order of these members.
struct BbUiAnimation {
    std::map<BbCardRef, BbCardSettings> CardSettingsDict;
    std::map<BbCardRef, BbTutorialCardSettings> CardTutorialSettings;
    std::map<BbCardRef, std::string> CardEffectAnimation;
    std::string LocalAvatarEffect;
    std::string OppAvatarEffect;
    std::vector<RefreshScrollerData> Refresh;
    std::vector<PlayerVarAnimation> PlayerVarAnimations;
    std::optional<quelt::CameraPosition> CameraPosition;
    std::string SoundId;
    // Whose music is played.
    std::optional<bool> isMyTurnPlayList;
};

} // namespace quelt
