/*
 * Puts the online informer on a screen, feeds it through the static UpdateStatus, and runs frames
 * so that fades end before anything is checked. What its Hide toggle stores in the settings is
 * read again by a second informer. A separate test needs no screen and compares the queue tips
 * with the card database.
 */
#include "cards/CardDatabaseV2.h"
#include "cards/XmlLoaders.h"
#include "client/ClientComponents.h"
#include "foundation/Settings.h"
#include "online/informer/OnlineInformerManager.h"
#include "online/OnlineComponents.h"
#include "online/queue/QueueTipsManager.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/ui/Toggle.h"
#include "shell/ShellComponents.h"
#include "support/ScreenFixture.h"
#include "support/TemporaryFolder.h"

#include <gmock/gmock.h>

using namespace quelt;
using platform::CanvasGroup;
using platform::Image;

namespace {

class InformerTest : public ScreenFixture {
protected:
    InformerTest() {
        static const TemporaryFolder data;
        setenv("QUELT_DATA", data.Path().c_str(), 1);
        zub::Settings::Close();
        RegisterClientComponents();
        RegisterShellComponents();
        RegisterOnlineComponents();
    }
};

TEST_F(InformerTest, AppearsWithTheFirstNumberAndGlowsDuringAMatch) {
    Put("OnlineInformer");
    Frames(30);
    EXPECT_EQ(Get<CanvasGroup>("OnlineInformer").Alpha(), 0);
    OnlineInformerManager::UpdateStatus(12, true);
    Frames(30);
    EXPECT_EQ(Get<CanvasGroup>("OnlineInformer").Alpha(), 1);
    EXPECT_EQ(Get<platform::Label>("Count").Text(), "12");
    EXPECT_TRUE(Get<Image>("Circle").IsEnabled());
    KeepPicture("informer");
    // One that is told during a match comes after it.
    OnlineInformerManager::UpdateStatus(13, true);
    // Long enough for the match shown with 12 to end; only then is 13 on display.
    Frames(140);
    EXPECT_FALSE(Get<Image>("Circle").IsEnabled());
    EXPECT_EQ(Get<platform::Label>("Count").Text(), "13");
    Click("Badge");
    Frames(5);
    KeepPicture("informer_open");
    // The toggle and the setting are opposites: Hide on means EnableInBattleboard false.
    Click("Hide");
    EXPECT_FALSE(OnlineInformerSettings::EnableInBattleboard.Value());
    Click("Badge");
    EXPECT_TRUE(Get<Image>("Circle").IsEnabled());

    // A new informer has no state of its own, so its toggle can be on only through the stored
    // setting.
    Find("OnlineInformer").Destroy();
    Frame();
    Put("OnlineInformer");
    Click("Badge");
    EXPECT_TRUE(Get<platform::Toggle>("Hide").IsOn());
}

TEST(QueueTips, ShowCardsThatThereAre) {
    QueltServerCore::OrvelXmlLoader loader;
    QueltServerCore::CardDatabaseV2 cards(loader);
    std::vector<QueueTip> tips;
    // Goes through the enum itself, so a type added later is checked too.
    for (const zub::EnumName& type : NamesOf(OnlineGameType()))
        tips.push_back(QueueTipsManager::GetDefaultTip(static_cast<OnlineGameType>(type.Value)));
    // The choice is random, so one draw could miss a tip whose card does not exist.
    for (int i = 0; i < 200; ++i) tips.push_back(QueueTipsManager::Random(loader));
    for (const QueueTip& tip : tips) {
        EXPECT_TRUE(std::ranges::any_of(cards.Cards(), [&](const auto& card) {
            return card.stringId == tip.CardId;
        })) << tip.CardId;
        EXPECT_THAT(tip.Tip, testing::StartsWith("<b>"));
    }
}

} // namespace
