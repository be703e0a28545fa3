#pragma once

#include <functional>
#include <utility>
#include <vector>

namespace quelt {

// Things that are made once and handed out again and again. Between two resets none is handed out twice.
template <class T>
class FreeListManager {
public:
    explicit FreeListManager(std::function<T()> allocator) : allocator(std::move(allocator)) {}

    T Get() {
        if (freeList.empty()) return allocList.emplace_back(allocator());
        allocList.push_back(std::move(freeList.front()));
        freeList.erase(freeList.begin());
        return allocList.back();
    }
    // All are free again.
    void Reset() {
        freeList.insert(freeList.end(), allocList.begin(), allocList.end());
        allocList.clear();
    }
    const std::vector<T>& Unallocated() const { return freeList; }

private:
    std::vector<T> freeList;
    std::vector<T> allocList;
    std::function<T()> allocator;
};

} // namespace quelt
