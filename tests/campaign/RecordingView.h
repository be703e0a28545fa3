#pragma once

#include "campaign/tutorial/view/BbUiAllScreen.h"

#include <map>
#include <memory>

// A board that nobody sees: it only notes what it is told, and has done it at once.
class RecordingView : public quelt::IBbView {
public:
    class Card : public quelt::IBbCard, public platform::HandleTarget {
    public:
        Card(std::string id, int number) : Id(std::move(id)), View(Id + "_" + std::to_string(number)) {}
        quelt::BbScroller Scroller() const override { return Place; }
        const std::string& StringId() const override { return Id; }
        const std::string& ViewId() const override { return View; }

        std::string Id, View;
        quelt::BbScroller Place = quelt::BbScroller::Null;
        std::optional<int> Offense, Defense;
    };

    quelt::InitBattleboard Start;
    quelt::BbUiAllScreen Screen;
    std::vector<quelt::BbUiAnimation> Animations;
    std::vector<quelt::BbMessage> Messages;
    std::vector<float> Waits;

    Card& CardOf(quelt::BbCardRef card) const { return dynamic_cast<Card&>(*card); }
    std::vector<std::string> Ids(quelt::BbScroller scroller) const {
        std::vector<std::string> ids;
        for (const auto& card : GetCards(scroller)) ids.push_back(card->StringId());
        return ids;
    }

    void Init(const quelt::InitBattleboard& start) override {
        Start = start;
        for (const auto& data : start.InitScrollers) Put(data);
    }
    quelt::BbCardRef CreateEvent(const std::string& texture) override {
        all_.push_back(Make(texture));
        return all_.back();
    }
    quelt::BbCardRef CreateChampion(const std::string& texture, int offense, int defense) override {
        const quelt::BbCardRef card = CreateEvent(texture);
        CardOf(card).Offense = offense;
        CardOf(card).Defense = defense;
        return card;
    }
    quelt::BbCardRef CloneCard(quelt::BbCardRef card) override { return Make(card->StringId()); }
    quelt::BbCards GetCards(quelt::BbScroller scroller) const override {
        const auto found = piles_.find(scroller);
        return found == piles_.end() ? quelt::BbCards() : found->second;
    }
    const quelt::BbCards& AllCards() const override { return all_; }
    void Animate(const quelt::BbUiAnimation& animation) override {
        Animations.push_back(animation);
        for (const auto& data : animation.Refresh) Put(data);
    }
    void WaitForAnimation(Action callback) override { callback(); }
    void WaitForSeconds(float timeToWait, Action callback) override {
        Waits.push_back(timeToWait);
        callback();
    }
    void SetScreen(const quelt::BbUiAllScreen& screen) override {
        Screen = screen;
        if (screen.Popup) Messages.push_back(*screen.Popup);
    }
    void ClearOfPreviousStep() override {}

private:
    quelt::BbCardRef Make(const std::string& id) {
        cards_.push_back(std::make_unique<Card>(id, static_cast<int>(cards_.size()) + 1));
        return *cards_.back();
    }
    void Put(const quelt::RefreshScrollerData& data) {
        piles_[data.Scroller] = data.CardsInScroller;
        for (const auto& card : data.CardsInScroller) CardOf(card).Place = data.Scroller;
    }

    std::vector<std::unique_ptr<Card>> cards_;
    quelt::BbCards all_;
    std::map<quelt::BbScroller, quelt::BbCards> piles_;
};
