#pragma once

namespace platform {
class Button;
}

namespace quelt {

// An arrow that turns pages. It stays where it is and dims when there is no further page.
void OfferPage(platform::Button& arrow, bool isThere);

} // namespace quelt
