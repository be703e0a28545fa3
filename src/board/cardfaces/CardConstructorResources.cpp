/*
 * Looks up the pictures for card faces by alignment, by rarity and expansion, or by the kind of
 * coin. Frames and faction icons share one lookup that first maps unknown alignments to "good",
 * while a gem that isn't found gives null. The coins come from a current pair that
 * ChangeCostSprites fills, so it has to run before a coin is asked for.
 */
#include "board/cardfaces/CardConstructorResources.h"

#include "foundation/Errors.h"
#include "foundation/Logging.h"

#include <algorithm>

using zub::Field;

namespace quelt {

namespace {

using This = CardConstructorResources;

// The alignment has to be one of the four words in CorrectAlignment, in lower case, or the entry
// is never found.
const zub::Member alignedMembers[] = {
    Field<&AlignedSprite::alignment>("alignment"),
    Field<&AlignedSprite::sprite>("sprite"),
};
const zub::Member rarityMembers[] = {
    Field<&RaritySprite::rarity>("rarity"),
    Field<&RaritySprite::expansion>("expansion"),
    Field<&RaritySprite::sprite>("sprite"),
};
// The current pair, goldCoin and silverCoin, isn't bound here: ChangeCostSprites derives it from
// the two sets.
const zub::Member members[] = {
    Field<&This::frames>("frames"),
    Field<&This::factionIcons>("factionIcons"),
    Field<&This::gems>("gems"),
    Field<&This::originalGoldCoinSprite>("originalGoldCoinSprite"),
    Field<&This::originalSilverCoinSprite>("originalSilverCoinSprite"),
    Field<&This::blankGoldCoinSprite>("blankGoldCoinSprite"),
    Field<&This::blankSilverCoinSprite>("blankSilverCoinSprite"),
    Field<&This::fastDragon>("fastDragon"),
    Field<&This::slowDragon>("slowDragon"),
};

// Throws when the list has no entry for the corrected alignment, so both lists need one for each
// alignment in use, and "good" in any case as the fallback.
platform::SpritePtr spriteFor(const std::vector<AlignedSprite>& sprites, const std::string& alignment) {
    const std::string known = This::CorrectAlignment(alignment);
    const auto found = std::ranges::find(sprites, known, &AlignedSprite::alignment);
    if (found == sprites.end()) throw zub::KeyNotFoundError("no card parts for the alignment " + known);
    return found->sprite;
}

} // namespace

const zub::MemberTable AlignedSprite::Members{"AlignedSprite", nullptr, alignedMembers};
const zub::MemberTable RaritySprite::Members{"RaritySprite", nullptr, rarityMembers};
const zub::MemberTable This::Members{"CardConstructorResources", &Component::Members, members};

// The comparison is exact: "evil" stays "evil", but "Evil" and an empty text both become "good".
std::string CardConstructorResources::CorrectAlignment(const std::string& alignment) {
    for (const char* known : {"good", "evil", "sage", "wild"})
        if (alignment == known) return alignment;
    zub::ZubLogger::LogWarning("Alignment not set properly. Setting \"good\"");
    return "good";
}

platform::SpritePtr CardConstructorResources::GetFrame(const std::string& alignment) const {
    return spriteFor(frames, alignment);
}

platform::SpritePtr CardConstructorResources::GetAlignmentIcon(const std::string& alignment) const {
    return spriteFor(factionIcons, alignment);
}

platform::SpritePtr CardConstructorResources::GetGemIcon(const std::string& rarity,
                                                         const std::string& expansion) const {
    // Both keys have to match exactly, and the first match wins.
    for (const RaritySprite& gem : gems)
        if (gem.rarity == rarity && gem.expansion == expansion) return gem.sprite;
    return nullptr;
}

// Affects later calls of GetCostIcon. A face that is already set up keeps its coin until SetupCard
// runs for it again.
void CardConstructorResources::ChangeCostSprites(bool isBlank) {
    goldCoin = isBlank ? blankGoldCoinSprite : originalGoldCoinSprite;
    silverCoin = isBlank ? blankSilverCoinSprite : originalSilverCoinSprite;
}

} // namespace quelt
