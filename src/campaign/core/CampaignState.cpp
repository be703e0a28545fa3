#include "campaign/core/CampaignState.h"

#include "foundation/ObjectExtensions.h"
#include "foundation/ZubRandom.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace QueltCampaignCore {

using QueltServerCore::Deck;
using QueltServerCore::DeckItem;
using QueltServerCore::DeckOptions;

namespace {

using Json = nlohmann::ordered_json;

Json writeDeck(const DeckOptions& options) {
    return {{"Deck", Json::parse(options.Source().ToJson())},
            {"Hand", Json::parse(Deck(options.Hand).ToJson())["Items"]},
            {"Shuffle", options.Shuffle}};
}

std::shared_ptr<const DeckOptions> readDeck(const Json& json) {
    if (json.is_null()) return nullptr;
    const auto deckOf = [](const Json& record) { return Deck::FromJson(record.dump()); };
    auto options =
        std::make_shared<DeckOptions>(deckOf(json.at("Deck")), deckOf({{"Items", json.at("Hand")}}).Items);
    options->Shuffle = json.at("Shuffle");
    return options;
}

// A number that fits the member, else a FormatError.
int readNumber(const Json& json, const char* name) {
    int value = 0;
    zub::TypeOf<int>().FromJson(&value, json.at(name));
    return value;
}

CampaignState read(const Json& json) {
    CampaignState state;
    state.Inventory = json.at("Inventory").get<CampaignState::CardCounts>();
    state.UnclaimedRewards = json.at("UnclaimedRewards").get<CampaignState::CardCounts>();
    state.Phase = static_cast<CampaignPhase>(readNumber(json, "Phase"));
    state.MaxLevel = readNumber(json, "MaxLevel");
    state.CurrentLevel = readNumber(json, "CurrentLevel");
    state.Deck = readDeck(json.at("Deck"));
    state.NumberOfRestarts = readNumber(json, "NumberOfRestarts");
    state.RandomSeed = readNumber(json, "RandomSeed");
    return state;
}

zub::PrefString stored(const std::string& campaignId) {
    return zub::PrefString(campaignId, true);
}

} // namespace

CampaignState::CampaignState(const DeckStruct* startingDeck)
    : MaxLevel(1), CurrentLevel(1), RandomSeed(zub::ZubRandom::GenerateRandomSeed()) {
    if (!startingDeck) return;
    Deck = std::make_shared<const DeckOptions>(startingDeck->GetDeck());
    for (const std::string& card : startingDeck->Cards) Inventory[card] = 1;
}

CampaignState CampaignState::SetPhase(CampaignPhase phase) const {
    CampaignState copy = *this;
    copy.Phase = phase;
    return copy;
}

CampaignState CampaignState::SetCurrentLevel(int level) const {
    CampaignState copy = *this;
    copy.CurrentLevel = level;
    copy.MaxLevel = std::max(level, MaxLevel);
    return copy;
}

CampaignState CampaignState::NextLevel() const {
    CampaignState copy = ClearMoves();
    copy.CurrentLevel = CurrentLevel + 1;
    if (CurrentLevel >= MaxLevel) copy.MaxLevel = MaxLevel + 1;
    return copy;
}

CampaignState CampaignState::ResetCampaign() const {
    CampaignState copy = ClearMoves();
    copy.Phase = CampaignPhase::AfterBattleLoss;
    ++copy.NumberOfRestarts;
    return copy;
}

CampaignState CampaignState::ClearMoves() const {
    CampaignState copy = *this;
    copy.RandomSeed = zub::ZubRandom::GenerateRandomSeed();
    return copy;
}

CampaignState CampaignState::SetDeck(const QueltServerCore::Deck* deck) const {
    CampaignState copy = *this;
    copy.Deck = nullptr;
    if (!deck) return copy;
    auto options = std::make_shared<DeckOptions>(*deck);
    options->Shuffle = !Deck || Deck->Shuffle;
    copy.Deck = std::move(options);
    return copy;
}

CampaignState CampaignState::AddCardToInventory(const DeckItem& item) const {
    CampaignState copy = *this;
    copy.Inventory[item.Name] += item.Count;
    return copy;
}

CampaignState CampaignState::AddUnclaimedReward(const DeckItem& item) const {
    CampaignState copy = *this;
    copy.UnclaimedRewards[item.Name] += item.Count;
    return copy;
}

CampaignState CampaignState::ClearUnclaimedRewards() const {
    CampaignState copy = *this;
    copy.UnclaimedRewards.clear();
    return copy;
}

std::string CampaignLogic::Serialize(const CampaignState& state) {
    const Json json = {
        {"Inventory", Json(state.Inventory)},         {"UnclaimedRewards", Json(state.UnclaimedRewards)},
        {"Phase", static_cast<int>(state.Phase)},     {"MaxLevel", state.MaxLevel},
        {"CurrentLevel", state.CurrentLevel},         {"Deck", state.Deck ? writeDeck(*state.Deck) : Json()},
        {"NumberOfRestarts", state.NumberOfRestarts}, {"RandomSeed", state.RandomSeed}};
    return zub::ObjectExtensions::PrintJson(json);
}

CampaignState CampaignLogic::DeserializeCampaign(std::string_view json) {
    try {
        return read(zub::ObjectExtensions::ParseJson(json));
    } catch (const Json::exception& error) {
        throw zub::FormatError(std::string("This is no campaign: ") + error.what());
    }
}

CampaignState CampaignLogic::AddUnclaimedRewards(CampaignState state, const std::vector<DeckItem>& items) {
    for (const DeckItem& item : items) state = state.AddUnclaimedReward(item);
    return state;
}

CampaignState CampaignLogic::AddCardsToInventory(CampaignState state, const std::vector<DeckItem>& items) {
    for (const DeckItem& item : items) state = state.AddCardToInventory(item);
    return state;
}

zub::Exceptional<CampaignState> CampaignStorage::Load(const std::string& campaignId) const {
    return zub::Exceptional<CampaignState>::From(
        [&] { return CampaignLogic::DeserializeCampaign(stored(campaignId).StringValue().value_or("")); });
}

zub::PrefBool CampaignStorage::WonToTheEnd(const std::string& campaignId) {
    return zub::PrefBool(campaignId + "Won", false, true);
}

void CampaignStorage::Save(const std::string& campaignId, const CampaignState& state) {
    const std::optional<std::string> before = stored(campaignId).StringValue();
    if (before && Load(campaignId).IsException()) stored(campaignId + "Unreadable").SetStringValue(before);
    stored(campaignId).SetStringValue(CampaignLogic::Serialize(state));
}

void CampaignStorage::DeleteSave(const std::string& campaignId) {
    stored(campaignId).Delete();
    WonToTheEnd(campaignId).Delete();
}

} // namespace QueltCampaignCore
