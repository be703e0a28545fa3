#pragma once

#include "Calls.h"
#include "Ledger.h"

namespace standin {

// How far players have come in the campaigns, on whichever device.
void RegisterCampaigns(Calls& calls, Ledger& ledger);

} // namespace standin
