#include "devtools/DevtoolsComponents.h"

namespace quelt {

void RegisterDevtools() {}

} // namespace quelt
