#pragma once

namespace quelt {

void RegisterCampaign();

} // namespace quelt
