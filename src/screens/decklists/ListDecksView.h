#pragma once

#include "platform/core/scene/Component.h"
#include "platform/core/scene/SharedAsset.h"
#include "platform/drawing/Texture.h"
#include "screens/decklists/IListDecksView.h"

namespace platform {
class Button;
class Label;
} // namespace platform

namespace quelt {

class InfoPopupV2;
class RectPaginator;

// Shows pages of decks.
class ListDecksView : public platform::Component, public IListDecksView {
public:
};

} // namespace quelt
