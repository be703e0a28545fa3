/*
 * Builds one animation for each card in a zone from a single ZubAnim and queues them together as
 * one parallel sequence.
 */
#include "app/table/ZoneAnim.h"

#include "platform/core/scene/Bindings.h"
#include "uikit/anim/SeqAnim.h"
#include "uikit/anim/ZubAnim.h"
#include "uikit/cards/ZubBaseScroller.h"

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

const zub::Member members[] = {Required(Field<&ZoneAnim::Zone>("zone")),
                               Required(Field<&ZoneAnim::Anim>("anim")), Operation<&ZoneAnim::Play>("Play")};

} // namespace

const zub::MemberTable ZoneAnim::Members{"ZoneAnim", &Component::Members, members};

void ZoneAnim::Play() {
    auto all = std::make_shared<SeqAnim>(SeqAnim::Mode::Parallel);
    for (const Handle<Object>& card : Zone->elements()) {
        // The same ZubAnim serves all cards, so its target has to be set anew right before each
        // CreateAnim.
        Anim->SetTargetParameter(card);
        all->Add(Anim->CreateAnim());
    }
    Anim->controller.Add(all);
}

} // namespace quelt
