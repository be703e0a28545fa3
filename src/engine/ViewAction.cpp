/*
 * Builds the actions that tell the board what happened, each with a readable description for its
 * base class. The helpers at the top word the moves, hits, heals and phases; the constructors pass
 * their result to ViewAction and keep the raw data in the members. C++ initialises the base before
 * the members, so a description can still read the parameters that the members then take over by
 * move. Descriptions are composed once, from the data and game state at the time of construction.
 */
#include "engine/ViewAction.h"

#include "engine/GameState.h"
#include "engine/PhaseInfo.h"

#include <algorithm>
#include <fmt/core.h>

namespace QueltServerCore {

namespace {

// The string id goes into the link target, while the reader sees the name, quoted and underlined.
std::string mention(std::string_view stringId, std::string_view name) {
    return fmt::format("<link=\"card:{}\"><u>'{}'</u></link>", stringId, name);
}

// What a moved card's line says around its mention; reasons that are not listed tell only how many cards
// moved.
struct MoveText {
    MoveCardReason Reason;
    std::string_view Before, After;
};
// The texts bring their own spaces, since describeMove joins the parts without any. For Play the
// line reads "Moved", the quoted name, then "card to play area"; for Break it starts with the name
// itself.
constexpr MoveText moveTexts[] = {{MoveCardReason::Discard, "Discarded ", " card"},
                                  {MoveCardReason::Play, "Moved ", " card to play area"},
                                  {MoveCardReason::Break, "", " card has been broken"},
                                  {MoveCardReason::Attack, "Moved ", " card to the combat zone"},
                                  {MoveCardReason::Block, "Moved ", " card to block"},
                                  {MoveCardReason::AddToken, "New token ", ""},
                                  {MoveCardReason::RemoveToken, "Token ", " has been removed"},
                                  {MoveCardReason::Cast, "Moved ", " card to cast"},
                                  {MoveCardReason::Reveal, "Showed ", " card to opponent"},
                                  {MoveCardReason::Banish, "Banished ", ""},
                                  {MoveCardReason::Recall, "Recalled ", ""}};

// A listed reason gives one line per card. Any other gives a single count that names no card:
// three drawn cards give "Drew 3 cards", one card moved for another unlisted reason gives "Moved 1
// card".
std::string describeMove(const std::vector<CardData>& cards, MoveCardReason reason) {
    const auto text = std::ranges::find(moveTexts, reason, &MoveText::Reason);
    if (text == std::end(moveTexts))
        return fmt::format("{} {} card{}", reason == MoveCardReason::Draw ? "Drew" : "Moved", cards.size(),
                           cards.size() > 1 ? "s" : "");
    std::string lines;
    // The line break goes before every line but the first, so the text does not end in one. No
    // cards give an empty text.
    for (const CardData& card : cards)
        lines += fmt::format("{}{}{}{}", lines.empty() ? "" : "\n", text->Before,
                             mention(card.StringId.Text(), card.Name.Text()), text->After);
    return lines;
}

// Gives one line per hit, in the order of the list. Unlike in describeMove, each line ends in a
// line break, the last one too.
std::string describeDamage(const std::vector<DamageLogData>& hits) {
    std::string lines;
    for (const DamageLogData& hit : hits)
        lines += fmt::format("{} dealt {} damage to {}\n", mention(hit.SourceStringId, hit.SourceName),
                             hit.Damage, mention(hit.TargetStringId, hit.TargetName));
    return lines;
}

// Same layout as describeDamage, with a line break after each heal.
std::string describeHeal(const std::vector<HealLogData>& heals) {
    std::string lines;
    for (const HealLogData& heal : heals)
        lines += fmt::format("{} added {} health to {}\n", mention(heal.SourceStringId, heal.SourceName),
                             heal.Heal, mention(heal.TargetStringId, heal.TargetName));
    return lines;
}

// The phase's text form is the key for the lookup of its description. The XmlLoader of the state's
// config is dereferenced unchecked, so it must be set.
std::string describePhase(GamePhaseEnum phase, const GameState& state) {
    return PhaseDescription::GetPhaseDescription(zub::ToText(phase), *state.Config().XmlLoader);
}

} // namespace

// The base gets a copy of the message first; only then is the original moved into Message.
StatusTextAction::StatusTextAction(std::string message, bool isOwner)
    : ViewAction(message), Message(std::move(message)), IsOwner(isOwner) {}

InitUiAction::InitUiAction(PlayerData player, PlayerData opponent)
    : ViewAction(fmt::format("Started game for {} vs {}", player.Name, opponent.Name)),
      Player(std::move(player)), Opponent(std::move(opponent)) {}

SetPlayerAction::SetPlayerAction(PlayerData player)
    : ViewAction(fmt::format("Update {}: health {}", player.Name, player.Health)), Player(std::move(player)) {
}

// The card is moved into the list in the body, after the description has read its name and id.
SetCardsAction::SetCardsAction(CardData card)
    : ViewAction(fmt::format("Set data for [{} : {}] ", card.Name.Text(), card.Id)) {
    Cards.push_back(std::move(card));
}

SetCardsAction::SetCardsAction(std::vector<CardData> cards)
    : ViewAction(fmt::format("Set data for {} cards", cards.size())), Cards(std::move(cards)) {}

// Compares ids only, so two actions for card 7 are equal even if their data differ. Actions with
// several cards are never equal, not even when they hold the same ones.
bool SetCardsAction::Equals(const SetCardsAction& a, const SetCardsAction& b) {
    return a.Cards.size() == 1 && b.Cards.size() == 1 && a.Cards[0].Id == b.Cards[0].Id;
}

// The log data only feed the description and the member of the same name. That member hides the
// type inside the class, which is why the type is written with its namespace.
DealDamageAction::DealDamageAction(std::vector<std::pair<EffectTarget, int>> damageData,
                                   std::vector<QueltServerCore::DamageLogData> logData,
                                   std::string uiEffectId)
    : ViewAction(describeDamage(logData)), UiEffectId(std::move(uiEffectId)),
      DamageData(std::move(damageData)), DamageLogData(std::move(logData)) {}

MoveCardsAction::MoveCardsAction(std::vector<CardData> cards, MoveCardReason reason, ZoneCards source,
                                 ZoneCards target)
    : ViewAction(describeMove(cards, reason)), Cards(std::move(cards)), Reason(reason),
      Source(std::move(source)), Target(std::move(target)) {}

// The phase must not be null, since the description reads it before the pointer is moved into the
// member. The old phase is named first.
PhaseChangeAction::PhaseChangeAction(std::shared_ptr<const QueltServerCore::PhaseInfo> phase,
                                     GamePhaseEnum lastPhase, const GameState& state)
    : ViewAction(fmt::format("Phase changed from '{}' to '{}'", describePhase(lastPhase, state),
                             describePhase(phase->Phase, state))),
      PhaseInfo(std::move(phase)), LastPhase(lastPhase) {}

// The name is that of the player who holds the initiative in the state now; playerId is only
// stored. So create this action before the initiative moves on.
PassAction::PassAction(int playerId, const GameState& state)
    : ViewAction(state.InitiativePlayer().Name() + " passed"), PlayerId(playerId) {}

TargetsSelectedAction::TargetsSelectedAction(std::vector<EffectTarget> targets)
    : ViewAction("targets selected action"), Targets(std::move(targets)) {}

ChoiceSelectedAction::ChoiceSelectedAction(int cardId, int choiceIdx)
    : ViewAction("Choice selected action"), CardId(cardId), ChoiceIdx(choiceIdx) {}

DamageAssignedAction::DamageAssignedAction(std::vector<DamageAssignment> assignments)
    : ViewAction("Damage assigned action"), Assignments(std::move(assignments)) {}

// The two string views are used only for the description and not stored, so they need to live no
// longer than this call. The text has a fixed amount of 1 gold and leaves out the alignment.
GainGoldAction::GainGoldAction(std::string alignment, std::string_view sourceId, std::string_view sourceName,
                               int playerId, std::string playerName, std::string uiEffectId)
    : ViewAction(fmt::format("{} added 1 gold to {}", mention(sourceId, sourceName), playerName)),
      UiEffectId(std::move(uiEffectId)), Alignment(std::move(alignment)), PlayerId(playerId),
      PlayerName(std::move(playerName)) {}

GainHealthAction::GainHealthAction(std::vector<std::pair<EffectTarget, int>> healData,
                                   std::vector<QueltServerCore::HealLogData> logData, std::string uiEffectId)
    : ViewAction(describeHeal(logData)), UiEffectId(std::move(uiEffectId)), HealData(std::move(healData)),
      HealLogData(std::move(logData)) {}

// The text is the same for a gained and a lost property; only Added tells them apart.
PropertyChangedAction::PropertyChangedAction(int cardId, std::string propertyName, bool added)
    : ViewAction("Property changed"), CardId(cardId), Added(added), PropertyName(std::move(propertyName)) {}

// GetPlayer is called only after FindPlayer has found the id. For an id without a player the text
// is just " won".
EndGameAction::EndGameAction(int winnerId, const GameState& state)
    : ViewAction((state.FindPlayer(winnerId) ? state.GetPlayer(winnerId).ToString() : std::string()) +
                 " won"),
      WinnerId(winnerId) {}

LogViewAction::LogViewAction(std::string message) : ViewAction(message), Message(std::move(message)) {}

} // namespace QueltServerCore
