#pragma once

namespace quelt {

// Makes the board of drafts known to scene files.
void RegisterDraftBoard();

} // namespace quelt
