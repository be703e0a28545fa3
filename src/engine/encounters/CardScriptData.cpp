/*
 * Generates decks from their XML elements, converts them to the options a game is started with,
 * and reads the phases of a scripted side. A deck is first built as a flat list of ids in cards_,
 * from which both the counted lines and the ordered stack are derived. The deck options turn that
 * order round, so they must be made once, after the records are filled. The Clone methods at the
 * end carry over descriptive texts and test progress, but nothing that is needed to play.
 */
#include "engine/encounters/CardScriptData.h"

#include "engine/GamePhase.h"
#include "engine/GameState.h"
#include "foundation/ListExtensions.h"
#include "foundation/Logging.h"
#include "foundation/Text.h"
#include "foundation/XmlExtensions.h"

#include <algorithm>
#include <pugixml.hpp>

namespace QueltServerCore {

using namespace zub::XmlExtensions;
using pugi::xml_node;
using zub::Field;
using zub::Member;
using zub::MemberTable;

// The table is built at the first call and shared by all instances. Its names are those of the XML
// attributes.
const MemberTable& CardScriptCard::GetMembers() const {
    using Card = CardScriptCard;
    static const Member members[] = {Field<&Card::Name>("Name"), Field<&Card::Quantity>("Quantity"),
                                     Field<&Card::Category>("Category"), Field<&Card::Filter>("Filter"),
                                     Field<&Card::Insert>("Insert")};
    static const MemberTable table{"CardScriptCard", nullptr, members};
    return table;
}

const MemberTable& CardScriptStackDeck::GetMembers() const {
    using Stack = CardScriptStackDeck;
    static const Member members[] = {Field<&Stack::Cards>("Cards"), Field<&Stack::Repeat>("Repeat"),
                                     Field<&Stack::Random>("Random")};
    static const MemberTable table{"CardScriptStackDeck", nullptr, members};
    return table;
}

// --- Decks ---

CardScriptDeck::CardScriptDeck(const xml_node& element, zub::ZubRandom& random) : random_(random) {
    parseDeck(element);
    // Copies are counted per name in the order of first appearance, while the stack keeps each
    // one: a, b, a gives the lines a with 2 and b with 1, but the stack "a,b,a".
    for (const std::string& card : cards_) {
        const auto line = std::ranges::find(DeckCards, card, &CardScriptCard::Name);
        if (line == DeckCards.end())
            DeckCards.emplace_back(card, 1);
        else
            ++line->Quantity;
    }
    StackDeck.Cards = zub::Join(cards_, ",");
}

void CardScriptDeck::parseDeck(const xml_node& block) {
    for (const xml_node& element : GetElements(block)) {
        const std::string_view name = element.name();
        if (name == "Card") {
            addCard(element);
        } else if (name == "Choice") {
            // The children are taken as cards whatever their element name, so a Repeat in here
            // would not be unrolled.
            const std::vector<xml_node> choices = GetElements(element);
            addCard(choices[static_cast<std::size_t>(random_.Range(static_cast<int>(choices.size())))]);
        } else if (name == "Repeat") {
            // The block is parsed anew in each round, so its choices and names are drawn again. A
            // count of zero or less adds nothing.
            for (int count = zub::ParseInt(GetRequiredAttribute(element, "Count")); count > 0; --count)
                parseDeck(element);
        } else if (name == "Shuffle") {
            // Mixes everything gathered so far, also cards from outside the enclosing block; cards
            // added later keep their place.
            zub::ShuffleList(cards_, random_);
        } else {
            zub::ZubLogger::LogWarning("[ParseDeck] Deck block parsing error. Element " + std::string(name) +
                                       " is not expected.");
        }
    }
}

void CardScriptDeck::addCard(const xml_node& element) {
    CardScriptCard card;
    SetAttributesFromXml(card, element);
    // The names are views into card.Name, so card must stay unchanged until the copies are made.
    std::vector<std::string_view> names = zub::Split(card.Name, ',');
    if (names.size() == 1) names = {zub::Trim(card.Name)};
    std::vector<std::string> copies;
    // Each copy draws its own name: three copies of "wolf,old_wolf" can be a mix of both.
    for (int i = 0; i < card.Quantity; ++i)
        copies.emplace_back(names[static_cast<std::size_t>(random_.Range(static_cast<int>(names.size())))]);

    const std::string place = zub::ToLower(zub::Trim(card.Insert));
    if (place == "random") {
        for (std::string& copy : copies)
            cards_.insert(cards_.begin() + random_.Range(static_cast<int>(cards_.size())), std::move(copy));
    } else {
        // By default the copies go to the front, so the lines a, b, c leave cards_ as c, b, a.
        // This is why the deck options reverse the order later.
        cards_.insert(place == "bottom" ? cards_.end() : cards_.begin(), copies.begin(), copies.end());
    }
}

const DeckOptions& CardScriptPlayer::Deck() {
    // Later calls return the stored options, so the cards are reversed only once and changes to
    // DeckCards after the first call have no effect.
    if (deck_) return *deck_;
    std::ranges::reverse(DeckCards);
    QueltServerCore::Deck deck;
    for (const CardScriptCard& card : DeckCards)
        deck.Items.push_back({card.Name, DeckItem::VARIANT_REGULAR, card.Quantity});
    deck_.emplace(std::move(deck));
    deck_->Shuffle = false;
    return *deck_;
}

void CardScriptAI::BuildDeckOptions() {
    // The options start afresh, but DeckCards is reversed in place, so a second call would turn it
    // back.
    deckOptions_ = {};
    std::ranges::reverse(DeckCards);
    deckOptions_.Shuffle = StackDeck.Random;
    // A card with quantity 2 is entered twice. A negative quantity is raised to 0, as it would
    // become a huge count when cast to size_t.
    for (const CardScriptCard& card : StartHand)
        deckOptions_.StartHand.insert(deckOptions_.StartHand.end(),
                                      static_cast<std::size_t>(std::max(card.Quantity, 0)), card.Name);
    if (StackDeck.Cards.empty()) return;
    std::vector<std::string_view> cards = zub::Split(StackDeck.Cards, ',');
    // The first name of the stack ends up last: "a,b,c" with Repeat 2 becomes c, b, a, c, b, a.
    std::ranges::reverse(cards);
    for (int i = 0; i < StackDeck.Repeat; ++i)
        for (std::string_view card : cards) deckOptions_.DeckStack.emplace_back(zub::Trim(card));
}

DeckOptions CardScriptAI::Deck() const {
    // The new options are made from deck and hand alone, so the shuffle flag has to be set again.
    DeckOptions deck(deckOptions_.GetDeck(), deckOptions_.GetHand());
    deck.Shuffle = StackDeck.Random;
    return deck;
}

// --- Sides and phases ---

const MemberTable& CardScriptPlayer::GetMembers() const {
    using Player = CardScriptPlayer;
    static const Member members[] = {Field<&Player::Name>("Name"), Field<&Player::Health>("Health"),
                                     Field<&Player::Avatar>("Avatar"),
                                     Field<&Player::GoesFirst>("GoesFirst")};
    static const MemberTable table{"CardScriptPlayer", nullptr, members};
    return table;
}

const MemberTable& CardScriptAI::GetMembers() const {
    static const Member members[] = {Field<&CardScriptAI::Class>("Class"), Field<&CardScriptAI::Name>("Name"),
                                     Field<&CardScriptAI::Health>("Health"),
                                     Field<&CardScriptAI::Avatar>("Avatar"),
                                     Field<&CardScriptAI::GoesFirst>("GoesFirst")};
    static const MemberTable table{"CardScriptAI", nullptr, members};
    return table;
}

CardScriptTurnPhase::CardScriptTurnPhase(const xml_node& element, CardRepository& repository) {
    // The text needs a variable of its own, because the views from Split point into it during the
    // loop.
    const std::string ids = GetRequiredAttribute(element, "Id");
    for (std::string_view id : zub::Split(ids, ','))
        Ids.push_back(static_cast<GamePhaseEnum>(zub::ParseEnumIgnoreCase(NamesOf(GamePhaseEnum{}), id)));
    for (const xml_node& child : GetElements(element)) {
        const std::string_view name = child.name();
        // Any other element name is taken as the type of an action, and GetInstance throws when it
        // knows none. The order of the actions is their priority when a move is sought.
        if (name == "ResolveEffect")
            Effects.emplace_back().Init(child, repository);
        else if (name == "Test")
            Tests.emplace_back().Init(child, repository);
        else
            Actions.emplace_back(CardScriptAction::GetInstance(name))->Init(child, repository);
    }
}

bool CardScriptTurnPhase::Matches(const GameState& state) const {
    return std::ranges::find(Ids, state.Phase().Name()) != Ids.end();
}

// --- Snapshots ---

CardScriptTurnPhase CardScriptTurnPhase::Clone() const {
    CardScriptTurnPhase copy;
    // Actions and effects are left out, so the copy can report on tests but has no moves to offer.
    copy.Ids = Ids;
    for (const CardTestData& test : Tests) copy.Tests.push_back(test.Clone());
    return copy;
}

CardScriptAI CardScriptAI::Clone() const {
    // Health, GoesFirst, the decks and the start hand keep their defaults in the copy.
    CardScriptAI copy;
    copy.Class = Class;
    copy.Name = Name;
    copy.Avatar = Avatar;
    for (const CardScriptTurnPhase& phase : TurnPhases) copy.TurnPhases.push_back(phase.Clone());
    return copy;
}

CardScriptData CardScriptData::Clone() const {
    CardScriptData copy;
    copy.Id = Id;
    copy.Name = Name;
    copy.Description = Description;
    copy.Background = Background;
    copy.Completed = Completed;
    for (const CardScriptAI& side : AI) copy.AI.push_back(side.Clone());
    copy.Rules = Rules;
    return copy;
}

} // namespace QueltServerCore
