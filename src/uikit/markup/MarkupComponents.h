#pragma once

namespace quelt {

// Makes the components of markup pages known to scene files.
void RegisterMarkupComponents();

} // namespace quelt
