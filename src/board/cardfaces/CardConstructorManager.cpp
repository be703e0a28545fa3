/*
 * Turns a card record into the visible face of a card: texts, icons, frame and art. SetupCard
 * drives the work and first rewrites the rules and recall texts in the record from database tokens
 * into markup, which ShowRules then puts on the labels, while ShowOrnaments picks the pictures
 * from the resources. The heights that OnWake stores are the starting point for each card;
 * ShowRecall may then move the recall box, and a custom rule for the card has the last word.
 * OnWake therefore has to run before the first SetupCard.
 */
#include "board/cardfaces/CardConstructorManager.h"

#include "board/cardfaces/CardConstructorResources.h"
#include "foundation/Format.h"
#include "foundation/Text.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/ui/Layout.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/TextMesh.h"

#include <algorithm>

using namespace platform;
using zub::Field;

namespace quelt {

namespace {

using This = CardConstructorManager;

const zub::Member ruleMembers[] = {
    Field<&CustomRule::cardId>("cardId"),
    Field<&CustomRule::descY>("descY"),
    Field<&CustomRule::recallY>("recallY"),
};

// Two entries go without Required, and the code copes with both being empty: MakeEffectsTextBold
// then returns its text unchanged, and SetupCard finds no rule and keeps the computed places.
const zub::Member members[] = {
    Required(Field<&This::resources>("resources")),
    Required(Field<&This::cardNameLabel>("cardNameLabel")),
    Required(Field<&This::tagsText>("tagsText")),
    Required(Field<&This::descriptionText>("descriptionText")),
    Required(Field<&This::recallText>("recallText")),
    Required(Field<&This::orText>("orText")),
    Required(Field<&This::recallRT>("recallRT")),
    Field<&This::boldDescriptionPartsTextMaterial>("boldDescriptionPartsTextMaterial"),
    Required(Field<&This::alignmentFrame>("alignmentFrame")),
    Required(Field<&This::alignmentIcon>("alignmentIcon")),
    Required(Field<&This::costIcon>("costIcon")),
    Required(Field<&This::dragonIconLeft>("dragonIconLeft")),
    Required(Field<&This::dragonIconRight>("dragonIconRight")),
    Required(Field<&This::rarityIcon>("rarityIcon")),
    Required(Field<&This::championWings>("championWings")),
    Required(Field<&This::ambushBalls>("ambushBalls")),
    Required(Field<&This::cardArt>("cardArt")),
    Required(Field<&This::cardFace>("cardFace")),
    Required(Field<&This::offenseLabelHolder>("offenseLabelHolder")),
    Required(Field<&This::defenseLabelHolder>("defenseLabelHolder")),
    Required(Field<&This::offenseLabel>("offenseLabel")),
    Required(Field<&This::defenseLabel>("defenseLabel")),
    Field<&This::customRules>("customRules"),
};

struct Token {
    const char* Written;
    const char* Shown;
};

// Has to stay identical to the sprite tag inside the replacement for the "or" token below, because
// ShowRules searches the finished description for it.
constexpr const char* Divider = "<sprite=\"OrDescription\" index=0>";
// In this order: tokens of the database, and the signs of the sheet "card_icons" that stand for them.
constexpr Token descriptionIcons[] = {
    {"{expend}", "<sprite index=1>"},
    {"{a}", "<sprite index=0>"},
    {"{offense}", "<sprite index=4>"},
    {"{defense}", "<sprite index=2>"},
    {"{1}", "<sprite index=3>"},
    {"{0}", "<sprite index=9>"},
    {"{good}", "<sprite index=8>"},
    {"{evil}", "<sprite index=6>"},
    {"{sage}", "<sprite index=7>"},
    {"{wild}", "<sprite index=5>"},
    {"<or>", "<br><sprite=\"OrDescription\" index=0><br>"},
    {"<p>", "<size=30%><br><br></size>"},
    {"<li>", "<sprite index=10>"},
};

// Stands in the rules where the recall box begins.
constexpr const char* RecallMark = "discardTemp_";

// No replacement contains a token from the left column, so a later pass can't damage what an
// earlier one has put in.
std::string withIcons(std::string text) {
    for (const Token& token : descriptionIcons)
        text = zub::ReplaceAll(std::move(text), token.Written, token.Shown);
    return text;
}

// The upper edge of the first letter of these words.
float topOf(const TextMesh& label, std::string_view words) {
    const std::vector<TextLayout::Character> letters = label.Characters();
    // Compares char by char, so the words have to be plain ASCII, as RecallMark is.
    const auto found = std::ranges::search(letters, words, [](const auto& letter, char wanted) {
        return letter.Letter == static_cast<char32_t>(wanted);
    });
    return found.empty() ? 0 : found.begin()->Box.Top();
}

// "Good · Human Knight · Champion"
std::string typeLine(const QueltServerCore::DbCard& card) {
    std::vector<std::string> words;
    // Empty parts are left out, so a card without a subtype reads "Good · Champion" and not with
    // two dots in a row.
    for (const std::string& part : {card.alignment, card.subtype, card.type})
        if (!part.empty()) words.push_back(zub::ToTitleCase(part));
    return zub::Join(words, " · ");
}

// A missing value gives an empty text, while a value of 0 is still written as "0".
std::string numberText(const std::optional<int>& value) {
    return value ? std::to_string(*value) : std::string();
}

} // namespace

const zub::MemberTable CustomRule::Members{"CustomRule", nullptr, ruleMembers};
const zub::MemberTable This::Members{"CardConstructorManager", &Component::Members, members};

// Has to read the heights before any card is set up, since ApplyCustomRules overwrites them on the
// same boxes.
void CardConstructorManager::OnWake() {
    defaultDescY = descriptionText->Box().AnchoredPosition().y;
    defaultRecallY = recallRT->Box().AnchoredPosition().y;
}

// The overlay gets the same height as the description; otherwise its word would no longer lie in
// the gap of the divider. The horizontal position becomes 0 for all three.
void CardConstructorManager::ApplyCustomRules(float descY, float recallY) {
    orText->Box().SetAnchoredPosition({0, descY});
    descriptionText->Box().SetAnchoredPosition({0, descY});
    recallRT->Box().SetAnchoredPosition({0, recallY});
}

// Line breaks vanish without a space in their place, so words parted by nothing but a break run
// together.
std::string CardConstructorManager::RemoveNs(const std::string& text) {
    return zub::ReplaceAll(text, "\n", "");
}

// Estimates the lines at 40 bytes each and picks the font size from the sum. A description of 85
// bytes counts 85 / 40 + 1 = 3 lines and a recall text of 30 bytes counts 1, which makes 4 and
// gives size 24. A piece of exactly 40 bytes already counts as 2.
int CardConstructorManager::GetTextSize(const std::string& description, const std::string& discard) {
    std::string text = discard.empty() ? description : description + "\n" + discard;
    // Lines of their own that take next to no room.
    for (const char* gap : {"<or>", "<p>"}) text = zub::ReplaceAll(std::move(text), gap, "\nw\n");
    // An icon is about as wide as one letter, so its token counts as one. The two gap tokens are
    // gone by now, and a piece that is nothing but "w" adds no line below.
    for (const Token& token : descriptionIcons) text = zub::ReplaceAll(std::move(text), token.Written, "w");
    std::size_t lines = 0;
    for (std::string_view piece : zub::Split(text, '\n'))
        if (piece != "w") lines += piece.size() / 40 + 1;
    if (lines < 3) return static_cast<int>(TextSizes::OneTwo);
    return static_cast<int>(lines < 5 ? TextSizes::ThreeFour : TextSizes::FiveSix);
}

// Puts the material tag outside the bold tags, opening before and closing after them, so the two
// pairs nest properly.
std::string CardConstructorManager::MakeEffectsTextBold(std::string text) const {
    if (boldDescriptionPartsTextMaterial.empty()) return text;
    const std::string material = "<material=\"" + boldDescriptionPartsTextMaterial + "\">";
    return zub::ReplaceAll(zub::ReplaceAll(std::move(text), "<b>", material + "<b>"), "</b>",
                           "</b></material>");
}

// Changes the caller's record: afterwards rulesText and discardPileText hold markup instead of
// tokens. Whoever needs the record again has to pass a copy.
void CardConstructorManager::SetupCard(DbCard& card, const ImageLoader& loadCardImage, bool isTagsTxtBlank) {
    // The card before may have moved the boxes, by a custom rule or by its recall text.
    ApplyCustomRules(defaultDescY, defaultRecallY);
    card.rulesText = RemoveNs(card.rulesText);
    // Measured while the texts still hold their tokens. After withIcons the long sprite tags would
    // count as letters and push the font size down.
    const auto size = static_cast<float>(GetTextSize(card.rulesText, card.discardPileText));
    for (const RichLabel& label : {descriptionText, recallText, orText}) label->SetFontSize(size);
    // Within this method the substitute id matters just for the search in customRules at the end.
    if (card.stringId.empty()) card.stringId = "banishment";
    cardFace->Texture = loadCardImage(card.image);
    cardFace->SetColor(White);
    cardArt->SetAlpha(0);
    cardNameLabel->SetText(card.name);
    tagsText->SetText(isTagsTxtBlank ? "" : typeLine(card));
    card.rulesText = MakeEffectsTextBold(withIcons(card.rulesText));
    card.discardPileText = withIcons(card.discardPileText);
    ShowRules(card);
    ShowOrnaments(card, isTagsTxtBlank);
    // Comes last so that a fixed place wins over the one ShowRecall has worked out. With several
    // rules for one card the first one counts.
    const auto rule = std::ranges::find(customRules, card.stringId, &CustomRule::cardId);
    if (rule != customRules.end()) ApplyCustomRules(rule->descY, rule->recallY);
}

// The overlay is filled at the end from the label and not from the record, because ShowRecall may
// have added lines that the overlay must have too.
void CardConstructorManager::ShowRules(const DbCard& card) {
    descriptionText->SetText(card.rulesText);
    recallRT->SetActive(!card.discardPileText.empty());
    if (!card.discardPileText.empty()) ShowRecall(card);
    // The same text, laid out alike, of which only the word in the gap of the divider is seen.
    orText->SetText("<alpha=#00>" +
                    zub::ReplaceAll(descriptionText->Text(), Divider, "<alpha=#FF> OR<alpha=#00>"));
}

// Writes the rules with a mark where the recall box should begin, reads the height of the mark
// from the laid out label, moves the box there and then takes the mark out again.
void CardConstructorManager::ShowRecall(const DbCard& card) {
    recallText->SetText(card.discardPileText);
    // The line count below depends on a layout that already knows the new text.
    Layout::Update(*recallRT);
    std::string rules = card.rulesText + "<line-height=75%><br>" + RecallMark + "</line-height>";
    // Starts at 1 because the line with the mark already stands for the first line of the recall
    // text. A recall text of 3 lines adds two of these blocks.
    for (int line = 1; line < recallText->LineCount(); ++line)
        rules += "<line-height=100%>\n\n </line-height>";
    rules += "<line-height=10%><br> </line-height>";
    descriptionText->SetText(rules);
    // With the top of the mark at -120 the box goes to -130. This has to happen while the mark is
    // still in the label, as topOf gives 0 when it finds nothing.
    recallRT->Box().SetAnchoredPosition({0, topOf(*descriptionText, RecallMark) - 10});
    descriptionText->SetText(zub::ReplaceAll(std::move(rules), RecallMark, " "));
}

void CardConstructorManager::ShowOrnaments(const DbCard& card, bool isBlank) {
    const bool isChampion = card.IsChampion();
    // Cards other than champions count as fast whatever their record says, so they get the fast
    // dragon and the ambush balls.
    const bool isFast = !isChampion || card.isFast;
    alignmentFrame->SetSprite(resources->GetFrame(card.alignment));
    alignmentIcon->SetSprite(resources->GetAlignmentIcon(card.alignment));
    // A cost of exactly 1 takes the gold coin, any other cost the silver one.
    costIcon->SetSprite(resources->GetCostIcon(card.cost == 1));
    offenseLabelHolder->SetActive(isChampion && !isBlank);
    defenseLabelHolder->SetActive(isChampion && !isBlank);
    offenseLabel->SetText(isBlank ? "" : numberText(card.offense));
    defenseLabel->SetText(isBlank ? "" : numberText(card.defense));
    for (const auto& dragon : {dragonIconLeft, dragonIconRight})
        dragon->SetSprite(resources->GetDragon(isFast));
    championWings->SetActive(isChampion);
    ambushBalls->SetActive(isFast);
    // GetGemIcon compares letter for letter, so both keys are brought to lower case. Without a
    // matching gem the icon is switched off instead of keeping the one of the card before.
    const SpritePtr gem = resources->GetGemIcon(zub::ToLower(card.rarity), zub::ToLower(card.expansion));
    rarityIcon->SetSprite(gem);
    rarityIcon->Owner().SetActive(gem != nullptr);
}

} // namespace quelt
