/*
 * Supplies the defaults: no debug picture, and a text from the dynamic type.
 */
#include "uikit/anim/IZubAnim.h"

#include "platform/core/scene/ClassTable.h"

namespace quelt {

void IZubAnim::CreateDebug(platform::Object&) {}

std::string IZubAnim::Text() const {
    return platform::detail::ClassText(typeid(*this));
}

} // namespace quelt
