// Card definitions that are put together from pieces of other cards, then loaded and played.
#include "engine/effects/Ability.h"
#include "RunningGames.h"

#include <cstring>
#include <pugixml.hpp>
#include <sstream>

extern "C" std::size_t LLVMFuzzerMutate(std::uint8_t* data, std::size_t size, std::size_t maxSize);

using namespace QueltServerCore;

namespace {

// The game's own texts, except for one card.
class OneForeignCard : public OrvelXmlLoader {
public:
    // Everything the card repository asks for goes to the real loader except one path. For that
    // path the fuzzed text is returned whatever extension is asked for.
    explicit OneForeignCard(std::string definition) : definition_(std::move(definition)) {}
    std::string LoadFile(const std::string& path, const std::string& extension) override {
        return path == "CardsMain/gorm" ? definition_ : OrvelXmlLoader::LoadFile(path, extension);
    }

private:
    std::string definition_;
};

// A database with one record, so "gorm" is the only card listed, and its text is the one
// OneForeignCard supplies.
struct Foreign : ICardDatabaseV2 {
    std::vector<DbCard> Records{[] {
        DbCard card;
        card.stringId = "gorm";
        return card;
    }()};
    const std::vector<DbCard>& Cards() const override { return Records; }
};

// Elements holds bare handles into the documents in Cards. The documents sit behind unique_ptr so
// that a growing vector doesn't move them, and both lists must live equally long.
struct Pieces {
    std::vector<std::unique_ptr<pugi::xml_document>> Cards;
    std::vector<pugi::xml_node> Elements;

    Pieces() {
        for (const DbCard& card : RealCards().Database->Cards()) {
            auto& document = Cards.emplace_back(std::make_unique<pugi::xml_document>());
            document->load_string(RealCards().Loader->LoadFile("CardsMain/" + card.stringId, "xml").c_str());
            collect(document->document_element());
        }
    }
    // Walks depth first and takes the root as well as each element below it. Text nodes are left
    // out, so a piece is an element with its whole subtree.
    void collect(const pugi::xml_node& element) {
        Elements.push_back(element);
        for (const pugi::xml_node& child : element.children())
            if (child.type() == pugi::node_element) collect(child);
    }
};

// Puts a piece of another card in the place of a random element, preferably one of the same name.
void crossbreed(pugi::xml_document& card, const Pieces& pieces, zub::ZubRandom& random) {
    // Walks down from the root and stops at a level with a chance of one in five. Children include
    // text nodes, hence the type check below; the root itself is never replaced, so such a round
    // leaves the card as it was.
    pugi::xml_node place = card.document_element();
    while (place.first_child() && random.Range(5)) {
        const auto count = std::distance(place.begin(), place.end());
        place = *std::next(place.begin(), random.Range(static_cast<int>(count)));
    }
    if (place == card.document_element() || place.type() != pugi::node_element) return;
    if (random.Range(6) == 0) {
        place.parent().remove_child(place);
        return;
    }
    const bool sameName = random.Range(3) != 0;
    // The bound ends the search when no piece has the wanted name; the card then stays unchanged.
    // Without sameName the first draw is taken.
    for (int i = 0; i < 2000; ++i) {
        const pugi::xml_node& piece = pieces.Elements[random.NextInt() % pieces.Elements.size()];
        if (sameName && std::string_view(piece.name()) != place.name()) continue;
        if (sameName && random.Range(2)) { // attributes only
            for (const pugi::xml_attribute& attribute : piece.attributes()) {
                // Removing first avoids a second attribute of the same name. A place with a=1 b=2
                // and a piece with b=3 c=4 give a=1 b=3 c=4.
                place.remove_attribute(attribute.name());
                place.append_copy(attribute);
            }
            return;
        }
        // The copy goes in before the old element is removed, because that element marks the
        // position. In one case of four both stay as neighbours.
        place.parent().insert_copy_after(piece, place);
        if (random.Range(4)) place.parent().remove_child(place);
        return;
    }
}

} // namespace

extern "C" std::size_t LLVMFuzzerCustomMutator(std::uint8_t* data, std::size_t size, std::size_t maxSize,
                                               unsigned seed) {
    static const Pieces pieces;
    zub::ZubRandom random(static_cast<int>(seed));
    // Now and then plain byte changes are made, so that malformed XML is tried too.
    if (random.Range(30) == 0) return LLVMFuzzerMutate(data, size, maxSize);
    pugi::xml_document card;
    if (!card.load_buffer(data, size) || random.Range(40) == 0)
        card.reset(*pieces.Cards[seed % pieces.Cards.size()]);
    // At least one round, then another with a chance of two in three, which makes three on
    // average.
    do crossbreed(card, pieces, random);
    while (random.Range(3));
    std::ostringstream text;
    card.save(text, "", pugi::format_raw);
    // data is still untouched here, so a result that is too long can fall back to changing the
    // original bytes.
    if (text.str().size() > maxSize) return LLVMFuzzerMutate(data, size, maxSize);
    std::memcpy(data, text.str().data(), text.str().size());
    return text.str().size();
}

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    const auto loader =
        std::make_shared<OneForeignCard>(std::string(reinterpret_cast<const char*>(data), size));
    CardRepository cards(loader, std::make_shared<Foreign>());
    // Found and copied once. RunningGames has to hold a game in this phase, since the iterator is
    // dereferenced at once.
    static const GameContext quiet = *std::ranges::find(
        RunningGames(), "Cur_MainPhase", [](const GameContext& game) { return KindOf(game.State); });
    GameContext game = quiet;
    try {
        const int player = game.State.InitiativePlayerId();
        // The hand comes last, because AllCards().back() is taken below as the card to play.
        for (CardLocation location : {CardLocation::InPlay, CardLocation::Discard, CardLocation::Hand}) {
            const GameCard card = cards.LoadCard("gorm", player, location, game.State);
            game.State.AddCard(card);
            if (card.Definition->HasContinuousAbility)
                game.State.HasContinuousInGame = game.State.CardContinuousNeedUpdate = true;
        }
        game.State.EditPlayer(player).Gold = 3;
        const int id = game.State.AllCards().back().Id;
        PlayOn(PlayCardMove(id, {}, false).ProcessMove(game), 10);
    } catch (const std::exception&) {
    }
    return 0;
}
