// What bug reports tell of the device. What nobody can find out here is empty or 0.

#include "net/diag/BugReporter.h"
#include "platform/core/Device.h"
#include "platform/drawing/Window.h"
#include "platform/ui/UserInterface.h"

namespace quelt {

namespace {

// Gives the word that goes into the report for the kind of connection.
const char* nameOf(platform::Reachability internet) {
    using enum platform::Reachability;
    if (internet == NotReachable) return "NotReachable";
    // Whatever is neither of the two named values counts as LocalNetwork.
    return internet == CarrierData ? "CarrierData" : "LocalNetwork";
}

} // namespace

// Both ways of sending a report read this list, the form only if its toggle is on. Each pair ends
// up as a line of text, so eight processors read "processorCount:8", and a value left empty gives
// a line that ends in the colon.
platform::WebPairs BugReporter::GetSystemInfoJson() {
    const platform::DeviceFacts& device = platform::Device::Facts();
    // Taken from the current window, so this relies on the user interface being there.
    const platform::GraphicsFacts graphics = platform::UserInterface::Current().Window().Graphics();
    // What every device can do that the game runs on: OpenGL 3.3 asks for it.
    constexpr const char* always = "True";
    // The order here is the order of the lines in the report. Values are all text, which is why
    // the numbers pass through to_string. Some are read from the device or the graphics window at
    // the time of the call; the literals are the same on whatever device the report comes from.
    return {
        {"deviceModel", device.Model},
        {"deviceName", device.Name},
        {"deviceType", device.Type},
        {"graphicsDeviceID", "0"},
        {"graphicsDeviceName", graphics.Name},
        {"graphicsDeviceType", "OpenGL"},
        {"graphicsDeviceVendor", graphics.Vendor},
        {"graphicsDeviceVendorID", "0"},
        {"graphicsDeviceVersion", graphics.Version},
        {"graphicsMemorySize", "0"},
        {"graphicsMultiThreaded", "False"},
        {"graphicsShaderLevel", "0"},
        {"maxTextureSize", std::to_string(graphics.LargestTexture)},
        {"npotSupport", "Full"},
        {"operatingSystem", device.OperatingSystem},
        {"processorCount", std::to_string(device.ProcessorCount)},
        {"processorFrequency", std::to_string(device.ProcessorMegahertz)},
        {"processorType", device.ProcessorType},
        {"supportedRenderTargetCount", "8"},
        {"supports3DTextures", always},
        {"supportsComputeShaders", ""},
        {"supportsImageEffects", always},
        {"supportsInstancing", always},
        {"supportsRawShadowDepthSampling", always},
        {"supportsRenderToCubemap", always},
        {"supportsShadows", always},
        {"supportsSparseTextures", ""},
        {"systemMemorySize", std::to_string(device.MemoryMegabytes)},
        {"systemLanguage", device.Language},
        {"internetReachability", nameOf(platform::Device::Internet())},
    };
}

} // namespace quelt
