/*
 * Publishes the indicator field and the class name in a member table; the component adds no
 * behaviour of its own.
 */
#include "shell/popups/NetworkActivityIndicator.h"

#include "platform/core/scene/Object.h"

namespace quelt {

namespace {

const zub::Member members[] = {zub::Field<&NetworkActivityIndicator::indicator>("indicator")};

} // namespace

const zub::MemberTable NetworkActivityIndicator::Members{"NetworkActivityIndicator", &Component::Members,
                                                         members};

} // namespace quelt
