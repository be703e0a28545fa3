#pragma once

namespace quelt {

// Makes everything around the game on the board known to scene files: menus, banners, hints, camera, sky.
void RegisterBoardSurroundings();

} // namespace quelt
