#include "online/gloamdraft/board/DraftZoomCardView.h"

#include "board/input/zoom/CardSwipeManager.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Button.h"
#include "platform/ui/RawImage.h"
#include "uikit/input/InputModeBehaviour.h"
#include "uikit/input/InputModes.h"

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

using This = DraftZoomCardView;

const zub::Member members[] = {
    Required(Field<&This::inputModes>("inputModes")),
    Required(Field<&This::face>("face")),
    Required(Field<&This::exitButtons>("exitButtons")),
    Required(Field<&This::swipeManager>("swipeManager")),
    Required(Field<&This::pages>("pages")),
};

} // namespace

const zub::MemberTable This::Members{"DraftZoomCardView", &Component::Members, members};

void This::Open(const std::vector<std::string>& cardIds, std::size_t index) {
    inputModes->Push(Zoom(cardIds, index));
}

InputModePtr This::Zoom(std::vector<std::string> cardIds, std::size_t index) {
    const auto show = [this, cardIds = std::move(cardIds), index] {
        for (const Handle<Button>& button : exitButtons)
            button->OnClick.ReplaceAll([this] { inputModes->Pop(); });
        for (const std::string& id : cardIds) Object::Make(id, pages);
        swipeManager->Init(pages->Child(static_cast<int>(index)), pages->Children(),
                           [this](Handle<Object> page) { Show(page); });
        Show(pages->Child(static_cast<int>(index)));
    };
    const auto leave = [this] {
        pages->DestroyChildren();
        face->Texture = nullptr;
    };
    return InputModes::Create("Zoom", show, InputModes::Objects{Owner()}, leave);
}

void This::Show(Handle<Object> page) {
    face->Texture = loader_ ? loader_(page->Name()) : nullptr;
    swipeManager->Init(page, pages->Children());
}

} // namespace quelt
