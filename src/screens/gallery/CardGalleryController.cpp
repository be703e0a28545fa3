/*
 * Shows the gallery as loading, fetches the owned foils if the player is signed in, and ends the
 * loading state on success and failure alike.
 */
#include "screens/gallery/CardGalleryController.h"

#include "client/LoginInfo.h"
#include "platform/core/scene/Handle.h"
#include "screens/gallery/CardGalleryScript.h"

namespace quelt {

void CardGalleryController::Startup(CardGalleryScript& view, ICardGalleryNet& net) {
    view.Setup({.IsLoading = true});
    // Holds a handle, not a reference, because the view may be gone when the answer comes.
    const auto show = [view = platform::Handle<CardGalleryScript>(view)] {
        if (view) view->Setup({.IsLoading = false});
    };
    if (!LoginInfo::IsSignedIn()) return show();
    net.SyncFoils(
        [show](const ICardGalleryNet::Foils& foils) {
            // Saved before show, so the gallery finds the new foils.
            QueltServerCore::ItemRepository::SaveAllItems(QueltServerCore::ItemRepository::FoilCategory,
                                                          foils);
            show();
        },
        [show](const std::exception_ptr&) { show(); });
}

} // namespace quelt
