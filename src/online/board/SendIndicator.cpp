#include "online/board/SendIndicator.h"

#include "platform/ui/Label.h"

namespace quelt {

using platform::Required;
using zub::Field;

namespace {

const zub::Member members[] = {
    Required(Field<&SendIndicator::Text>("text")),
    Required(Field<&SendIndicator::Sending>("sending")),
    Required(Field<&SendIndicator::Waiting>("waiting")),
};

constexpr double patience = 10;

} // namespace

const zub::MemberTable SendIndicator::Members{"SendIndicator", &Component::Members, members};

void SendIndicator::OnEnabled() {
    StopRoutine(explaining_);
    explaining_ = StartRoutine(Explain());
}

zub::Routine SendIndicator::Explain() {
    Text->SetText(Sending);
    co_await zub::Seconds(patience);
    Text->SetText(Waiting);
}

} // namespace quelt
