/*
 * Runs three boxes that put a question to the player and pass the answer to whoever opened them.
 * Show makes the box active and stores the caller's callbacks; a click method calls the stored one
 * and then hides the box through Close. Show has to come before any click, since calling an empty
 * std::function throws. The click methods are also entered by name in the member tables.
 */
#include "online/hub/HubPopups.h"

#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"

using platform::Operation;
using platform::Required;
using zub::Field;

namespace quelt {

namespace {

using Challenge = ChallengeDecisionPopup;

// Operations stand in the same table as the fields, under the text given here. Renaming a method
// leaves that text as it is, so the two can be changed apart.
const zub::Member challengeMembers[] = {
    Required(Field<&Challenge::previewImg>("previewImg")),
    Required(Field<&Challenge::nameText>("nameText")),
    Required(Field<&Challenge::typeText>("typeText")),
    Required(Field<&Challenge::beginnerSprite>("beginnerSprite")),
    Required(Field<&Challenge::random30Sprite>("random30Sprite")),
    Required(Field<&Challenge::draftPortionSprite>("draftPortionSprite")),
    Required(Field<&Challenge::constructedSprite>("constructedSprite")),
    Operation<&Challenge::AcceptClick>("AcceptClick"),
    Operation<&Challenge::DeclineClick>("DeclineClick"),
    Operation<&Challenge::Close>("Close"),
};
const zub::Member queueMembers[] = {Operation<&QueueItemPopup::DeclineClick>("DeclineClick"),
                                    Operation<&QueueItemPopup::Close>("Close")};
const zub::Member deckMembers[] = {Operation<&BeginnerDeckSelectPopup::DeckSelected>("DeckSelected"),
                                   Operation<&BeginnerDeckSelectPopup::Close>("Close")};

} // namespace

const zub::MemberTable Challenge::Members{"ChallengeDecisionPopup", &Component::Members, challengeMembers};
const zub::MemberTable QueueItemPopup::Members{"QueueItemPopup", &Component::Members, queueMembers};
const zub::MemberTable BeginnerDeckSelectPopup::Members{"BeginnerDeckSelectPopup", &Component::Members,
                                                        deckMembers};

void ChallengeDecisionPopup::Show(Action accept, Action decline, PreviewSprite preview,
                                  const std::string& sender) {
    Owner().SetActive(true);
    _acceptAction = std::move(accept);
    _declineAction = std::move(decline);
    nameText->SetText("From " + sender);
    // Stands in the order of PreviewSprite, whose value is the index below. Both draft values, 2
    // and 3, need an entry of their own although they look the same; without the second one, R30
    // with the value 4 would point past the end. A new value in the enum needs its entry at the
    // same place.
    const std::pair<const char*, platform::SpritePtr> formats[] = {{"BEGINNER", beginnerSprite},
                                                                   {"CONSTRUCTED", constructedSprite},
                                                                   {"GLOAM DRAFT", draftPortionSprite},
                                                                   {"GLOAM DRAFT", draftPortionSprite},
                                                                   {"RANDOM 30", random30Sprite}};
    const auto& [name, picture] = formats[static_cast<std::size_t>(preview)];
    typeText->SetText(name);
    previewImg->SetSprite(picture);
}

void ChallengeDecisionPopup::AcceptClick() {
    // The action runs while the box is still active, and the box is hidden afterwards. An action
    // that showed this same box again would therefore see it closed at once.
    _acceptAction();
    Close();
}

void ChallengeDecisionPopup::DeclineClick() {
    _declineAction();
    Close();
}

// Only hides the box and calls neither action, so the challenge stays undecided. The stored
// actions remain until the next Show replaces them.
void ChallengeDecisionPopup::Close() {
    Owner().SetActive(false);
}

void QueueItemPopup::Show(std::function<void()> leave) {
    Owner().SetActive(true);
    _decline = std::move(leave);
}

// Runs the `leave` that Show was given, so declining here means giving up the place in the queue.
// Close alone keeps it.
void QueueItemPopup::DeclineClick() {
    _decline();
    Close();
}

void QueueItemPopup::Close() {
    Owner().SetActive(false);
}

void BeginnerDeckSelectPopup::Show(std::function<void(int deck)> onSelected) {
    Owner().SetActive(true);
    deckSelectedAction = std::move(onSelected);
}

void BeginnerDeckSelectPopup::DeckSelected(int deck) {
    // The number is handed on as it comes, without a check against the decks there are.
    deckSelectedAction(deck);
    Close();
}

void BeginnerDeckSelectPopup::Close() {
    Owner().SetActive(false);
}

} // namespace quelt
