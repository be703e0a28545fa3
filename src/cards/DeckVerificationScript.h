#pragma once

#include "cards/ScriptPool.h"
#include "cards/ValidationResults.h"
#include "foundation/Errors.h"

#include <functional>
#include <memory>
#include <string_view>
#include <vector>

namespace platform {
class LuaScript;
}

namespace QueltServerCore {

class Deck;
struct DeckItem;

struct NoGenerateSealedPoolFunction : zub::InvalidOperationError {
    NoGenerateSealedPoolFunction() : InvalidOperationError("Script doesn't contain sealed pool function") {}
};

// Formats for building decks are scripts: which cards there are, how a sealed pool is dealt, and which decks
// are accepted. The resource named by DefaultScript shows what one looks like. The functions made from a
// script keep it alive and belong to one thread.
struct DeckVerificationScript {
    using Interpreter = std::shared_ptr<platform::LuaScript>;
    using Validator = std::function<ValidationResults(const Deck& deck, const std::vector<DbCard>& cards)>;
    // Tells how many foil copies of a card the player owns, by string id.
    using FoilCount = std::function<int(const std::string& id)>;
    using Pool =
        std::function<std::vector<DeckItem>(const std::vector<DbCard>& cards, const FoilCount& foils)>;

    // The text resource with the deck builder's own rules.
    static constexpr const char* DefaultScript = "DeckRules";

    // Runs the script's text. Throws a LuaSyntaxError, or a LuaRuntimeError that tells the functions that
    // ran.
    static Interpreter Init(std::string_view scriptText);
    static Validator GetValidator(Interpreter script);
    // The cards that the deck builder offers: foils as far as the player owns them, beside the regular
    // copies.
    static Pool GetPool(Interpreter script, ScriptPool::RandFunc randFunc);
    // A dealt pool, in which owned foils take the place of regular copies.
    static Pool GetSealedPool(Interpreter script, bool mulligan, ScriptPool::RandFunc randomFunc);
};

} // namespace QueltServerCore
