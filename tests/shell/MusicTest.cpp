/*
 * Runs the two music players of the shell on simulated frames and checks which clip sounds, how
 * loud it is and what follows it. The fixture builds a MusicMan with two sources in a scene of its
 * own; Heard() turns the state of both sources into one text, and the tests compare that text
 * after a number of frames. Ten frames make a second, but tracks load in real time, so some waits
 * also sleep. Volumes pass through the mixer and the settings, which both outlive a single player.
 */
#include "foundation/Settings.h"
#include "platform/core/scene/Random.h"
#include "platform/core/scene/Scene.h"
#include "shell/audio/MusicController.h"
#include "shell/audio/MusicMan.h"
#include "shell/nav/BackdropScreen.h"
#include "ShellFixture.h"
#include "support/Wav.h"

#include <gmock/gmock.h>

namespace {

using namespace quelt;
using platform::Handle;
using platform::Object;
using platform::SoundClip;
using platform::SoundMixer;
using platform::SoundSource;

Handle<SoundSource> makeSource(const char* name) {
    return Object::Make(name)->Add<SoundSource>();
}

// Plays the real music, on no device.
class MusicTest : public ShellFixture {
protected:
    ~MusicTest() override { zub::Settings::Close(); }

    // Music is set when the scene is built, not when it is defined, hence the frame at the end. A
    // second call builds another player and points Music at it.
    void LoadMusic() {
        Loop.Scenes().Define("Music", [this](platform::Scene&) {
            Music = Object::Make("Music")->Add<MusicMan>();
            Music->source1 = makeSource("One");
            Music->source2 = makeSource("Two");
        });
        Loop.Scenes().LoadBeside("Music");
        Frame();
    }
    // What the two sources play and how loud: "lamplight 100, ".
    std::string Heard() const {
        // Both sources are listed while they cross-fade, so a text with a single entry at 100 also
        // proves that the fade is over.
        std::string text;
        for (const auto& source : {Music->source1, Music->source2})
            if (source->IsPlaying())
                text +=
                    source->Clip()->Name() + " " + std::to_string(std::lround(source->Volume() * 100)) + ", ";
        return text;
    }
    // Falls back to source2 when neither plays, so callers that need sound must still ask the
    // result for IsPlaying().
    Handle<SoundSource> Playing() const {
        return Music->source1->IsPlaying() ? Music->source1 : Music->source2;
    }
    // Simulated time gives a loading thread nothing to work with. Each round therefore sleeps two
    // real milliseconds before its frame: 200 rounds leave at least 0.4 seconds.
    void FramesWithTimeToLoad(int count) {
        for (int i = 0; i < count; ++i, Frame()) std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    bool WaitForCrossFade() {
        return RunUntil([&] { return Music->source1->IsPlaying() && Music->source2->IsPlaying(); }, 0.1);
    }

    Handle<MusicMan> Music;
};

TEST_F(MusicTest, PlayListsFadeIntoOneAnotherAndGoOnByThemselves) {
    LoadMusic();
    ASSERT_TRUE(RunUntil([&] { return Playing()->IsPlaying(); }, 0.1));
    // A fade takes two seconds, that is 20 frames; one more makes sure that the volume has reached
    // 100.
    Frames(21);
    const std::string first = Heard();
    EXPECT_THAT(first, testing::AnyOf("lamplight 100, ", "open_window 100, "));
    Music->SetPlayList("background");
    FramesWithTimeToLoad(10);
    EXPECT_EQ(Heard(), first) << "a track that is on the new list goes on";

    Music->SetPlayList("myturn");
    ASSERT_TRUE(WaitForCrossFade());
    Frames(10);
    EXPECT_THAT(Heard(), testing::HasSubstr(" 50, ")) << "half way after a second";
    Frames(11);
    const std::string own = Heard();
    EXPECT_THAT(own, testing::AnyOf("clear_table 100, ", "good_wind 100, "));

    // Another device: it goes on where it was.
    const std::int64_t position = Playing()->Position();
    EXPECT_GT(position, 0);
    // Raised by hand in place of a real change of device. The track has to survive it with its
    // volume and, within 5000, its position.
    SoundMixer::Current().DeviceChanged.Raise(true);
    EXPECT_EQ(Heard(), own);
    EXPECT_NEAR(Playing()->Position(), position, 5000);

    // Far beyond the end of the track, so that it finishes at once. The cast comes before the
    // shift because 1 << 40 does not fit an int.
    Playing()->SetPosition(std::int64_t(1) << 40);
    Frames(12);
    EXPECT_NE(Heard(), own);
    EXPECT_THAT(Heard(), testing::AnyOf("clear_table 100, ", "good_wind 100, "))
        << "the other one of the list";

    // The last wish counts, whichever list is loaded first.
    Music->SetPlayList("oppturn");
    Music->SetPlayList("myturn");
    // Long enough for both lists to arrive in either order; a late "oppturn" must not replace
    // "myturn".
    FramesWithTimeToLoad(200);
    EXPECT_THAT(Heard(), testing::AnyOf("clear_table 100, ", "good_wind 100, "));
    Music->SetPlayList("nothing");
    EXPECT_TRUE(RunUntil([&] { return !Errors.empty(); }));
    EXPECT_EQ(Errors.back(), "Cant load startup music");
}

// Nobody asks for the menu list here: adding a BackdropScreen is enough to make the player leave
// "myturn".
TEST_F(MusicTest, TheMusicOfTheMenusComesBackWithTheirBackdrop) {
    LoadMusic();
    Music->SetPlayList("myturn");
    ASSERT_TRUE(RunUntil([&] { return Playing()->IsPlaying(); }, 0.1));
    Frames(21);
    Object::Make("Clouds")->Add<BackdropScreen>();
    ASSERT_TRUE(WaitForCrossFade());
    Frames(21);
    EXPECT_THAT(Heard(), testing::AnyOf("lamplight 100, ", "open_window 100, "));
}

TEST_F(MusicTest, VolumesAreKeptAndHeard) {
    LoadMusic();
    Frame();
    // The expected decibels fit 80 * log10(1 + 9 * volume) - 80. For 0.25 that is 80 * 0.512 - 80
    // = -39.05, for 1 it is 0 and for 0 it is -80. The ambient value, -6.89, fits a volume of 0.8
    // while the music is at 1.
    const auto check = [](const char* parameter, float decibels) {
        EXPECT_NEAR(SoundMixer::Current().Volume(parameter), decibels, 0.01) << parameter;
    };
    // Above the range on purpose: the value is cut to 1 before it is stored and heard.
    Music->SetMusicVolume(1.5f);
    EXPECT_EQ(Music->MusicVolume(), 1);
    check("MusicVolume", 0);
    check("AmbientVolume", -6.89f);
    Music->SetSfxVolume(0.25f);
    check("SfxVolume", -39.05f);
    EXPECT_EQ(Music->UIVolume(), 0.25f) << "the two share a setting";
    Music->SetUIVolume(0);
    check("UIVolume", -80);
    Music->SetNarratorVolume(0.75f);
    check("NarratorVolume", -8.86f);

    // The next run begins with them.
    for (const char* parameter : {"MusicVolume", "NarratorVolume"})
        SoundMixer::Current().SetVolume(parameter, -3);
    // The mixer was just set to -3, so the values checked below can only come from what the first
    // player stored.
    LoadMusic();
    Frame();
    check("MusicVolume", 0);
    check("NarratorVolume", -8.86f);
}

TEST_F(MusicTest, TheOlderPlayerGoesThroughItsClips) {
    Handle<MusicController> player;
    Loop.Scenes().Define("Older", [&](platform::Scene&) {
        player = Object::Make("Music")->Add<MusicController>();
        player->source = makeSource("Source");
        for (const char* name : {"a", "b"})
            player->musicClips.emplace_back(name, SoundClip::Decode(name, WavOf(1)));
        player->introMusic = {"intro", SoundClip::Decode("intro", WavOf(1)), 0.5f};
    });
    Loop.Scenes().LoadBeside("Older");
    const auto heard = [&] {
        return player->source->IsPlaying() ? player->source->Clip()->Name() : "nothing";
    };
    Frame();
    EXPECT_EQ(MusicController::Instance(), player);
    EXPECT_EQ(heard(), "intro");
    EXPECT_EQ(player->source->Volume(), 0.5f);
    // Twelve frames are 1.2 seconds, enough to end one clip but not two. After 24 frames the third
    // clip is playing, which has to be the one of the list not heard second.
    Frames(12);
    const std::string second = heard();
    EXPECT_THAT(second, testing::AnyOf("a", "b"));
    Frames(12);
    EXPECT_EQ(heard(), second == "a" ? "b" : "a");

    player->Pause();
    // Longer than a clip, so a paused player that took the silence for the end of a clip would
    // have started the next one by now.
    Frames(30);
    EXPECT_EQ(heard(), "nothing");
    player->UnPause();
    EXPECT_NE(heard(), "nothing");
    player->PlayOverride(SoundClip::Decode("special", WavOf(1)));
    EXPECT_EQ(heard(), "special");
    Frames(12);
    EXPECT_NE(heard(), "special");
}

// The second argument is the clip to avoid. Twenty draws make it very unlikely that a random
// choice hides a repeat. The exception for a single track goes by the length of the list: {a}
// gives a again, but {a, a} gives nothing, as both entries are the clip to avoid.
TEST(MusicMan, ATrackIsNotRepeatedUnlessItIsTheOnlyOne) {
    const MusicInfo a("a", SoundClip::Decode("a", WavOf(0.1))), b("b", SoundClip::Decode("b", WavOf(0.1)));
    for (int i = 0; i < 20; ++i) EXPECT_EQ(MusicMan::SelectRandom({a, b}, a.clip).Value().id, "b");
    EXPECT_EQ(MusicMan::SelectRandom({a}, a.clip).Value().id, "a");
    EXPECT_TRUE(MusicMan::SelectRandom({a, a}, a.clip).IsNone());
    EXPECT_TRUE(MusicMan::SelectRandom({}, nullptr).IsNone());
}

} // namespace
