/*
 * Enters the shell's component classes into the ComponentFactory, in batches by theme, so that
 * scene files can name them. On the way it gives PrefabManager its way of finding a prefab by
 * name, and at the end it enters two shared assets into a registry of their own. All of it is one
 * function without branches, and it keeps nothing itself: what it sets up lives in
 * ComponentFactory, PrefabManager and SharedAsset. A component takes two things here, the include
 * of the header that declares it and a ClassOf entry in one of the lists.
 */
#include "shell/ShellComponents.h"

#include "platform/core/scene/ComponentFactory.h"
#include "shell/audio/CardSoundManager.h"
#include "shell/audio/MusicController.h"
#include "shell/audio/MusicMan.h"
#include "shell/audio/Narrator.h"
#include "shell/bundles/BundleLoader.h"
#include "shell/bundles/PrefabPreloader.h"
#include "shell/bundles/PrefabsResources.h"
#include "shell/device/BatteryLevel.h"
#include "shell/device/BehaviorEnabler.h"
#include "shell/device/CameraZoom.h"
#include "shell/device/NextGameButtonManager.h"
#include "shell/device/PlatformSpecificObject.h"
#include "shell/device/SafeAreaHelper.h"
#include "shell/device/ScreenSleepController.h"
#include "shell/device/SelfDestruct.h"
#include "shell/device/SiblingIndex.h"
#include "shell/input/InputsManager.h"
#include "shell/input/KeyboardController.h"
#include "shell/input/SetInputFieldTexture.h"
#include "shell/input/UiElementSwipeCatcher.h"
#include "shell/input/ZubKeyMap.h"
#include "shell/nav/BackdropFader.h"
#include "shell/nav/BackdropLoader.h"
#include "shell/nav/BackdropScreenCrossFade.h"
#include "shell/nav/BackdropSettings.h"
#include "shell/nav/ImageFader.h"
#include "shell/nav/Nav2Screen.h"
#include "shell/nav/SmokeController.h"
#include "shell/nav/UxmlScreenCommandsHandler.h"
#include "shell/popups/ConditionalPopupReparenter.h"
#include "shell/popups/ConfirmPopup.h"
#include "shell/popups/HelpButtonManager.h"
#include "shell/popups/HelpDescription.h"
#include "shell/popups/HelpMessagePopup.h"
#include "shell/popups/HintPopup.h"
#include "shell/popups/HintRotation.h"
#include "shell/popups/InfoMessagePopup.h"
#include "shell/popups/InfoPopupInputView.h"
#include "shell/popups/InfoPopupV2.h"
#include "shell/popups/InfoPopupV2TMP.h"
#include "shell/popups/NavigatePopup.h"
#include "shell/popups/NetworkActivityIndicator.h"
#include "shell/popups/PopupDraggable.h"
#include "shell/popups/PopupsManager.h"
#include "shell/popups/TruncatedTextWithHint.h"
#include "shell/scenery/Glitter.h"
#include "shell/scenery/Hills.h"
#include "shell/scenery/Motes.h"
#include "shell/scenery/QuietMotion.h"
#include "shell/scenery/Rays.h"
#include "shell/scenery/Silhouette.h"
#include "shell/scenery/Sky.h"
#include "shell/scenery/VistaLight.h"
#include "shell/widgets/AnimatorDelay.h"
#include "shell/widgets/AnimatorPropertyHelper.h"
#include "shell/widgets/ButtonWithText.h"
#include "shell/widgets/CanvasGroupFadeIn.h"
#include "shell/widgets/DisableButtonsOnScrollerFill.h"
#include "shell/widgets/GradientFill.h"
#include "shell/widgets/GuiImageRotator.h"
#include "shell/widgets/LoadingScreenPage.h"
#include "shell/widgets/ParticlesSystemScaler.h"
#include "shell/widgets/QueltProgressBar.h"
#include "shell/widgets/RectPaginator.h"
#include "shell/widgets/ScrollBarReseter.h"
#include "shell/widgets/ScrollerElementPositionManager.h"
#include "shell/widgets/ScrollerTextManager.h"
#include "shell/widgets/SimpleEffectAnimator.h"
#include "shell/widgets/SpriteTextureAnimator.h"
#include "shell/widgets/TabSelectionAnimation.h"
#include "shell/widgets/TextMeshButtonWithIndicator.h"
#include "shell/widgets/TextMeshValueManager.h"
#include "shell/widgets/TextSetter.h"
#include "shell/widgets/TextureAnimator.h"
#include "shell/widgets/Timer.h"
#include "shell/widgets/UIGlowAnimation.h"
#include "uikit/cards/PrefabManager.h"

