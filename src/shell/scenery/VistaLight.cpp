#include "shell/scenery/VistaLight.h"

#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/RectTransform.h"
#include "platform/ui/Image.h"
#include "shell/scenery/Glitter.h"
#include "shell/scenery/Hills.h"
#include "shell/scenery/Rays.h"
#include "shell/scenery/Silhouette.h"
#include "shell/scenery/Sky.h"

namespace quelt {

using platform::Color;
using platform::Object;

namespace {

using This = VistaLight;

const zub::Member members[] = {
    platform::Required(zub::Field<&This::Sky>("sky")),
    platform::Required(zub::Field<&This::Lamp>("lamp")),
    zub::Field<&This::Glow>("glow"),
    platform::Required(zub::Field<&This::Far>("far")),
    platform::Required(zub::Field<&This::Middle>("middle")),
    platform::Required(zub::Field<&This::Near>("near")),
    platform::Required(zub::Field<&This::Figures>("figures")),
    zub::Field<&This::Reflection>("reflection"),
};

void lightHills(const Object& layer, Color top, Color foot) {
    quelt::Hills& hills = layer.Need<quelt::Hills>();
    hills.Top = top;
    hills.Foot = foot;
}

} // namespace

const zub::MemberTable This::Members{"VistaLight", &Component::Members, members};

void This::OnWake() {
    const platform::Handle<Object> lamp = Owner().Child("Lamp");
    quelt::Sky& sky = Owner().Child("Sky")->Need<quelt::Sky>();
    sky.Colors = Sky;
    sky.Glow = Glow;
    sky.GlowAt = lamp->Box().AnchoredPosition();
    lamp->Child("Disc")->Need<platform::Image>().SetColor(Lamp);
    lamp->Child("Halo")->Need<platform::Image>().SetColor(Lamp.WithAlpha(0.2f));
    lamp->Child("Rays")->Need<quelt::Rays>().SetColor(Lamp.WithAlpha(0.1f));
    LightGround();
    // What stands far away is only a shade.
    LightFigures(*Owner().Child("Distance"), Lerp(Far, Sky.At(0.5f), 0.25f), false);
    LightFigures(*Owner().Child("Stage"), Figures, true);
    LightFigures(*Owner().Child("Front"), Lerp(Figures, platform::Black, 0.3f), false);
}

void This::LightGround() {
    lightHills(*Owner().Child("FarHills"), Far, Lerp(Far, Middle, 0.5f));
    lightHills(*Owner().Child("MiddleHills"), Middle, Near);
    lightHills(*Owner().Child("FrontHills"), Lerp(Figures, platform::Black, 0.3f), platform::Black);
    Owner().Child("Glitter")->Need<quelt::Glitter>().SetColor(Lamp.WithAlpha(0.5f));
}

void This::LightFigures(const Object& layer, Color color, bool hasRim) {
    const float lamp = Owner().Child("Lamp")->Box().AnchoredPosition().x;
    for (const platform::Handle<Silhouette>& figure : layer.AllInChildren<Silhouette>(platform::Search::All)) {
        figure->SetColor(color);
        if (!hasRim) continue;
        figure->Rim = Lerp(Lamp, platform::White, 0.2f);
        figure->LightFrom = figure->Owner().Box().AnchoredPosition().x < lamp ? 1 : -1;
        figure->Reflection = Reflection;
    }
}

} // namespace quelt
