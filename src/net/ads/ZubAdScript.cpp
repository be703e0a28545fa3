/*
 * Fetches a list of ads as XML and shows them in turn. OnStart begins two routines that meet only
 * in the list: FetchAdFile fills it once, and Rotate keeps choosing an ad, fetches its picture
 * when needed, and raises the events to show and hide it. Listeners of FilterAd can keep an ad out
 * while the list is read. A click goes to the browser, or to an event when the address starts with
 * "#".
 */
#include "net/ads/ZubAdScript.h"

#include "client/QueltClientConfig.h"
#include "foundation/Clock.h"
#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "foundation/Text.h"
#include "foundation/XmlExtensions.h"
#include "platform/core/Build.h"
#include "platform/core/DataFiles.h"
#include "platform/core/Device.h"
#include "platform/core/PlatformServices.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Random.h"
#include "platform/core/WebRequest.h"
#include "platform/drawing/Picture.h"

#include <algorithm>
#include <pugixml.hpp>

using zub::ZubLogger;

namespace quelt {

namespace {

using zub::Field;

const zub::Member members[] = {Field<&ZubAdScript::noAdTime>("noAdTime"),
                               Field<&ZubAdScript::defaultShowAdTime>("defaultShowAdTime"),
                               Field<&ZubAdScript::HandleShowAd>("HandleShowAd"),
                               Field<&ZubAdScript::HandleHideAd>("HandleHideAd"),
                               Field<&ZubAdScript::FilterAd>("FilterAd"),
                               Field<&ZubAdScript::HandleCustomAdClick>("HandleCustomAdClick"),
                               platform::Operation<&ZubAdScript::OnAdClick>("OnAdClick")};

constexpr int longestFetch = 30;

// 0 when there is none, or something else.
float showTimeOf(const pugi::xml_node& element) {
    try {
        return zub::ParseFloat(element.attribute("showTime").value());
    } catch (const zub::FormatError&) {
        return 0;
    }
}

AdPtr readAd(const pugi::xml_node& element, float defaultShowTime) {
    auto ad = std::make_shared<AdData>();
    ad->url = zub::XmlExtensions::GetRequiredAttribute(element, "url");
    ad->imageUrl = element.attribute("image").value();
    ad->md5 = element.attribute("md5").value();
    const float showTime = showTimeOf(element);
    // A missing, unreadable or non-positive time gives the default: "8" stays 8, while "-2" is
    // replaced.
    ad->showTime = showTime > 0 ? showTime : defaultShowTime;
    if (const pugi::xml_attribute title = element.attribute("title")) {
        // Only an ad with a title needs content; without a title, neither text is read.
        if (!element.first_child()) throw zub::FormatError("An ad with a title has no text");
        ad->title = title.value();
        ad->description = zub::XmlExtensions::InnerText(element);
    }
    return ad;
}

platform::SpritePtr decode(const std::string& bytes) {
    try {
        const auto* first = reinterpret_cast<const std::uint8_t*>(bytes.data());
        return platform::Sprite::Of(platform::Texture::Of(platform::Picture::Decode({first, bytes.size()}),
                                                          platform::TextureUse::Scaled));
    } catch (const zub::FormatError& error) {
        ZubLogger::LogWarning(error.Message());
        // Without a sprite the ad counts as not fetched, and Rotate tries again when its turn
        // comes round.
        return nullptr;
    }
}

} // namespace

const zub::MemberTable ZubAdScript::Members{"ZubAdScript", &Component::Members, members};

void ZubAdScript::OnStart() {
    StartRoutine(FetchAdFile());
    // Need not wait for the list: while that is empty, Rotate looks again every second.
    StartRoutine(Rotate());
}

zub::Routine ZubAdScript::FetchAdFile() {
    const std::string host = QueltClientConfig::HouseAdsUrl();
    if (host.empty()) co_return;
    // The time keeps caches from answering.
    const std::string url = zub::Format("{0}{1}.xml?t={2}", host, platform::ThisBuild.HouseAdsSuffix,
                                        zub::Clock::Current().UtcNow().Ticks);
    ZubLogger::Log("Fetching" + url);
    platform::WebRequest request("get", url);
    request.Timeout = longestFetch;
    const std::shared_ptr<platform::WebExchange> exchange = request.Send();
    co_await exchange;
    if (exchange->Reply().IsSuccess())
        LoadAdFile(exchange->Reply().Body);
    else
        ZubLogger::Log("Error loading {0}: {1}", url, exchange->Reply().Error);
}

void ZubAdScript::LoadAdFile(const std::string& text) {
    // Starts over from the initial ads, so that loading twice does not list ads twice, and an
    // empty text leaves just the initial ones.
    ads_ = initAds_;
    if (text.empty()) return;
    try {
        // Ads are added one by one, so those before a faulty one stay: when the third of five
        // throws, the first two are kept and the last three are missing.
        ReadAds(text);
    } catch (const std::exception& error) {
        ZubLogger::LogWarning(std::string("Error in parsing ads: ") + error.what());
    }
}

void ZubAdScript::SaveAdFile(const std::string& text) {
    platform::DataFiles::Shared().Write("ads.xml", text);
}

void ZubAdScript::ReadAds(const std::string& text) {
    const pugi::xml_document document = zub::XmlExtensions::ParseXml(text, "The list of ads");
    pugi::xpath_node_set elements = document.select_nodes("//ad");
    // An XPath result need not be in document order; sorting makes the order of the file that of
    // the rotation.
    elements.sort();
    for (const pugi::xpath_node& element : elements) {
        const AdPtr ad = readAd(element.node(), defaultShowAdTime);
        // Listeners have to clear IsEnabled before Raise returns, since it is read right
        // afterwards.
        FilterAd.Raise(ad);
        if (ad->IsEnabled) ads_.push_back(ad);
    }
}

zub::Routine ZubAdScript::Rotate() {
    while (true) {
        ChooseNext();
        // This copy keeps the ad alive through the waits below, even if the list is replaced
        // meanwhile, and makes sure that the ad hidden is the one that was shown.
        const AdPtr ad = activeAd_;
        // The picture stays in the ad, so later rounds show it without another request.
        if (ad && !ad->image && !ad->imageUrl.empty()) {
            zub::Routine fetch = FetchImage(ad);
            co_await fetch;
        }
        // Reached without an ad or when its picture could not be had. The pause keeps the loop
        // from spinning; then the next ad gets its turn. An ad of text alone has no imageUrl and
        // passes.
        if (!ad || (!ad->image && !ad->imageUrl.empty())) {
            co_await zub::Seconds(1);
            continue;
        }
        HandleShowAd.Raise(ad);
        co_await zub::Seconds(ad->showTime);
        HandleHideAd.Raise(ad);
        co_await zub::Seconds(noAdTime);
    }
}

void ZubAdScript::ChooseNext() {
    // With no active ad, OnAdClick does nothing.
    if (ads_.empty()) return activeAd_.reset();
    const auto now = std::find(ads_.begin(), ads_.end(), activeAd_);
    const int count = static_cast<int>(ads_.size());
    // The search compares pointers, so at first, or when a new list lacks the active ad, the start
    // is random. After that it goes in order and wraps: with three ads, index 2 is followed by (2
    // + 1) % 3 = 0.
    const int next = now == ads_.end() ? platform::Random::Range(0, count)
                                       : static_cast<int>(now - ads_.begin() + 1) % count;
    activeAd_ = ads_[static_cast<std::size_t>(next)];
}

// The pointer is taken by value because the routine is suspended during the request and needs its
// own hold on the ad.
zub::Routine ZubAdScript::FetchImage(AdPtr ad) {
    platform::WebRequest request("get", ad->imageUrl);
    request.Timeout = longestFetch;
    const std::shared_ptr<platform::WebExchange> exchange = request.Send();
    co_await exchange;
    if (exchange->Reply().IsSuccess())
        ad->image = decode(exchange->Reply().Body);
    else
        ZubLogger::Log("Error loading {0}: {1}", ad->imageUrl, exchange->Reply().Error);
}

void ZubAdScript::OnAdClick() {
    if (!activeAd_) return;
    const std::string& url = activeAd_->url;
    platform::PlatformServices::Analytics().SendEvent("ad", {{"click", url}});
    // An ad with an empty address does nothing more than the event sent above.
    if (url.starts_with('#'))
        HandleCustomAdClick.Raise(activeAd_);
    else if (!url.empty())
        platform::Device::OpenAddress(url);
}

} // namespace quelt
