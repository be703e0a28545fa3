#include "campaign/core/LoopCampaign.h"

#include "cards/CardDatabaseV2.h"
#include "foundation/Errors.h"
#include "platform/core/LuaScript.h"

using platform::LuaClass;
using platform::LuaField;
using platform::LuaMethod;
using platform::LuaProperty;

namespace QueltServerCore {

const LuaClass<DbCard>& LuaTypeOf(const DbCard*) {
    static const LuaClass<DbCard> type{
        "DbCard",
        {LuaField("name", &DbCard::name), LuaField("stringId", &DbCard::stringId),
         LuaField("cost", &DbCard::cost), LuaField("alignment", &DbCard::alignment),
         LuaField("type", &DbCard::type), LuaField("subtype", &DbCard::subtype),
         LuaField("offense", &DbCard::offense), LuaField("defense", &DbCard::defense),
         LuaField("rulings", &DbCard::rulings), LuaField("rulesText", &DbCard::rulesText),
         LuaField("discardPileText", &DbCard::discardPileText), LuaField("gemColor", &DbCard::gemColor),
         LuaField("rarity", &DbCard::rarity), LuaField("isFast", &DbCard::isFast),
         LuaField("expansion", &DbCard::expansion), LuaField("image", &DbCard::image),
         LuaField("banned", &DbCard::banned)}};
    return type;
}

const LuaClass<DeckItem>& LuaTypeOf(const DeckItem*) {
    static const LuaClass<DeckItem> type{"DeckItem",
                                         {LuaField("Name", &DeckItem::Name),
                                          LuaField("Variant", &DeckItem::Variant),
                                          LuaField("Count", &DeckItem::Count)}};
    return type;
}

const LuaClass<Deck>& LuaTypeOf(const Deck*) {
    static const LuaClass<Deck> type{
        "Deck", {LuaField("Items", &Deck::Items), LuaProperty("CardCount", &Deck::CardCount)}};
    return type;
}

} // namespace QueltServerCore

namespace quelt::campaign2 {

const LuaClass<DeckGenerator>& LuaTypeOf(const DeckGenerator*) {
    static const LuaClass<DeckGenerator> type{
        "DeckGenerator",
        {LuaMethod("Add", &DeckGenerator::Add), LuaMethod("Choose", &DeckGenerator::Choose),
         LuaMethod("AddRange", &DeckGenerator::AddRange), LuaMethod("Shuffle", &DeckGenerator::Shuffle),
         LuaMethod("ToDeck", &DeckGenerator::ToDeck)}};
    return type;
}

const LuaClass<EncounterStart>& LuaTypeOf(const EncounterStart*) {
    static const LuaClass<EncounterStart> type{
        "EncounterStart",
        {LuaField("AiHealth", &EncounterStart::AiHealth), LuaField("AiDeck", &EncounterStart::AiDeck)}};
    return type;
}

const LuaClass<EncounterResult>& LuaTypeOf(const EncounterResult*) {
    static const LuaClass<EncounterResult> type{"EncounterResult", {}};
    return type;
}

const LuaClass<EncounterResultScript>& LuaTypeOf(const EncounterResultScript*) {
    using Result = EncounterResultScript;
    using Reward = std::shared_ptr<const EncounterResult>;
    static const LuaClass<Result> type{
        "EncounterResultScript",
        {LuaField("IsWin", &Result::IsWin),
         LuaMethod("CardReward",
                   [](const Result&, int count, const std::string& card) -> Reward {
                       return std::make_shared<EncounterCardReward>(count, card);
                   }),
         LuaMethod("Empty",
                   [](const Result&) -> Reward { return std::make_shared<EncounterEmptyResult>(); })}};
    return type;
}

const LuaClass<LoopReturn>& LuaTypeOf(const LoopReturn*) {
    static const LuaClass<LoopReturn> type{"LoopReturn", {}};
    return type;
}

namespace {

platform::LuaValue need(const platform::LuaTable& table, const char* key) {
    const platform::LuaValue value = table.Get(key);
    if (value.IsNil()) throw zub::KeyNotFoundError(std::string("An encounter needs ") + key);
    return value;
}

template <class T>
void take(T& member, const platform::LuaValue& value) {
    if (const auto* given = value.TryGet<T>()) member = *given;
}

void take(ScriptFunction& member, const platform::LuaValue& value) {
    if (const auto* given = value.TryGet<platform::LuaFunction>()) member = *given;
}

std::shared_ptr<const LoopReturn> encounter(const LoopScript&, const platform::LuaTable& table) {
    auto next = std::make_shared<LoopEncounter>();
    take(next->Script.Name, need(table, "name"));
    take(next->Script.InitFunc, need(table, "init"));
    take(next->Script.ResultFunc, need(table, "result"));
    return next;
}

const platform::LuaFunction& need(const ScriptFunction& function, const char* what) {
    if (!function) throw zub::InvalidOperationError(std::string("The campaign has no function for ") + what);
    return *function;
}

} // namespace

const LuaClass<LoopScript>& LuaTypeOf(const LoopScript*) {
    static const LuaClass<LoopScript> type{"LoopScript", {LuaMethod("Encounter", encounter)}};
    return type;
}

const LuaClass<CampaignScript>& LuaTypeOf(const CampaignScript*) {
    static const LuaClass<CampaignScript> type{"CampaignScript",
                                               {LuaField("Deck", &CampaignScript::Deck),
                                                LuaMethod("SetInit", &CampaignScript::SetInit),
                                                LuaMethod("SetMainLoop", &CampaignScript::SetMainLoop)}};
    return type;
}

EncounterStart EncounterScript::Start() const {
    const auto start = std::make_shared<EncounterStart>();
    need(InitFunc, "an encounter's start")(start);
    return *start;
}

std::shared_ptr<const EncounterResult> EncounterScript::GetResult(bool win) const {
    return need(ResultFunc, "an encounter's result")(EncounterResultScript{win})
        .As<std::shared_ptr<const EncounterResult>>();
}

CampaignScript::CampaignScript() : script_(std::make_unique<platform::LuaScript>()) {}

// Encounters can be kept longer than their campaign.
CampaignScript::~CampaignScript() {
    script_->SetGlobal("campaign", nullptr);
}

std::unique_ptr<CampaignScript> CampaignScript::Load(std::string_view text, DeckGenerator::Cards cards) {
    std::unique_ptr<CampaignScript> campaign(new CampaignScript);
    campaign->script_->SetGlobal("campaign", std::ref(*campaign));
    campaign->script_->SetGlobal("EmptyDeck", [cards = std::move(cards)] { return DeckGenerator(cards); });
    campaign->script_->Run(text);
    return campaign;
}

void CampaignScript::Init() const {
    need(init_, "its start")();
}

std::shared_ptr<const LoopReturn> CampaignScript::RunMainLoop() const {
    return need(mainLoop_, "its main loop")(LoopScript()).As<std::shared_ptr<const LoopReturn>>();
}

} // namespace quelt::campaign2
