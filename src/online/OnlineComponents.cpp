#include "online/OnlineComponents.h"

#include "platform/core/scene/ComponentFactory.h"

namespace quelt {

void RegisterOnlineComponents() {}

} // namespace quelt
