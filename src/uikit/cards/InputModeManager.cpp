/*
 * Keeps a stack of modes by calling a mode's function to switch it on and holding the function it
 * returns to switch it off. A push switches the old top off before the new mode starts, and a pop
 * starts the uncovered mode by calling its function again.
 */
#include "uikit/cards/InputModeManager.h"

#include "foundation/Errors.h"

#include <utility>

namespace quelt {

InputModeManager::InputMode& InputModeManager::Top() {
    if (mInputModeStack.empty()) throw zub::InvalidOperationError("Stack empty.");
    return mInputModeStack.back();
}

const std::string& InputModeManager::PeekName() const {
    return const_cast<InputModeManager*>(this)->Top().name;
}

void InputModeManager::DeactivateTop() {
    // The exchange empties the stored function before the call, so a second deactivation does
    // nothing.
    if (auto deactivate = std::exchange(Top().disposable, {})) deactivate();
}

void InputModeManager::Push(InputModeFunction fn, std::string name) {
    if (!mInputModeStack.empty()) DeactivateTop();
    std::function<void()> disposable = fn();
    mInputModeStack.push_back({std::move(fn), std::move(disposable), std::move(name)});
}

void InputModeManager::Pop() {
    // Throws on an empty stack, before anything is removed.
    DeactivateTop();
    mInputModeStack.pop_back();
    if (!mInputModeStack.empty()) Refresh();
}

void InputModeManager::Refresh() {
    Refresh(Top().mainFn);
}

void InputModeManager::Refresh(InputModeFunction fn) {
    Top().mainFn = fn;
    std::function<void()> disposable = fn();
    Top().disposable = std::move(disposable);
}

void InputModeManager::Reset(InputModeFunction fn, std::string name) {
    while (!mInputModeStack.empty()) Pop();
    Push(std::move(fn), std::move(name));
}

} // namespace quelt
