#pragma once

#include <functional>
#include <string>
#include <vector>

namespace quelt {

// Activates an input mode, and returns what deactivates it again.
using InputModeFunction = std::function<std::function<void()>()>;

// A stack of input modes, of which only the top one is active.
class InputModeManager {
public:
    void Push(InputModeFunction fn, std::string name);
    // Activates the mode below.
    void Pop();
    // Activates the top mode again without deactivating it first; with a function, that one takes its place.
    void Refresh();
    void Refresh(InputModeFunction fn);
    // Leaves only this mode. On the way down every mode below the top is active once more for a moment.
    void Reset(InputModeFunction fn, std::string name);
    const std::string& PeekName() const;
    bool IsOnTop(const std::string& name) const { return !IsEmpty() && PeekName() == name; }
    bool IsEmpty() const { return mInputModeStack.empty(); }

private:
    struct InputMode {
        InputModeFunction mainFn;
        // Empty while another mode is on top.
        std::function<void()> disposable;
        std::string name;
    };
    InputMode& Top();
    void DeactivateTop();

    std::vector<InputMode> mInputModeStack;
};

} // namespace quelt
