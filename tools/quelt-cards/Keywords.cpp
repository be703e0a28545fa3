#include "Keywords.h"

#include "engine/CardProperty.h"
#include "foundation/Text.h"

#include <algorithm>
#include <cctype>
#include <set>

namespace {

// The explanation in the list, or the one that the rules have for the card property of that name.
std::string descriptionOf(const pugi::xml_node& source) {
    const std::string text(zub::Trim(source.child_value()));
    const auto property = QueltServerCore::CardProperties::Find(source.attribute("Name").value());
    if (!text.empty() || property == QueltServerCore::PropertyId::Unknown) return text;
    return QueltServerCore::CardProperties::Definition(property).Description;
}

bool isLetter(char c) {
    return std::isalpha(static_cast<unsigned char>(c));
}

// Whether the word stands in the text by itself.
bool says(const std::string& text, const std::string& word) {
    for (std::size_t at = text.find(word); at != std::string::npos; at = text.find(word, at + 1)) {
        const std::size_t end = at + word.size();
        if ((at == 0 || !isLetter(text[at - 1])) && (end == text.size() || !isLetter(text[end]))) return true;
    }
    return false;
}

} // namespace

std::vector<Keyword> ReadKeywords(const std::filesystem::path& file, Problems& problems) {
    std::vector<Keyword> keywords;
    pugi::xml_document document;
    if (const auto result = document.load_file(file.c_str()); !result) {
        problems.Add(file.filename().string(), result.description());
        return keywords;
    }
    std::set<std::string> names;
    for (const pugi::xml_node& source : document.document_element().children("Keyword")) {
        Keyword keyword{source.attribute("Name").value(), descriptionOf(source), {}};
        const std::string words =
            source.attribute("Words") ? source.attribute("Words").value() : keyword.Name;
        for (std::string_view word : zub::Split(words, ','))
            keyword.Words.push_back(zub::ToLower(zub::Trim(word)));
        if (keyword.Description.empty()) problems.Add(keyword.Name, "the keyword has no description");
        if (!names.insert(keyword.Name).second)
            problems.Add(keyword.Name, "the keyword stands in the list twice");
        keywords.push_back(std::move(keyword));
    }
    return keywords;
}

void FindKeywords(Cards& cards, const std::vector<Keyword>& keywords) {
    for (const auto& card : cards) {
        const std::string text = zub::ToLower(card->RulesText + " " + card->RecallText);
        for (const Keyword& keyword : keywords) {
            const auto isSaid = [&](const std::string& word) { return says(text, word); };
            if (std::any_of(keyword.Words.begin(), keyword.Words.end(), isSaid))
                card->Keywords.push_back(keyword.Name);
        }
    }
}
