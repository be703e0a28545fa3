/*
 * Binds a few small host types to Lua and runs short scripts against them, comparing the text of
 * each result or the kind of error. The types in luatest are reached through free functions such
 * as LuaTypeOf and NamesOf, or through member tables for classes without one. Later tests cover
 * what surrounds a call: limits on work, isolation between scripts, error places, and the lifetime
 * of functions and objects that leave a script.
 */
#include "foundation/Members.h"
#include "platform/core/LuaScript.h"

#include <atomic>
#include <gmock/gmock.h>
#include <thread>

namespace luatest {

enum class Zone : int { Hand, Deck };
// The argument only selects the overload, which is found through the namespace of Zone. The array
// is static because the span merely points to it.
std::span<const zub::EnumName> NamesOf(Zone) {
    static const zub::EnumName names[] = {{"Hand", 0}, {"Deck", 1}};
    return names;
}

struct Card {
    std::string Name;
    int Count = 1;
    int Reads = 0;
    // Counts its own calls, so a test can tell how often reading the property really runs the
    // getter.
    int ReadCount() { return ++Reads; }
    bool Has(const std::string& text) const { return Name.find(text) != std::string::npos; }
};

struct Effect {
    virtual ~Effect() = default;
    int Amount = 0;
};
// Neither Damage nor Later has a LuaTypeOf of its own. Pointers to them convert to const Effect*,
// so the overload for Effect accepts them, and scripts see Amount but not Generate.
struct Damage : Effect {};
struct Later : Effect {
    std::function<std::shared_ptr<Effect>(int)> Generate;
};

struct Pool {
    std::vector<std::string> Names;
    // Works on a copy, so the pool it is called on never changes. Names are appended in order and
    // duplicates stay: a pool of two added to itself twice gives six. Without arguments the result
    // is a plain copy.
    Pool Add(platform::LuaRest<Pool> others) const {
        Pool sum = *this;
        for (const Pool& other : others)
            sum.Names.insert(sum.Names.end(), other.Names.begin(), other.Names.end());
        return sum;
    }
    Pool Where(const std::function<bool(std::string)>& isWanted) const {
        Pool found;
        for (const std::string& name : Names)
            if (isWanted(name)) found.Names.push_back(name);
        return found;
    }
    // Gives the number of names, as text; scripts read it under the name Size.
    std::string Text() const { return ::testing::PrintToString(Names.size()); }
};

const platform::LuaClass<Card>& LuaTypeOf(const Card*) {
    // Built on the first call and then shared by all scripts and threads. The overloads of Kind
    // differ in the number or type of their arguments, and each returns a word for the one that
    // was chosen, so a script's result shows the choice.
    static const platform::LuaClass<Card> type{
        "Card",
        {platform::LuaField("Name", &Card::Name), platform::LuaField("Count", &Card::Count),
         platform::LuaProperty("ReadCount", &Card::ReadCount), platform::LuaMethod("Has", &Card::Has),
         platform::LuaMethod("Kind", [](const Card&) { return "none"; }),
         platform::LuaMethod("Kind", [](const Card&, int) { return "number"; }),
         platform::LuaMethod("Kind", [](const Card&, const std::string&) { return "text"; }),
         platform::LuaMethod("Kind", [](const Card&, const std::vector<std::string>&) { return "list"; }),
         platform::LuaMethod("Kind", [](const Card&, const std::shared_ptr<Card>&) { return "card"; }),
         platform::LuaMethod("Kind", [](const Card&, const platform::LuaFunction&) { return "function"; }),
         platform::LuaMethod("Kind", [](const Card&, int, int) { return "two numbers"; })}};
    return type;
}

const platform::LuaClass<Effect>& LuaTypeOf(const Effect*) {
    static const platform::LuaClass<Effect> type{"Effect", {platform::LuaField("Amount", &Effect::Amount)}};
    return type;
}

const platform::LuaClass<Pool>& LuaTypeOf(const Pool*) {
    static const platform::LuaClass<Pool> type{
        "Pool",
        {platform::LuaField("Names", &Pool::Names), platform::LuaProperty("Size", &Pool::Text),
         platform::LuaMethod("Add", &Pool::Add), platform::LuaMethod("Where", &Pool::Where)}};
    return type;
}

// The functions of card scripts that build effects.
const platform::LuaType& Builders() {
    // damage returns a shared pointer to a derived class, while later takes a Lua function as a
    // std::function and stores it in the effect. The script function thus lives as long as the
    // effect, even past its script.
    static const platform::LuaType type{
        "Builders",
        {platform::LuaStatic("damage",
                             [](int amount) {
                                 auto effect = std::make_shared<Damage>();
                                 effect->Amount = amount;
                                 return effect;
                             }),
         platform::LuaStatic("later", [](std::function<std::shared_ptr<Effect>(int)> generate) {
             auto effect = std::make_shared<Later>();
             effect->Generate = std::move(generate);
             return effect;
         })}};
    return type;
}

// Classes that are not shown to scripts on purpose: their bound members are.
struct Price : zub::Bindable {
    int Gold = 0;
    // Both arrays are static because the table refers to the members and the caller gets a
    // reference to the table.
    const zub::MemberTable& GetMembers() const override {
        static const zub::Member members[] = {zub::Field<&Price::Gold>("Gold")};
        static const zub::MemberTable table{"Price", nullptr, members};
        return table;
    }
};
struct Offer : zub::Bindable {
    Zone From = Zone::Deck;
    std::vector<std::string> Tags{"a", "b"};
    Price Cost;
    const zub::MemberTable& GetMembers() const override {
        static const zub::Member members[] = {zub::Field<&Offer::From>("From"),
                                              zub::Field<&Offer::Tags>("Tags"),
                                              zub::Field<&Offer::Cost>("Cost")};
        static const zub::MemberTable table{"Offer", nullptr, members};
        return table;
    }
};

} // namespace luatest

