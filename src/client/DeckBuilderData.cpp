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

namespace {

template <class T>
T need(const nlohmann::ordered_json& record, const char* name) {
    if (const nlohmann::ordered_json* member = zub::ObjectExtensions::FindMember(record, name))
        return member->get<T>();
    throw zub::KeyNotFoundError(std::string("A deck needs a member ") + name);
}

} // namespace

std::optional<DeckBuilderData> DeckBuilderData::Of(const nlohmann::ordered_json& deck) {
    try {
        DeckBuilderData data;
        data.SlotNumber = need<int>(deck, "slotnumber");
        data.SetDeckName(need<std::string>(deck, "name"));
        data.DeckType = zub::ObjectExtensions::ToEnum<OnlineGameType>(need<std::string>(deck, "decktype"));
        data.DeckCards = QueltServerCore::DeckValidator::DeckFromString(need<std::string>(deck, "cards"));
        data.DeckCards.CardCount(); // throws when no game can take so many
        data.Editable = need<bool>(deck, "editable");
        data.DeckId = need<std::string>(deck, "deckid");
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
