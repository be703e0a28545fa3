/*
 * Draws one object of the user interface into a texture of a chosen height, and can also read the
 * result back or save it as a PNG. ShotToTexture does the drawing, and Shoot and TakeHiResShot
 * build on it. The target is scaled, moved to the corner of the picture, laid out, drawn and then
 * switched off, so it has to be filled before the call.
 */
#include "board/cardfaces/HiResScreenShots.h"

#include "foundation/Clock.h"
#include "foundation/DateFormat.h"
#include "foundation/Errors.h"
#include "foundation/Format.h"
#include "foundation/Logging.h"
#include "platform/core/Folders.h"
#include "platform/core/scene/Object.h"
#include "platform/drawing/DrawList.h"
#include "platform/drawing/Picture.h"
#include "platform/drawing/Renderer.h"
#include "platform/ui/CanvasPainter.h"
#include "platform/ui/Layout.h"
#include "platform/ui/UserInterface.h"

#include <algorithm>
#include <cmath>

using namespace platform;
using zub::Field;

namespace quelt {

namespace {

// The numbers have to stay in step with the values of CardTextureSize, for which NamesOf hands out
// this table.
constexpr zub::EnumName sizeNames[] = {{"Normal", 0}, {"Zoom", 1}};

const zub::Member sizeMembers[] = {
    Field<&CardSize::size>("size"),
    Field<&CardSize::side>("side"),
};
const zub::Member members[] = {
    Field<&HiResScreenShots::textureSizes>("textureSizes"),
    Required(Field<&HiResScreenShots::target>("target")),
    Operation<&HiResScreenShots::TakeHiResShot>("TakeHiResShot"),
};

} // namespace

zub::EnumNames NamesOf(CardTextureSize) {
    return sizeNames;
}

const zub::MemberTable CardSize::Members{"CardSize", nullptr, sizeMembers};
const zub::MemberTable HiResScreenShots::Members{"HiResScreenShots", &Component::Members, members};

// The first entry for a size counts. ShotToTexture asks before it touches the target, so an
// unlisted size leaves the target as it was.
int HiResScreenShots::SideOf(CardTextureSize size) const {
    const auto found = std::ranges::find(textureSizes, size, &CardSize::size);
    if (found == textureSizes.end())
        throw zub::KeyNotFoundError("no side length for pictures of the size " + zub::ToText(size));
    return found->side;
}

TexturePtr HiResScreenShots::ShotToTexture(CardTextureSize size) const {
    const int height = SideOf(size);
    const Vector2 units = target->Box().Size();
    // A target of 300 by 420 units and a side of 840 give a scale of 2 and a texture of 600 by
    // 840. The target needs a height above zero.
    const float scale = static_cast<float>(height) / units.y;
    const TexturePtr texture = Texture::Target(static_cast<int>(std::lround(units.x * scale)), height);

    target->SetActive(true);
    target->Place().SetLocalScale(scale);
    // Its lower left corner comes to that of the picture.
    const Vector3 corner = target->Box().WorldCorners()[0];
    // Has to follow the scaling, which shifts the corner. A corner at (15, -20) moves the target
    // by (-15, 20) and so ends up at the origin.
    target->Place().SetPosition(target->Place().Position() - corner);
    Layout::Update(*target);
    DrawList list;
    // Starts fully transparent, so what the target doesn't cover stays see-through.
    list.Begin({static_cast<float>(texture->Width()), static_cast<float>(height)}, Color{0, 0, 0, 0});
    CanvasPainter(list, UserInterface::Current().Shapes()).Draw(*target);
    Renderer::Current().DrawInto(*texture, list);
    // Scale and position are not put back. The next shot sets the scale anew and moves by the
    // corner it finds, so repeated shots don't add up.
    target->SetActive(false);
    return texture;
}

std::shared_ptr<Picture> HiResScreenShots::Shoot(CardTextureSize size) const {
    return Renderer::Current().Read(*ShotToTexture(size));
}

void HiResScreenShots::TakeHiResShot(CardTextureSize size) {
    const std::shared_ptr<Picture> picture = Shoot(size);
    const std::string path = ScreenShotName(picture->Width(), picture->Height()).string();
    picture->SavePng(path);
    zub::ZubLogger::Log("Took screenshot to: {0}", path);
}

// Also creates the folder, so the path can be written to at once. The name carries width, height
// and the time down to the second, beginning for instance with "screen_600x840_".
std::filesystem::path HiResScreenShots::ScreenShotName(int width, int height) {
    const std::filesystem::path folder = Folders::Data() / "cardscreenshots";
    std::filesystem::create_directories(folder);
    return folder / zub::Format("screen_{0}x{1}_{2}.png", width, height,
                                zub::FormatDate(zub::Clock::Current().Now(), "yyyy-MM-dd_HH-mm-ss"));
}

} // namespace quelt
