#pragma once

namespace quelt {

// What Escape closes, such as a large picture: while one is shown, the key does not leave the scene.
class TakesEscape {
public:
    virtual ~TakesEscape() = default;
};

} // namespace quelt
