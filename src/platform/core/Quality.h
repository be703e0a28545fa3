#pragma once

#include <string>
#include <vector>

namespace platform {

// How much the game shows off: extra effects are left out on slow machines. Main thread only.
class Quality {
public:
    // By index, the plainest first.
    static const std::vector<std::string>& Names() {
        static const std::vector<std::string> names{"Low", "Medium", "High"};
        return names;
    }
    static int Level() { return level; }
    // Takes the nearest one that there is.
    static void SetLevel(int index) {
        const int last = static_cast<int>(Names().size()) - 1;
        level = index < 0 ? 0 : index > last ? last : index;
    }

private:
    static inline int level = 2;
};

} // namespace platform
