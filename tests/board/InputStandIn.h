#pragma once

#include "board/input/InputModesManager.h"

#include <string>
#include <vector>

namespace quelt {

// Takes the place of everything with which the player decides: notes what the board asks, and keeps the
// answers that it would take.
class InputStandIn : public platform::Component,
                     public IStandardInput,
                     public IDeclareAttakersInput,
                     public IDeclareBlockersInput,
                     public ISelectTargetForEffectInput,
                     public IAssignDamageInput,
                     public IChoiceEffectsPopup,
                     public IEventCardPanel {
public:
    static inline const zub::MemberTable Members{"InputStandIn", &Component::Members, {}};
    const zub::MemberTable& GetMembers() const override { return Members; }
    using ChoicePtr = IEventCardPanel::ChoicePtr;
    using CardData = QueltServerCore::CardData;

    std::vector<std::string> Notes;
    std::string TakeNotes() {
        std::string all;
        for (const std::string& note : std::exchange(Notes, {})) all += (all.empty() ? "" : ", ") + note;
        return all;
    }
    Answers Targets;
    Apply Damage;
    std::function<void(ActionCardPtr)> CancelChoice;

    InputModeEnd Initialize(ZubCardSystem&) override { return Opened("phase"); }
    void DeclareCardAttack(const CardData& card) override { Notes.push_back("attack " + card.Name.Text()); }
    void CancelCardAttack(const CardData& card) override { Notes.push_back("no attack " + card.Name.Text()); }
    void ApplyAttack() override { Notes.push_back("apply attack"); }
    void ApplyAttackSeparately() override { Notes.push_back("apply attacks"); }
    void CancelAttack() override { Notes.push_back("cancel attack"); }
    void DeclareCardBlock(const CardData& card) override { Notes.push_back("block " + card.Name.Text()); }
    void CancelCardBlock(const CardData& card) override { Notes.push_back("no block " + card.Name.Text()); }
    void ApplyBlock() override { Notes.push_back("apply block"); }
    void CancelBlock() override { Notes.push_back("cancel block"); }
    void SendFightersBack() override {}

    InputModeEnd Initialize(ZubCardSystem&, ISelectTargetForEffectInput::EffectPtr, Answers answers,
                            bool canCancel) override {
        Targets = std::move(answers);
        return Opened(canCancel ? "targets or cancel" : "targets");
    }
    void SelectCard(platform::Handle<platform::Object>) override {}
    bool DropCard(platform::Handle<platform::Object>) override { return false; }
    bool ClickDone() override { return false; }

    InputModeEnd Initialize(ZubCardSystem&, IAssignDamageInput::EffectPtr, Apply onApply,
                            std::function<void()>) override {
        Damage = std::move(onApply);
        return Opened("damage");
    }

    void SetLoadTextureAction(LoadCardFace) override {}
    void Reset(bool cancelable, ActionCardPtr) override {
        Notes.push_back(cancelable ? "list or cancel" : "list");
    }
    void AddButton(QueltServerCore::EffectInfoPtr, OnHighlight) override { Notes.push_back("one"); }
    void AddButtonsStack(const Effects& effects, OnHighlight) override {
        Notes.push_back("stack of " + std::to_string(effects.size()));
    }
    void AddButtonsPack(ChoicePtr, OnHighlight) override { Notes.push_back("choice"); }
    void AddCancelBtnHandler(ActionCardPtr, std::function<void(ActionCardPtr)> onCancel) override {
        CancelChoice = std::move(onCancel);
    }
    void ShowInstantly() override { Notes.push_back("shown"); }
    void HideInstantly() override {}

    void SetLoadTextureAction(LoadBlankCard, LoadCardFace) override {}
    void SetLoadCardDataAction(LoadCardData) override {}
    void InitPanel(ChoicePtr, ActionCardPtr card, std::function<void()> onEnd) override {
        Notes.push_back(card ? "cards or cancel" : "cards");
        onEnd();
    }

private:
    InputModeEnd Opened(const char* mode) {
        Notes.push_back(mode);
        return [] {};
    }
};

} // namespace quelt
