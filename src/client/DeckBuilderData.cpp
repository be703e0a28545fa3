#include "client/DeckBuilderData.h"

#include "cards/DeckValidator.h"
#include "client/QueltClientConfig.h"
#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "foundation/ObjectExtensions.h"
#include "foundation/Text.h"
#include "foundation/Unicode.h"

#include <nlohmann/json.hpp>

namespace quelt {

std::optional<DeckBuilderData> DeckBuilderData::Of(const nlohmann::ordered_json& deck) {
    try {
        DeckBuilderData data;
        data.SlotNumber = deck.at("slotnumber").get<int>();
        data.SetDeckName(deck.at("name").get<std::string>());
        data.DeckType = zub::ObjectExtensions::ToEnum<OnlineGameType>(deck.at("decktype").get<std::string>());
        data.DeckCards = QueltServerCore::DeckValidator::DeckFromString(deck.at("cards").get<std::string>());
        data.Editable = deck.at("editable").get<bool>();
        data.DeckId = deck.at("deckid").get<std::string>();
        return data;
    } catch (const std::exception&) {
        const std::exception_ptr error = std::current_exception();
        zub::ZubLogger::LogError("[DeckBuilderData] Cannot create DeckBuilderData by " +
                                 zub::ObjectExtensions::PrintJson(deck));
        zub::ZubLogger::LogError("[DeckBuilderData] " + zub::MessageOf(error) + " | " + zub::StackOf(error));
        return std::nullopt;
    }
}

std::string DeckBuilderData::DeckName() const {
    return deckName_.empty() ? "Deck #" + std::to_string(SlotNumber + 1) : deckName_;
}

void DeckBuilderData::SetDeckName(std::string_view name) {
    const std::string_view trimmed = zub::Trim(name);
    if (!trimmed.empty())
        deckName_ = trimmed.substr(0, zub::Utf16Offset(trimmed, QueltClientConfig::deckNameMaxLength));
}

} // namespace quelt
