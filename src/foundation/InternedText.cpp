#include "foundation/InternedText.h"

#include <mutex>
#include <unordered_set>

namespace zub {

InternedText::InternedText(std::string_view text) {
    static std::mutex guard;
    // Never destroyed: texts may still be read while the program shuts down.
    static auto& stock = *new std::unordered_set<std::string>;
    std::lock_guard lock(guard);
    text_ = &*stock.emplace(text).first;
}

const std::string& InternedText::Empty() {
    static const auto& empty = *new std::string;
    return empty;
}

} // namespace zub
