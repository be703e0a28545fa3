#pragma once

#include "cards/ItemRepository.h"

#include <exception>
#include <functional>

namespace quelt {

class CardGalleryScript;

// Asks the server for the foils that the player owns.
class ICardGalleryNet {
public:
    using Foils = QueltServerCore::ItemRepository::Items;

    virtual ~ICardGalleryNet() = default;
    virtual void SyncFoils(std::function<void(const Foils&)> onSuccess,
                           std::function<void(std::exception_ptr)> onFail) = 0;
};

// Brings the owned foils up to date before the gallery shows its cards.
class CardGalleryController {
public:
    // Without an answer the foils are those that were told last. `net` is used within this call only.
    void Startup(CardGalleryScript& view, ICardGalleryNet& net);
};

} // namespace quelt
