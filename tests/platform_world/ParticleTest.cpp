#include "platform/world/Exploder.h"
#include "platform/world/MeshRenderer.h"
#include "platform/world/Motions.h"
#include "WorldFixture.h"

using namespace platform;

namespace {

class Particles : public WorldFixture {
protected:
    ParticleSystem& Make(const std::string& attributes) {
        LoadScene("<Object name='Sparks'><ParticleSystem lifetime='10' " + attributes + "/></Object>");
        return *Named("Sparks").Get<ParticleSystem>();
    }
};

TEST_F(Particles, ComeAtTheirRateUpToTheMaximum) {
    ParticleSystem& sparks = Make("rate='5' maximum='12'");
    Frames(10, 0.1);
    EXPECT_NEAR(sparks.Count(), 5, 1);
    Frame(1000);
    Frame(0.1);
    EXPECT_LE(sparks.Count(), 12) << "a long pause brings no flood";
    sparks.Emit(100);
    EXPECT_EQ(sparks.Count(), 12);
}

TEST_F(Particles, StopAndHide) {
    ParticleSystem& sparks = Make("rate='10'");
    Frames(10, 0.1);
    sparks.StopEmission();
    int before = sparks.Count();
    Frames(10, 0.1);
    EXPECT_EQ(sparks.Count(), before) << "those that are there live on";
    Frames(2, 10);
    EXPECT_EQ(sparks.Count(), 0);

    sparks.StartEmission();
    Frames(10, 0.1);
    EXPECT_GT(sparks.Count(), 0);
    sparks.Hide();
    Frame();
    EXPECT_EQ(sparks.Count(), 0);
}

TEST_F(Particles, BurstOnceOrAgainAndAgain) {
    ParticleSystem& once = Make("rate='0' burst='7'");
    Frames(30, 0.1);
    EXPECT_EQ(once.Count(), 7);
    ParticleSystem& often = Make("rate='0' burst='7' burstevery='1'");
    Frames(25, 0.1);
    EXPECT_EQ(often.Count(), 21);
}

TEST_F(Particles, TweensChangeTheRate) {
    ParticleSystem& sparks = Make("rate='0'");
    Animate(ChangeRate(sparks, 50), 1, {.Ease = Ease::Linear});
    Frames(5, 0.1);
    EXPECT_NEAR(sparks.Rate(), 25, 1);
}

TEST_F(Particles, ExplodedThingsLeaveNothingBehind) {
    LoadScene(R"(<Object name="Avatar"><MeshRenderer/><Object><MeshRenderer/></Object></Object>
                 <Object name="Exploder"><Exploder seconds="0.5"/></Object>)");
    Handle<Exploder> exploder = Named("Exploder").Get<Exploder>();
    auto flying = [] { return FindAll<WorldRenderer>().size(); };
    exploder->Explode(&Named("Avatar"));
    Frame();
    EXPECT_EQ(flying(), 2u) << "one for each picture, which are off themselves";
    Frames(5);
    EXPECT_EQ(flying(), 0u);

    Handle<Object> other = Object::Make("Other");
    other->Add<MeshRenderer>();
    Frame();
    exploder->Explode(other);
    exploder->Owner().Destroy();
    EXPECT_EQ(flying(), 0u) << "they go with the one who made them";
}

} // namespace
