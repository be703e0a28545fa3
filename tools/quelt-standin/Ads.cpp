#include "Ads.h"

#include "foundation/Base64.h"
#include "foundation/Text.h"

namespace standin {

namespace {

constexpr const char* ads = R"(<?xml version="1.0" encoding="utf-8"?>
<ads>
    <ad url="#tournaments" title="Tournaments" showTime="4">Eight players, three rounds, one winner.</ad>
    <ad url="URL/ads/lamp.png" image="URL/ads/lamp.png" showTime="3.5"/>
    <ad url="https://example.com/" title="An example">Opens a web page.</ad>
</ads>
)";

constexpr const char* adsForPlayers = R"(<?xml version="1.0" encoding="utf-8"?>
<ads>
    <ad url="" title="On your own machine" showTime="12">This server runs as long as your game does, and keeps everything you win.</ad>
    <ad url="" title="Your rivals" showTime="12">The computer plays everyone you meet here.</ad>
    <ad url="#tournaments" title="Tournaments" showTime="8">Eight players, three rounds, one winner. The next one begins soon.</ad>
</ads>
)";

// A lamp in the dark.
constexpr const char* lamp =
    "iVBORw0KGgoAAAANSUhEUgAAACAAAAAMCAMAAAA0yk+LAAAAGFBMVEUeGCg8LSxbQjB6WDSYbTm3gz3WmEH1rkYeG2mAAAAAUElEQVR4"
    "2o2QSQ7AIAzEUqDh/z8mMykSc2nwBQmb1WzzCKZgqgkSpe1CNqpH8AYYj4SeGtKDjJig+NbTu8+ACQrucRMUR5SXrJ958VG/X70ApBoD"
    "aSnZ+2MAAAAASUVORK5CYII=";

} // namespace

void RegisterAds(Calls& calls, std::function<std::string()> url, bool isForPlayers) {
    for (const char* platform : {"steam", "android", "ios"})
        calls.Add(std::string("GET /ads/quelt-") + platform + ".xml", [url, isForPlayers](const Request&) {
            return Reply{200, zub::ReplaceAll(isForPlayers ? adsForPlayers : ads, "URL", url()), "text/xml"};
        });
    calls.Add("GET /ads/lamp.png", [](const Request&) {
        return Reply{200, zub::FromBase64(lamp), "image/png"};
    });
}

} // namespace standin
