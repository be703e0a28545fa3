#pragma once

#include "engine/ActionCard.h"
#include "engine/CardData.h"
#include "platform/core/scene/Color.h"
#include "platform/core/scene/Component.h"

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace QueltServerCore {
struct EffectInfo;
}

namespace quelt {

class Battleboard;
class BoardTable;
class CardCountersManager;
class CardLook;
class EffectsManager;
class PrefabManager;
class ScrollerItem;
class TextMeshValueManagerUI;
class ViewCardStacking;

enum class CardTextureSize : int { Normal, Zoom };

// A card on the board: shows the record that it was given last.
class ViewCard : public platform::Component {
public:
    using CardData = QueltServerCore::CardData;
    using ValueLabel = platform::Handle<TextMeshValueManagerUI>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<Battleboard> battleboard;
    platform::Handle<BoardTable> table;
    platform::Handle<platform::Object> cardObject;     // the face, which tilts as the card flies
    platform::Handle<platform::Object> CardActivator;  // turns with the card's position
    platform::Handle<platform::Object> cardInfoCanvas; // for what others put on the card
    platform::Handle<platform::Object> zoomButton;
    platform::Handle<CardLook> look;
    platform::Handle<PrefabManager> highlightPrefabManager;
    platform::Handle<PrefabManager> chosenMark; // may be missing
    platform::Handle<EffectsManager> effectsManager;
    platform::Handle<CardCountersManager> countersManager;
    platform::Handle<ViewCardStacking> cardStacking;
    ValueLabel offenceText, currentDamageText, currentDefenseText;
    ValueLabel goldCostVal, silverCostVal; // may be missing
    ValueLabel quantityVal, aiEvalDebugValue;
    // Where tokens have their numbers.
    platform::Handle<platform::Object> tokenOffenceDefPos, tokenOriginalDefenseDefPos,
        tokenCurrentDamageDefPos;
    // Signs on the card, known by their names, and marks of where they stand in `iconsRoot`.
    std::vector<platform::Handle<platform::Object>> prefabs;
    platform::Handle<platform::Object> iconsRoot;
    std::vector<platform::Handle<platform::Object>> iconsPositions;
    int quantity = 0; // copies, in lists of cards

    // No record: a face-down card of a deck.
    const CardData* Card() const { return card_ ? &*card_ : nullptr; }
    void SetCard(CardData card);
    // From now on it is any face-down card.
    void ForgetCard();
    void SetLocation(QueltServerCore::CardLocation location);
    void UpdateView();

    // What the player can do with it now; may be null.
    std::shared_ptr<QueltServerCore::ActionCard> ActionCard;

    // Queues the moves into and out of a fight, and the turn, that a newer record brings.
    void ApplyUIAnims(const CardData& newer);
    void SetCardRotation(const CardData& card);
    void RotateCardTo(QueltServerCore::CardPosition position);

    void HighlightOn(const std::string& glowTemplate);
    void HighlightOff();
    // With a check mark, however the card lies.
    void MarkChosen(bool isChosen);
    void SetZoomButtonaActive(bool active);
    void SetCardColor(platform::Color color);
    platform::Handle<ScrollerItem> GetScrollerItem() const;
    // Equal cards in the same zone: they can lie in one stack.
    bool IsTheSame(const ViewCard& other) const;
    void DestroyWithDelay(double seconds);
    // What the computer player thinks of the card, for those who debug it.
    void UpdateAIDebugView(const QueltServerCore::EffectInfo* effect);

    platform::Handle<platform::Object> AddPrefab(const std::string& name);
    void CleanFromPrefab(const std::string& name);
    void CleanFromAllPrefabs();
    // Null, with a warning in the log, when there is none.
    platform::Handle<platform::Object> GetPrefabByName(const std::string& name) const;
    void CheckForAirborne(bool visible);

protected:
    void OnWake() override;

private:
    using PropertyId = QueltServerCore::PropertyId;

    bool ShowsNumbers() const;
    void ShowNumbers();
    void ShowSigns();
    void ShowRole(const char* sign, const char* halo, bool isShown);
    void ShowSign(const char* name, bool isShown);
    void RepositionIcons();

    std::optional<CardData> card_;
    // The last record that it had in play or in a fight.
    std::optional<CardData> prevMoveCardData_;
    std::map<std::string, platform::Handle<platform::Object>> instantiatedPrefabs_;
};

} // namespace quelt
