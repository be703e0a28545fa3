#pragma once

#include "platform/core/scene/Color.h"
#include "platform/core/scene/Component.h"

namespace quelt {

// The colours of a landscape, for all that stands in it: its parts take theirs from here when it wakes. The
// template "vista" tells which part is what.
class VistaLight : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // From above to below; the horizon lies at 0.55.
    platform::Gradient Sky;
    // The sun, the moon or a lamp, and the light that it throws.
    platform::Color Lamp;
    platform::Color Glow;
    // The ground, from the horizon to the feet of the figures and on to what stands in front.
    platform::Color Far, Middle, Near;
    platform::Color Figures;
    // How clearly things are seen again in the ground, 0 to 1.
    float Reflection = 0;

protected:
    void OnWake() override;

private:
    void LightGround();
    void LightFigures(const platform::Object& layer, platform::Color color, bool hasRim);
};

} // namespace quelt
