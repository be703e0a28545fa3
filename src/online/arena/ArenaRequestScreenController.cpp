#include "online/arena/ArenaRequestScreenController.h"

#include "cards/DeckCardsRepository.h"
#include "cards/DeckValidator.h"
#include "cards/ExpansionsExtensions.h"
#include "cards/XmlLoaders.h"
#include "foundation/Errors.h"
#include "foundation/Format.h"
#include "foundation/Logging.h"
#include "foundation/Text.h"
#include "screens/decklists/ListDecksController.h"

namespace quelt {

using This = ArenaRequestScreenController;
using QueltServerCore::Deck;

namespace {

// With a deck that is built for the arena alone.
bool isExtended(const ArenaModel& model) {
    return model.ArenaFormat == ArenaModel::ExtendedConstructed ||
           model.ArenaFormat == ArenaModel::ExtendedSealConstructed;
}

OnlineGameType typeOf(const ArenaModel& model) {
    if (isExtended(model)) return OnlineGameType::ExtendedConstructed;
    if (model.ArenaFormat == ArenaModel::GloamDraft) return OnlineGameType::GloamDraft;
    return model.ArenaFormat == ArenaModel::Constructed ? OnlineGameType::Constructed
                                                        : OnlineGameType::Random30;
}

std::string feeText(const std::string& fee) {
    if (fee.empty()) return " (Free)";
    const std::string number = zub::ReplaceAll(fee, " gem", "");
    const std::optional<int> gems = zub::TryParseInt(number);
    if (!gems) return " (" + fee + ")";
    if (*gems == 0) return " (Free)";
    return zub::Format(*gems == 1 ? " ({0} gem)" : " ({0} gems)", *gems);
}

// Card sets that this version does not know keep the server's name.
std::string readable(const std::string& expansion) {
    try {
        return QueltServerCore::ExpansionsExtensions::ExpansionToReadable(expansion);
    } catch (const zub::ArgumentError&) {
        return expansion;
    }
}

} // namespace

void This::SetUp(platform::Handle<IArenaRequestScreenView> view, std::shared_ptr<IArenaRequestNav> nav,
                 std::shared_ptr<IArenaRequestNetwork> network, Memory opened) {
    view_ = std::move(view);
    nav_ = std::move(nav);
    network_ = std::move(network);
    opened_ = std::move(opened);
    RequestArena();
}

void This::RequestArena() {
    network_->RequestArena([this](const ArenaModel& model) { OnReceiveArenaModel(model); },
                           [this] { OfferRetry(); });
}

void This::OfferRetry() {
    ArenaRequestScreenViewModel shown;
    shown.Message = "The arena cannot be reached.";
    shown.ButtonText = "Try again";
    shown.ButtonClickHandler = [this] { RequestArena(); };
    view_->Setup(shown);
}

void This::OnReceiveArenaModel(const ArenaModel& model) {
    model_ = model;
    if (model_.State == ArenaState::InQueue)
        return Open("queue", "You are waiting for an opponent in the arena.", "Go on",
                    [this] { GetInQueue(); });
    switch (model_.Action) {
    case ArenaAction::NoAction:
        return view_->ShowInfoBox("Arena is not available, or already started", 1);
    case ArenaAction::OpenChest:
        return Open("chest " + model_.ActionUrl, "A chest from the arena is waiting for you.", "Open chest",
                    [this] { nav_->ShowReward(model_.ActionUrl); });
    case ArenaAction::JoinGame:
        if (!model_.GameId) throw zub::FormatError("The arena's game has no number");
        return Open(zub::Format("game {0}", *model_.GameId), "Your game in the arena is still running.",
                    "Play", [this] { nav_->JoinGame(*model_.GameId); });
    case ArenaAction::JoinDraft:
        if (!model_.DraftId) throw zub::FormatError("The arena's draft has no number");
        return Open(zub::Format("draft {0}", *model_.DraftId), "Your draft in the arena is still running.",
                    "Draft", [this] { nav_->JoinDraft(*model_.DraftId); });
    case ArenaAction::JoinQueue:
        return Show("Join queue", "View deck", model_.ArenaFormat.find("Constructed") != std::string::npos);
    case ArenaAction::StartRun:
    case ArenaAction::CantAfford:
        return Show("Start run " + feeText(model_.EntryFee), "Edit deck", isExtended(model_));
    }
    throw zub::ArgumentError(zub::Format("Unknown Arena Action {0}", static_cast<int>(model_.Action)));
}

void This::Open(const std::string& key, const std::string& question, const std::string& buttonText,
                const Action& open) {
    if (std::exchange(*opened_, key) != key) return open();
    view_->ShowNavigatePopup(question, buttonText, open, [this] { nav_->Leave(); });
}

void This::GetInQueue() {
    *opened_ = "queue";
    nav_->GetInQueue(model_.ActionUrl, model_.LeaveUrl);
}

void This::Show(const std::string& buttonText, const std::string& deckButtonText, bool hasDeckButton) {
    const bool isToLookAt = model_.Action == ArenaAction::JoinQueue;
    ArenaRequestScreenViewModel shown;
    shown.Message = model_.Description.empty() ? model_.Message : model_.Description + '\n' + model_.Message;
    shown.ButtonText = buttonText;
    shown.ArenaFormat = typeOf(model_);
    if (model_.Action != ArenaAction::CantAfford) shown.ButtonClickHandler = [this] { ButtonClicked(); };
    shown.DeckClickHandler = [this, isToLookAt] { RequestDeck(isToLookAt); };
    shown.DeckButtonText = deckButtonText;
    shown.ShowDeckButton = hasDeckButton;
    shown.Prizes = model_.Prizes;
    for (const std::string& expansion : model_.Expansions) shown.Expansions.push_back(readable(expansion));
    shown.PlayerTotalWins = model_.TotalWins;
    shown.PlayerCurrentRun = model_.CurrentStreak;
    shown.PlayerLongestStreak = model_.BestStreak;
    view_->Setup(shown);
}

void This::ShowLoading() {
    ArenaRequestScreenViewModel loading;
    loading.IsLoading = true;
    view_->Setup(loading);
}

void This::ButtonClicked() {
    if (model_.Action == ArenaAction::JoinQueue) return GetInQueue();
    if (model_.ArenaFormat == ArenaModel::Constructed) return ChooseDeck();
    if (isExtended(model_) && !model_.DeckValid)
        return view_->ShowInfoBox("Please create a valid deck first", 0);
    StartRun();
}

void This::ChooseDeck() {
    nav_->SelectDeck([network = network_, path = model_.ActionUrl](int slotNumber) {
        network->StartConstructedArena(path, std::to_string(slotNumber));
    });
}

void This::StartRun() {
    ShowLoading();
    network_->StartRun(
        model_.ActionUrl, [this] { RequestArena(); },
        [this](const ArenaStatusResponse& failure) { Tell(failure.Error); });
}

void This::Tell(const std::string& words) {
    view_->ShowNavigatePopup(words, "OK", [this] { RequestArena(); }, {});
}

void This::RequestDeck(bool isReadOnly) {
    ShowLoading();
    network_->RequestArenaDeck(
        model_.GetDeckUrl,
        [this, isReadOnly](const ArenaDeckResponse& response) {
            try {
                OpenDeck(response, isReadOnly);
            } catch (const std::exception&) {
                zub::ZubLogger::LogException(std::current_exception());
                Tell("This deck cannot be checked right now. Please try again later.");
            }
        },
        [this](const ArenaStatusResponse& failure) { Tell(failure.Error); });
}

void This::OpenDeck(const ArenaDeckResponse& response, bool isReadOnly) {
    const auto save = [network = network_, path = model_.SaveDeckUrl](const Deck& deck) {
        network->SaveArenaDeck(path, deck);
    };
    if (!response.SealedPool.Items.empty())
        return nav_->OpenSealerDeckbuilder(response.Deck, response.SealedPool, response.Rules, save,
                                           isReadOnly);
    if (!response.Rules.empty())
        return nav_->OpenDeckbuilder(response.Deck, response.Rules, save, isReadOnly);
    QueltServerCore::OrvelXmlLoader loader;
    const QueltServerCore::DeckCardsRepository cards(
        std::make_shared<QueltServerCore::CardDatabaseV2>(loader), "", false);
    nav_->OpenReadOnlyDeckbuilder(
        ListDecksController::CreatePool(cards, response.Deck), response.Deck,
        QueltServerCore::DeckValidator::ForTable(loader.LoadFile("CardsDB", "txt")));
}

} // namespace quelt