namespace {

using namespace luatest;
using platform::LuaScript;

std::string run(LuaScript& script, const char* text) {
    return script.Run(text).Text();
}

// Returns a copy of the expected error so that a test can look into it. Errors of other types pass
// through to the test, and a script that succeeds is a failure too, thrown outside the try block
// so that it cannot be caught here.
template <class Error>
Error failure(LuaScript& script, const char* text) {
    try {
        script.Run(text);
    } catch (const Error& error) {
        return error;
    }
    throw std::runtime_error("no such failure");
}

TEST(Lua, ScriptsSeeValuesOfTheHost) {
    LuaScript script;
    auto card = std::make_shared<Card>(Card{"gorm", 2});
    script.SetGlobal("card", card);
    script.SetGlobal("ids", std::vector<int>{7, 8});
    // An empty shared pointer arrives as nil, so scripts can test for it with == nil.
    script.SetGlobal("missing", std::shared_ptr<Card>());
    script.SetGlobal("add", [](double a, int b) { return a + b; });
    script.SetGlobal("pool", Pool{{"a", "b"}});
    script.SetEnum<Zone>("Zone");
    // Numbers lose their fraction where the host wants an int: 2.9 is stored as 2, and add(1.5,
    // 2.9) is 1.5 + 2. The hard cases are the calls by dot and by colon. Lua passes the same
    // values for card.Kind(card) and card:Kind(), yet the first must give "card" and the second
    // "none". Likewise pool.Add(pool, pool) has 2 + 2 + 2 names, but pool:Add(pool) only 2 + 2.
    const std::pair<const char*, const char*> cases[] = {
        {"return 6 / 2", "3"},
        {"return card.Name", "gorm"},
        {"card.Count = 2.9 return card.Count", "2"},
        {"return card.Has('or')", "true"},
        {"return card:Has('or')", "true"},
        {"local x = card.ReadCount return card.ReadCount", "2"},
        {"return ids[1]", "7"},
        {"return #ids", "2"},
        {"return missing == nil", "true"},
        {"return add(1.5, 2.9)", "3.5"},
        {"return add('1', 2)", "3"},
        {"return Zone.Deck", "1"},
        {"return card.Kind() .. card.Kind(1) .. card.Kind('1') .. card.Kind({'x'})", "nonenumbertextlist"},
        {"local kind = card.Kind(card) return kind", "card"},
        {"return card:Kind(card)", "card"},
        {"return card:Kind()", "none"},
        {"return card:Kind(print) .. card.Kind(1, 2)", "functiontwo numbers"},
        {"return pool.Add(pool, pool).Size", "6"},
        {"return pool:Add(pool).Size", "4"},
        {"return pool:Add().Size", "2"},
        {"return (function() return pool:Add(pool) end)().Size", "4"},
        {"return pool.Where(function(name) return name == 'b' end).Names[1]", "b"},
    };
    for (const auto& [text, expected] : cases) EXPECT_EQ(run(script, text), expected) << text;
    // The script hands back the very object it was given, not a copy.
    EXPECT_EQ(script.Run("return card").As<std::shared_ptr<Card>>(), card);
    // Cut towards zero; rounding down would give -3.
    EXPECT_EQ(script.Run("return -2.9").As<int>(), -2);
    EXPECT_THROW(script.Run("return 3").As<Card>(), platform::LuaConversionError);
    // A missing argument counts as a conversion error, whereas writing a read-only property or
    // reading an unknown member is a runtime error.
    EXPECT_THROW(script.Run("card.Has()"), platform::LuaConversionError);
    EXPECT_THROW(script.Run("card.ReadCount = 1"), platform::LuaRuntimeError);
    EXPECT_THROW(script.Run("return card.Nothing"), platform::LuaRuntimeError);
}

// Lua forgets who called when a function ends with a call.
TEST(Lua, LastCallsOfFunctionsKeepTheirArguments) {
    // In a tail call the frame of the caller is gone, so dot and colon have to be told apart
    // without it. The first and third case pass different values but both give 4. The others put
    // spaces around the colon, or ":Add" and "--" into comments and strings, where they must not
    // be taken for code. "Pool" is merely the text of a returned pool.
    const std::pair<const char*, const char*> cases[] = {
        {"function f() return pool.Add(pool) end return f().Size", "4"},
        {"function f() return pool.Add(pool, pool) end return f().Size", "6"},
        {"function f() return pool:Add(pool) end return f().Size", "4"},
        {"function f() return pool : Add() end return f().Size", "2"},
        {"function f() return pool.Add(pool) -- sealed: Add four\nend return f().Size", "4"},
        {"--[==[ it's\npool:Add()]] ]==] local s = [[a:Add()]] .. 'it\\'s :Add' return pool.Add(pool)",
         "Pool"},
        {"local s = 'a--b' return pool:Add(pool)", "Pool"},
    };
    for (const auto& [text, expected] : cases) {
        LuaScript script;
        script.SetGlobal("pool", Pool{{"a", "b"}});
        EXPECT_EQ(run(script, text), expected) << text;
    }
}

TEST(Lua, ScriptsThatNeverEndAreStopped) {
    LuaScript script;
    script.SetGlobal("pool", Pool{{"a", "b"}});
    // Adds 1 to 1000, which is 1000 * 1001 / 2 = 500500, the value expected at the end.
    constexpr const char* sum = "local sum = 0 for i = 1, 1000 do sum = sum + i end return sum";
    // Compiled before there is a limit.
    for (int i = 0; i < 100; ++i) run(script, sum);
    script.Limit({.Steps = 1'000'000});
    // Each script hides its loop in another place: behind a pcall that would swallow the error, in
    // a coroutine, around calls to the host, in a function the host calls back, and in tail calls
    // that never fill the stack. The limit has to reach them all.
    for (const char* endless :
         {"while true do end", "while true do pcall(function() while true do end end) end",
          "coroutine.wrap(function() while true do end end)()", "while true do pool.Add(pool) end",
          "pool.Where(function() while true do end end)", "local function f() return f() end f()"})
        EXPECT_THROW(script.Run(endless), platform::LuaRuntimeError) << endless;
    // Each call has all steps for itself.
    for (int i = 0; i < 500; ++i) EXPECT_EQ(run(script, sum), "500500");
}

TEST(Lua, OneStepOfALimitedScriptIsNeverMuchWork) {
    LuaScript script;
    script.Limit();
    // Ordinary text work must go on giving Lua's usual results under the limit. In the second
    // pattern the prefix is lazy and stops at "deck_", so both digits land in the capture.
    const std::pair<const char*, const char*> harmless[] = {
        {"return ('Gorm   the 12th'):gsub('%s+', ' ')", "Gorm the 12th"},
        {"return ('deck_12'):match('^[%w_]-(%d+)$')", "12"},
        {"local all = {} for word in ('c b a'):gmatch('%a') do all[#all + 1] = word end table.sort(all) "
         "return table.concat(all)",
         "abc"},
    };
    for (const auto& [text, expected] : harmless) EXPECT_EQ(run(script, text), expected) << text;
    // Here the work sits inside single library calls or in growing memory, where counting steps
    // between instructions is not enough. The plain find, for instance, could compare a million
    // characters at each of a million places. Others double a string every round, backtrack
    // through twenty "a*", recurse through gsub, or shift a million elements with each insert. Two
    // wrap the call in a loop, so that one refused or finished call does not end the script.
    for (const char* greedy :
         {"return ('a'):rep(1e9)", "while true do pcall(string.rep, 'a', 1e9) end",
          "while true do local s = ('a'):rep(1e7) end", "local s = 'a' while true do s = s .. s end",
          "local t = {} while true do t[#t + 1] = {} end",
          "return ('a'):rep(100):find(('a*'):rep(20) .. 'b')",
          "return ('a'):rep(100):gsub(('a?'):rep(90) .. ('a'):rep(90), '')",
          "return ('a'):rep(2e6):find(('a'):rep(1e6) .. 'b', 1, true)",
          "local t = {} for i = 1, 1e5 do t[i] = -i end while true do table.sort(t) end",
          "local function again(s) return (s:gsub('a', again)) end again('a')",
          "local t = {} for i = 1, 1e6 do t[i] = i end while true do table.insert(t, 1, 0) table.remove(t, "
          "1) end"}) {
        // Measures processor time of the process rather than time on the wall, so other programs
        // on a busy machine do not make the test fail.
        const std::clock_t start = std::clock();
        EXPECT_THROW(script.Run(greedy), platform::LuaRuntimeError) << greedy;
        EXPECT_LT(std::clock() - start, 4 * CLOCKS_PER_SEC) << greedy;
    }
    EXPECT_EQ(run(script, "return 1 + 1"), "2") << "a failure is over with its call";
}

TEST(Lua, ShowsBoundMembersOfOtherClasses) {
    LuaScript script;
    Offer offer;
    // std::ref lets the script work on this very offer, so the changes can be read from the C++
    // object below. It must outlive its use by the script.
    script.SetGlobal("offer", std::ref(offer));
    script.SetEnum<Zone>("Zone");
    // Covers an enum, a list, and a number inside a nested object: Cost has to be reached in
    // place, for a write to a copy would leave Gold at 0.
    EXPECT_EQ(run(script, "offer.From = Zone.Hand offer.Cost.Gold = 3 offer.Tags = {'c'} "
                          "return tostring(offer.From == Zone.Hand) .. offer.Cost.Gold .. offer.Tags[1]"),
              "true3c");
    EXPECT_EQ(offer.From, Zone::Hand);
    EXPECT_EQ(offer.Cost.Gold, 3);
    EXPECT_THROW(script.Run("return offer.Other"), platform::LuaRuntimeError);
    // Text that is no number is refused for an int.
    EXPECT_THROW(script.Run("offer.Cost.Gold = 'much'"), zub::Error);
}

TEST(Lua, NothingLeaksBetweenRuns) {
    {
        LuaScript script;
        // Tries to spoil what scripts could share: globals, the library tables, the metatable
        // behind all strings, and the random seed. rawset goes around any guard that relies on
        // metamethods.
        script.Run(
            "x = 1 string.upper = nil math.random = 3 string.mine = 4 _G.y = 5 rawset(table, 'insert', 6)"
            "pcall(function() getmetatable('').__index.lower = nil end) math.randomseed(99)");
    }
    LuaScript script;
    // The three foreign names are nil again, while upper, lower, random and insert are back in
    // place, so a new script starts with fresh tables.
    EXPECT_EQ(run(script, "return tostring(x) .. tostring(y) .. tostring(string.mine) .. ('a'):upper() .. "
                          "string.lower('B') .. type(math.random) .. type(table.insert)"),
              "nilnilnilAbfunctionfunction");
    // A chain of "or" gives its first value that is neither nil nor false, so a single one of
    // these names being present would change the result from "nil".
    EXPECT_EQ(run(script, "return tostring(os or io or package or debug or require or load or loadstring or "
                          "loadfile or dofile or getfenv or setfenv or jit or ffi or string.dump)"),
              "nil");
    EXPECT_THROW(script.Run("\x1bLJ\x02"), platform::LuaSyntaxError);
}

TEST(Lua, ErrorsTellKindAndPlace) {
    LuaScript script;
    // Three host functions for three ways to fail: an error of the host's own type, an error that
    // already is a Lua error, and a call back into the script that passes on what happens there.
    script.SetGlobal("fail", [] { throw zub::KeyNotFoundError("card x not found"); });
    script.SetGlobal("refuse", [] { throw platform::LuaRuntimeError("Unable to find card gorm"); });
    script.SetGlobal("call", [](const platform::LuaFunction& function) { return function(); });

    EXPECT_THAT(failure<platform::LuaSyntaxError>(script, "x = = 1").Message(),
                testing::StartsWith("script:1:"));
    // The bad line is the second of the text, and f is called from the third, which gives the two
    // places in the call stack. Its size is asserted first, because the entries are then read by
    // index.
    const auto error =
        failure<platform::LuaRuntimeError>(script, "function f()\n local x = nil + 1 end\nf()");
    EXPECT_THAT(error.Message(), testing::StartsWith("script:2: attempt to perform arithmetic"));
    ASSERT_GE(error.CallStack().size(), 2u);
    EXPECT_EQ(error.CallStack()[0].Location, "script:2");
    EXPECT_EQ(error.CallStack()[0].Function, "f");
    EXPECT_EQ(error.CallStack()[1].Location, "script:3");

    const auto refused = failure<platform::LuaRuntimeError>(script, "\nrefuse()");
    EXPECT_EQ(refused.Message(), "Unable to find card gorm");
    EXPECT_EQ(refused.DecoratedMessage(), "script:2: Unable to find card gorm");
    // Through the host, the script, the host and the script again.
    EXPECT_EQ(failure<zub::KeyNotFoundError>(script, "call(function() return call(fail) end)").Message(),
              "card x not found");
    // Inside the script, pcall catches the host's exception as a plain message, with no place
    // added.
    EXPECT_EQ(run(script, "local fine, message = pcall(fail) return tostring(message)"), "card x not found");
    EXPECT_THROW(script.Call("missing"), platform::LuaRuntimeError);
    EXPECT_EQ(run(script, "return 1"), "1") << "works on after failures";
}

TEST(Lua, KeptFunctionsOutliveTheirRunAndServeSeveralThreads) {
    std::shared_ptr<Effect> effect;
    {
        // This block ends the script before the effect is used. The returned function still needs
        // base and e, so whatever it refers to has to stay alive with it.
        LuaScript script;
        script.SetStatics("e", Builders());
        effect = script
                     .Run("local base = e.damage(10) "
                          "return e.later(function(n) return e.damage(base.Amount + n) end)")
                     .As<std::shared_ptr<Effect>>();
    }
    const auto later = std::dynamic_pointer_cast<Later>(effect);
    ASSERT_TRUE(later);
    std::atomic<int> wrong = 0;
    // Both threads call the same kept function, whose result must be 10 + i, and create scripts of
    // their own in between. Mistakes are counted in an atomic and checked once after the join.
    const auto work = [&] {
        for (int i = 0; i < 2000; ++i) {
            if (later->Generate(i)->Amount != 10 + i) ++wrong;
            LuaScript other;
            other.SetGlobal("i", i);
            if (other.Run("return i + 1").As<int>() != i + 1) ++wrong;
        }
    };
    std::thread thread(work);
    work();
    thread.join();
    EXPECT_EQ(wrong, 0);
}

TEST(Lua, ObjectsAreFreeWhenTheRunEnds) {
    auto card = std::make_shared<Card>();
    // Weak, so that the test itself does not keep the effect alive; the shared pointer from Run is
    // gone at the end of its statement.
    std::weak_ptr<Effect> kept;
    {
        LuaScript script;
        script.SetGlobal("card", card);
        script.SetStatics("e", Builders());
        // The script's own copy refers to the effect, which refers to the function: a ring.
        kept = script.Run("return e.later(function(n) return nil end)").As<std::shared_ptr<Effect>>();
    }
    // Only the local pointer is left: the global that held the card went with the script.
    EXPECT_EQ(card.use_count(), 1);
    EXPECT_TRUE(kept.expired());
}

TEST(Lua, PrintGoesToTheHost) {
    LuaScript script;
    std::vector<std::string> lines;
    // Each line is copied into a string, as a view does not own its text. print joins its values
    // with tabs, writes 1 without decimals, and gives an empty line when called without values.
    script.OnPrint([&](std::string_view line) { lines.emplace_back(line); });
    script.Run("print('a', 1, nil, 2.5) print()");
    EXPECT_THAT(lines, testing::ElementsAre("a\t1\tnil\t2.5", ""));
}

TEST(Lua, HostResumesCoroutines) {
    LuaScript script;
    const auto coroutine = script
                               .Run("return coroutine.create(function(a) local b = coroutine.yield(a + 1) "
                                    "coroutine.yield(b) error('late') end)")
                               .As<platform::LuaCoroutine>();
    // The span refers to the local argument, which lives until Resume has returned.
    const auto resume = [&](int value) {
        const platform::LuaValue argument = platform::ToLua(value);
        return coroutine.Resume({&argument, 1}).Text();
    };
    EXPECT_FALSE(coroutine.IsFinished());
    // The first value becomes a, so 1 gives 1 + 1. The second becomes b, and 5 comes straight
    // back. The third is ignored: the coroutine runs on into error('late'), which reaches the host
    // as an exception and finishes it.
    EXPECT_EQ(resume(1), "2");
    EXPECT_EQ(resume(5), "5");
    EXPECT_THROW(resume(0), platform::LuaRuntimeError);
    EXPECT_TRUE(coroutine.IsFinished());
}

} // namespace
