#pragma once

#include "platform/core/scene/Handle.h"
#include "screens/decklists/ListDecksNet.h"
#include "screens/gallery/CardGalleryController.h"

namespace quelt {

// Fetches the gallery's foils through the same request that the deck lists use.
class CardGalleryNet : public ICardGalleryNet {
public:
    // Answers come as long as it lives.
    explicit CardGalleryNet(platform::Component& owner) : owner_(owner) {}

    void SyncFoils(std::function<void(const Foils&)> onSuccess,
                   std::function<void(std::exception_ptr)> onFail) override {
        // Only the owner and the callbacks are passed on, so this object may be destroyed before
        // the answer arrives.
        ListDecksNet::FetchFoils(*owner_, std::move(onSuccess), std::move(onFail));
    }

private:
    platform::Handle<platform::Component> owner_;
};

} // namespace quelt
