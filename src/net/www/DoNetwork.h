#pragma once

#include <functional>
#include <string>

namespace quelt {

class ZubNetworkRequest;

// One request to the server on a screen of its own, for callers that have nothing to show meanwhile.
namespace DoNetwork {

constexpr const char* Screen = "DoNetworkScreen2";

// Opens a screen that tells what it waits for. `onSuccess` gets the reply's text and leads on: it pops that
// screen or lets another one take its place, `SetupPop(1)` before a push. A failure, also one that
// `onSuccess` throws, is told there, and "OK" leads back to the screen that asked.
void PushSubmitOnce(ZubNetworkRequest request, std::string title,
                    std::function<void(const std::string&)> onSuccess);

} // namespace DoNetwork

} // namespace quelt
