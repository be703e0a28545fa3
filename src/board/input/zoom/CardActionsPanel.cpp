/*
 * Fills the zoom panel with a card's picture, numbers, lines of text and buttons. SetAction builds
 * on SetPropertiesCard, which copies the card, forgets the former offer and ends in ShowCard.
 * While the panel is open, OnFrame compares this with the board and fills it again through the
 * same two methods when something differs. OnClick passes the button's index to actions_, whose
 * order follows the order of the add calls.
 */
#include "board/input/zoom/CardActionsPanel.h"

#include "board/Battleboard.h"
#include "board/cards/BBView.h"
#include "board/input/ButtonWithCostsManager.h"
#include "board/input/InputModesManager.h"
#include "board/input/zoom/CardPropertyElementManager.h"
#include "board/input/zoom/CardPropertyInfoPopup.h"
#include "board/ViewCard.h"
#include "cards/ItemRarity.h"
#include "engine/CardProperty.h"
#include "foundation/Format.h"
#include "foundation/Logging.h"
#include "foundation/Text.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "platform/ui/LayoutElement.h"
#include "platform/ui/RawImage.h"
#include "shell/widgets/ButtonWithTextMesh.h"
#include "shell/widgets/TextMeshValueManager.h"
#include "uikit/anim/ZubSound.h"

#include <algorithm>
#include <functional>

using platform::Operation;
using platform::Required;
using namespace QueltServerCore;
using zub::Field;

