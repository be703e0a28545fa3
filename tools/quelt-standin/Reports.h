#pragma once

#include "Calls.h"

namespace standin {

// What clients report about themselves: usage, errors, bugs. Nothing is kept but the requests.
void RegisterReports(Calls& calls, std::function<std::string()> url);

} // namespace standin
