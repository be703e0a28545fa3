#include "online/gloamdraft/board/DraftViewCard.h"

#include "foundation/Clock.h"
#include "online/gloamdraft/board/DraftCardStrip.h"
#include "platform/core/scene/Object.h"
#include "platform/world/MeshRenderer.h"
#include "uikit/cards/PrefabManager.h"
#include "uikit/input/FlexEventTrigger.h"

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

using This = DraftViewCard;

// Of the card's width.
constexpr float Raise = 0.053f;
constexpr double RaiseSeconds = 0.09;
// The graphics card takes larger pictures one in each frame.
constexpr int LargeWidth = 300;

const zub::Member members[] = {
    Required(Field<&This::turning>("turning")),
    Required(Field<&This::face>("face")),
    Required(Field<&This::highlight>("highlight")),
    Required(Field<&This::strip>("strip")),
};

// Whether no other picture has gone to the graphics card in this frame.
bool isFirstInFrame() {
    static std::int64_t last = -1;
    const std::int64_t now = zub::Clock::Current().Frame();
    return std::exchange(last, now) != now;
}

} // namespace

const zub::MemberTable This::Members{"DraftViewCard", &Component::Members, members};

void This::SetCardId(std::string id) {
    cardId_ = std::move(id);
    Owner().SetName(cardId_);
    coming_ = loader_ && !cardId_.empty() ? loader_(cardId_) : nullptr;
}

void This::OnFrame() {
    // One that has not been read yet is a single pixel.
    if (!coming_ || coming_->Width() <= 1) return;
    if (coming_->IsWaiting() && coming_->Width() > LargeWidth) {
        if (!isFirstInFrame()) return;
        coming_->SendAhead();
    }
    face->SetTexture(std::exchange(coming_, nullptr));
}

void This::SetHandlers(const FlexHandlerList& handlers) {
    Owner().Need<FlexEventTrigger>().SetHandlers(handlers);
}

void This::SetHighlight(Handle<Object> highlightTemplate) {
    if (std::exchange(highlighted_, highlightTemplate) != highlightTemplate)
        highlight->SetPrefab(highlightTemplate);
}

void This::SetRaised(bool isRaised) {
    if (std::exchange(isRaised_, isRaised) != isRaised)
        Animate(MoveLocal(*turning, {0, isRaised ? Raise : 0, 0}), RaiseSeconds);
}

void This::OnPointerEnter(PointerRecord&) {
    if (OnPointedAt) OnPointedAt(true);
}

void This::OnPointerExit(PointerRecord&) {
    if (OnPointedAt) OnPointedAt(false);
}

} // namespace quelt
