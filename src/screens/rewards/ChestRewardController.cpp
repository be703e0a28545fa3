#include "screens/rewards/ChestRewardController.h"

#include "cards/ItemRepository.h"
#include "foundation/Logging.h"
#include "foundation/Text.h"
#include "foundation/ZubRandom.h"
#include "net/www/WwwCall.h"
#include "net/www/WwwCallPopupV2.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/core/scene/Template.h"
#include "platform/ui/Button.h"
#include "platform/ui/TextMesh.h"
#include "screens/rewards/RewardAnimations.h"
#include "shell/nav/Nav2Screen.h"
#include "uikit/input/FlexEvents.h"

#include <nlohmann/json.hpp>

namespace quelt {

using platform::Handle;
using platform::Object;
using platform::Required;
using zub::Field;
using Json = nlohmann::ordered_json;
using This = ChestRewardController;

namespace {

constexpr const char* goldId = "goldx1";

const zub::Member itemMembers[] = {Field<&ChestDropItem::InventoryItemId>("InventoryItemId"),
                                   Field<&ChestDropItem::Quantity>("Quantity"),
                                   Field<&ChestDropItem::Rarity>("Rarity")};
const zub::Member chestMembers[] = {Field<&ChestData::ChestId>("ChestId"),
                                    Field<&ChestData::DropItems>("DropItems"),
                                    Field<&ChestData::ChestsOfTypeLeft>("ChestsOfTypeLeft")};
const zub::Member members[] = {
    Required(Field<&This::screen>("screen")),
    Required(Field<&This::redeemCall>("redeemCall")),
    Required(Field<&This::wwwPopup>("wwwPopup")),
    Required(Field<&This::nextChestButton>("nextChestButton")),
    Required(Field<&This::cardPrefab>("cardPrefab")),
    Required(Field<&This::goldPrefab>("goldPrefab")),
    Required(Field<&This::centerReward>("centerReward")),
    Required(Field<&This::leftReward>("leftReward")),
    Required(Field<&This::rightReward>("rightReward")),
    Required(Field<&This::fpsCounter>("fpsCounter")),
    platform::Operation<&This::DebugChestAnimation>("DebugChestAnimation"),
    platform::Operation<&This::ShowSome>("ShowSome"),
    platform::Operation<&This::ToggleFps>("ToggleFps"),
};

} // namespace

const zub::MemberTable ChestDropItem::Members{"ChestDropItem", nullptr, itemMembers};
const zub::MemberTable ChestData::Members{"ChestData", nullptr, chestMembers};
const zub::MemberTable This::Members{"ChestRewardController", &Component::Members, members};

bool ChestDropItem::IsGold() const {
    return zub::ToLower(InventoryItemId) == goldId;
}

std::string ChestDropItem::CardId() const {
    return InventoryItemId.substr(InventoryItemId.rfind('/') + 1);
}

ChestData This::ParseChestData(const Json& rowData) {
    zub::ZubLogger::Log("[ParseChestData] Parse ChestData: " + rowData.dump());
    ChestData chest;
    zub::ReadMembers(chest, rowData);
    return chest;
}

void This::ShowReward(Nav2Screen& screen, const Json& chestData, int screensToPop) {
    ShowReward(screen, ParseChestData(chestData), screensToPop);
}

void This::ShowReward(Nav2Screen& screen, ChestData chestData, int screensToPop) {
    screen.NavManager->PopAndPushScreen("RewardScreen", screensToPop,
                                        [chest = std::move(chestData)](Nav2Screen& opened) {
                                            opened.Owner().InChildren<ChestRewardController>()->Show(chest);
                                        });
}

void This::Show(ChestData chest) {
    _chest = std::move(chest);
    fpsCounter->SetActive(showFps);
    InstantiateRewards(_chest.DropItems);
    RedeemCall();
}

void This::InstantiateRewards(const std::vector<ChestDropItem>& rewards) {
    const auto fly = [this](const ChestDropItem& item, RewardTweener& slot) {
        StartRoutine(slot.AnimateRewardItem(InstantiateReward(item, slot.Owner())));
    };
    if (rewards.size() == 1) fly(rewards.front(), *centerReward);
    if (rewards.size() != 2) return;
    fly(rewards.front(), *leftReward);
    fly(rewards.back(), *rightReward);
}

Handle<Object> This::InstantiateReward(const ChestDropItem& item, Object& target) {
    const Handle<Object> thing = platform::Copy(item.IsGold() ? goldPrefab : cardPrefab, target);
    if (item.IsGold())
        thing->InChildren<platform::TextMesh>(platform::Search::All)->SetText(std::to_string(item.Quantity));
    return thing;
}

void This::RedeemCall() {
    const std::string form = platform::EncodeForm(
        {{"chestid", _chest.ChestId}, {"hasToOpenNext", _chest.ChestsOfTypeLeft > 1 ? "True" : "False"}});
    wwwPopup->Show(*redeemCall, std::make_shared<WwwRun>(redeemCall->Generate(form)),
                   [this](const Json& reply) { RedeemCallback(reply); });
}

void This::RedeemCallback(const Json& reply) {
    using QueltServerCore::ItemRepository;
    zub::ZubLogger::Log("[RedeemCallback] " + reply.dump());
    ItemRepository::Items foils;
    for (const ChestDropItem& item : _chest.DropItems)
        if (!item.IsGold()) foils[item.CardId()] += item.Quantity;
    ItemRepository::SaveItems(ItemRepository::FoilCategory, foils);

    ChestData next;
    zub::ReadMembers(next, {{"ChestId", _chest.ChestId},
                            {"DropItems", reply.value("nextDropItem", Json::array())},
                            {"ChestsOfTypeLeft", reply.value("chestsToRedeemLeft", -1) + 1}});
    if (next.ChestsOfTypeLeft < 1) return;
    nextChestButton->Owner().SetActive(true);
    FlexEvents::SetAction(nextChestButton->OnClick, [this, next] {
        nextChestButton->Owner().SetActive(false);
        ShowReward(*screen, next, 1);
    });
}

void This::ToggleFps() {
    showFps = !showFps;
    fpsCounter->SetActive(showFps);
}

void This::DebugChestAnimation(const std::string& card) {
    zub::ZubRandom random;
    ChestData chest;
    chest.ChestId = "TestReward";
    chest.ChestsOfTypeLeft = 2;
    const auto add = [&chest](const std::string& id, int quantity) {
        ChestDropItem& item = chest.DropItems.emplace_back();
        item.InventoryItemId = id;
        item.Quantity = quantity;
    };
    add(card.empty() ? "fire_spirit" : card, 1);
    if (random.Range(2) == 0) add(goldId, 10 + random.Range(40));
    ShowReward(*screen, chest, 1);
}

} // namespace quelt
