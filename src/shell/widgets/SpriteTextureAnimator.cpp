/*
 * Shows one cell of a texture at a time by scaling the texture to the size of a cell and then
 * shifting its offset. OnWake must run first, as it finds the renderer and works out the cell size
 * that OnFrame uses.
 */
#include "shell/widgets/SpriteTextureAnimator.h"

#include "foundation/Clock.h"
#include "platform/core/scene/Object.h"
#include "platform/world/WorldRenderer.h"

#include <algorithm>

using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&SpriteTextureAnimator::rows>("rows"),
    Field<&SpriteTextureAnimator::columns>("columns"),
    Field<&SpriteTextureAnimator::render>("render"),
    Field<&SpriteTextureAnimator::textureName>("textureName"),
    Field<&SpriteTextureAnimator::fps>("fps"),
};

} // namespace

const zub::MemberTable SpriteTextureAnimator::Members{"SpriteTextureAnimator", &Component::Members, members};

void SpriteTextureAnimator::OnWake() {
    if (!render) render = Owner().Need<platform::WorldRenderer>();
    // Both are divisors below and in OnFrame, so they are at least 1.
    rows = std::max(rows, 1);
    columns = std::max(columns, 1);
    mCellSize = {1 / static_cast<float>(columns), 1 / static_cast<float>(rows)};
    render->Material()->SetTextureScale(mCellSize, textureName);
}

void SpriteTextureAnimator::OnFrame() {
    const double now = zub::Clock::Current().Time();
    if (now < mNextUpdate) return;
    const platform::Vector2 cell{static_cast<float>(mIndex % columns), static_cast<float>(mIndex / columns)};
    // With 4 columns and 2 rows, index 5 is column 1, row 1: offset 0.25 and 1 - 0.5 = 0.5. Row 0
    // gives a vertical offset of 1, which needs the texture to repeat.
    render->Material()->SetTextureOffset({mCellSize.x * cell.x, 1 - mCellSize.y * cell.y}, textureName);
    mIndex = (mIndex + 1) % (rows * columns);
    // Counted from now, so a slow frame delays the next cells and skips none.
    mNextUpdate = now + 1 / fps;
}

} // namespace quelt
