#pragma once

#include "foundation/Aes128Key.h"

namespace standin {

// Of the messages of online games. It guards nothing: the server serves this machine alone.
inline zub::Aes128Key NetworkKey() {
    return {11, 22, 33, 44};
}

} // namespace standin
