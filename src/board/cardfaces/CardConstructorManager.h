#pragma once

#include "cards/CardDatabaseV2.h"
#include "platform/core/scene/Component.h"
#include "platform/drawing/Texture.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace platform {
class Image;
class Label;
class RawImage;
class TextMesh;
} // namespace platform

namespace quelt {

class CardConstructorResources;

// Fixed places for the texts of one card.
struct CustomRule : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string cardId;
    float descY = 0;
    float recallY = 0;
};

// Lays out the face of a card from its record. CardConstructorPortable makes a texture of it.
class CardConstructorManager : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    using DbCard = QueltServerCore::DbCard;
    using ImageLoader = std::function<platform::TexturePtr(const std::string& image)>;
    using Object = platform::Handle<platform::Object>;
    using RichLabel = platform::Handle<platform::TextMesh>;

    // Letters, by the number of lines that a text takes.
    enum class TextSizes : int { OneTwo = 30, ThreeFour = 24, FiveSix = 20 };

    platform::Handle<CardConstructorResources> resources;
    RichLabel cardNameLabel, tagsText;
    // The last one lies over the first and shows nothing but the word between two choices.
    RichLabel descriptionText, recallText, orText;
    Object recallRT;
    // Bold words of the rules are written with it; empty for none.
    std::string boldDescriptionPartsTextMaterial;
    platform::Handle<platform::Image> alignmentFrame, alignmentIcon, costIcon;
    platform::Handle<platform::Image> dragonIconLeft, dragonIconRight, rarityIcon;
    Object championWings, ambushBalls;
    platform::Handle<platform::RawImage> cardArt, cardFace;
    Object offenseLabelHolder, defenseLabelHolder;
    platform::Handle<platform::Label> offenseLabel, defenseLabel;
    std::vector<CustomRule> customRules;

    // Writes the texts as they are shown into the record. A blank face has neither tags nor numbers.
    void SetupCard(DbCard& card, const ImageLoader& loadCardImage, bool isTagsTxtBlank);

    static int GetTextSize(const std::string& description, const std::string& discard);
    std::string MakeEffectsTextBold(std::string text) const;
    static std::string RemoveNs(const std::string& text);
    void ApplyCustomRules(float descY, float recallY);

protected:
    void OnWake() override;

private:
    void ShowRules(const DbCard& card);
    // Keeps room for the recall box below the rules, and puts it there.
    void ShowRecall(const DbCard& card);
    void ShowOrnaments(const DbCard& card, bool isBlank);

    float defaultDescY = 0;
    float defaultRecallY = 0;
};

} // namespace quelt
