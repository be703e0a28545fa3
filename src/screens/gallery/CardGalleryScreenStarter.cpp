/*
 * Opens the card gallery and starts its controller. Open replaces the given number of screens with
 * the gallery and then calls StartScreen on the starter found in it; StartScreen can also be
 * called by name through the member table.
 */
#include "screens/gallery/CardGalleryScreenStarter.h"

#include "platform/core/scene/Object.h"
#include "platform/core/scene/SceneManager.h"
#include "screens/gallery/CardGalleryController.h"
#include "screens/gallery/CardGalleryNet.h"
#include "screens/gallery/CardGalleryScript.h"
#include "shell/nav/Nav2Manager.h"

namespace quelt {

namespace {

const zub::Member members[] = {
    platform::Required(zub::Field<&CardGalleryScreenStarter::view>("view")),
    platform::Operation<&CardGalleryScreenStarter::StartScreen>("StartScreen"),
};

} // namespace

const zub::MemberTable CardGalleryScreenStarter::Members{"CardGalleryScreenStarter", &Component::Members,
                                                         members};

void CardGalleryScreenStarter::Open(int screensToPop) {
    Nav2Manager::Instance()->PopAndPushScreen("CardsGalleryScreen", screensToPop, [](Nav2Screen&) {
        platform::Find<CardGalleryScreenStarter>()->StartScreen();
    });
}

void CardGalleryScreenStarter::StartScreen() {
    // Both the net and the controller end with this call, while the answer may still be under way;
    // its callbacks refer to neither.
    CardGalleryNet net(*this);
    CardGalleryController().Startup(*view, net);
}

} // namespace quelt