namespace quelt {

using platform::ClassOf;
using platform::ComponentFactory;

// Has to run before the first scene that uses one of these classes is loaded, because the lists
// below are what makes the classes known. A class that is left out still compiles and links, so
// the gap shows only when a scene asks for it. For a new component, say a second one beside
// CardSoundManager, add its include above and its ClassOf entry to the batch that fits. The
// batches are for the reader: no call here uses the result of another, so an entry may stand in
// whichever ComponentFactory list suits it best.
void RegisterShellComponents() {
    // Sound and bundles.
    ComponentFactory::Add({ClassOf<MusicMan>(), ClassOf<MusicController>(), ClassOf<Narrator>(),
                           ClassOf<CardSoundManager>(), ClassOf<BundleLoader>(), ClassOf<PrefabPreloader>()});
    // PrefabManager belongs to uikit and PrefabsResources to the shell, and this assignment joins
    // the two: uikit calls a function object and need not name the shell's class. The lambda
    // captures nothing, so it holds no pointer that could go stale. It asks for the instance at
    // each lookup, which means that registering does not touch PrefabsResources yet. The hook is a
    // single static slot, and an assignment made elsewhere later would replace this one.
    PrefabManager::FindByName = [](const std::string& name) {
        // The name goes on unchanged as the full name, so callers of FindByName have to pass the
        // form that GetPrefabByFullName expects. The result is not checked here either; what comes
        // back for an unknown name is for the caller to deal with.
        return PrefabsResources::Instance().GetPrefabByFullName(name);
    };
    // The device and its screen.
    ComponentFactory::Add({ClassOf<BatteryLevel>(), ClassOf<BehaviorEnabler>(), ClassOf<CameraZoom>(),
                           ClassOf<NextGameButtonManager>(), ClassOf<PlatformSpecificObject>(),
                           ClassOf<SafeAreaHelper>(), ClassOf<SelfDestruct>(), ClassOf<SiblingIndex>()});
    // Screens and what lies behind them.
    ComponentFactory::Add({ClassOf<Nav2Screen>(), ClassOf<BackdropLoader>(), ClassOf<BackdropScreen>(),
                           ClassOf<SmokeController>(), ClassOf<ImageFader>(),
                           ClassOf<BackdropScreenCrossFade>(), ClassOf<BackdropFader>(),
                           ClassOf<BackdropSettings>(), ClassOf<UxmlScreenCommandsHandler>()});
    // Popups, messages and help.
    ComponentFactory::Add({ClassOf<ConditionalPopupReparenter>(), ClassOf<ConfirmPopup>(),
                           ClassOf<HelpButtonManager>(), ClassOf<HelpDescription>(),
                           ClassOf<HelpMessagePopup>(), ClassOf<HintPopup>(), ClassOf<HintRotation>(),
                           ClassOf<InfoMessagePopup>(), ClassOf<InfoPopupInputView>(), ClassOf<InfoPopupV2>(),
                           ClassOf<InfoPopupV2TMP>(), ClassOf<NavigatePopup>(),
                           ClassOf<NetworkActivityIndicator>(), ClassOf<PopupDraggable>(),
                           ClassOf<PopupsManager>(), ClassOf<TruncatedTextWithHint>()});
    // Texts and buttons.
    ComponentFactory::Add({ClassOf<ButtonWithText>(), ClassOf<ButtonWithTextMesh>(),
                           ClassOf<TextMeshButtonWithIndicator>(), ClassOf<TextSetter>(),
                           ClassOf<TextEffect>(), ClassOf<TextMeshValueManager>(),
                           ClassOf<TextMeshValueManagerUI>(), ClassOf<Timer>(), ClassOf<QueltProgressBar>()});
    // Pages, tabs, and what follows the cards of a zone.
    ComponentFactory::Add({ClassOf<RectPaginator>(), ClassOf<TabSelectionAnimation>(),
                           ClassOf<LoadingScreenPage>(), ClassOf<ScrollBarReseter>(),
                           ClassOf<ScrollerElementPositionManager>(), ClassOf<ScrollerTextManager>(),
                           ClassOf<DisableButtonsOnScrollerFill>()});
    // What moves and glows by itself.
    ComponentFactory::Add({ClassOf<AnimatorDelay>(), ClassOf<AnimatorPropertyHelper>(),
                           ClassOf<CanvasGroupFadeIn>(), ClassOf<GradientFill>(), ClassOf<GuiImageRotator>(),
                           ClassOf<ParticlesSystemScaler>(), ClassOf<SimpleEffectAnimator>(),
                           ClassOf<SpriteTextureAnimator>(), ClassOf<TextureAnimator>(),
                           ClassOf<UIGlowAnimation>()});
    // Landscapes.
    ComponentFactory::Add({ClassOf<Sky>(), ClassOf<Rays>(), ClassOf<Hills>(), ClassOf<Silhouette>(),
                           ClassOf<Glitter>(), ClassOf<Motes>(), ClassOf<QuietMotion>(),
                           ClassOf<VistaLight>()});
    // Keys and swipes.
    ComponentFactory::Add({ClassOf<PressButtonCommand>(), ClassOf<KeyCommandsChain>(),
                           ClassOf<SelectNextInputStringCommand>(), ClassOf<KeyboardController>(),
                           ClassOf<KeyboardsController>(), ClassOf<InputsManager>(), ClassOf<ZubKeyMap>(),
                           ClassOf<SetInputFieldTexture>(), ClassOf<UiElementSwipeCatcher>()});
    using platform::SharedAsset;
    // Shared assets have their own registry and their own ClassOf, a member of SharedAsset. The
    // qualified name matters: a bare ClassOf would mean platform::ClassOf, which the using
    // declaration at the top brings in for the component lists. These two classes therefore stand
    // here and not in one of the batches above.
    SharedAsset::Register(
        {SharedAsset::ClassOf<ScreenSleepController>(), SharedAsset::ClassOf<Nav2Manager>()});
}

} // namespace quelt
