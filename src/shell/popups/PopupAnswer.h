#pragma once

namespace quelt {

// One of the answers that a message box offers.
enum class PopupAnswer { None, First, Second };

} // namespace quelt
