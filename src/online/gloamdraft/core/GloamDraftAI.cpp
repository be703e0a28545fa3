/*
 * Scores the cards on offer for the computer player and picks the best. GloamDraftAIParser reads
 * the JSON text into a DraftAiFile, turns the category of each modifier into a set of card ids,
 * and hands the list to GloamDraftAI, which files it by id. Evaluate then sums for each card its
 * base score, its own modifiers and those that the cards already drafted hold for it.
 */
#include "online/gloamdraft/core/GloamDraftAI.h"

#include "foundation/StringUtils.h"
#include "foundation/Unicode.h"

#include <algorithm>
#include <limits>
#include <nlohmann/json.hpp>

namespace quelt {

using Ids = GloamDraftAI::Ids;
using Json = nlohmann::ordered_json;

namespace {

zub::ArgumentError notFound(const std::string& key) {
    return zub::ArgumentError(key + " not found");
}

struct FileCardMod : zub::Bindable {
    // Binds the fields to the keys of the JSON; FileCardInfo does the same and nests these in
    // mods. The member list comes first, as the table refers to it.
    const zub::MemberTable& GetMembers() const override {
        using Mod = FileCardMod;
        static const zub::Member members[] = {zub::Field<&Mod::modifier>("modifier"),
                                              zub::Field<&Mod::modifierType>("modifierType"),
                                              zub::Field<&Mod::category>("category")};
        static const zub::MemberTable table{"FileCardMod", nullptr, members};
        return table;
    }

    int modifier = 0;
    CardModifierType modifierType = CardModifierType::Drafted;
    std::string category;
};

struct FileCardInfo : zub::Bindable {
    const zub::MemberTable& GetMembers() const override {
        using Info = FileCardInfo;
        static const zub::Member members[] = {zub::Field<&Info::card>("card"),
                                              zub::Field<&Info::score>("score"),
                                              zub::Field<&Info::mods>("mods")};
        static const zub::MemberTable table{"FileCardInfo", nullptr, members};
        return table;
    }

    std::string card;
    int score = 0;
    std::vector<FileCardMod> mods;
};

struct DraftAiFile {
    explicit DraftAiFile(std::string_view text) {
        const Json json = Json::parse(text);
        // Throws when the key is missing, as the line for the cards does.
        categories = json.at("categories");
        zub::TypeOf<std::vector<FileCardInfo>>().FromJson(&cards, json.at("cards"));
    }

