#include "screens/decklists/ListDecksStarter.h"

#include "cards/XmlLoaders.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/core/scene/Template.h"
#include "platform/ui/Button.h"
#include "platform/ui/Label.h"
#include "shell/nav/Nav2Manager.h"

namespace quelt {

using platform::Handle;
using platform::Object;
using QueltCampaignCore::DeckStruct;

namespace {

const zub::Member members[] = {
    platform::Required(zub::Field<&ListDecksStarter::decks>("decks")),
};

DeckBuilderData dataOf(const DeckStruct& deck) {
    DeckBuilderData data;
    data.SetDeckName(deck.Name);
    data.DeckCards = deck.GetDeck().Source();
    return data;
}

} // namespace

const zub::MemberTable ListDecksStarter::Members{"ListDecksStarter", &Component::Members, members};

void ListDecksStarter::Open(ListDecksDetails details) {
    // Players have no decks of their own yet: the ready-made ones stand in.
    if (details.AvailableDecks.empty()) {
        QueltServerCore::OrvelXmlLoader loader;
        details.AvailableDecks = QueltCampaignCore::ComputerDecks(loader);
    }
    Nav2Manager::Instance()->PushScreen("ListDecksMVC", [details = std::move(details)](Nav2Screen&) {
        platform::Find<ListDecksStarter>()->show(details);
    });
}

void ListDecksStarter::show(const ListDecksDetails& details) {
    const Handle<Object> first = decks->Child(0);
    for (const DeckStruct& deck : details.AvailableDecks) {
        const Handle<Object> entry = platform::Copy(first, decks);
        entry->SetName(deck.Name);
        entry->SetActive(true);
        entry->InChildren<platform::Label>()->SetText(deck.Name);
        entry->Need<platform::Button>().OnClick.Add(
            *this, [choose = details.DeckAction, deck] { choose(dataOf(deck)); });
    }
    first->SetActive(false);
}

} // namespace quelt
