// Makes the text resources of the card set from the card sheets.
//
//     quelt-cards RESOURCES OUTPUT
//
// RESOURCES is the folder of the hand-written resources; the sheets lie in its folder "cards". docs/cards.md
// tells how they are written. Everything that is wrong with them is told at once, and then nothing is
// written.

#include "Card.h"
#include "Checks.h"
#include "Decks.h"
#include "Keywords.h"
#include "ResourceWriter.h"
#include "SheetReader.h"

#include <cstdio>
#include <exception>

int main(int argc, char** argv) {
    if (argc != 3) {
        std::fputs("usage: quelt-cards RESOURCES OUTPUT\n", stderr);
        return 2;
    }
    try {
        const std::filesystem::path resources = argv[1], output = argv[2], sheets = resources / "cards";
        Problems problems;
        Cards cards = ReadSheets(sheets, problems);
        const std::vector<Keyword> keywords = ReadKeywords(sheets / "keywords.xml", problems);
        FindKeywords(cards, keywords);
        const std::vector<ReadyDeck> decks = ReadDecks(sheets / "computer-decks.xml", cards, problems);
        CheckCards(cards, resources / "refs.xml", problems);

        for (const std::string& problem : problems.Texts()) std::fprintf(stderr, "%s\n", problem.c_str());
        if (!problems.None()) return 1;
        WriteResources(output, cards, keywords, decks);
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
