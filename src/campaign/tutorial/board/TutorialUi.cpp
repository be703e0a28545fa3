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
}

void This::Arrange(Things things) {
    for (const TutorialIndicator& one : indicatorsDict)
        if (one.pointer->IsActive()) things.push_back(one.pointer);
    const bool isZoomed = zoomCardView->Owner().IsActive();
    spotlight->Light(location_ && !isZoomed ? things : Things());
    if (!location_) return;
    if (isZoomed) things = {zoomCardView->cardImage->Owner()};
    if (inputView->Owner().IsActive()) things.push_back(inputView->Owner());
    if (choiceView->Owner().IsActive())
        for (const Handle<Object>& row : choiceView->RowSpawnTransform->Children()) things.push_back(row);
    MakeRoom(things);
}

void This::MakeRoom(const Things& things) {
    Layout::Update(Owner());
    Object& box = *messageBox->boxTransform;
    const auto covered = [&](const TutorialMessageBoxPosition& position) {
        box.Place().SetPosition(position.positionRect->Place().Position());
        float area = 0;
        for (const Handle<Object>& thing : things)
            area += ScreenPlace::Overlap(ScreenPlace::Of(box), ScreenPlace::Of(*thing));
        return area;
    };
    const auto wanted =
        std::ranges::find(messagePopupPositions, *location_, &TutorialMessageBoxPosition::loc);
    if (wanted == messagePopupPositions.end() || covered(*wanted) == 0) return;
    covered(*std::ranges::min_element(messagePopupPositions, {}, covered));
}

} // namespace quelt
