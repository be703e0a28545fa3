#pragma once

#include "platform/drawing/TextLayout.h"

#include <string>

namespace platform {

// The small pictures and the materials that texts can name. `<sprite="tutorial_icons" name="...">` is a
// picture of the bundle "signs"; other sheets are bundles of their own, so `<sprite="icons" name="cog">`
// works, too. White pictures take the colour of the text. Materials are the texts of the theme.
class TextSigns : public TextAssets {
public:
    // The signs for labels whose sprites come from this sheet, unless a tag names another one. They last as
    // long as the program.
    static const TextSigns* Of(const std::string& sheet);

    std::optional<TextSprite> FindSprite(const SpriteMark& mark) const override;
    std::optional<TextMaterial> FindMaterial(const std::string& name) const override;

private:
    explicit TextSigns(std::string sheet) : sheet_(std::move(sheet)) {}

    std::string sheet_;
};

} // namespace platform
