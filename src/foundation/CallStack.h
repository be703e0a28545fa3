#pragma once

#include <array>
#include <string>

namespace zub {

// The functions that were running at one moment, for whoever looks for the cause of a failure. Taking one is
// cheap; names are looked up only for the text.
class CallStack {
public:
    static CallStack Here();

    // One function a line, the innermost first. Those without a name are given by their place in the program,
    // which `addr2line -fe PROGRAM PLACE` turns into a line of its source.
    std::string Text() const;

private:
    std::array<void*, 24> places_{};
    int count_ = 0;
};

} // namespace zub
