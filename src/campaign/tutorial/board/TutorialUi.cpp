#include "campaign/tutorial/board/TutorialUi.h"

#include "campaign/tutorial/board/CharacterMessageBox.h"
#include "campaign/tutorial/board/ScreenPlace.h"
#include "campaign/tutorial/board/Spotlight.h"
#include "campaign/tutorial/board/TutorialNarrator.h"
#include "foundation/Errors.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Button.h"
#include "platform/ui/Layout.h"
#include "platform/ui/RawImage.h"

#include <algorithm>

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

using This = TutorialUi;

constexpr float ScreenMargin = 8;
// Covering what a speech is about is so much worse than covering other things.
constexpr float MoreImportant = 4;

const zub::Member indicatorMembers[] = {Field<&TutorialIndicator::name>("name"),
                                        Field<&TutorialIndicator::pointer>("pointer")};
const zub::Member positionMembers[] = {Field<&TutorialMessageBoxPosition::loc>("loc"),
                                       Field<&TutorialMessageBoxPosition::positionRect>("positionRect")};
const zub::Member members[] = {
    Field<&This::indicatorsDict>("indicatorsDict"),
    Required(Field<&This::messageBox>("messageBox")),
    Field<&This::messagePopupPositions>("messagePopupPositions"),
    Required(Field<&This::spotlight>("spotlight")),
    Required(Field<&This::zoomCardView>("zoomCardView")),
    Required(Field<&This::zoomScrollerView>("zoomScrollerView")),
    Required(Field<&This::inputView>("inputView")),
    Required(Field<&This::choiceView>("choiceView")),
    Required(Field<&This::tutorialNarrator>("tutorialNarrator")),
};

} // namespace

const zub::MemberTable TutorialIndicator::Members{"TutorialIndicator", nullptr, indicatorMembers};
const zub::MemberTable TutorialMessageBoxPosition::Members{"TutorialMessageBoxPosition", nullptr,
                                                           positionMembers};
const zub::MemberTable This::Members{"TutorialUi", &Component::Members, members};

void This::ShowTutorialIndicator(const std::string& name) {
    for (const TutorialIndicator& one : indicatorsDict) one.pointer->SetActive(false);
    if (name.empty()) return;
    const auto found = std::ranges::find(indicatorsDict, name, &TutorialIndicator::name);
    if (found == indicatorsDict.end())
        throw zub::KeyNotFoundError("Indicator " + name + " isn't represented in dictionary");
    found->pointer->SetActive(true);
}

void This::ShowMessageBox(const std::optional<BbMessage>& message, std::function<void()> onClick) {
    location_.reset();
    if (!message) {
        messageBox->Hide();
        return tutorialNarrator->ClearQueue();
    }
    location_ = message->Location;
    messageBox->Say(message->Message, std::move(onClick));
    if (message->TutorialNumber && message->AudioNumber)
        tutorialNarrator->Play(*message->TutorialNumber, *message->AudioNumber);
    else
        tutorialNarrator->ClearQueue();
}

void This::RemoveMessageBoxEventHandlers() {
    messageBox->RemoveClickAction();
    // What comes of it is to be seen well.
    spotlight->Light({});
}

void This::Arrange(Things lit, const Things& seen) {
    const auto add = [&lit](const Things& more) { lit.insert(lit.end(), more.begin(), more.end()); };
    for (const TutorialIndicator& one : indicatorsDict)
        if (one.pointer->IsActive()) lit.push_back(one.pointer);
    if (zoomScrollerView->Owner().IsActive()) add(zoomScrollerView->ShownCards());
    const bool isZoomed = zoomCardView->Owner().IsActive();
    spotlight->Light(location_ && !isZoomed ? lit : Things());
    if (!location_) return;
    if (isZoomed) return MakeRoom({zoomCardView->cardImage->Owner()}, {});
    if (inputView->Owner().IsActive()) add({inputView->Owner()});
    if (choiceView->Owner().IsActive()) add(choiceView->RowSpawnTransform->Children());
    MakeRoom(lit, seen);
}

void This::MakeRoom(const Things& lit, const Things& seen) {
    Layout::Update(Owner());
    const auto covered = [&](const TutorialMessageBoxPosition& position) {
        PutMessageBox(*position.positionRect);
        const Rect box = ScreenPlace::Of(*messageBox->boxTransform);
        float area = 0;
        for (const Handle<Object>& thing : lit)
            area += MoreImportant * ScreenPlace::Overlap(box, ScreenPlace::Of(*thing));
        for (const Handle<Object>& thing : seen) area += ScreenPlace::Overlap(box, ScreenPlace::Of(*thing));
        return area;
    };
    const auto wanted =
        std::ranges::find(messagePopupPositions, *location_, &TutorialMessageBoxPosition::loc);
    if (wanted == messagePopupPositions.end() || covered(*wanted) == 0) return;
    covered(*std::ranges::min_element(messagePopupPositions, {}, covered));
}

// As near to the place as the screen allows.
void This::PutMessageBox(const Object& place) {
    Object& box = *messageBox->boxTransform;
    box.Place().SetPosition(place.Place().Position());
    const Rect now = ScreenPlace::Of(box),
               screen = ScreenPlace::Wider(ScreenPlace::Of(Owner()), -ScreenMargin);
    const auto shift = [](float from, float to, float least, float most) {
        return std::max(least - from, 0.f) - std::max(to - most, 0.f);
    };
    box.Place().SetPosition(box.Place().Position() +
                            Vector3{shift(now.x, now.Right(), screen.x, screen.Right()),
                                    shift(now.y, now.Top(), screen.y, screen.Top())});
}

} // namespace quelt
