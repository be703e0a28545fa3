#include "PlayingFixture.h"

#include "board/input/EventCardPanel.h"
#include "board/input/zoom/CardZoomPanel.h"
#include "engine/effects/EffectInfo.h"
#include "platform/ui/TextMesh.h"

#include <gmock/gmock.h>

using namespace platform;
using namespace quelt;
using namespace QueltServerCore;

namespace {

// Panels that the usual board does without.
class OtherPanels : public PlayingFixture {
protected:
    OtherPanels() {
        Sit({.Hand = {"plague"}, .InPlay = {"hunting_raptors"}});
        panels_ = Handle<Object>(Put("otherpanels"));
        panels_->InChildren<EventCardPanel>()->battleboard = Board;
    }
    ~OtherPanels() override { EXPECT_THAT(Errors, testing::IsEmpty()); }

    Handle<Object> panels_;
};

TEST_F(OtherPanels, AChoiceHasALineForEachAlternativeAndCanBeTakenBack) {
    EventCardPanel& panel = *panels_->InChildren<EventCardPanel>();
    std::string face;
    panel.SetLoadTextureAction([&](const std::string& card) {
        face = card;
        return nullptr;
    });
    const auto choice = std::make_shared<ChoiceEffectInfo>();
    choice->SourceStringId = "plague";
    choice->Choices = {{.Description = "Break it.", .Available = true}, {.Description = "Leave it."}};
    panel.InitPanel(choice, Of("plague")->Need<ViewCard>().ActionCard);
    Frames(5);
    EXPECT_EQ(face, "plague");
    EXPECT_TRUE(Find("First").IsActive());
    EXPECT_TRUE(Find("Second").IsActive());
    EXPECT_FALSE(IsShown("Third"));
    EXPECT_FALSE(Board->Answers.IsPhase());
    Click("SecondButton"); // not possible now
    EXPECT_TRUE(panel.Owner().IsActive());
    ClickOn("ChoiceCancel");
    EXPECT_FALSE(panel.Owner().IsActive());
    UntilAsked();
    EXPECT_TRUE(Board->Answers.IsPhase());
    EXPECT_EQ(Notes(), "");
}

TEST_F(OtherPanels, ACardAtCloseRangeHidesTheRest) {
    CardZoomPanel& panel = *panels_->InChildren<CardZoomPanel>(Search::All);
    panel.battleboard = Board;
    panel.ShowInstantly();
    panel.SetPropertiesCard(*Of("hunting_raptors")->Need<ViewCard>().Card());
    Frames(3);
    EXPECT_FALSE(IsShown("Others"));
    EXPECT_EQ(panel.cardNameText->Text(), "<b>Hunting Raptors</b> \n<size=18>Wild Champion");
    EXPECT_THAT(panel.propertiesText->Text(), testing::HasSubstr("<b>Blitz</b> \n"));
    panel.Close();
    EXPECT_TRUE(IsShown("Others"));
}

} // namespace
