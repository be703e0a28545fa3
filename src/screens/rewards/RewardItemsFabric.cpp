/*
 * Makes the objects that show won things: a template is chosen by kind, copied under
 * newInstanceRoot and dressed with a card face, a cosmetic's picture or an amount. Initialize
 * supplies the image cache for card faces and LoadCatalogues the titles of cosmetics; both should
 * run before InstansiateRewardItem, which still gives plainer results without them. What it
 * returns is hidden, and whoever shows it has to activate it.
 */
#include "screens/rewards/RewardItemsFabric.h"

#include "cards/XmlLoaders.h"
#include "foundation/Logging.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "platform/drawing/Textures.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/TextMesh.h"
#include "shell/bundles/BundleHelper.h"
#include "shell/bundles/ImageCacheExtensions.h"

#include <algorithm>

namespace quelt {

using platform::Handle;
using platform::Object;
using platform::RawImage;

namespace {

const zub::Member members[] = {
    platform::Required(zub::Field<&RewardItemsFabric::newInstanceRoot>("newInstanceRoot"))};

} // namespace

const zub::MemberTable RewardItemsFabric::Members{"RewardItemsFabric", &Component::Members, members};

zub::Routine RewardItemsFabric::Initialize() {
    // A failure is only logged. The cache then stays empty, and ShowCard leaves the template's
    // face as it is.
    zub::Routine loading = ImageCache::LoadAsync(
        *this, [this](ImageCachePtr images) { imageCache = std::move(images); },
        [](const auto&...) { zub::ZubLogger::LogError("Cant create images cache"); });
    co_await loading;
}

// Entries are appended, so a second call would list each cosmetic twice.
void RewardItemsFabric::LoadCatalogues() {
    QueltServerCore::OrvelXmlLoader loader;
    for (const CosmeticsType type : {CosmeticsType::Avatars, CosmeticsType::Playmats})
        for (const CosmeticsStorageItem& item : LoadCosmetics(loader, type))
            (type == CosmeticsType::Avatars ? avatars : playmats)
                .push_back({item.Id, item.Title, item.Description, type});
}

const CosmeticReward* RewardItemsFabric::GetCosmeticItemById(const std::string& id,
                                                             CosmeticsType type) const {
    const std::vector<CosmeticReward>& all = type == CosmeticsType::Avatars ? avatars : playmats;
    const auto found = std::ranges::find(all, id, &CosmeticReward::Id);
    // The pointer leads into the vector and is good only until LoadCatalogues adds to it.
    return found == all.end() ? nullptr : &*found;
}

Handle<BaseRewardAnimation> RewardItemsFabric::InstansiateRewardItem(const RewardItemModel& model) {
    // The kind's text is also the template's name: Gold is copied from rewards/Gold. The result is
    // empty if there is no such template or it has no BaseRewardAnimation.
    const Handle<BaseRewardAnimation> thing = Make(zub::ToText(model.Type), model);
    if (thing) thing->Owner().SetActive(false);
    if (!thing || model.DuplicateCardId.empty()) return thing;
    // The duplicate is dressed as a single foil. If it cannot be made, the player still sees the
    // real reward alone.
    const auto duplicate = Make("Duplicate", {model.DuplicateCardId, RewardItemType::Foil, 1});
    if (!duplicate) return thing;
    duplicate->Owner().SetActive(false);
    // From here the reward is a child of the duplicate, which reveals it in its Animate.
    duplicate->Owner().Need<DuplicateRewardArena>().SetRewardTransform(thing->Owner());
    return duplicate;
}

Handle<BaseRewardAnimation> RewardItemsFabric::Make(const std::string& templateName,
                                                    const RewardItemModel& model) {
    const Handle<Object> source = platform::Template::Load("rewards/" + templateName);
    if (!source) {
        zub::ZubLogger::LogError("Unknown Reward Item Type");
        return {};
    }
    const Handle<Object> thing = platform::Copy(source, newInstanceRoot);
    // One reward that cannot be dressed must not keep the others from being shown.
    try {
        Dress(*thing, model);
    } catch (const std::exception&) {
        // It is shown as its template made it.
        zub::ZubLogger::LogException(std::current_exception());
    }
    return thing->Get<BaseRewardAnimation>();
}

void RewardItemsFabric::Dress(Object& thing, const RewardItemModel& model) {
    switch (model.Type) {
    case RewardItemType::Foil:
    case RewardItemType::Card:
        return ShowCard(thing, model);
    case RewardItemType::Playmat:
        return ShowCosmetic(thing, model.ItemId, CosmeticsType::Playmats);
    case RewardItemType::Avatar:
        return ShowCosmetic(thing, model.ItemId, CosmeticsType::Avatars);
    default:
        // Gold, gems and tickets differ only in their templates; an amount of 250 is written as
        // 250.
        thing.InChildren<platform::TextMesh>()->SetText(std::to_string(model.Amount));
    }
}

void RewardItemsFabric::ShowCard(Object& thing, const RewardItemModel& model) {
    // An unknown card is a common one.
    const Handle<CardRewardAnimation> animation = thing.Get<CardRewardAnimation>();
    // Set before the steps that may throw: Make catches the error and still returns the card, and
    // CardRewardAnimation::Animate refuses one without a rarity.
    if (animation) animation->Rarity = ItemRarity::common;
    if (imageCache) {
        const Handle<RawImage> face = thing.Child("Face")->Get<RawImage>();
        // Remembered because the call below may leave the face without a texture.
        const platform::TexturePtr back = face->Texture;
        // The foil's look may arrive later, when the card is already gone, so the callback checks
        // the face first.
        ImageCacheExtensions::SetCardFaceUi(imageCache, model.ItemId, model.Type == RewardItemType::Foil,
                                            *face, *this, [face](const auto& foil, const std::string&) {
                                                if (face) ImageCacheExtensions::SetFoil(*face, foil);
                                            });
        // A card that this version does not know shows its back.
        if (!face->Texture) face->Texture = back;
        if (face->Texture) face->Texture->SendAhead();
    }
    if (animation) animation->Rarity = ItemRarityExtensions::GetCardRarityByCardId(model.ItemId);
}

void RewardItemsFabric::ShowCosmetic(Object& thing, const std::string& id, CosmeticsType type) {
    const CosmeticReward* known = GetCosmeticItemById(id, type);
    if (!known) zub::ZubLogger::LogWarning("There is no " + id + " in the catalogue");
    const char* bundle =
        type == CosmeticsType::Avatars ? BundleHelper::AVATARS_BUNDLE : BundleHelper::PLAYMATS_BUNDLE;
    const platform::TexturePtr picture = platform::Textures::Find(std::string(bundle) + "/" + id);
    if (picture) picture->SendAhead();
    // A cosmetic that is not in the catalogue is still shown, with its id as its title.
    thing.Need<CosmeticRewardView>().SetUp(known ? *known : CosmeticReward{id, id, "", type}, picture);
}

} // namespace quelt
