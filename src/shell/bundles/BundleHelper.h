#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace quelt {

// The voiced parts of a campaign mission.
enum class CampaignMissionPart : int { Writeup, Narration, CompleteNote };

// The names of the game's bundles and of the assets in them.
class BundleHelper {
public:
    // Assets.
    static constexpr const char* BLANK_CARD = "texture.png";
    static constexpr const char* MATERIAL = "foil.mat";
    static constexpr const char* TEXTURE = "texture";
    static constexpr const char* NARRATOR_ASSETNAME = "audioclip";
    static constexpr const char* SPRITE = "sprite";

    // Play lists: for the menus, and for the two players' turns.
    static constexpr const char* MUSIC_BUNDLE = "background";
    static constexpr const char* MYTURNMUSIC_BUNDLE = "myturn";
    static constexpr const char* OPPTURNMUSIC_BUNDLE = "oppturn";

    // Bundles that are installed with the game. Those of cards have one picture or sound for each card id.
    static constexpr const char* AVATARS_BUNDLE = "avatars";
    static constexpr const char* PLAYMATS_BUNDLE = "playmats";
    static constexpr const char* ENVIRONMENTS_BUNDLE = "environments";
    static constexpr const char* CARDFACES256_BUNDLE = "cardfaces256";
    static constexpr const char* CARDFACES1024_BUNDLE = "cardsfaces";
    static constexpr const char* CARDFACESCROPPED_BUNDLE = "cardsfacescropped";
    static constexpr const char* CAMPAIGNCUTSCENES_BUNDLE = "campaigncutscene";
    static constexpr const char* TUTORIAL_NARRATOR_BUNDLE = "tutorialnarration";
    static constexpr const char* CARDS_SOUND_BUNDLE = "cardssound";

    // The collection of narrators' voices on the asset host.
    static constexpr const char* NARRATOR_BUNDLE = "narrator";

    // The root of all collections on the asset host, with "/" at its end. Empty when no host is configured.
    static std::string BASE_URL();

    // The bundle of a card's face without writing.
    static std::string BlankCard_Bundle(std::string_view cardName);
    static std::vector<std::string> BlankCard_Bundle(std::vector<std::string> cardNames);
    // The bundle of a card's foil: of "Gorm:foil" it is "gorm". Throws an ArgumentError for names like
    // "gormfoil".
    static std::string GetFoilName(std::string_view cardName);
    static std::string GetCampaignNarratorBundleName(std::string_view campaignId, int missionNumber,
                                                     CampaignMissionPart part);
    static std::string GetTutorialNarratorBundleName(int tutorialNum, int clipNum);
};

} // namespace quelt
