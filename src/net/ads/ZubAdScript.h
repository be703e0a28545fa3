#pragma once

#include "net/ads/AdData.h"
#include "platform/core/scene/Component.h"

#include <vector>

namespace quelt {

// Shows the makers' own advertisements in turn, as long as its screen is there. The list of them is fetched
// once:
//
//     <ads>
//         <ad url="#tournaments" image="https://.../cup.png" showTime="8"/>
//         <ad url="https://..." title="New cards">Thistle is out.</ad>
//     </ads>
//
// How an ad looks and what a "#" link does is up to those who listen to its events.
class ZubAdScript : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // In seconds, between two ads.
    float noAdTime = 3;
    // For ads that name no time.
    float defaultShowAdTime = 5;
    HandleAdEvent HandleShowAd;
    HandleAdEvent HandleHideAd;
    // For every ad of the list.
    HandleAdEvent FilterAd;
    HandleAdEvent HandleCustomAdClick;

    // Missing until the first one is chosen.
    const AdPtr& ActiveAd() const { return activeAd_; }
    const std::vector<AdPtr>& Ads() const { return ads_; }
    // Goes before those of the list, from the next time that one is loaded.
    void AddInitAd(AdPtr ad) { initAds_.push_back(std::move(ad)); }
    // Replaces the ads by those of this list. What stands before a mistake in it counts.
    void LoadAdFile(const std::string& text);
    // Keeps a list among the player's files, as "ads.xml".
    static void SaveAdFile(const std::string& text);
    void OnAdClick();

protected:
    void OnStart() override;

private:
    void ReadAds(const std::string& text);
    zub::Routine FetchAdFile();
    zub::Routine Rotate();
    zub::Routine FetchImage(AdPtr ad);
    void ChooseNext();

    std::vector<AdPtr> initAds_;
    std::vector<AdPtr> ads_;
    AdPtr activeAd_;
};

} // namespace quelt
