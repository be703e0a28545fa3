#pragma once

#include "engine/Enums.h"
#include "engine/GameCard.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace pugi {
class xml_node;
}

namespace QueltServerCore {

class Condition;
class ICardDatabaseV2;
class IXmlLoader;
class TargetCardFilter;
class TargetPlayerFilter;
class TargetSelector;
struct DeckItem;
struct PriorityModifier;

// Turns card definitions into engine cards. Every state holds the repository that built its cards; it may be
// asked from several threads.
class CardRepository {
public:
    CardRepository(std::shared_ptr<IXmlLoader> loader, std::shared_ptr<ICardDatabaseV2> cardDb);
    ~CardRepository();

    // A new card of that name, not yet in any zone. Its properties, and ids for itself and its powers, enter
    // the state. With `id` it takes that one. Throws "Error loading ..." and leaves the state as it was.
    GameCard LoadCard(std::string_view cardName, int ownerId, CardLocation location, GameState& state,
                      std::optional<int> id = {});
    // The two halves of it, for many copies of a card: one to copy, and what each copy brings into the state.
    GameCard MakeCard(const DeckItem& item);
    static GameCard Enter(GameCard card, int ownerId, CardLocation location, GameState& state,
                          std::optional<int> id = {});
    // How a card of that name looks before any game. For tools: nothing asks it today.
    CardData LoadCardData(std::string_view cardName);
    // What the definition file of that name says; read once.
    const CardDefinition& GetDefinition(std::string_view cardName);

    std::vector<std::shared_ptr<const CardEval>> GetAllyEvals(TriggerTime trigger);
    // A copy of a shared selector of the resource "refs". Throws "Unable to find ref ...".
    std::shared_ptr<TargetSelector> GetTargetSelector(std::string_view id);

    // Pieces of definitions, for scripted cards.
    std::shared_ptr<Effect> GetEffect(const pugi::xml_node& element);
    std::shared_ptr<Ability> GetAbility(const pugi::xml_node& element);
    std::shared_ptr<Condition> GetCondition(const pugi::xml_node& element);

    // Selector texts such as "Opponent.InPlay.Is(Property:Attacker)"; `excludeUntargetable` is the default
    // flag.
    static std::shared_ptr<TargetSelector> ParseCardsTargetSelector(std::string_view text,
                                                                    bool excludeUntargetable);
    static std::shared_ptr<TargetSelector> ParsePlayerTargetSelector(std::string_view text,
                                                                     bool excludeUntargetable);
    static std::shared_ptr<TargetSelector>
    ParseTargetSelector(std::string_view cardsText, std::string_view playersText, bool excludeUntargetable);
    static std::shared_ptr<const TargetCardFilter> GetFilter(std::string_view name,
                                                             std::string_view argument);
    static std::shared_ptr<const TargetPlayerFilter> GetPlayerFilter(std::string_view name,
                                                                     std::string_view argument);
    // Filter texts joined by "+".
    static std::vector<std::shared_ptr<const TargetCardFilter>> ParseFilters(std::string_view text);
    // The element form of a selector; `ref` names a shared one.
    std::shared_ptr<TargetSelector> ParseTargetSelector(const pugi::xml_node& element,
                                                        bool excludeUntargetable);

    // The evaluations in the file of that card id; none without a file.
    std::vector<std::shared_ptr<const CardEval>> GetEval(std::string_view cardId);
    // Modifiers of evaluations: from an element, or a copy of a shared one of the resource "refs".
    PriorityModifier GetMod(const pugi::xml_node& element);
    PriorityModifier GetMod(std::string_view id);

private:
    std::unique_ptr<const CardDefinition> readDefinition(const pugi::xml_node& root);
    static void requireDelayable(const Effect& effect);
    std::shared_ptr<Effect> getEffectFromPower(const pugi::xml_node& element);
    std::vector<std::shared_ptr<const Condition>> readConditions(const pugi::xml_node& parent);
    std::shared_ptr<const CardEval> readEval(const pugi::xml_node& element);
    void readReferences();
    template <class Map, class Value>
    void addReference(Map& map, const pugi::xml_node& element, Value value);

    struct Data;
    std::unique_ptr<Data> data_;
};

} // namespace QueltServerCore
