/*
 * Sounds are checked by when they are heard and by which clip is used. A narrator with invented
 * loading times shows how the queue, the pauses and the loading fit together, while the plain
 * Narrator is asked for clips it cannot load and has to report them. The card sounds are played
 * before and after their assets are loaded, to see when the default clip steps in.
 */
#include "engine/CardData.h"
#include "foundation/Settings.h"
#include "shell/audio/CardSoundManager.h"
#include "shell/audio/Narrator.h"
#include "ShellFixture.h"
#include "support/Wav.h"

#include <gmock/gmock.h>

namespace {

using namespace quelt;
using platform::Object;
using platform::SoundClip;
using platform::SoundSource;

// "long 3" takes 3 seconds to load. Every clip lasts a second; of "-" there is none.
class TestNarrator : public Narrator {
protected:
    void LoadNarratorAudioClip(std::string clipId, OnClip onLoaded) override {
        loadingQueue.push_back(StartRoutine(Load(clipId, onLoaded)));
    }

private:
    // The parameters are taken by value because the routine goes on after its caller has returned;
    // a reference to the caller's text would no longer be valid after the wait.
    zub::Routine Load(std::string clipId, OnClip onLoaded) {
        co_await zub::Seconds(clipId.back() - '0');
        onLoaded(clipId[0] == '-' ? nullptr : SoundClip::Decode(clipId, WavOf(1)));
    }
};

class VoiceTest : public ShellFixture {
protected:
    template <class Voice>
    platform::Handle<Voice> Make() {
        platform::Handle<Voice> voice;
        // The function refers to the local variable above, so it has to run before Make returns.
        // Loading the scene and playing one frame see to that.
        Loop.Scenes().Define("Voice", [&](platform::Scene&) {
            voice = Object::Make("Voice")->Add<Voice>();
            voice->audioSource = voice->Owner().template Add<SoundSource>();
        });
        Loop.Scenes().LoadBeside("Voice");
        Frame();
        return voice;
    }
};

TEST_F(VoiceTest, ClipsAreSpokenOneAfterAnother) {
    const auto narrator = Make<TestNarrator>();
    const auto& source = narrator->audioSource;
    // What is heard in the middle of each half second; "." is silence.
    const auto listen = [&](int halves) {
        std::string heard;
        for (int i = 0; i < halves; ++i) {
            // Five frames of 0.05 seconds lead to the middle of the half second and five more to
            // its end, so a look never falls on the moment when a clip starts or stops.
            Frames(5, 0.05);
            heard += source->IsPlaying() ? source->Clip()->Name()[0] : '.';
            Frames(5, 0.05);
        }
        return heard;
    };
    narrator->PlayInQueue("a1", 2);
    narrator->PlayInQueue("b1", 1);
    // Four silent halves are the two seconds asked for, with one second of loading inside them.
    // The next clip follows without a gap, so its own second has passed by the time the first one
    // ends.
    EXPECT_EQ(listen(10), "....aabb..") << "loading counts as part of the pause";
    narrator->PlayInQueue("c3", 2);
    // Six silent halves are the three seconds of loading; the pause of two is not added to them.
    EXPECT_EQ(listen(9), "......cc.") << "it took longer than the pause";

    narrator->PlayInQueue("d0");
    narrator->PlayInQueue("e0");
    narrator->PlayInQueue("f2");
    EXPECT_EQ(listen(1), "d");
    narrator->Play("g0");
    // Four seconds would be long enough for "f2" to load and be heard if it were still in the
    // queue.
    EXPECT_EQ(listen(8), "gg......") << "all others are forgotten";

    narrator->Play("-0", 2);
    narrator->PlayInQueue("h0");
    // The pause of two seconds is dropped along with the missing clip.
    EXPECT_EQ(listen(1), "h") << "what was never recorded takes no time";
}

TEST_F(VoiceTest, AMissingClipIsSkipped) {
    const auto narrator = Make<Narrator>();
    narrator->Initialize();
    narrator->PlayInQueue("some_mission");
    Frames(3);
    EXPECT_THAT(Errors, testing::Contains("Cannot load some_mission"));
}

// Once this ended the program.
TEST_F(VoiceTest, WhoPlaysBeforeInitializingIsHeard) {
    const auto narrator = Make<Narrator>();
    narrator->Play("nobody");
    Frames(3);
    EXPECT_THAT(Errors, testing::Contains("Cannot load nobody"));
}

TEST_F(VoiceTest, CardsHaveTheirOwnSounds) {
    const auto manager = Make<CardSoundManager>();
    manager->defaultClip = SoundClip::Decode("default", WavOf(10));
    const auto playsDefault = [&](std::vector<const char*> ids) {
        std::vector<QueltServerCore::CardData> cards(ids.size());
        for (std::size_t i = 0; i < ids.size(); ++i) cards[i].StringId = ids[i];
        // A clip that plays holds its samples, so one more owner means that the default was
        // started. The count is taken right before the call, since earlier playing may still hold
        // them.
        const long before = manager->defaultClip->Samples().use_count();
        manager->PlayCardSound(cards);
        return manager->defaultClip->Samples().use_count() > before;
    };
    EXPECT_TRUE(playsDefault({"medusa"})) << "nothing is loaded yet";
    ASSERT_TRUE(Run(manager->PrepareAssets()));
    // One card with a sound of its own is enough to keep the default quiet.
    EXPECT_FALSE(playsDefault({"medusa", "nobody"}));
    EXPECT_TRUE(playsDefault({"nobody"}));
    EXPECT_FALSE(playsDefault({}));
}

} // namespace
