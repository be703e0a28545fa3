#include "screens/deckbuilder/DeckBuilderStart.h"

#include "cards/CardDatabaseV2.h"
#include "cards/DeckVerificationScript.h"
#include "cards/ItemRepository.h"
#include "cards/XmlLoaders.h"
#include "client/ConsoleInput.h"
#include "client/LoginInfo.h"
#include "foundation/Logging.h"
#include "foundation/ZubRandom.h"
#include "net/login/LoginStarter.h"
#include "net/notifications/QueltNotificationsManager.h"
#include "net/www/DeckForm.h"
#include "net/www/WwwCall.h"
#include "net/www/WwwCallPopupV2.h"
#include "platform/core/scene/Object.h"
#include "platform/drawing/Window.h"
#include "platform/ui/Button.h"
#include "platform/ui/UserInterface.h"
#include "screens/deckbuilder/controller/DeckbuilderUtils.h"
#include "screens/deckbuilder/view/DeckBuilderView.h"
#include "shell/nav/LeaveFromNextScreen.h"
#include "shell/nav/Nav2Screen.h"
#include "shell/popups/InfoPopupV2.h"
#include "shell/popups/InfoPopupV2TMP.h"

#include <chrono>
#include <nlohmann/json.hpp>

using platform::Required;
using zub::Field;
using namespace QueltServerCore;

