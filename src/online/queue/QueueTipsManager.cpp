/*
 * Supplies the text and card shown to a waiting player. One way picks a fixed tip by game type
 * from constants in the code, the other draws a random one from a list that is loaded once and
 * kept. Both return a QueueTip of their own, which the caller may change freely.
 */
#include "online/queue/QueueTipsManager.h"

#include "cards/IXmlLoader.h"
#include "foundation/ObjectExtensions.h"
#include "foundation/ZubRandom.h"

#include <vector>

namespace quelt {

namespace {

// Plain pointers to literals, so the tips below can be constexpr; GetDefaultTip copies them into
// the strings of a QueueTip.
struct Words {
    const char* CardId;
    const char* Tip;
};

constexpr Words quickMatch{
    "ceasefire",
    "<b>Quick Match Queue</b><p>In quick match queue, you can be matched for a Real Time game of any "
    "format.<p>For beginner game - it will pick you a random beginner deck.<p>For constructed - one of your "
    "valid constructed decks.<p>If you still don't have one - no constructed matches for ya!"};
constexpr Words realtime{
    "time_bender",
    "<b>Realtime Games</b><p>In a realtime game, you have 20 minutes in total to make all your moves.<p>If "
    "you fail to make a move within 3 minutes time span, you will lose.<p><p>Check your timer often!"};
constexpr Words constructed{
    "war_machine",
    "<b>Full Constructed</b><p>Each player builds a deck from their own Quelt card collection.<p>Decks must "
    "contain at least 60 cards, with no more than three copies of each card.<p>For each 0 - cost card of an "
    "alignment, the deck must contain at least two 1 - cost cards of the same alignment.<p><i>(For example, "
    "a deck with seven 0 - cost sage cards must have at least fourteen 1 - cost sage cards.)</i>"};
constexpr Words gloamDraft{
    "army_of_the_apocalypse",
    "<b>Gloam Draft (2 players)</b><p>Shuffle a stack of at least 120 cards. Deal 5 to each player.<p>Each "
    "player takes 1 card out of their hand of five cards and drafts it, then passes the other 4 to the other "
    "(at the same time).<p>Each player takes 2 cards out of their new hand of four cards and drafts them, "
    "then discards the remaining two cards into a shared face-down discard pile.<p>Both players now have "
    "drafted three cards. Repeat nine times to get to a 30-card deck, shuffle and play."};
constexpr Words random30{
    "thought_plucker",
    "<b>Random 30</b><p>Shuffle the Quelt deck and deal 30 cards to each player. Those cards become their "
    "decks; just start playing! <p> We consider this format to be the fastest way to play and to learn the "
    "game."};

const Words& wordsFor(OnlineGameType gameType) {
    switch (gameType) {
    case OnlineGameType::Beginner:
        return realtime;
    case OnlineGameType::Constructed:
        return constructed;
    case OnlineGameType::GloamDraft:
        return gloamDraft;
    case OnlineGameType::Random30:
        return random30;
    // Every type without a text of its own ends here, Thistle for example. Beginner does not: it
    // shares the text on realtime games.
    default:
        return quickMatch;
    }
}

} // namespace

const zub::MemberTable& QueueTip::GetMembers() const {
    // Both are static because the table is returned by reference and has to outlive the call; they
    // are built on the first one.
    static const zub::Member members[] = {zub::Field<&QueueTip::CardId>("CardId"),
                                          zub::Field<&QueueTip::Tip>("Tip")};
    static const zub::MemberTable table{"QueueTip", nullptr, members};
    return table;
}

QueueTip QueueTipsManager::GetDefaultTip(OnlineGameType gameType) {
    const Words& words = wordsFor(gameType);
    QueueTip tip;
    tip.CardId = words.CardId;
    tip.Tip = words.Tip;
    return tip;
}

QueueTip QueueTipsManager::Random(QueltServerCore::IXmlLoader& loader) {
    // Loaded on the first call only, so the loader passed to later calls is ignored. If loading
    // throws, the static stays uninitialised and the next call tries again.
    static const auto tips =
        zub::ObjectExtensions::DeSerializeJson<std::vector<QueueTip>>(loader.LoadFile("tips", "txt"));
    // One generator serves all calls, so each draw continues its sequence instead of starting a
    // new one.
    static zub::ZubRandom random;
    // at() checks the index, so one outside the list throws std::out_of_range instead of reading
    // past the end.
    return tips.at(static_cast<std::size_t>(random.Range(static_cast<int>(tips.size()))));
}

} // namespace quelt
