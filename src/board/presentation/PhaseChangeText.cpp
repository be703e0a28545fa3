/*
 * Announces a new phase or a passed initiative on the board, in a standing line and in a copied
 * text that flies by. OnPhaseChange drops repeats, builds both texts and hands one to Fly, which
 * adds two steps to the animation queue of the card system: the standing line is written first,
 * then the copy flies. The new words of the line wait in a member until its step runs.
 */
#include "board/presentation/PhaseChangeText.h"

#include "board/Battleboard.h"
#include "board/BoardSides.h"
#include "board/PhaseEvent.h"
#include "board/ViewPlayer.h"
#include "cards/XmlLoaders.h"
#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "platform/drawing/RichText.h"
#include "platform/ui/TextMesh.h"
#include "uikit/anim/UITextAnimation.h"
#include "uikit/cards/ZubCardSystem.h"

using platform::Handle;
using platform::Required;
using QueltServerCore::PhaseInfo;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Required(Field<&PhaseChangeText::battleboard>("battleboard")),
    Required(Field<&PhaseChangeText::textAnimation>("textAnimation")),
    Required(Field<&PhaseChangeText::staticInfoText>("staticInfoText")),
    platform::Operation<&PhaseChangeText::OnPhaseChange>("OnPhaseChange"),
};

} // namespace

const zub::MemberTable PhaseChangeText::Members{"PhaseChangeText", &Component::Members, members};

std::string PhaseChangeText::GetPhaseDescription(const std::string& key) {
    QueltServerCore::OrvelXmlLoader loader;
    return QueltServerCore::PhaseDescription::GetPhaseDescription(key, loader);
}

void PhaseChangeText::OnPhaseChange(const PhaseInfo& phase) {
    const std::string name = zub::ToText(phase.Phase);
    // For a phase text of Block and initiative player 2 the key is Block2, so the same phase
    // counts as new once the initiative passes to the other player.
    const std::string key = name + std::to_string(phase.InitiativePlayerId);
    const auto log = zub::ZubLogger::GetLog("battleboard");
    log->Log("phaseDesc = [{0}] ? this._lastPhase = [{1}]", key, _lastPhase);
    if (key == _lastPhase) return;
    _lastPhase = key;
    // Blanks the line at once; the new words come only when the queue reaches the callback added
    // in Fly.
    staticInfoText->SetText({});
    if (!battleboard->myPlayer || !battleboard->myPlayer->Player())
        return log->LogWarning("[OnPhaseChange] too early called");

    const auto nameOf = [this](int playerId) {
        // Names go into rich text, so markup characters in them must not be read as markup.
        return platform::RichText::Escape(PlayerName(*battleboard, playerId));
    };
    const std::string description = GetPhaseDescription(name);
    _staticInfoValue = nameOf(phase.CurrentPlayerId) + "'s Turn\n" + description;
    // The line names the player whose turn it is, the flying text the one with the initiative;
    // during a block these can differ.
    Fly(nameOf(phase.InitiativePlayerId) + "\n" + description);
}

void PhaseChangeText::Fly(const std::string& words) {
    const Handle<platform::Object> copy = platform::Copy(textAnimation->Owner(), Owner());
    copy->Place().SetLocalPosition({});
    copy->SetActive(true);
    auto& label = copy->Need<platform::TextMesh>();
    label.SetText(words);
    label.SetEnabled(false);
    auto& flight = copy->Need<UITextAnimation>();
    flight.destStruct = textAnimation->destStruct;
    flight.target = copy;

    ZubAnimHelper& queue = battleboard->cardSystem->animController;
    flight.controller = queue;
    // Reads the member when it runs, not when it is queued: with two changes waiting, both steps
    // write the newer text. The handle guards against a component that is gone by then.
    queue.Add([self = Handle<PhaseChangeText>(this)] {
        if (self) self->staticInfoText->SetText(self->_staticInfoValue);
    });
    queue.Add(flight.CreateAnim());
}

} // namespace quelt
