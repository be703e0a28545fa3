#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace QueltServerCore {

struct DbCard;

// A card that a deck may be built from, and in how many copies.
struct ScriptPoolItem {
    explicit ScriptPoolItem(const DbCard& card);

    std::string Name; // string id
    int Count = 1;
    int Cost = 0;
    std::string Expansion;
    std::optional<int> Offense;
    std::string Aligment; // spelt as scripts know it
};

// A list of cards from which scripts of deck rules pick. Every operation gives a new pool.
class ScriptPool {
public:
    using Item = std::shared_ptr<ScriptPoolItem>;
    using Condition = std::function<bool(const Item& item)>;
    // A number from the lower bound up to, but without, the upper one.
    using RandFunc = std::function<int(int from, int to)>;

    ScriptPool() = default;
    // One copy of each card.
    ScriptPool(const std::vector<DbCard>& cards, RandFunc randFunc);

    std::vector<Item> Items() const { return items_; }

    ScriptPool Add(const std::vector<ScriptPool>& pools) const;
    ScriptPool AddRange(const std::vector<Item>& items) const;
    ScriptPool Exclude(const ScriptPool& pool) const;
    ScriptPool Exclude(const std::vector<std::string>& names) const;
    ScriptPool Exclude(const Condition& isExcluded) const;
    ScriptPool Where(const Condition& isWanted) const;
    ScriptPool Take(int n) const;
    ScriptPool Shuffle() const;
    ScriptPool Expansions(const std::vector<std::string>& names) const;
    ScriptPool Gold() const;
    ScriptPool Free() const;
    ScriptPool OfAli(const std::string& alignment) const;
    // Every card in so many copies.
    ScriptPool X(int multiplier) const;

private:
    ScriptPool with(std::vector<Item> items) const;
    ScriptPool filtered(const Condition& isKept) const;

    std::vector<Item> items_;
    RandFunc randFunc_;
};

} // namespace QueltServerCore
