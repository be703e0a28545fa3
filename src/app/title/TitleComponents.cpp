#include "app/title/TitleComponents.h"

#include "app/title/Hills.h"
#include "app/title/Motes.h"
#include "app/title/QuietMotion.h"
#include "app/title/Rays.h"
#include "app/title/SceneLink.h"
#include "app/title/TitleScreen.h"
#include "platform/core/scene/ComponentFactory.h"

namespace quelt {

void RegisterTitle() {
    using platform::ClassOf;
    platform::ComponentFactory::Add({ClassOf<Hills>(), ClassOf<Motes>(), ClassOf<QuietMotion>(),
                                     ClassOf<Rays>(), ClassOf<SceneLink>(), ClassOf<TitleScreen>()});
}

} // namespace quelt
