/*
 * Shows a status message while the animations it speaks of are played. BracketText copies a label
 * from the template, queues the step that shows the text, runs the caller's action and then queues
 * a wait and the removal. SetText does both steps: with words it writes them and starts the move
 * from startPosition to moveToPosition, with an empty string it destroys the label. Each message
 * has its own label, so messages can overlap without sharing a text.
 */
#include "board/ui/StatusText.h"

#include "foundation/CommonUtils.h"
#include "foundation/Logging.h"
#include "foundation/Unicode.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "platform/core/scene/Tween.h"
#include "platform/drawing/RichText.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/TextMesh.h"
#include "uikit/anim/ActionAnims.h"
#include "uikit/anim/WaitAnims.h"

using platform::CanvasGroup;
using platform::Handle;
using platform::Required;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Required(Field<&StatusText::text>("text")),
    Required(Field<&StatusText::startPosition>("startPosition")),
    Required(Field<&StatusText::moveToPosition>("moveToPosition")),
    Field<&StatusText::minAnimationTime>("minAnimationTime"),
    Field<&StatusText::animationSpeedModifier>("animationSpeedModifier"),
    Field<&StatusText::animationDelayModifier>("animationDelayModifier"),
    Field<&StatusText::animHelper>("animHelper"),
};

// The longer of the two counts: at 0.05 a letter, 60 letters take 3 seconds, while 10 letters come
// to 0.5 and get a minimum of 2. Letters are UTF-16 units, so a character outside the basic plane
// counts twice.
float secondsFor(const std::string& text, float perLetter, float atLeast) {
    return std::max(atLeast, perLetter * static_cast<float>(zub::Utf16Length(text)));
}

} // namespace

const zub::MemberTable StatusText::Members{"StatusText", &Component::Members, members};

StatusText::StatusText() : Logger(zub::ZubLogger::GetLog("battleboard")) {}

Handle<CanvasGroup> StatusText::CreateNextText() {
    const Handle<platform::Object> label =
        platform::Copy(text->Owner().InParents<CanvasGroup>(platform::Search::All)->Owner(), Owner());
    label->Place().SetLocalPosition(startPosition->Place().LocalPosition());
    label->SetActive(true);
    return label->Need<CanvasGroup>();
}

void StatusText::BracketText(const std::string& txt, const std::function<void()>& act) {
    // Names in it come from other people.
    const std::string shown = zub::CommonUtils::TextIconsMatcher(platform::RichText::Escape(txt));
    // Measured without Escape, so that its additions do not lengthen the stay.
    const float hold =
        secondsFor(zub::CommonUtils::TextIconsMatcher(txt), animationDelayModifier, minAnimationTime);
    const auto start = std::make_shared<WaitStartAnim>();
    const Handle<StatusText> self(this);
    const Handle<CanvasGroup> label = CreateNextText();
    animHelper.Add(start);
    animHelper.Add(std::make_shared<DelegateAnim>(
        [self, label, shown] {
            if (self) self->SetText(label, shown);
        },
        "StatusText=" + shown));
    // Runs at once, between the calls to Add: what it puts into the same queue lands after the
    // text appears and before it is removed. Moving this line would break that bracket.
    act();
    animHelper.Add(std::make_shared<WaitEndAnim>(hold, start));
    animHelper.Add(std::make_shared<DelegateAnim>(
        [self, label] {
            if (self) self->SetText(label, {});
        },
        "StatusText="));
}

void StatusText::SetText(const Handle<CanvasGroup>& label, const std::string& s) {
    if (!label) return;
    if (s.empty()) {
        label->Owner().Destroy();
        return;
    }
    Logger->Log("#statustext# " + s);
    const auto words = label->Owner().InChildren<platform::TextMesh>();
    words->SetEnabled(true);
    words->SetText(s);
    const float seconds = secondsFor(s, animationSpeedModifier, minAnimationTime);
    const platform::Vector3 goal = moveToPosition->Place().LocalPosition();
    // At 2 seconds the label takes 1 to fade in, 2 to reach its goal and 0.5 to fade out.
    platform::Sequence()
        .Append(platform::Change(*label, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, 1.f), seconds / 2)
        .Join(platform::MoveLocal(label->Owner(), goal), seconds, {.Ease = platform::Ease::OutQuart})
        .Append(platform::Change(*label, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, 0.f), seconds / 4)
        .Start();
}

} // namespace quelt
