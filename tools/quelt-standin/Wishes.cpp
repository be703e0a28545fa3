#include "Wishes.h"

#include "foundation/Text.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace standin {

namespace {

constexpr const char* anyType = "QuickMatch";
constexpr const char* withOwnDecks = "Constructed";
constexpr const char* draft = "GloamDraft";
constexpr const char* types[] = {"Beginner", "Random30", "Thistle", draft, withOwnDecks, anyType};

// Some forms hold the bare name, others {"gametype": "random30"}.
std::string typeOf(const std::string& wish) {
    const std::string name = wish.starts_with('{') ? ParseJson(wish).value("gametype", "") : wish;
    const auto type =
        std::ranges::find_if(types, [&](const char* known) { return zub::EqualsIgnoreCase(known, name); });
    if (type == std::end(types)) throw Refused(400, "This server has no games of this kind.");
    return *type;
}

} // namespace

std::string Wish::TypeWith(const Wish& other) const {
    const std::string& type = Type == anyType ? other.Type : Type;
    if (other.Type != anyType && other.Type != type) return {};
    if (type == withOwnDecks && (Deck.empty() || other.Deck.empty())) return {};
    if (type != anyType) return type;
    return Deck.empty() || other.Deck.empty() ? "Random30" : withOwnDecks;
}

std::string Wishes::DeckIn(const std::string& slot, const std::string& type, const Account& player) {
    // Who takes anything may have chosen no deck.
    if (type != withOwnDecks && (type != anyType || slot.empty())) return {};
    for (const DeckSlot& deck : decks_.Of(player.Name))
        if (!deck.Cards.empty() && (slot.empty() || deck.Number == zub::ParseInt(slot)))
            return DeckText(deck.Cards);
    throw Refused(400, "There is no deck in this slot. Please choose another one.");
}

Wish Wishes::Read(const Request& request, const char* slotName, const Account& player) {
    const std::string type = typeOf(request.FormValue("mmdata"));
    return {&player, type, DeckIn(request.FormValue(slotName), type, player)};
}

Wish Wishes::OfAbsent(const Account* player) {
    if (!player) {
        std::vector<const Account*> absent;
        for (const Account& account : players_.All())
            if (account.IsAbsent) absent.push_back(&account);
        player = absent.at(chance_() % absent.size());
    }
    return {player, anyType, DeckText(ReadyDecks()[chance_() % ReadyDecks().size()].Cards)};
}

int Wishes::Start(const Wish& first, const Wish& second, bool isAsync) {
    const std::string type = first.TypeWith(second);
    if (type.empty()) throw Refused(400, "The two of you want different games.");
    GameStart start{
        .Type = type, .IsAsync = isAsync, .Computers = {first.Player->IsAbsent, second.Player->IsAbsent}};
    if (type == withOwnDecks) start.Decks = {first.Deck, second.Deck};
    const bool isDraft = type == draft;
    const int match = isDraft ? drafts_.Start(*first.Player, *second.Player, isAsync, start.Computers)
                              : games_.Start(*first.Player, *second.Player, std::move(start));
    for (const auto& [player, other] :
         {std::pair(first.Player, second.Player), {second.Player, first.Player}})
        channels_.NotifyOfMatch(
            *player, (isDraft ? "Your draft with " : "Your game against ") + other->Name + " has begun.",
            match);
    return match;
}

} // namespace standin
