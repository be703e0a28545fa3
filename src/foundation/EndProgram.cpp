#include "foundation/EndProgram.h"

#include "foundation/Settings.h"

#include <cstdio>
#include <cstdlib>
#include <iostream>

namespace zub {

void EndProgram(int status) {
    Settings::Close();
    std::cout.flush();
    std::fflush(nullptr);
    std::_Exit(status);
}

} // namespace zub