namespace quelt {

using Start = DeckBuilderStart;

namespace {

const zub::Member members[] = {
    Required(Field<&Start::view>("view")),
    Required(Field<&Start::screen>("screen")),
    Required(Field<&Start::_saveConstructedDeckCall>("_saveConstructedDeckCall")),
    Required(Field<&Start::_wwwCallPopup>("_wwwCallPopup")),
    Required(Field<&Start::_infoPopup>("_infoPopup")),
    Field<&Start::consoleInput>("consoleInput"),
};

using Cards = std::shared_ptr<const CardDatabaseV2>;

Cards readCards() {
    OrvelXmlLoader loader;
    return std::make_shared<CardDatabaseV2>(loader);
}

// Rules also come from the server: one that fails is a failed check.
Start::Validator validatorOf(const DeckVerificationScript::Interpreter& rules, const Cards& cards) {
    using Time = std::chrono::steady_clock;
    // Every change of the deck asks them.
    static constexpr auto tooLong = std::chrono::milliseconds(500);
    return [validate = DeckVerificationScript::GetValidator(rules), cards,
            givenUp = std::make_shared<ValidationResults>()](const Deck& deck) {
        if (givenUp->HasErrors()) return *givenUp;
        const Time::time_point start = Time::now();
        try {
            return validate(deck, cards->Cards());
        } catch (const std::exception&) {
            zub::ZubLogger::LogException(std::current_exception());
            const ValidationResults failed("The rules for this deck cannot be checked");
            if (Time::now() - start > tooLong) *givenUp = failed;
            return failed;
        }
    };
}

Start::Pool drawPool(const DeckVerificationScript::Interpreter& rules, const Cards& cards) {
    const auto draw = [random = zub::ZubRandom()](int from, int to) mutable {
        return from + random.Range(to - from);
    };
    ItemRepository foils(ItemRepository::FoilCategory);
    return DeckVerificationScript::GetPool(rules, draw)(
        cards->Cards(), [&foils](const std::string& cardId) { return foils.ItemQuantity(cardId); });
}

} // namespace

const zub::MemberTable Start::Members{"DeckBuilderStart", &Component::Members, members};

void Start::Open(Deck deck, std::string deckName, std::optional<int> slotNr, OnSaved deckSaved,
                 const std::string& customRules, DeckBuilderMode mode) {
    const Cards cards = readCards();
    const auto rules = DeckVerificationScript::Init(
        customRules.empty() ? OrvelXmlLoader().LoadFile(DeckVerificationScript::DefaultScript, "lua")
                            : customRules);
    Push(*Nav2Manager::Instance(), {drawPool(rules, cards), std::move(deck), std::move(deckName), slotNr,
                                    std::move(deckSaved), validatorOf(rules, cards), mode});
}

void Start::OpenSealed(const Deck& pool, Deck deck, std::string deckName, std::optional<int> slotNr,
                       OnSaved deckSaved, const std::string& customRules, DeckBuilderMode mode) {
    Validator validator = [](const Deck&) { return ValidationResults(); };
    if (!customRules.empty()) validator = validatorOf(DeckVerificationScript::Init(customRules), readCards());
    Push(*Nav2Manager::Instance(), {pool.Items, std::move(deck), std::move(deckName), slotNr,
                                    std::move(deckSaved), std::move(validator), mode});
}

void Start::OpenReadOnly(Pool pool, Deck deck, Validator validator, std::string deckName) {
    Push(*Nav2Manager::Instance(),
         {std::move(pool), std::move(deck), std::move(deckName), std::nullopt,
          [](const DeckBuilderProduct&) {}, std::move(validator), DeckBuilderMode::ReadOnly});
}

void Start::Open(Nav2Screen& screen, Pool pool, Deck deck, std::string deckName, std::optional<int> slotNr,
                 OnSaved deckSaved, Validator validator, DeckBuilderMode mode) {
    Push(*screen.NavManager, {std::move(pool), std::move(deck), std::move(deckName), slotNr,
                              std::move(deckSaved), std::move(validator), mode});
}

void Start::Push(Nav2Manager& navigation, Work work) {
    navigation.PushScreen("Deckbuilder2",
                          [work = std::make_shared<Work>(std::move(work))](Nav2Screen& screen) {
                              screen.Owner().InChildren<DeckBuilderStart>()->PreLoad(work);
                          });
}

void Start::PreLoad(std::shared_ptr<Work> work) {
    work_ = std::move(work);
    // Who comes back may have a deck to lose, and the way out cannot check it before it is there again.
    if (!work_->untouched.empty()) comingBack_ = view->exitBtn->Lock();
    StartRoutine(view->StartupRoutine([this] { StartDeckbuilder(); }));
}

void Start::StartDeckbuilder() {
    comingBack_ = {};
    OrvelXmlLoader loader;
    const DeckbuilderUtils utils(loader);
    if (utils.DropUnknownCards(work_->pool))
        QueltNotificationsManager::Tell("Cards that this version of the game does not have were left out");
    std::vector<DeckBuilderCard> cards = utils.CreateDeckBuilderCards(work_->pool, work_->deck);
    controller_ = std::make_unique<DeckBuilderController>(
        [](const std::string& text) { platform::UserInterface::Current().Window().WriteClipboard(text); });
    controller_->StartUp(
        *view, std::move(cards), work_->deckName,
        [this](const DeckBuilderProduct& product) { Save(product); }, work_->validator, work_->mode);
    if (consoleInput)
        consoleInput->onInput.ReplaceAll(
            [this](const std::string& line) { controller_->HandleConsoleCommand(line); });
    if (work_->untouched.empty()) work_->untouched = Content();
    // Decks of the arena have no slot.
    if (!work_->slotNr) view->Format = "the Arena";
    view->HasChanges = [this] { return HasChanges(); };
    // Campaign decks are saved all the time, and without a server.
    if (work_->wasSaved && work_->mode == DeckBuilderMode::Online) view->AskBeforeExit();
}

void Start::OnDestroyed() {
    if (!controller_) return;
    work_->deck = controller_->GetDeckAbstraction();
    work_->deckName = view->GetDeckName();
}

std::string Start::Content() const {
    if (!controller_) return work_->deckName + work_->deck.ToJson();
    return view->GetDeckName() + controller_->GetDeckAbstraction().ToJson();
}

bool Start::HasChanges() const {
    return work_ && !work_->untouched.empty() && Content() != work_->untouched;
}

bool Start::AllowsQuit(const Leaving& leaving) {
    // Campaign decks are saved all the time.
    if (!HasChanges() || work_->mode != DeckBuilderMode::Online) return true;
    // Who closes the window again while the box is open has seen it.
    const bool isOpen = view->infoPopupTMP->Owner().IsActive();
    if (leaving.IsTwiceEnough && isOpen && askedAbout_ == Content()) return true;
    askedAbout_ = leaving.IsTwiceEnough ? Content() : "";
    view->infoPopupTMP->Show({.header = "Unsaved deck",
                              .text = leaving.Reason + "The last changes have not been saved.",
                              .button1Text = "Save",
                              .button1Click = [this, leaving] { StartRoutine(SaveAndLeave(leaving)); },
                              .button2Text = leaving.Button,
                              .button2Click = leaving.Go});
    return false;
}

zub::Routine Start::SaveAndLeave(Leaving leaving) {
    while (!controller_) co_await zub::NextFrame(); // he has come back, and answers before all is there
    leave_ = leaving.Go;
    controller_->SaveDeck();
    // Where another screen saves, that one lets nobody go before it is done, and sends him on then.
    LeaveFromNextScreen(leaving);
}

void Start::Save(const DeckBuilderProduct& product) {
    work_->wasSaved = true;
    if (work_->deckSaved)
        work_->deckSaved(product);
    else
        SaveOnlineDeck(product, work_->slotNr.value());
}

void Start::SaveOnlineDeck(const DeckBuilderProduct& product, int slotNr) {
    const std::string form = platform::EncodeForm(DeckForm(slotNr, product.Name, product.Deck));
    _wwwCallPopup->Show(
        *_saveConstructedDeckCall, std::make_shared<WwwRun>(_saveConstructedDeckCall->Generate(form)),
        [this](const auto&) {
            work_->untouched = Content();
            if (leave_) return leave_();
            _infoPopup->Show({.text = "Deck is saved", .button1Text = "OK", .button1Click = [this] {
                                  screen->NavManager->PopScreen();
                              }});
        },
        "Saving", false,
        [this] {
            leave_ = {};
            view->AskBeforeExit();
            if (LoginInfo::HasExpired()) return LoginStarter::SignInAbove(0);
            _infoPopup->Show({.text = "There was an error while saving deck", .button1Text = "OK"});
        });
}

} // namespace quelt
