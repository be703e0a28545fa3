/*
 * Hands the component factory a single list of widget classes, from canvases and graphics to
 * layouts, controls and tooltips. Some entries carry attribute names beside the class, written in
 * lower case; the others consist of the class alone.
 */
#include "platform/ui/Widgets.h"

#include "platform/core/scene/ComponentFactory.h"
#include "platform/ui/Button.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Caption.h"
#include "platform/ui/Dropdown.h"
#include "platform/ui/EaseSample.h"
#include "platform/ui/EventSystem.h"
#include "platform/ui/Fitters.h"
#include "platform/ui/FocusScope.h"
#include "platform/ui/Highlight.h"
#include "platform/ui/Image.h"
#include "platform/ui/InputField.h"
#include "platform/ui/Label.h"
#include "platform/ui/LayoutElement.h"
#include "platform/ui/LayoutGroup.h"
#include "platform/ui/LoadingWheel.h"
#include "platform/ui/Panel.h"
#include "platform/ui/ProgressBar.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/Slider.h"
#include "platform/ui/TextMesh.h"
#include "platform/ui/Toggle.h"
#include "platform/ui/Tooltip.h"

namespace platform {

// Run this before loading scene files that use these components, since it is this call that makes
// them known.
void RegisterWidgets() {
    // ClassOf needs the full class, so a new widget takes two changes: its header among the
    // includes and an entry in this list. An entry's attribute names are plain strings that the
    // compiler does not check against the class, so after renaming an attribute they have to be
    // changed by hand.
    ComponentFactory::Add({
        ClassOf<Canvas>(),
        ClassOf<CanvasGroup>({"alpha"}),
        ClassOf<Mask>(),
        ClassOf<EventSystem>(),
        ClassOf<FocusScope>(),
        ClassOf<Panel>({"look"}),
        ClassOf<Image>(),
        ClassOf<RawImage>(),
        ClassOf<Label>(),
        ClassOf<TextMesh>(),
        ClassOf<Highlight>(),
        ClassOf<LoadingWheel>(),
        ClassOf<LayoutElement>({"minwidth", "minheight", "preferredwidth", "preferredheight", "maxheight",
                                "flexiblewidth", "flexibleheight", "ignorelayout"}),
        ClassOf<ContentFitter>({"verticalfit", "horizontalfit"}),
        ClassOf<AspectFitter>({"aspectmode", "aspectratio"}),
        ClassOf<VerticalLayout>(),
        ClassOf<HorizontalLayout>(),
        ClassOf<Caption>(),
        ClassOf<EaseSample>(),
        ClassOf<Button>(),
        ClassOf<Toggle>(),
        ClassOf<ToggleGroup>(),
        ClassOf<Slider>(),
        ClassOf<Dropdown>(),
        ClassOf<InputField>(),
        ClassOf<ScrollView>(),
        ClassOf<ScrollBar>(),
        ClassOf<ProgressBar>(),
        ClassOf<Tooltip>({"tooltip", "tooltip.title"}),
    });
}

} // namespace platform
