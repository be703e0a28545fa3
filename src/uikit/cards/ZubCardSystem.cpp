/*
 * Collects the zones below its object on waking and offers their cards as one list, and drives the
 * stack of input modes. The functions that change the mode do not touch the stack themselves: they
 * wrap the change in a step, Queue hands it to animController, and the step works on
 * mInputModeManager at its turn. A ZubInputMode gets onto the stack through inputModeBridge, which
 * turns it into a function that enters the mode and returns the one that ends it.
 */
#include "uikit/cards/ZubCardSystem.h"

#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"
#include "uikit/cards/ZubBaseScroller.h"
#include "uikit/cards/ZubInputMode.h"
#include "uikit/cards/ZubScrollerTransition.h"

using platform::Handle;
using platform::Object;
using platform::Operation;
using zub::Field;

namespace quelt {

namespace {

// The ones of the overloads that scene files can call.
using ModeOperation = void (ZubCardSystem::*)(Handle<ZubInputMode>);
using PlainOperation = void (ZubCardSystem::*)();

const zub::Member members[] = {
    Field<&ZubCardSystem::scrollers>("scrollers"),
    Field<&ZubCardSystem::animController>("animController"),
    Field<&ZubCardSystem::transitions>("transitions"),
    Operation<static_cast<ModeOperation>(&ZubCardSystem::PushInputMode)>("PushInputMode"),
    Operation<static_cast<ModeOperation>(&ZubCardSystem::SetInputMode)>("SetInputMode"),
    Operation<static_cast<PlainOperation>(&ZubCardSystem::RefreshInputMode)>("RefreshInputMode"),
    Operation<&ZubCardSystem::PopInputMode>("PopInputMode"),
    Operation<&ZubCardSystem::DestroyCards>("DestroyCards"),
};

} // namespace

const zub::MemberTable ZubCardSystem::Members{"ZubCardSystem", &Component::Members, members};

void ZubCardSystem::OnWake() {
    if (scrollers.empty()) scrollers = Owner().AllInChildren<ZubBaseScroller>(platform::Search::All);
    if (transitions.empty()) transitions = Owner().OnChildren<ZubScrollerTransition>();
    // Zones are entered under the names of their objects; of two with the same name the later one
    // answers.
    for (const Handle<ZubBaseScroller>& scroller : scrollers)
        if (scroller) SetScroller(scroller->Owner().Name(), scroller);
}

Handle<ZubBaseScroller> ZubCardSystem::GetScroller(const std::string& name) const {
    // find leaves the map as it is, where the index operator would add an empty entry for an
    // unknown name.
    auto found = mScrollerLookup.find(name);
    if (found != mScrollerLookup.end()) return found->second;
    zub::ZubLogger::LogError("[ZubCardSystem][GetScroller] scroller '" + name + "' not found");
    return {};
}

// Changes the lookup only: a zone named here but not listed in scrollers adds no cards to
// AllGameObjects.
void ZubCardSystem::SetScroller(const std::string& name, Handle<ZubBaseScroller> scroller) {
    mScrollerLookup[name] = scroller;
}

std::vector<Handle<Object>> ZubCardSystem::AllGameObjects() const {
    std::vector<Handle<Object>> cards;
    for (const Handle<ZubBaseScroller>& scroller : scrollers) {
        if (!scroller) continue;
        for (const Handle<Object>& card : scroller->elements())
            if (card) cards.push_back(card);
    }
    return cards;
}

void ZubCardSystem::EachCard(const std::function<void(Handle<Object>)>& action) const {
    // The loop runs over a copied list, so an action may change the zones. The check skips cards
    // that an earlier action has destroyed.
    for (const Handle<Object>& card : AllGameObjects())
        if (card) action(card);
}

void ZubCardSystem::DestroyCards() {
    // The zones keep the dead handles until their next Refresh drops them; AllGameObjects passes
    // over them until then.
    EachCard([](Handle<Object> card) { card->Destroy(); });
}

InputModeFunction ZubCardSystem::inputModeBridge(Handle<ZubCardSystem> cardSystem,
                                                 Handle<ZubInputMode> mode) {
    return [cardSystem, mode] {
        // The mode is activated before it is applied to the cards, so listeners of OnActivated run
        // before the handlers are assigned.
        mode->Activate();
        cardSystem->EachCard([mode](Handle<Object> card) { mode->Apply(card); });
        return [mode] {
            // The mode may have been destroyed while it was on the stack, so the handle is tested
            // again at the end.
            if (mode) mode->Dispose();
        };
    };
}

// The step gets the stack as it is at its turn, not as it was at the call.
void ZubCardSystem::Queue(std::function<void(InputModeManager&)> step) {
    animController.Add(
        [self = Handle<ZubCardSystem>(this), step = std::move(step)] { step(self->mInputModeManager); });
}

void ZubCardSystem::PushInputMode(Handle<ZubInputMode> mode) {
    PushInputMode(inputModeBridge(this, mode), mode->Owner().Name());
}

void ZubCardSystem::PushInputMode(InputModeFunction fn, std::string name) {
    // Copies the function and the name, since the parameters are gone when the step runs.
    Queue([=](InputModeManager& modes) { modes.Push(fn, name); });
}

void ZubCardSystem::PopInputMode() {
    Queue([](InputModeManager& modes) {
        zub::ZubLogger::Log("[ZubCardSystem] Popping input mode");
        modes.Pop();
    });
}

void ZubCardSystem::EnterInputMode(Handle<ZubInputMode> mode) {
    Queue([name = mode->Owner().Name(), fn = inputModeBridge(this, mode)](InputModeManager& modes) {
        // Tested inside the step: of two calls made in a row, the first pushes the mode and the
        // second finds it on top.
        if (!modes.IsOnTop(name)) modes.Push(fn, name);
    });
}

void ZubCardSystem::LeaveInputMode(Handle<ZubInputMode> mode) {
    // Only the name is kept, so the mode itself need not outlive the wait. If another mode is on
    // top by then, nothing is popped.
    Queue([name = mode->Owner().Name()](InputModeManager& modes) {
        if (modes.IsOnTop(name)) modes.Pop();
    });
}

void ZubCardSystem::RefreshInputMode() {
    Queue([](InputModeManager& modes) { modes.Refresh(); });
}

void ZubCardSystem::RefreshInputMode(InputModeFunction fn) {
    Queue([=](InputModeManager& modes) { modes.Refresh(fn); });
}

void ZubCardSystem::SetInputMode(Handle<ZubInputMode> mode) {
    SetInputMode(inputModeBridge(this, mode), mode->Owner().Name());
}

void ZubCardSystem::SetInputMode(InputModeFunction fn, std::string name) {
    Queue([=](InputModeManager& modes) { modes.Reset(fn, name); });
}

} // namespace quelt
