#pragma once

#include "foundation/Errors.h"
#include "foundation/Shared.h"

#include <algorithm>
#include <cstddef>
#include <utility>
#include <vector>

namespace zub {

// A small map that never changes: every operation gives the changed map and leaves this one as it was.
// Entries keep the order in which their keys came. Lookups walk the entries, which is the quickest way for
// the hundred or so that a game has.
template <class Key, class T>
class ImmutableMap {
public:
    using Entry = std::pair<Key, T>;
    using value_type = Entry;
    using const_iterator = typename std::vector<Entry>::const_iterator;

    std::size_t size() const { return entries_->size(); }
    bool empty() const { return entries_->empty(); }
    const_iterator begin() const { return entries_->begin(); }
    const_iterator end() const { return entries_->end(); }

    // Null when there is none. Good as long as this map, or a copy of it, lives.
    const T* Find(const Key& key) const {
        auto entry = Locate(key);
        return entry == end() ? nullptr : &entry->second;
    }
    const T& operator[](const Key& key) const {
        if (const T* value = Find(key)) return *value;
        throw KeyNotFoundError("The given key is not in the map");
    }

    // A new key comes last, a known one keeps its place.
    ImmutableMap SetItem(const Key& key, T value) const& {
        return ImmutableMap(*this).SetItem(key, std::move(value));
    }
    ImmutableMap SetItem(const Key& key, T value) && {
        const auto index = Locate(key) - begin();
        std::vector<Entry>& entries = entries_.Edit();
        if (index < std::ssize(entries))
            entries[index].second = std::move(value);
        else
            entries.emplace_back(key, std::move(value));
        return std::move(*this);
    }
    // The same map when it does not have the key.
    ImmutableMap Remove(const Key& key) const {
        const auto index = Locate(key) - begin();
        if (index == std::ssize(*entries_)) return *this;
        ImmutableMap changed = *this;
        std::vector<Entry>& entries = changed.entries_.Edit();
        entries.erase(entries.begin() + index);
        return changed;
    }

    bool IsSameAs(const ImmutableMap& other) const { return entries_.IsSameAs(other.entries_); }

private:
    auto Locate(const Key& key) const {
        return std::find_if(begin(), end(), [&](const Entry& entry) { return entry.first == key; });
    }

    Shared<std::vector<Entry>> entries_;
};

} // namespace zub
