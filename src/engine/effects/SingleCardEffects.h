#pragma once

#include <memory>
#include <string_view>

namespace QueltServerCore {

class Effect;

// The effects that are each written for one card. Null for a name that is none of them.
std::shared_ptr<Effect> MakeSingleCardEffect(std::string_view type);

} // namespace QueltServerCore
