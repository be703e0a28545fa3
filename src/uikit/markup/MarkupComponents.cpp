/*
 * Hands the classes of the markup components to the component factory in a single call, which has
 * to come before a scene file that uses them is read.
 */
#include "uikit/markup/MarkupComponents.h"

#include "platform/core/scene/ComponentFactory.h"
#include "uikit/markup/ImagePlaceholder.h"
#include "uikit/markup/OwnPage.h"
#include "uikit/markup/QueltUxmlBrowserSetup.h"
#include "uikit/markup/UxmlContext.h"
#include "uikit/markup/UxmlFoilCardProcessor.h"
#include "uikit/markup/UxmlInnerText.h"
#include "uikit/markup/ValueBadgeDecorator.h"

namespace quelt {

void RegisterMarkupComponents() {
    using platform::ClassOf;
    // A new markup component needs its entry here. UxmlBrowser is declared through the header of
    // QueltUxmlBrowserSetup.
    platform::ComponentFactory::Add({ClassOf<ImagePlaceholder>(), ClassOf<OwnPage>(),
                                     ClassOf<QueltUxmlBrowserSetup>(), ClassOf<UxmlBrowser>(),
                                     ClassOf<UxmlContext>(), ClassOf<UxmlFoilCardProcessor>(),
                                     ClassOf<UxmlInnerText>(), ClassOf<ValueBadgeDecorator>()});
}

} // namespace quelt
