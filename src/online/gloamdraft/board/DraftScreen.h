#pragma once

#include "platform/core/scene/Component.h"

namespace platform {
class TextMesh;
}

namespace quelt {

class MoveCardAnim;
class ZubCardSystem;

// A bare draft table on a card system with the zones "Space", "Hand", "Deck", "OppWait", "OppHand", "OppDeck"
// and "Burn": events of a scene move the cards on.
class DraftScreen : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<ZubCardSystem> cardSystem;
    platform::Handle<platform::Object> cardPrefab;

    void Draw();
    void PickCard(platform::Handle<platform::Object> card);
    void OppDraw();
    void OppPick();

private:
    using Cards = std::vector<platform::Handle<platform::Object>>;

    Cards CardsIn(const char* zone) const;
    void AddMoves(MoveCardAnim& move, const Cards& cards, const char* zone) const;
};

// What a draft computer thinks of a card, in four texts.
class DraftCardEvalInfo : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::vector<platform::Handle<platform::TextMesh>> texts;

    void SetEvalInfo(const std::string& first, const std::string& second, const std::string& third,
                     const std::string& fourth);
};

} // namespace quelt
