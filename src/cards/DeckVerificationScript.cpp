/*
 * Runs deck formats written in Lua and wraps them as C++ functions. Init runs a script's text in a
 * restricted interpreter; GetValidator, GetPool and GetSealedPool keep that interpreter and return
 * functions that set its globals, call checkDeck, getPool or getSealedPool, and turn the answer
 * into C++ values. The LuaTypeOf overloads describe the types that pass between the two languages.
 * Functions made from one interpreter share its globals, so each sets the ones it depends on just
 * before its call.
 */
#include "cards/DeckVerificationScript.h"

#include "cards/CardDatabaseV2.h"
#include "cards/Deck.h"
#include "cards/DeckRules.h"
#include "foundation/Format.h"
#include "platform/core/LuaScript.h"

#include <algorithm>

namespace QueltServerCore {

// The pointer parameter is never read; its type alone picks the overload. The description is a
// local static, so it is built at the first call and the returned reference stays valid for later
// ones. Add is bound twice, for joining other results and for adding one error text, and lambdas
// name the overload that is meant.
const platform::LuaClass<ValidationResults>& LuaTypeOf(const ValidationResults*) {
    using Results = ValidationResults;
    static const platform::LuaClass<Results> type{
        "ValidationResults",
        {platform::LuaProperty("Errors", &Results::Errors), platform::LuaProperty("Ok", &Results::Ok),
         platform::LuaProperty("HasErrors", &Results::HasErrors),
         platform::LuaMethod("Add",
                             [](const Results& self, const Results& other) { return self.Add(other); }),
         platform::LuaMethod("Add",
                             [](const Results& self, const std::string& error) { return self.Add(error); }),
         platform::LuaMethod("AddErrors", &Results::AddErrors)}};
    return type;
}

const platform::LuaClass<ScriptDeckItem>& LuaTypeOf(const ScriptDeckItem*) {
    static const platform::LuaClass<ScriptDeckItem> type{
        "ScriptDeckItem",
        {platform::LuaField("Name", &ScriptDeckItem::Name),
         platform::LuaField("FullName", &ScriptDeckItem::FullName),
         platform::LuaField("Expansion", &ScriptDeckItem::Expansion),
         platform::LuaField("Cost", &ScriptDeckItem::Cost),
         platform::LuaField("Alignment", &ScriptDeckItem::Alignment)}};
    return type;
}

const platform::LuaClass<ScriptDeck>& LuaTypeOf(const ScriptDeck*) {
    static const platform::LuaClass<ScriptDeck> type{"ScriptDeck",
                                                     {platform::LuaField("Items", &ScriptDeck::Items)}};
    return type;
}

// Exp and Ban are bound in two forms that reach the same rule: one with the parameters as
// DeckRules declares them, one where the names follow the deck as separate arguments and LuaRest
// gathers them. A change to either rule's parameters must keep both forms working.
const platform::LuaClass<DeckRules>& LuaTypeOf(const DeckRules*) {
    using Names = platform::LuaRest<std::string>;
    static const platform::LuaClass<DeckRules> type{
        "DeckRules",
        {platform::LuaMethod("MaxCards", &DeckRules::MaxCards),
         platform::LuaMethod("MinCards", &DeckRules::MinCards),
         platform::LuaMethod("Exact", &DeckRules::Exact), platform::LuaMethod("MaxNum", &DeckRules::MaxNum),
         platform::LuaMethod("Exp", &DeckRules::Exp),
         platform::LuaMethod("Exp", [](const DeckRules& rules, const ScriptDeck& deck,
                                       const Names& names) { return rules.Exp(deck, names); }),
         platform::LuaMethod("Ban", &DeckRules::Ban),
         platform::LuaMethod("Ban", [](const DeckRules& rules, const ScriptDeck& deck,
                                       const Names& names) { return rules.Ban(deck, names); }),
         platform::LuaMethod("Gold2Free1", &DeckRules::Gold2Free1)}};
    return type;
}

// Count is bound as a field, the other members as getters that return copies. The names in quotes
// are what scripts write, so "Aligment" has to keep this spelling, although ScriptDeckItem uses
// "Alignment".
const platform::LuaClass<ScriptPoolItem>& LuaTypeOf(const ScriptPoolItem*) {
    static const platform::LuaClass<ScriptPoolItem> type{
        "ScriptPoolItem",
        {platform::LuaProperty("Name", [](const ScriptPoolItem& item) { return item.Name; }),
         platform::LuaField("Count", &ScriptPoolItem::Count),
         platform::LuaProperty("Cost", [](const ScriptPoolItem& item) { return item.Cost; }),
         platform::LuaProperty("Expansion", [](const ScriptPoolItem& item) { return item.Expansion; }),
         platform::LuaProperty("Offense", [](const ScriptPoolItem& item) { return item.Offense; }),
         platform::LuaProperty("Aligment", [](const ScriptPoolItem& item) { return item.Aligment; })}};
    return type;
}

// Exclude has four forms: another pool, a condition, a list of names, or names as separate
// arguments. The lambdas are needed because the address of an overloaded method is ambiguous;
// methods with a single form are bound directly.
const platform::LuaClass<ScriptPool>& LuaTypeOf(const ScriptPool*) {
    using Names = platform::LuaRest<std::string>;
    using Condition = ScriptPool::Condition;
    static const platform::LuaClass<ScriptPool> type{
        "ScriptPool",
        {platform::LuaProperty("Items", &ScriptPool::Items),
         platform::LuaMethod("Add",
                             [](const ScriptPool& pool, const platform::LuaRest<ScriptPool>& others) {
                                 // The pools given as separate arguments arrive here as one list,
                                 // which is what ScriptPool::Add takes.
                                 return pool.Add(others);
                             }),
         platform::LuaMethod("AddRange", &ScriptPool::AddRange),
         platform::LuaMethod(
             "Exclude", [](const ScriptPool& pool, const ScriptPool& other) { return pool.Exclude(other); }),
         platform::LuaMethod("Exclude", [](const ScriptPool& pool,
                                           const Condition& condition) { return pool.Exclude(condition); }),
         platform::LuaMethod("Exclude",
                             [](const ScriptPool& pool, const std::vector<std::string>& names) {
                                 return pool.Exclude(names);
                             }),
         platform::LuaMethod("Exclude",
                             [](const ScriptPool& pool, const Names& names) { return pool.Exclude(names); }),
         platform::LuaMethod("Where", &ScriptPool::Where), platform::LuaMethod("Take", &ScriptPool::Take),
         platform::LuaMethod("Shuffle", &ScriptPool::Shuffle),
         platform::LuaMethod(
             "Expansions", [](const ScriptPool& pool, const Names& names) { return pool.Expansions(names); }),
         platform::LuaMethod("Gold", &ScriptPool::Gold), platform::LuaMethod("Free", &ScriptPool::Free),
         platform::LuaMethod("OfAli", &ScriptPool::OfAli), platform::LuaMethod("X", &ScriptPool::X)}};
    return type;
}

namespace {

using Items = std::vector<DeckItem>;

// Foils come on top of the regular copies but never exceed Count. With Count 3 and 2 foils owned
// the result is 3 regular and 2 foil; with 5 owned it is 3 and 3; with none there is just the
// regular entry.
void addOffered(Items& items, const ScriptPoolItem& card, int foils) {
    items.push_back({card.Name, DeckItem::VARIANT_REGULAR, card.Count});
    if (foils > 0) items.push_back({card.Name, DeckItem::VARIANT_FOIL, std::min(card.Count, foils)});
}

// The copies of both variants together make up Count. With Count 3 and 2 foils owned the result is
// 2 foil and 1 regular; with 5 owned it is 3 foil and no regular entry.
void addDealt(Items& items, const ScriptPoolItem& card, int foils) {
    const int shining = std::min(card.Count, foils);
    if (foils > 0) items.push_back({card.Name, DeckItem::VARIANT_FOIL, shining});
    // The regular entry is left out when foils cover the whole Count. The test for foils <= 0
    // keeps it for a card with Count 0 and no foils, which gives an entry of 0 copies. std::max
    // stops a negative foil number from raising the regular count.
    if (foils <= 0 || foils < card.Count)
        items.push_back({card.Name, DeckItem::VARIANT_REGULAR, card.Count - std::max(foils, 0)});
}

} // namespace

DeckVerificationScript::Interpreter DeckVerificationScript::Init(std::string_view scriptText) {
    auto script = std::make_shared<platform::LuaScript>();
    // Formats also come from the server.
    script->Limit();
    // Coroutines in coroutines use up the program's own stack, which no limit counts.
    script->SetGlobal("coroutine", platform::LuaValue());
    // Set before the text runs, so that code at the script's top level can already use the rules.
    script->SetGlobal("rules", DeckRules());
    try {
        // This runs the top level of the script. The functions it defines, such as checkDeck and
        // getPool, are called later on the same interpreter.
        script->Run(scriptText);
    } catch (const platform::LuaRuntimeError& error) {
        std::string message = error.DecoratedMessage() + "\n\nCall Stack:\n";
        for (const platform::LuaStackEntry& entry : error.CallStack())
            message += zub::Format("{0}: {1}", entry.Location, entry.Function);
        // The new error carries the longer message and keeps the first one as its cause;
        // std::current_exception gives it just while the handler is active.
        throw platform::LuaRuntimeError(message, std::current_exception());
    }
    return script;
}

// The returned function shares ownership of the interpreter, so it may outlive the caller's
// pointer. The result of checkDeck must convert to ValidationResults.
DeckVerificationScript::Validator DeckVerificationScript::GetValidator(Interpreter script) {
    return [script = std::move(script)](const Deck& deck, const std::vector<DbCard>& cards) {
        // Gives the script a way to make an empty result, which it can fill through Add and
        // return.
        script->SetGlobal("newResults", [] { return ValidationResults(); });
        return script->Call("checkDeck", ScriptDeck(deck, cards)).As<ValidationResults>();
    };
}

DeckVerificationScript::Pool DeckVerificationScript::GetPool(Interpreter script,
                                                             ScriptPool::RandFunc randFunc) {
    return [script = std::move(script), randFunc = std::move(randFunc)](const std::vector<DbCard>& cards,
                                                                        const FoilCount& foils) {
        // The cards may differ from call to call, so the pool is built anew. randFunc is copied
        // into it because this function can be called again and still needs its own.
        script->SetGlobal("deck", ScriptPool(cards, randFunc));
        Items items;
        // Items() returns its list by value, and the loop keeps that list alive. If it returned a
        // reference, the list would be gone with the temporary pool before the first pass, at
        // least before C++23.
        for (const ScriptPool::Item& card : script->Call("getPool").As<ScriptPool>().Items())
            addOffered(items, *card, foils(card->Name));
        return items;
    };
}

// Works like GetPool, except that the script is told whether this is a mulligan and the foils are
// taken out of the regular copies by addDealt.
DeckVerificationScript::Pool DeckVerificationScript::GetSealedPool(Interpreter script, bool mulligan,
                                                                   ScriptPool::RandFunc randomFunc) {
    return [script = std::move(script), mulligan,
            randomFunc = std::move(randomFunc)](const std::vector<DbCard>& cards, const FoilCount& foils) {
        // The same global that GetPool's function sets, so a pool left there by an earlier call is
        // replaced before the script reads it.
        script->SetGlobal("deck", ScriptPool(cards, randomFunc));
        Items items;
        for (const ScriptPool::Item& card : script->Call("getSealedPool", mulligan).As<ScriptPool>().Items())
            addDealt(items, *card, foils(card->Name));
        return items;
    };
}

} // namespace QueltServerCore
