#pragma once

#include <string>

// Lists in lists, as JSON: whoever reads, copies or prints them by recursion runs out of stack.
inline std::string DeepList() {
    constexpr int depth = 500'000;
    return std::string(depth, '[') + std::string(depth, ']');
}
