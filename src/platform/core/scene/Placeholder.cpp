/*
 * Builds an object that carries a message, and lists that message as "message" in a member table
 * that continues Component's.
 */
#include "platform/core/scene/Placeholder.h"

#include "platform/core/scene/Object.h"

namespace platform {

namespace {

const zub::Member members[] = {zub::Field<&Placeholder::Message>("message")};

} // namespace

const zub::MemberTable Placeholder::Members{"Placeholder", &Component::Members, members};

Handle<Object> Placeholder::Make(std::string message, Object* parent) {
    Handle<Object> object = Object::Make("Placeholder", parent);
    // Add may wake the component, and Message is still empty then.
    object->Add<Placeholder>()->Message = std::move(message);
    return object;
}

} // namespace platform
