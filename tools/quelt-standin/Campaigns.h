#pragma once

#include "Calls.h"

namespace standin {

// How far players have come in the campaigns, on whichever device.
void RegisterCampaigns(Calls& calls);

} // namespace standin
