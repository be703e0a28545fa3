#pragma once

#include "Card.h"

#include <functional>
#include <string>
#include <string_view>

// Writes the effects of a card's definition from the short forms of the sheets:
// - `Target` on an effect names what its player may choose; `On` names what it concerns without a choice.
//   Both take the id of a shared selector or a selector text.
// - Several effects side by side happen one after the other; several `Choice`s are alternatives, which may
//   have `Costs`.
// - `Then` holds what follows when all targets were chosen.
// - `Recycle` stands for the effect of that keyword; `Borrow` takes control of an opposing champion until the
//   end of the turn.
class EffectWriter {
public:
    using Report = std::function<void(const std::string&)>;
    explicit EffectWriter(Report report) : report_(std::move(report)) {}

    // The effect that the children of `source` describe, appended to `parent`. `text` is what prompts say.
    void Write(const pugi::xml_node& source, pugi::xml_node parent, const std::string& text) const;
    // The costs of a list such as "Coin, Expend"; returns how they are told. They may add to the conditions
    // that `parent` has by then.
    std::string WriteCosts(std::string_view costs, pugi::xml_node parent) const;
    // A selector element for a shared selector's id or a selector text.
    static pugi::xml_node WriteSelector(std::string_view selector, pugi::xml_node parent);
    // Whether a child of a card or ability describes an effect: the others are named here.
    static bool IsEffect(const pugi::xml_node& child);

private:
    void writeChoices(const std::vector<pugi::xml_node>& choices, pugi::xml_node parent) const;
    void writeSteps(const std::vector<pugi::xml_node>& steps, pugi::xml_node parent,
                    const std::string& text) const;
    void writeEffect(const pugi::xml_node& source, pugi::xml_node parent, const std::string& text) const;
    void writeOnAll(const pugi::xml_node& source, pugi::xml_node parent, const std::string& text) const;
    void writeChildren(const pugi::xml_node& source, pugi::xml_node effect, const std::string& text) const;

    Report report_;
};
