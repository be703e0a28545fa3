#pragma once

#include "CardTable.h"
#include "support/HandMadeGame.h"

#include <pugixml.hpp>
#include <stdexcept>

namespace QueltServerCore {

inline pugi::xml_document ParseXml(const std::string& xml) {
    pugi::xml_document document;
    if (!document.load_string(xml.c_str())) throw std::logic_error("not well-formed: " + xml);
    return document;
}

// A hand-made game in which effects are written as in card definitions. Card 0 causes them all: an evil
// champion of player 0.
class EffectTable : public HandMadeGame {
public:
    EffectTable() : HandMadeGame(GameType::Realtime, CardTable::Repository()) {
        AddChampion(0, 1, 9, {PropertyId::FactionEvil, PropertyId::Righteous});
    }

    static EffectPtr Read(const std::string& xml) {
        return CardTable::Repository()->GetEffect(ParseXml(xml).document_element());
    }
    // Queues the effect and resolves until somebody is asked; the context then shows only what came of it.
    void Do(const EffectPtr& effect) {
        Context.ClearActions();
        const GameCard source = Card(0);
        EffectsExtension::AddEffect(Context, effect, &source, 0, EffectQueueEnum::Normal);
        EffectsExtension::ResolveEffectsQueue(Context);
    }
    void Do(const std::string& xml) { Do(Read(xml)); }
    void Answer(std::vector<EffectTarget> targets) {
        Context.ResolveTargetedEffect(State().EffectsQueue().at(0)->Id, std::move(targets), {}, false);
    }

    template <class Action>
    std::vector<std::shared_ptr<const Action>> All() {
        std::vector<std::shared_ptr<const Action>> found;
        for (const ViewActionPtr& action : Context.Actions())
            if (auto wanted = std::dynamic_pointer_cast<const Action>(action)) found.push_back(wanted);
        return found;
    }
    bool Is(int card, PropertyId property) { return Card(card).Is(State(), property); }
    int Offense(int card) { return Card(card).Offense(State()); }
};

} // namespace QueltServerCore
