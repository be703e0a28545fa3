#include "campaign/map/CampaignPrebattleScreen.h"

#include "campaign/map/CampaignRewardScreen.h"
#include "campaign/map/MissionTab.h"
#include "campaign/missions/CampaignEnds.h"
#include "client/DeckBuilderData.h"
#include "platform/core/scene/Object.h"
#include "platform/drawing/Textures.h"
#include "platform/ui/Button.h"
#include "platform/ui/Image.h"
#include "platform/ui/RawImage.h"
#include "screens/decklists/ListDecksStarter.h"
#include "shell/nav/BackdropScreen.h"
#include "shell/nav/Nav2Screen.h"
#include "shell/popups/InfoPopupV2.h"
#include "uikit/input/FlexEvents.h"

namespace quelt {

using platform::Object;
using platform::Required;
using platform::Search;
using QueltCampaignCore::DeckStruct;
using zub::Field;

namespace {

using This = CampaignPrebattleScreen;

constexpr double stepSeconds = 2, pulseSeconds = 1;
constexpr float finalPointScale = 1.2f;

const zub::Member members[] = {
    Required(Field<&This::infoPopup>("infoPopup")),
    Required(Field<&This::CurrentMission>("CurrentMission")),
    Required(Field<&This::MissionPoints>("MissionPoints")),
    Required(Field<&This::Routes>("Routes")),
    Required(Field<&This::mapImage>("mapImage")),
    Field<&This::finalPointSprite>("finalPointSprite"),
    Required(Field<&This::missionTab>("missionTab")),
};

// Where the map leaves room beside the point.
bool comesFromLeft(int level) {
    return level == 4 || level > 6;
}

void hideFrom(const std::vector<platform::Handle<Object>>& objects, int first) {
    for (std::size_t i = 0; i < objects.size(); ++i) objects[i]->SetActive(static_cast<int>(i) < first);
}

} // namespace

const zub::MemberTable This::Members{"CampaignPrebattleScreen", &CampaignScreen::Members, members};

void This::LoadCutScene(const std::string& name) {
    missionTab->LoadCutScene(name);
}

void This::ShowMap(const CampaignStepInfo& info, Action startBattle, const std::string& mapPath,
                   int stepsCount, const std::function<void(int)>& switchMission) {
    Uncover();
    hideFrom(MissionPoints, stepsCount);
    hideFrom(Routes, stepsCount - 1);
    for (int level = 1; level <= info.Level; ++level)
        FlexEvents::SetAction(
            MissionPoints.at(static_cast<std::size_t>(level - 1))->InChildren<platform::Button>()->OnClick,
            [switchMission, level] { switchMission(level); });
    Object& last = *MissionPoints.at(static_cast<std::size_t>(stepsCount - 1));
    last.InChildren<platform::Image>(Search::All)->SetSprite(finalPointSprite);
    last.Place().SetLocalScale(finalPointScale);

    ClearBackdrop();
    mapImage->Texture = platform::Textures::Load(mapPath);
    missionTab->Owner().SetActive(false);
    MoveToNextPoint(info, [this, info, startBattle = std::move(startBattle)] {
        LoadCutScene(info.Image);
        missionTab->Show(comesFromLeft(info.Level), startBattle, info.Name, info.Writeup);
    });
}

void This::ClearBackdrop() {
    const platform::Handle<BackdropScreen> backdrop = BackdropScreen::FindBackdrop();
    if (backdrop) StartRoutine(backdrop->UnloadBackdropRoutine(0.1f, true));
}

void This::SetCurrentMission(const CampaignStepInfo& info) {
    PlaceMarker(info.Level);
    platform::Sequence pulse;
    Pulse(pulse, [this, level = info.Level] { missionTab->Show(comesFromLeft(level), {}, "", ""); });
}

void This::MoveToNextPoint(const CampaignStepInfo& info, Action onMoved) {
    PlaceMarker(info.Level - info.Offset);
    platform::Sequence way;
    for (int level = info.Level - info.Offset; level != info.Level;) {
        level += info.Offset > 0 ? 1 : -1;
        const Object& point = *MissionPoints.at(static_cast<std::size_t>(level - 1));
        way.Append(platform::Move(*CurrentMission, point.Place().Position()), stepSeconds);
    }
    Pulse(way, std::move(onMoved));
}

void This::PlaceMarker(int level) {
    // One that is still on its way has its own size again.
    markerTween.Complete(false);
    const Object& point = *MissionPoints.at(static_cast<std::size_t>(level - 1));
    CurrentMission->Place().SetPosition(point.Place().Position());
}

void This::Pulse(platform::Sequence& sequence, Action then) {
    const platform::Vector3 scale = CurrentMission->Place().LocalScale();
    const platform::TweenOptions swing{.Ease = platform::Ease::InOutBack};
    sequence.Append(platform::ScaleTo(*CurrentMission, scale * 2), pulseSeconds, swing)
        .Append(platform::ScaleTo(*CurrentMission, scale), pulseSeconds, swing);
    markerTween = sequence.Start({.OnEnd = std::move(then)});
}

void This::ShowNextMission(Action onClick, const std::string& header, const std::string& popupText,
                           const std::string& cutsceneName) {
    Uncover();
    LoadCutScene(cutsceneName);
    missionTab->ShowNextMission(std::move(onClick), header, popupText);
}

void This::ShowPopup(std::string text) {
    infoPopup->Show({.text = std::move(text), .button1Text = "OK"});
}

void This::ShowLoss() {
    HideDescription([this] {
        screen->NavManager->SetupPop(2);
        LossScreenStart::Open(*screen);
    });
}

void This::ShowWin() {
    screen->NavManager->SetupPop(2);
    WinScreenStart::Open(*screen, {}, "");
}

void This::ShowReward(const std::vector<std::string>& cardIds) {
    CampaignRewardScreen::ShowReward(*screen, cardIds, 0);
}

void This::PushDeckbuilder(DeckBuilderStart::Pool pool, QueltServerCore::Deck deck,
                           DeckBuilderStart::Validator validator,
                           std::function<void(const QueltServerCore::Deck&)> save) {
    HideDescription([this, pool = std::move(pool), deck = std::move(deck), validator = std::move(validator),
                     save = std::move(save)] {
        DeckBuilderStart::Open(
            *screen, pool, deck, "Campaign Deck", {},
            [save](const DeckBuilderProduct& product) { save(product.Deck); }, validator,
            DeckBuilderMode::Campaign);
    });
}

void This::SelectDeck(std::vector<DeckStruct> decks, std::function<void(DeckStruct)> selected) {
    ListDecksDetails details;
    details.AvailableDecks = std::move(decks);
    details.IncludeCampaignCards = true;
    details.DeckAction = [manager = screen->NavManager,
                          selected = std::move(selected)](const std::optional<DeckBuilderData>& chosen) {
        manager->PopScreen();
        if (!chosen) return;
        DeckStruct deck;
        for (const QueltServerCore::DeckItem& item : chosen->DeckCards.Items) deck.Cards.push_back(item.Name);
        selected(deck.Named(chosen->DeckName()));
    };
    ListDecksStarter::Open(std::move(details));
}

} // namespace quelt
