#pragma once

#include "engine/ActionCard.h"
#include "shell/popups/PanelBase.h"

#include <memory>
#include <vector>

namespace platform {
class RawImage;
class TextMesh;
class Texture;
} // namespace platform
namespace QueltServerCore {
struct EffectTarget;
}

namespace quelt {

class Battleboard;

// What the computer player thinks of a card or an avatar: each evaluation with its reasons. Grey ones did not
// count.
class AIDebugCardActionsPanel : public PanelBase {
public:
    using Evals = std::vector<QueltServerCore::CardEvalResult>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<Battleboard> battleboard; // the one around it when left empty
    platform::Handle<platform::RawImage> cardSprite;
    platform::Handle<platform::Object> listHolder;
    platform::Handle<platform::TextMesh> listElement; // the model of a line
    // Position and properties of the card, for those who are signed in as developers.
    platform::Handle<platform::TextMesh> DebugText;

    void SetAction(const QueltServerCore::ActionCard& actions);
    // For a card that can do nothing.
    void SetCard(const QueltServerCore::CardData& card);
    void SetEffectTarget(const QueltServerCore::EffectTarget& target, const QueltServerCore::CardData& card);
    void SetEffectTarget(const QueltServerCore::EffectTarget& target,
                         std::shared_ptr<platform::Texture> avatar);
    void Close() { HideInstantly(); }

protected:
    void OnWake() override;

private:
    void SetPictureHeight(float widths);
    void ShowFace(const QueltServerCore::CardData& card);
    void SetEvalsList(const Evals& evals);
};

} // namespace quelt
