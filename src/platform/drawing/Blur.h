#pragma once

namespace platform {

class Picture;

// Softens the whole picture. `radius` is the standard deviation in pixels, as in `blur(4px)` of a style
// sheet.
void Blur(Picture& picture, float radius);

} // namespace platform