    std::map<std::string, Ids> categories;
    std::vector<FileCardInfo> cards;
};

// As the ids of cards are made, but with no letter left out.
std::string fix(const std::string& name) {
    std::u32string id = zub::ToLetters(name);
    for (char32_t& letter : id) {
        const bool isDigit = letter >= '0' && letter <= '9';
        // A character counts as a letter when its two cases differ. Each is replaced one for one:
        // "Gorm's Axe 2" becomes "gorm_s_axe_2", and an id in this form stays as it is.
        const bool isLetter = zub::ToLower(letter) != zub::ToUpper(letter);
        letter = isDigit || isLetter ? zub::ToLower(letter) : U'_';
    }
    return zub::FromLetters(id);
}

int countOf(const std::set<std::string>& category, const Ids& cards) {
    return static_cast<int>(
        std::ranges::count_if(cards, [&](const auto& id) { return category.contains(id); }));
}

// The first of the best; empty when there are no cards.
template <class Score>
std::string MaxOf(const Ids& cards, const Score& score) {
    std::string best;
    // The lowest float lets negative scores win too; with 0 here, a hand of negative scores would
    // give an empty id.
    float bestScore = std::numeric_limits<float>::lowest();
    for (const std::string& card : cards)
        if (const float itsScore = score(card); itsScore > bestScore) {
            best = card;
            bestScore = itsScore;
        }
    return best;
}

} // namespace

zub::EnumNames NamesOf(CardModifierType) {
    static constexpr zub::EnumName names[] = {
        {"Drafted", 0}, {"Passed", 1}, {"FutureDrafts", 2}, {"RoundDeduction", 3}, {"Loyalty", 4}};
    return names;
}

GloamDraftAI::GloamDraftAI(std::vector<CardInfo> cards) {
    for (CardInfo& info : cards) {
        // Copied first, as emplace may move from info even when the key is already there, and the
        // message needs the id.
        const std::string card = info.Card;
        if (!CardInfos.emplace(card, std::move(info)).second)
            throw zub::ArgumentError("There are two entries for " + card);
    }
}

const CardInfo& GloamDraftAI::Lookup(const std::string& card) const {
    const auto found = CardInfos.find(card);
    if (found == CardInfos.end()) throw notFound(card);
    return found->second;
}

std::string GloamDraftAI::Evaluate(const Ids& cards, const GloamDraftPlayer& player, int round) const {
    return MaxOf(cards, [&](const std::string& card) { return EvaluateCard(card, player, round); });
}

float GloamDraftAI::EvaluateCard(const std::string& card, const GloamDraftPlayer& player, int round) const {
    const CardInfo& info = Lookup(card);
    // A base of 512, a Drafted modifier of 3 with two matching cards in the deck, and a drafted
    // card whose FutureDrafts modifier of 10 covers this one give 512 + 6 + 10 = 528.
    float score = static_cast<float>(info.BaseScore);
    for (const CardModifier& modifier : info.Modifiers) score += EvaluateMod(player, round, modifier);
    return score + EvaluateFutureDrafts(card, player.Deck);
}

float GloamDraftAI::EvaluateFutureDrafts(const std::string& card, const Ids& drafted) const {
    float score = 0;
    // The modifiers read here are those of the drafted cards, not of the card on offer, so Lookup
    // must know the whole deck too.
    for (const std::string& own : drafted)
        for (const CardModifier& modifier : Lookup(own).Modifiers)
            if (modifier.ModifierType == CardModifierType::FutureDrafts && modifier.AppliesTo.contains(card))
                score += static_cast<float>(modifier.Modifier);
    return score;
}

float GloamDraftAI::EvaluateMod(const GloamDraftPlayer& player, int round, const CardModifier& modifier) {
    const int weight = modifier.Modifier;
    switch (modifier.ModifierType) {
    case CardModifierType::Drafted:
    case CardModifierType::Loyalty:
        return static_cast<float>(weight * countOf(modifier.AppliesTo, player.Deck));
    case CardModifierType::Passed:
        return static_cast<float>(weight * countOf(modifier.AppliesTo, player.PassedCards));
    case CardModifierType::FutureDrafts:
        // Adds nothing to the card that carries it; EvaluateFutureDrafts counts it for later cards
        // once this one is in the deck.
        return 0;
    case CardModifierType::RoundDeduction:
        // With weight 2 in round 3, one matching card gives -6 * 2 = -12, three give 0, and four
        // give 6.
        return static_cast<float>(-(round * weight) * (round - countOf(modifier.AppliesTo, player.Deck)));
    }
    throw zub::InvalidOperationError(zub::ToText(modifier.ModifierType));
}

GloamDraftAI GloamDraftAIParser::Parse(std::string_view text) {
    const DraftAiFile file(text);
    // Names and ids of a card end up as the same id, and the set keeps it once.
    std::map<std::string, std::set<std::string>> categories;
    for (const auto& [name, entries] : file.categories)
        for (const std::string& entry : entries)
            categories[name].insert(zub::StringUtils::NameToStringId(entry));
    std::vector<CardInfo> cards;
    for (const FileCardInfo& entry : file.cards) {
        // The id is taken as it stands, unlike the entries of categories, so it must already match
        // the ids in hands. The reference holds while the mods are added, as the vector grows only
        // with the next entry.
        CardInfo& info = cards.emplace_back(CardInfo{entry.card, entry.score, {}});
        for (const FileCardMod& mod : entry.mods) {
            // Asked of the file, since a category with an empty list has no entry in the map built
            // above; the [] below then adds an empty set, which matches no card.
            if (!file.categories.contains(mod.category)) throw notFound(mod.category);
            info.Modifiers.push_back({mod.modifier, mod.modifierType, categories[mod.category]});
        }
    }
    return GloamDraftAI(std::move(cards));
}

std::string GloamDraftAIParser::FixAiFile(std::string_view text) {
    DraftAiFile file(text);
    // Only the entries change; the names of categories and the ids in cards are written back as
    // they were read.
    for (auto& [name, entries] : file.categories) std::ranges::transform(entries, entries.begin(), &fix);
    Json json{{"categories", file.categories}, {"cards", {}}};
    zub::TypeOf<std::vector<FileCardInfo>>().ToJson(&file.cards, json["cards"]);
    return json.dump();
}

} // namespace quelt
