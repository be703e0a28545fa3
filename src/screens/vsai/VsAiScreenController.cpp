/*
 * Starts games against the computer with beginner decks, random decks, drafted decks or two decks
 * picked here. The play buttons first go through the offer to resume a game, then meet in start,
 * which sets up the players and hands over to GameStarter. Decks are picked on a separate list,
 * and the choice comes back through SetDeck, which pushes this screen anew and gives it the new
 * deck along with the one picked before for the other side. A constructed game needs both.
 */
#include "screens/vsai/VsAiScreenController.h"

#include "cards/DeckValidator.h"
#include "cards/ItemRepository.h"
#include "cards/XmlLoaders.h"
#include "client/LoginInfo.h"
#include "client/LuaTest.h"
#include "foundation/Logging.h"
#include "gamecontrol/GameStarter.h"
#include "online/gloamdraft/DraftStartPoint.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/RectTransform.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/core/scene/Tween.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Label.h"
#include "platform/ui/Panel.h"
#include "platform/ui/RawImage.h"
#include "screens/decklists/ListDecksStarter.h"
#include "shell/nav/Nav2Manager.h"
#include "shell/nav/Nav2Screen.h"
#include "shell/popups/InfoPopupV2.h"

namespace quelt {

using namespace QueltServerCore;
using Screen = VsAiScreenController;
using platform::Operation;
using platform::Required;
using zub::Field;

namespace {

constexpr const char* screenName = "VsAiTest";

const zub::Member members[] = {Required(Field<&Screen::constructedPlay>("constructedPlay")),
                               Required(Field<&Screen::myDeckImage>("myDeckImage")),
                               Required(Field<&Screen::aiDeckImage>("aiDeckImage")),
                               Required(Field<&Screen::myDeckText>("myDeckText")),
                               Required(Field<&Screen::aiDeckText>("aiDeckText")),
                               Required(Field<&Screen::myDeckBand>("myDeckBand")),
                               Required(Field<&Screen::aiDeckBand>("aiDeckBand")),
                               Field<&Screen::goodPreview>("goodPreview"),
                               Field<&Screen::evilPreview>("evilPreview"),
                               Field<&Screen::sagePreview>("sagePreview"),
                               Field<&Screen::wildPreview>("wildPreview"),
                               Required(Field<&Screen::screen>("screen")),
                               Required(Field<&Screen::infoPopup>("infoPopup")),
                               Field<&Screen::forTests>("forTests"),
                               Operation<&Screen::SelectDeckClick>("SelectDeckClick"),
                               Operation<&Screen::BeginnerPlayClick>("BeginnerPlayClick"),
                               Operation<&Screen::DraftPlayClick>("DraftPlayClick"),
                               Operation<&Screen::RandomPlayClick>("RandomPlayClick"),
                               Operation<&Screen::ConstructedPlayClick>("ConstructedPlayClick")};

constexpr platform::Color DimColor{0.45f, 0.45f, 0.55f, 1};

// Ties an alignment, as MainAlignment names it, to a picture of the screen. The picture is a
// pointer to member, so one constant table serves whichever screen object is there.
struct Preview {
    const char* Alignment;
    platform::TexturePtr Screen::*Picture;
    platform::Vector2 Pivot; // what of the picture stays in sight
};
constexpr Preview previews[] = {{"good", &Screen::goodPreview, {0.5f, 0.8f}},
                                {"evil", &Screen::evilPreview, {0.5f, 0.9f}},
                                {"sage", &Screen::sagePreview, {0.5f, 0.95f}},
                                {"wild", &Screen::wildPreview, {0.5f, 0.6f}}};

// The returned test keeps its own copy of the player's foils as they are now, so it does not
// depend on the screen. An id that is missing or has a count of 0 is not owned.
AiDecks::FoilTest ownedFoils() {
    return [foils = ItemRepository::GetItems(ItemRepository::FoilCategory)](const std::string& id) {
        const auto foil = foils.find(id);
        return foil != foils.end() && foil->second > 0;
    };
}

// All four modes end here once their decks are made.
void start(AiGameType type, const AiDecks& decks) {
    zub::ZubRandom random;
    LocalGame::Players players =
        LocalGame::AgainstAi(GameStarter::LocalPlayer(), decks.Player, decks.Computer);
    // Always false, so that the game draws who begins. But the draw counts: the game goes on with this
    // generator.
    players[0].IsFirst = random.Range(1) > 0;
    GameStarter::StartAi(random, players, {}, type);
}

} // namespace

const zub::MemberTable VsAiScreenController::Members{"VsAiScreenController", &Component::Members, members};

void VsAiScreenController::OnWake() {
    if (LoginInfo::IsSignedIn()) return;
    myDeckText->SetText("Sign in to pick your deck");
    aiDeckText->SetText("Sign in to pick AI's deck");
    // UpdateTiles turns a picture white again when a deck arrives for it.
    for (const auto& image : {myDeckImage, aiDeckImage}) image->SetColor(DimColor);
}

void VsAiScreenController::OnStart() {
    zub::luatest::LuaTest::Trigger("VsAiScreen", forTests);
}

// The decks are handed over in the callback, because the new controller is not there before the
// push. Both go through take, so a deck carried over from the last screen is validated again.
void VsAiScreenController::SetDeck(std::optional<DeckBuilderData> playerDeck,
                                   std::optional<DeckBuilderData> aiDeck) {
    Nav2Manager::Instance()->PushScreen(screenName, [playerDeck, aiDeck](Nav2Screen&) {
        const auto controller = platform::Find<VsAiScreenController>();
        if (playerDeck) controller->take(*playerDeck, false);
        if (aiDeck) controller->take(*aiDeck, true);
    });
}

// A deck that fails leaves the stored deck and its tile as they were, and the popup shows the last
// of the errors.
void VsAiScreenController::take(const DeckBuilderData& deck, bool ai) {
    const ValidationResults results =
        DeckValidator::Validate(deck.DeckCards, OrvelXmlLoader().LoadFile("CardsDB", "txt"));
    if (results.Ok())
        UpdateTiles(deck, ai);
    else
        infoPopup->Show(
            {.text = "Selected deck is not valid.\n" + results.Errors().back(), .button1Text = "Ok"});
}

// Stores the deck and redraws its side. Whichever call completes the pair also opens constructed
// play.
void VsAiScreenController::UpdateTiles(const DeckBuilderData& data, bool ai) {
    (ai ? aiDeck_ : myDeck_) = data;
    platform::RawImage& image = ai ? *aiDeckImage : *myDeckImage;
    image.SetColor(platform::White);
    (ai ? aiDeckText : myDeckText)->SetText((ai ? "Pick AI's deck\n" : "Pick your deck\n") + data.DeckName());
    const std::string alignment = deckCards().MainAlignment(data.DeckCards);
    // Without a main alignment the band keeps its look, and since no preview matches an empty
    // name, the picture stays as well.
    if (!alignment.empty()) (ai ? aiDeckBand : myDeckBand)->SetLook("plate." + alignment);
    for (const Preview& preview : previews) {
        if (alignment != preview.Alignment) continue;
        image.Texture = this->*preview.Picture;
        image.Box().SetPivot(preview.Pivot);
    }
    // When SetDeck brings both decks, the call for the player's deck stops here and the one for
    // the AI's deck goes on.
    if (!myDeck_ || !aiDeck_) return;
    // The group can be used at once, while the fade to full alpha takes its second.
    constructedPlay->IsInteractable = true;
    platform::Animate(platform::Change(*constructedPlay, &platform::CanvasGroup::Alpha,
                                       &platform::CanvasGroup::SetAlpha, 1.0f),
                      1);
}

void VsAiScreenController::SelectDeckClick(bool isAi) {
    ListDecksDetails details;
    // For the player's own side AvailableDecks is left at its default.
    if (isAi) {
        OrvelXmlLoader loader;
        details.AvailableDecks = QueltCampaignCore::ComputerDecks(loader);
    }
    // Holds copies of both decks and not this, because the screen is being left when the action
    // runs. SetDeck is static and needs no object.
    details.DeckAction = [isAi, mine = myDeck_, ais = aiDeck_](const std::optional<DeckBuilderData>& deck) {
        zub::ZubLogger::Log("SELECTED DECK " + deck->DeckName());
        Nav2Manager::Instance()->SetupPop(2); // the list and this screen
        // The side that was not picked keeps its deck: with A as mine and B picked for the AI,
        // this is SetDeck(A, B).
        SetDeck(isAi ? mine : deck, isAi ? deck : ais);
    };
    resumeGameIfNeeded([details] { ListDecksStarter::Open(details); });
}

void VsAiScreenController::BeginnerPlayClick() {
    play(AiGameType::Beginner, [] {
        OrvelXmlLoader loader;
        return AiDecks::Beginner(CardDatabaseV2(loader), ownedFoils());
    });
}

void VsAiScreenController::DraftPlayClick() {
    // Does not use play, because the decks are not known until the draft is over. The draft hands
    // back two lists of ids, and the decks are made from them then.
    resumeGameIfNeeded([screen = screen] {
        // This screen is gone when the draft ends.
        DraftStartPoint::StartAi(*screen, [](const AiDecks::Ids& player, const AiDecks::Ids& computer) {
            Nav2Manager::Instance()->SetupPop(1); // the board of the draft
            start(AiGameType::GloamDraft, AiDecks::Of(player, computer, ownedFoils()));
        });
    });
}

// The decks come from the repository that this screen holds, so the lambda has to run while the
// screen is alive.
void VsAiScreenController::RandomPlayClick(int randomMode) {
    play(AiGameType::Random30,
         [this, randomMode] { return AiDecks::Random(deckCards(), randomMode, ownedFoils()); });
}

void VsAiScreenController::ConstructedPlayClick() {
    // Both decks are dereferenced below, so they are checked here and not left to the state of the
    // button.
    if (!myDeck_ || !aiDeck_) return;
    play(AiGameType::Constructed, [this] {
        return AiDecks{std::make_shared<const DeckOptions>(myDeck_->DeckCards),
                       std::make_shared<const DeckOptions>(aiDeck_->DeckCards)};
    });
}

// Reads the cards at the first call and keeps them as long as the screen lives, so later decks and
// random games do not load them again.
const DeckCardsRepository& VsAiScreenController::deckCards() {
    if (!deckCardsRepository_) {
        OrvelXmlLoader loader;
        deckCardsRepository_.emplace(std::make_shared<CardDatabaseV2>(loader), "", false);
    }
    return *deckCardsRepository_;
}

// Stands before the list of decks as well as before the games, so startNew may open a screen and
// not just start a game.
void VsAiScreenController::resumeGameIfNeeded(const std::function<void()>& startNew) {
    GameStarter::ResumeGameIfNeeded(infoPopup, "No, start new", startNew);
}

// makeDecks is called inside the callback, so no decks are made unless a new game is really
// started.
void VsAiScreenController::play(AiGameType type, const std::function<AiDecks()>& makeDecks) {
    resumeGameIfNeeded([type, makeDecks] { start(type, makeDecks()); });
}

} // namespace quelt
