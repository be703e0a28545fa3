#pragma once

#include "platform/ui/WidgetValues.h"

#include <string>

namespace platform {

// The letter that a field of this type takes when `added` is typed after `index` letters of the text: mostly
// the letter itself, in names a capital where one belongs, and 0 when it does not fit.
char32_t AcceptedLetter(ContentType type, const std::string& text, int index, char32_t added);

} // namespace platform
