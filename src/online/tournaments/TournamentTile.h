/*
 * Declares a tile whose widgets are public handles, listed by name in a member table that extends
 * the one of its base; Setup then fills them.
 */
#pragma once

#include "platform/core/scene/Component.h"
#include "platform/drawing/Texture.h"

namespace platform {
class Button;
class Label;
class RawImage;
} // namespace platform

namespace quelt {

struct TileData;

class TournamentTile : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Label> nameTxt, descriptionTxt;
    platform::Handle<platform::RawImage> background;
    platform::Handle<platform::Button> button;
    // Around those that run.
    platform::Handle<platform::Object> glow;

    // `picture` names the background.
    void Setup(const TileData& data, const std::string& picture);

private:
    // Static and without side effects, so that Setup and the timer callback can both build the
    // text from the data alone.
    static std::string Describe(const TileData& data);
};

} // namespace quelt
