#pragma once

#include <string>

namespace quelt {

// A component that shows a text which others give it.
class ITextSetter {
public:
    virtual ~ITextSetter() = default;
    virtual void SetText(std::string text) = 0;
};

} // namespace quelt
