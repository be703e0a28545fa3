/*
 * Small trial components for developers: a paged grid of numbers, a quest tile filled with made-up
 * quests, and a form that sends a GET request and prints the reply. The grid and the tile set
 * themselves up on start and need no server, while the form acts when Go is called.
 */
#include "devtools/pieces/TestPieces.h"

#include "foundation/Format.h"
#include "net/www/ZubNetwork.h"
#include "online/quests/QuestView.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Button.h"
#include "platform/ui/InputField.h"
#include "platform/ui/Label.h"

namespace quelt {

using platform::Operation;
using platform::Required;
using zub::Field;

namespace {

// Cells are numbered from index 0, so the labels run from 1 to 400.
constexpr int itemCount = 400;

const zub::Member startupMembers[] = {
    Required(Field<&Startup::item>("item")), Required(Field<&Startup::panel>("panel")),
    Required(Field<&Startup::downBtn>("downBtn")), Required(Field<&Startup::upBtn>("upBtn"))};

const zub::Member networkMembers[] = {Required(Field<&ZubNetworkTestScript::network>("network")),
                                      Required(Field<&ZubNetworkTestScript::text>("text")),
                                      Required(Field<&ZubNetworkTestScript::input>("input")),
                                      Operation<&ZubNetworkTestScript::Go>("Go"),
                                      Operation<&ZubNetworkTestScript::SetInput>("SetInput")};

JsonQuests_QuestReward reward(QuestRewardType type, int amount) {
    JsonQuests_QuestReward reward;
    reward.Type = type;
    reward.Amount = amount;
    return reward;
}

// The target is always 3, so a progress of 2 gives a quest one step short of done. Both rewards
// are the same for each quest.
JsonQuests_Quest quest(int progress) {
    JsonQuests_Quest quest;
    quest.Description = "TEST DESCRIPTION";
    quest.Target = 3;
    quest.Progress = progress;
    quest.Rewards = {reward(QuestRewardType::Gems, 10), reward(QuestRewardType::Gold, 50)};
    return quest;
}

} // namespace

const zub::MemberTable Startup::Members{"Startup", &Component::Members, startupMembers};
const zub::MemberTable TestQuestsTile::Members{"TestQuestsTile", &QuestsTile::Members, {}};
const zub::MemberTable ZubNetworkTestScript::Members{"ZubNetworkTestScript", &Component::Members,
                                                     networkMembers};

void Startup::OnStart() {
    // The pager lives in an optional because it needs the item and panel handles, which are used
    // here at start and not at construction. The callbacks reach it through this component, which
    // owns it.
    pagerController.emplace(
        itemCount, item, panel,
        [](int index, platform::Object& shown) {
            // The item template must have a label among its children, since the result is used
            // without a test.
            shown.InChildren<platform::Label>()->SetText(std::to_string(index + 1));
        },
        std::function<void()>(),
        [this] {
            // Each button can be pressed only while there is somewhere to scroll in its direction.
            downBtn->SetInteractable(pagerController->CanScrollDown());
            upBtn->SetInteractable(pagerController->CanScrollUp());
        });
    downBtn->OnClick.Add(*this, [this] { pagerController->ScrollDown(); });
    upBtn->OnClick.Add(*this, [this] { pagerController->ScrollUp(); });
    // Comes last, when the pager is in place and both buttons are connected.
    pagerController->Layout();
}

JsonQuests_Root TestForQuests::FakeRoot() {
    JsonQuests_Root root;
    // Two active quests, one at 2 of 3 and one untouched, and below them a new one, so that both
    // lists have content.
    root.ActiveQuests = {quest(2), quest(0)};
    root.NewQuests = {quest(0)};
    return root;
}

// Does not call the base class's OnStart. The views are hidden and the spinner is switched off
// before the quests are set up, so that hiding cannot undo the setup.
void TestQuestsTile::OnStart() {
    HideAllView();
    spinner->SetActive(false);
    SetupView(TestForQuests::FakeRoot());
}

void ZubNetworkTestScript::Go() {
    text->SetText("Submitting");
    // The closure holds its own copy of the label's handle and not this component, because the
    // answer may come after the label has gone; the test inside covers that case.
    network->Send(ZubNetworkRequest::Get(input->Text()), [text = text](const ZubNetworkResponse& response) {
        if (!text) return;
        // The response code is read only on success, as in "200" followed by the data. A failure
        // shows the error message alone.
        text->SetText(response.IsSuccess()
                          ? zub::Format("{0} {1}", *response.ResponseCode, response.ResponseData)
                          : response.ErrorMessage);
    });
}

void ZubNetworkTestScript::SetInput(std::string address) {
    input->SetText(std::move(address));
}

} // namespace quelt
