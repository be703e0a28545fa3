#include "platform/ui/TextSigns.h"

#include "platform/core/scene/ErrorGuard.h"
#include "platform/drawing/Picture.h"
#include "platform/drawing/Textures.h"
#include "platform/drawing/Theme.h"
#include "platform/ui/UserInterface.h"

#include <algorithm>
#include <map>

namespace platform {

namespace {

bool isWhite(const Picture& picture) {
    // Premultiplied: white has all its parts as strong as its opacity.
    return std::all_of(picture.Pixels().begin(), picture.Pixels().end(),
                       [](std::uint32_t pixel) { return pixel == (pixel >> 24) * 0x01010101u; });
}

std::optional<TextSprite> load(const std::string& sheet, const std::string& name) {
    std::shared_ptr<Picture> picture;
    // A broken picture leaves a gap in the text, and a line in the log.
    Guarded([&] {
        picture = Textures::ReadPicture("signs/" + sheet + "/" + name);
        if (!picture) picture = Textures::ReadPicture(sheet + "/" + name);
    });
    if (!picture) return std::nullopt;
    TextSprite sprite;
    sprite.Width = float(picture->Width()) / float(picture->Height());
    sprite.TakesColor = isWhite(*picture);
    sprite.Paint = [picture](int) { return picture; };
    return sprite;
}

} // namespace

const TextSigns* TextSigns::Of(const std::string& sheet) {
    static std::map<std::string, TextSigns> all;
    auto found = all.find(sheet);
    if (found == all.end()) found = all.emplace(sheet, TextSigns(sheet)).first;
    return &found->second;
}

std::optional<TextSprite> TextSigns::FindSprite(const SpriteMark& mark) const {
    const std::string& sheet = mark.Sheet.empty() ? sheet_ : mark.Sheet;
    std::string name = mark.Name.empty() ? sheet + "_" + std::to_string(mark.Index) : mark.Name;
    static std::map<std::pair<std::string, std::string>, std::optional<TextSprite>> known;
    auto [entry, isNew] = known.try_emplace({sheet, name});
    if (isNew) entry->second = load(sheet, name);
    return entry->second;
}

std::optional<TextMaterial> TextSigns::FindMaterial(const std::string& name) const {
    const auto& texts = UserInterface::Look().Texts;
    auto found = texts.find(name);
    if (found == texts.end()) return std::nullopt;
    return TextMaterial{found->second.Family, found->second.Color};
}

} // namespace platform
