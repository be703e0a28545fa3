#pragma once

#include "foundation/CommonUtils.h"

#include <string>

namespace quelt {

struct QueltStringsProcessor {
    // The tokens of card and tutorial texts, such as "{gold}", as tags of their icons.
    static std::string TextIconsMatcher(std::string text) {
        return zub::CommonUtils::TextIconsMatcher(std::move(text));
    }
};

} // namespace quelt
