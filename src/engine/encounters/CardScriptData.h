#pragma once

#include "cards/Deck.h"
#include "engine/encounters/CardScriptAction.h"
#include "engine/Enums.h"
#include "foundation/Members.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

// Encounters: games in which a script says what the computer player does in each phase, and what must hold
// there. These are the records that a definition is read into:
//
//     <Encounter>
//         <Name>The Den</Name>
//         <Player Name="Ann" GoesFirst="true"><Deck><Card Name="bear" Quantity="30"/></Deck></Player>
//         <AI Name="Wolf" Health="20">
//             <Deck><Repeat Count="15"><Card Name="wolf,old_wolf"/><Card Name="howl"/></Repeat></Deck>
//             <StartHand><Card Name="howl"/></StartHand>
//             <TurnPhases>
//                 <Phase Id="Cur_MainPhase">
//                     <PlayCard CardName="howl"><IfNoActionTaken/></PlayCard>
//                     <DeclareAttackers MaxAttackers="3"/>
//                     <ResolveEffect Id="bite">
//                         <TargetSelector SelectCards="Opponent.InPlay"/>
//                     </ResolveEffect>
//                     <Test Description="First turn"><Assert Name="howled"><ActionTaken/></Assert></Test>
//                 </Phase>
//             </TurnPhases>
//         </AI>
//     </Encounter>
//
// A deck is stacked from its last line up. The scripted player marks in the records which tests have run, and
// how.
namespace QueltServerCore {

// A line of a deck.
struct CardScriptCard : zub::Bindable {
    CardScriptCard() = default;
    CardScriptCard(std::string name, int quantity) : Name(std::move(name)), Quantity(quantity) {}

    std::string Name; // a card's id, or several between commas, of which each copy takes one
    int Quantity = 1;
    std::string Category, Filter;
    std::string Insert; // where the copies go: "random", "bottom", else the front

    const zub::MemberTable& GetMembers() const override;
};

// The order of the scripted side's deck.
struct CardScriptStackDeck : zub::Bindable {
    std::string Cards; // ids between commas, the first one on top
    int Repeat = 1;
    bool Random = false; // the deck is shuffled after all

    const zub::MemberTable& GetMembers() const override;
};

// Generates a deck from its element, which may leave cards and their order to chance.
class CardScriptDeck {
public:
    CardScriptDeck(const pugi::xml_node& element, zub::ZubRandom& random);

    std::vector<CardScriptCard> DeckCards; // one line for each card
    CardScriptStackDeck StackDeck;         // every copy, in order

private:
    void parseDeck(const pugi::xml_node& block);
    void addCard(const pugi::xml_node& element);

    zub::ZubRandom& random_;
    std::vector<std::string> cards_;
};

// What the scripted side does, and what is tested, in some phases of a turn.
struct CardScriptTurnPhase {
    CardScriptTurnPhase() = default;
    CardScriptTurnPhase(const pugi::xml_node& element, CardRepository& repository);

    std::vector<GamePhaseEnum> Ids;
    std::vector<std::shared_ptr<CardScriptAction>> Actions;
    std::vector<CardScriptEffect> Effects;
    std::vector<CardTestData> Tests;

    bool Matches(const GameState& state) const;
    // The tests alone.
    CardScriptTurnPhase Clone() const;
};

// The human side.
struct CardScriptPlayer : zub::Bindable {
    std::string Name;
    int Health = 30;
    std::string Avatar;
    bool GoesFirst = false;
    std::vector<CardScriptCard> DeckCards;

    // Made at the first call, which turns the cards round.
    const DeckOptions& Deck();
    const zub::MemberTable& GetMembers() const override;

private:
    std::optional<DeckOptions> deck_;
};

// A scripted side.
struct CardScriptAI : zub::Bindable {
    std::string Class, Name;
    int Health = 30;
    std::string Avatar;
    bool GoesFirst = false;
    std::vector<CardScriptCard> DeckCards;
    CardScriptStackDeck StackDeck;
    std::vector<CardScriptCard> StartHand;
    std::vector<CardScriptTurnPhase> TurnPhases;

    // Call it once all of the above is there. It turns the cards round.
    void BuildDeckOptions();
    DeckOptions Deck() const;
    // Who it is and the tests of its phases, without decks.
    CardScriptAI Clone() const;
    const zub::MemberTable& GetMembers() const override;

private:
    DeckOptionsLegacy deckOptions_;
};

// One encounter.
struct CardScriptData {
    std::string Id; // the name that it was loaded under
    bool Enabled = true;
    std::string Name, Description, Background;
    std::vector<std::string> Rules;
    std::vector<CardScriptAI> AI;
    std::optional<CardScriptPlayer> Player;
    bool Completed = false;
    std::string Script; // a Lua text for whoever hosts the encounter

    // How far the tests are, without the human side and the script.
    CardScriptData Clone() const;
};

} // namespace QueltServerCore