namespace quelt {

using Panel = CardActionsPanel;

namespace {

// From the middle of the screen, where a question of full width ends beside the panel.
constexpr float RoomForPanel = 88;

const zub::Member iconMembers[] = {Field<&CardIcon::name>("name"), Field<&CardIcon::icon>("icon")};

// What a card is, "Wild" or "Beast", stands under its name. Only what others have made of it is news.
bool isPrintedKind(const PropertyData& entry) {
    using enum PropertyId;
    // Both ranges rest on the order of PropertyId: a new faction or creature kind is recognised
    // only if it stands between the named ends. The source must be "Internal" too, so a kind that
    // another card has given is still listed.
    const PropertyId id = CardProperties::Find(entry.Name);
    return entry.SourceName == "Internal" &&
           ((id >= FactionEvil && id <= FactionGood) || (id >= Angel && id <= Zombie));
}

} // namespace

const zub::MemberTable CardIcon::Members{"CardIcon", nullptr, iconMembers};

const zub::Member Panel::members_[] = {
    Field<&Panel::battleboard>("battleboard"),
    Required(Field<&Panel::cardPropertyInfoPopup>("cardPropertyInfoPopup")),
    Field<&Panel::buttons>("buttons"),
    Required(Field<&Panel::cardSprite>("cardSprite")),
    Field<&Panel::cardIcons>("cardIcons"),
    Required(Field<&Panel::propertiesListHolder>("propertiesListHolder")),
    Required(Field<&Panel::propertyManagerPrefab>("propertyManagerPrefab")),
    Field<&Panel::buttonsLayout>("buttonsLayout"),
    Field<&Panel::propertiesLayout>("propertiesLayout"),
    Required(Field<&Panel::toggleModeBtn>("toggleModeBtn")),
    Required(Field<&Panel::offenseManager>("offenseManager")),
    Required(Field<&Panel::currentDefenseManager>("currentDefenseManager")),
    Required(Field<&Panel::currentDamageManager>("currentDamageManager")),
    Field<&Panel::rarityIndicator>("rarityIndicator"),
    Field<&Panel::zoomInSound>("zoomInSound"),
    Field<&Panel::zoomOutSound>("zoomOutSound"),
    Field<&Panel::questions>("questions"),
    Operation<&Panel::OnClick>("OnClick"),
    Operation<&Panel::ToggleModeButton>("ToggleModeButton"),
    Operation<&Panel::Close>("Close"),
};
const zub::MemberTable Panel::Members{"CardActionsPanel", &PanelBase::Members, Panel::members_};

void Panel::OnWake() {
    if (!battleboard) battleboard = Owner().InParents<Battleboard>(platform::Search::All);
}

void Panel::OnEnabled() {
    PanelBase::OnEnabled();
    // The shift is relative, so OnDisabled must undo exactly this one: -88 on opening and +88 on
    // closing leave the questions where they were.
    MoveQuestions(-RoomForPanel);
    if (zoomInSound) zoomInSound->Play();
}

void Panel::OnDisabled() {
    PanelBase::OnDisabled();
    // The next opening starts with the buffs shown, whatever was chosen last.
    isBuffedMode = true;
    MoveQuestions(RoomForPanel);
    // It tells what a word on this card means.
    if (cardPropertyInfoPopup) cardPropertyInfoPopup->HideInstantly();
    if (zoomOutSound) zoomOutSound->Play();
}

// The game goes on while the player looks at a card.
void Panel::OnFrame() {
    // Looked up by id in each frame, as the view may change or vanish while the panel is open.
    const auto view = card_ && battleboard->GameDetails() ? battleboard->GetViewCard(card_->Id) : nullptr;
    // If the view is gone or now shows a different card, the panel keeps what it has.
    if (!view || !view->Card() || view->Card()->StringId != card_->StringId) return;
    // SetPropertiesCard clears known_, so the first frame after each filling takes the board's
    // card as the basis. Changes are measured from there, not from the copy that was passed in.
    if (!known_) known_ = *view->Card();
    // Outside an answer phase nothing counts as offered, so buttons from before disappear.
    const ActionCardPtr offered = battleboard->Answers.IsPhase() ? view->ActionCard : nullptr;
    // Without this return all lines would be destroyed and built again in each frame.
    if (offered == offered_ && known_->Compare(*view->Card())) return;
    // When the offer has gone, the plain filling also removes the buttons. A new offer keeps the
    // declaresOnly with which the panel was last filled.
    offered ? SetAction(offered, declaresOnly_) : SetPropertiesCard(*view->Card());
}

void Panel::MoveQuestions(float way) {
    for (const Object& question : questions)
        if (question)
            question->Box().SetAnchoredPosition(question->Box().AnchoredPosition() +
                                                platform::Vector2{way, 0});
}

// --- What can be done with the card ---

void Panel::SetAction(ActionCardPtr actionCard, bool declaresOnly) {
    // Must come first: it resets offered_ and the buttons. If it came after the next line,
    // offered_ would be empty again and OnFrame would see a change that is none.
    SetPropertiesCard(actionCard->Card);
    offered_ = actionCard;
    declaresOnly_ = declaresOnly;
    const auto add = [this](bool isPossible, const char* text, std::function<void()> action) {
        if (isPossible) actions_.Add(buttons, text, {}, std::move(action));
    };
    // Local copies for the actions to capture by value. Naming the member in the lambdas would
    // capture the panel instead, and they would see whatever it holds by then.
    const auto board = battleboard;
    const CardData card = actionCard->Card;
    // The order here is the order of the buttons. With declaresOnly, Play and the powers are left
    // out, while Attack and Block stay.
    add(actionCard->CanPlay && !declaresOnly, "Play", [=] { board->PlayCard(actionCard); });
    add(actionCard->CanAttack, "Attack",
        [=] { board->inputModes->declareAttakersInput->DeclareCardAttack(card); });
    add(actionCard->CanBlock, "Block",
        [=] { board->inputModes->declareBlockersInput->DeclareCardBlock(card); });
    if (!declaresOnly) actions_.AddPowers(buttons, actionCard, board);

    // Buttons and properties share PanelHeight: with 2 buttons the list of properties loses twice
    // ButtonHeight. Count gives the actions that found a button, not those that were offered.
    const float height = ButtonHeight * static_cast<float>(actions_.Count());
    if (buttonsLayout) buttonsLayout->Need<platform::LayoutElement>().PreferredHeight = height;
    if (propertiesLayout)
        propertiesLayout->Need<platform::LayoutElement>().PreferredHeight = PanelHeight - height;
}

void Panel::OnClick(int buttonIndex) {
    if (!panelClickAllowed) return zub::ZubLogger::LogWarning("click is not allowed yet!");
    // Closes before the action runs, so that an action which opens this panel again is not undone.
    Close();
    actions_.Run(buttonIndex);
}

// --- What the card is ---

void Panel::SetPropertiesCard(const CardData& card) {
    // A copy, so the panel can still be drawn when the board's own card changes.
    card_ = card;
    known_.reset();
    offered_ = nullptr;
    actions_.Clear(buttons);
    // Without buttons the properties get the whole height; SetAction takes its part away
    // afterwards.
    if (propertiesLayout) propertiesLayout->Need<platform::LayoutElement>().PreferredHeight = PanelHeight;
    ShowCard();
}

void Panel::ToggleModeButton() {
    isBuffedMode = !isBuffedMode;
    // Before the first card there is nothing to draw, and only the mode changes.
    if (card_) ShowCard();
}

// Reads card_ without a check. SetPropertiesCard sets it just before, and ToggleModeButton tests
// it.
void Panel::ShowCard() {
    toggleModeBtn->SetText(isBuffedMode ? BUFFED_MODE_BUTTON_TEXT : ORIGIN_MODE_BUTTON_TEXT);
    const std::string& id = card_->StringId.Text();
    battleboard->bbView->Loaders.ZoomCard(id, card_->IsFoil(), *cardSprite);
    if (rarityIndicator) {
        rarityIndicator->Owner().SetActive(card_->IsFoil());
        if (card_->IsFoil()) rarityIndicator->SetupCardRarity(battleboard->GetCardRarity(id));
    }
    ShowNumbers();
    ShowProperties();
}

void Panel::ShowNumbers() {
    // Numbers are for champions in buffed mode only, and the damage is hidden at 0 as well. Hiding
    // is done each time, since the labels are used again for the next card.
    const bool areShown = isBuffedMode && card_->Type == CardType::Champion;
    const auto show = [](const Number& label, bool isShown, int value) {
        isShown ? label->Show(std::to_string(value)) : label->Hide();
    };
    show(offenseManager, areShown, card_->Offense);
    show(currentDefenseManager, areShown, card_->Defense);
    show(currentDamageManager, areShown && card_->Damage != 0, card_->Damage);
}

void Panel::ShowProperties() {
    // Lines are only ever added below, so the old ones must go first.
    ClearLines();
    const auto isPermanent = [](const PropertyData& entry) { return entry.Timing == BuffTiming::Permanent; };
    // Buffs that are not permanent stand on top and only in buffed mode. Permanent ones follow in
    // both modes, without the printed kinds.
    if (isBuffedMode) AddPropertyEntries(std::not_fn(isPermanent));
    AddPropertyEntries([&](const PropertyData& entry) { return isPermanent(entry) && !isPrintedKind(entry); });

    // Made at the first use and then kept for later cards.
    if (!_keywordsRepository) _keywordsRepository.emplace();
    if (const auto keywords = _keywordsRepository->GetKeywordsForCard(card_->StringId.Text()))
        for (const auto& [name, text] : *keywords) {
            // A keyword that is also among the card's properties is not listed twice. All
            // properties are compared, also those that the present mode leaves out.
            const auto isSame = [&name](const PropertyData& entry) { return entry.Name == name; };
            if (std::ranges::none_of(card_->PropertiesData, isSame))
                AddLine(name, text, BuffTiming::Permanent);
        }

    // A list of pairs keeps the order in which the counters first appear: A, B, A gives "A   (x2)"
    // and then "B   (x1)". A card without a list of counters adds no line.
    std::vector<std::pair<std::string, int>> counters;
    for (const std::string& name : card_->Counters.value_or(std::vector<std::string>())) {
        const auto known = std::ranges::find(counters, name, &std::pair<std::string, int>::first);
        known == counters.end() ? void(counters.emplace_back(name, 1)) : void(++known->second);
    }
    for (const auto& [name, count] : counters)
        AddLine(zub::Format("{0}   (x{1})", name, count), " ", BuffTiming::Permanent);
}

void Panel::AddPropertyEntries(const std::function<bool(const PropertyData&)>& isWanted) {
    std::vector<PropertyData> entries;
    std::ranges::copy_if(card_->PropertiesData, std::back_inserter(entries), isWanted);
    // Stable, so entries with the same name keep the order they have on the card. Those that
    // Explain has no text for are left out below.
    std::ranges::stable_sort(entries, {}, &PropertyData::Name);
    for (const PropertyData& entry : entries)
        if (const auto text = CardPropertyElementManager::Explain(entry))
            AddLine(entry.Name, *text, entry.Timing);
}

void Panel::ClearLines() {
    propertiesListHolder->DestroyChildren();
}

void Panel::AddLine(const std::string& name, const std::string& text, BuffTiming timing) {
    // Faction tokens are cut only from the name that is shown. The icon is looked up by the full
    // name, so entries in cardIcons must include the tokens; without a match the line gets no
    // icon.
    std::string plain = name;
    for (const char* token : {"{good}", "{evil}", "{sage}", "{wild}"})
        plain = zub::ReplaceAll(plain, token, "");
    const auto icon = std::ranges::find(cardIcons, name, &CardIcon::name);
    const Object line = platform::Copy(propertyManagerPrefab, propertiesListHolder);
    line->SetActive(true);
    line->Need<CardPropertyElementManager>().Init(cardPropertyInfoPopup, plain, text, timing,
                                                  icon == cardIcons.end() ? nullptr : icon->icon);
}

} // namespace quelt
