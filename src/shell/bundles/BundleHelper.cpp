/*
 * Builds the names and addresses under which bundles are asked for, out of card names, campaign
 * ids and numbers. It keeps no state; the host alone comes from the configuration, read anew in
 * each call.
 */
#include "shell/bundles/BundleHelper.h"

#include "client/Slug.h"
#include "foundation/CommonUtils.h"
#include "foundation/Configuration.h"
#include "foundation/Errors.h"
#include "foundation/Format.h"

namespace quelt {

using zub::CommonUtils::GetBundleName;

namespace {

// Indexed by the value of CampaignMissionPart, so the order must match that enum.
constexpr const char* partNames[] = {"writeup", "narration", "completenote"};

} // namespace

std::string BundleHelper::BASE_URL() {
    std::string host = zub::Configuration::Value("asset-host");
    if (host.empty()) return host;
    // With or without a slash at its end, the host gives the same address.
    if (!host.ends_with('/')) host += '/';
    return host + "queltbundles/";
}

std::string BundleHelper::BlankCard_Bundle(std::string_view cardName) {
    return "ChoiceCards/blank_" + GetBundleName(cardName);
}

std::vector<std::string> BundleHelper::BlankCard_Bundle(std::vector<std::string> cardNames) {
    // The vector is a copy, overwritten in place, so the result keeps the order and the number of
    // names.
    for (std::string& name : cardNames) name = BlankCard_Bundle(name);
    return cardNames;
}

std::string BundleHelper::GetFoilName(std::string_view cardName) {
    const std::size_t colon = cardName.find(':');
    // "Gorm:foil" is cut at its first colon, at index 4, and "Gorm" goes on to Slug. A name that
    // does not end in "foil" goes there whole, even with a colon in it.
    if (cardName.ends_with("foil")) {
        if (colon == cardName.npos)
            throw zub::ArgumentError("Trying to pass old-format foil name! Use regular card name instead");
        cardName = cardName.substr(0, colon);
    }
    return Slug(cardName, "-");
}

std::string BundleHelper::GetCampaignNarratorBundleName(std::string_view campaignId, int missionNumber,
                                                        CampaignMissionPart part) {
    // Mission 2 with the part Narration ends in "_2_narration".
    return zub::Format("{0}_{1}_{2}", GetBundleName(campaignId), missionNumber,
                       partNames[static_cast<int>(part)]);
}

std::string BundleHelper::GetTutorialNarratorBundleName(int tutorialNum, int clipNum) {
    return zub::Format("tutorial_narration_{0}_{1}", tutorialNum, clipNum);
}

} // namespace quelt
