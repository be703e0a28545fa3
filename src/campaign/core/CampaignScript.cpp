#include "campaign/core/CampaignScript.h"

#include "cards/IXmlLoader.h"
#include "foundation/ZubRandom.h"
#include "platform/core/LuaScript.h"

#include <cmath>
#include <optional>

namespace QueltCampaignCore {

using platform::LuaClass;
using platform::LuaField;
using platform::LuaMethod;
using platform::LuaValue;

const LuaClass<DeckStruct>& LuaTypeOf(const DeckStruct*) {
    static const LuaClass<DeckStruct> type{
        "DeckStruct",
        {LuaField("Cards", &DeckStruct::Cards), LuaField("Name", &DeckStruct::Name),
         LuaMethod("Named", &DeckStruct::Named), LuaMethod("AddRange", &DeckStruct::AddRange),
         LuaMethod("Shuffle", &DeckStruct::Shuffle), LuaMethod("Choose", &DeckStruct::Choose),
         LuaMethod("Multiply", &DeckStruct::Multiply)}};
    return type;
}

const LuaClass<CampaignStep>& LuaTypeOf(const CampaignStep*) {
    static const LuaClass<CampaignStep> type{"CampaignStep", {}};
    return type;
}

const LuaClass<CampaignStepWon>& LuaTypeOf(const CampaignStepWon*) {
    static const LuaClass<CampaignStepWon> type{
        "CampaignStepWon", LuaTypeOf((const CampaignStep*)nullptr), {}};
    return type;
}

const LuaClass<CampaignStepEncounter>& LuaTypeOf(const CampaignStepEncounter*) {
    using Step = CampaignStepEncounter;
    static const LuaClass<Step> type{
        "CampaignStepEncounter",
        LuaTypeOf((const CampaignStep*)nullptr),
        {LuaField("Name", &Step::Name), LuaField("Image", &Step::Image), LuaField("Writeup", &Step::Writeup),
         LuaField("Narration", &Step::Narration), LuaField("CompleteNote", &Step::CompleteNote),
         LuaField("CardUpgrade", &Step::CardUpgrade), LuaField("Tip", &Step::Tip),
         LuaField("PlayerHealth", &Step::PlayerHealth), LuaField("PlayerDecks", &Step::PlayerDecks),
         LuaField("AiName", &Step::AiName), LuaField("AiHealth", &Step::AiHealth),
         LuaField("AiAvatar", &Step::AiAvatar), LuaField("AiPlaymat", &Step::AiPlaymat)}};
    return type;
}

namespace {

using Decks = platform::LuaRest<DeckStruct>;

// Whatever a script gives as a text counts as one. Nothing but these keys must be there.
std::string text(const platform::LuaTable& encounter, const char* key) {
    const LuaValue value = encounter.Get(key);
    if (value.IsNil()) throw platform::LuaRuntimeError(std::string("An encounter needs ") + key);
    return value.Text();
}

// Halves go to the even number.
int wholeNumber(const LuaValue& value) {
    return value.IsNil() ? 0 : static_cast<int>(std::nearbyint(value.As<double>()));
}

DeckStruct deck(const LuaValue& value) {
    return value.As<std::optional<DeckStruct>>().value_or(DeckStruct());
}

std::shared_ptr<const CampaignStepEncounter> encounter(const platform::LuaTable& table) {
    auto step = std::make_shared<CampaignStepEncounter>();
    step->AiDeck = table.Get("ai_deck").As<DeckStruct>().GetDeck(deck(table.Get("ai_hand")));
    const LuaValue playerDecks = table.Get("player_deck");
    if (!playerDecks.IsNil()) step->PlayerDecks = playerDecks.As<std::vector<DeckStruct>>();
    step->Name = text(table, "name");
    step->Image = text(table, "image");
    step->Writeup = text(table, "writeup");
    step->Narration = text(table, "narration");
    step->CompleteNote = text(table, "complete_note");
    step->CardUpgrade = text(table, "cardUpgrade");
    step->Tip = text(table, "tip");
    step->AiName = text(table, "ai_name");
    step->AiAvatar = text(table, "ai_avatar");
    step->AiPlaymat = text(table, "ai_playmat");
    step->PlayerHealth = wholeNumber(table.Get("player_health"));
    step->AiHealth = wholeNumber(table.Get("ai_health"));
    for (const std::string& card : deck(table.Get("ai_inPlay")).Cards)
        step->AiInPlay.emplace_back(card, QueltServerCore::CardLocation::InPlay);
    return step;
}

DeckStruct joined(const Decks& decks) {
    DeckStruct all;
    for (const DeckStruct& deck : decks) all = all.AddRange(deck.Cards);
    return all;
}

void addLibrary(platform::LuaScript& script) {
    script.SetGlobal("deck", [](const platform::LuaRest<std::string>& cards) { return DeckStruct(cards); });
    script.SetGlobal("shuffle",
                     [](const DeckStruct& deck) { return deck.Shuffle(CampaignScript::RandomSeed); });
    script.SetGlobal("choose", [](int count, const DeckStruct& deck) {
        return deck.Choose(count, CampaignScript::RandomSeed);
    });
    script.SetGlobal("multiply", [](int times, const DeckStruct& deck) { return deck.Multiply(times); });
    script.SetGlobal("named",
                     [](const std::string& name, const DeckStruct& deck) { return deck.Named(name); });
    script.SetGlobal("add", joined);
    script.SetGlobal("noreward", [](const Decks&) { return DeckStruct(); });
    script.SetGlobal("encounter", encounter);
    script.SetGlobal("won", [] { return std::make_shared<const CampaignStepWon>(); });
}

} // namespace

CampaignScript CampaignScript::Of(const std::string& campaignId, QueltServerCore::IXmlLoader& loader) {
    CampaignScript campaign(loader.LoadFile("Campaign/Missions", "txt"));
    campaign.script->Run(loader.LoadFile("Campaign/" + campaignId, "txt"));
    return campaign;
}

CampaignScript::CampaignScript(std::string_view text) : script(std::make_shared<platform::LuaScript>()) {
    addLibrary(*script);
    script->Run(text);
}

CampaignState CampaignScript::InitCampaign() {
    RandomSeed = zub::ZubRandom::GenerateRandomSeed();
    const auto deck = script->Call("initCampaign").As<std::optional<DeckStruct>>();
    CampaignState state(deck ? &*deck : nullptr);
    state.RandomSeed = RandomSeed;
    return state;
}

CampaignStepPtr CampaignScript::NextStep(int level) {
    return script->Call("nextStep", level).As<CampaignStepPtr>();
}

DeckStruct CampaignScript::GetRewards(int level) {
    return script->Call("getReward", level).As<DeckStruct>();
}

int CampaignScript::StepsCount() {
    return script->Call("stepsCount").As<int>();
}

bool CampaignScript::CanEdit() {
    return script->Call("isSimple").As<bool>();
}

} // namespace QueltCampaignCore
