/*
 * Checks sound clips, the sources that play them and the mixer that adds them up. SoundTest runs
 * without listening: Frame moves the time on, and the tests read the position and state of a
 * source. SoundDeviceTest makes SDL write its output into a file and reads the samples back from
 * there. The mixer is shared by the whole process, so what a test changes in it has to be put back
 * afterwards.
 */
#include "foundation/Errors.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "platform/sound/SoundSource.h"
#include "support/SceneFixture.h"
#include "support/TemporaryFolder.h"
#include "support/Wav.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <cstring>
#include <fstream>
#include <gmock/gmock.h>
#include <SDL2/SDL.h>
#include <thread>

using namespace platform;

namespace {

SoundClipPtr clipOf(double seconds) {
    return SoundClip::Decode("level", WavOf(seconds));
}

// One bar of a single note, 120 beats a minute.
std::string midi() {
    using namespace std::string_literals;
    const std::string track = "\x00\xC0\x2E\x00\x90\x45\x64\x87\x40\x80\x45\x00\x00\xFF\x2F\x00"s;
    // The s suffix keeps the zero bytes, at which a plain C string would end. The \x10 before the
    // closing quote is the length of the track, 16 bytes, and has to change with it.
    return "MThd\0\0\0\6\0\0\0\1\1\xE0MTrk\0\0\0\x10"s + track;
}

class SoundTest : public SceneFixture {
protected:
    Handle<SoundSource> Source = Object::Make("Source")->Add<SoundSource>();
};

// The clip has 44100 samples a second, so half a second is 22050. At pitch 2, 0.2 seconds move it
// by 17640 from 22050 to 39690. Another 0.1 would reach 48510, which looping wraps to 4410.
TEST_F(SoundTest, ClipsGoOnAndEndWithoutADevice) {
    Source->SetClip(clipOf(1));
    EXPECT_DOUBLE_EQ(Source->Clip()->Length(), 1);
    Source->Play();
    Frame(0.5);
    EXPECT_TRUE(Source->IsPlaying());
    EXPECT_EQ(Source->Position(), 22050);
    Source->Pause();
    Frame(5);
    EXPECT_FALSE(Source->IsPlaying());
    Source->Resume();
    Frame(0.25);
    EXPECT_EQ(Source->Position(), 33075);
    Frame(0.3);
    EXPECT_FALSE(Source->IsPlaying());

    Source->SetPosition(22050);
    Source->SetPitch(2);
    Source->Play();
    Frame(0.2);
    EXPECT_EQ(Source->Position(), 39690);
    Source->SetLooping(true);
    Frame(0.1);
    EXPECT_TRUE(Source->IsPlaying());
    EXPECT_EQ(Source->Position(), 4410);
}

TEST_F(SoundTest, ASourceIsSilentWhileItIsSwitchedOff) {
    Source->SetClip(clipOf(10));
    // The plus turns each lambda into a function pointer. Without it the two would have different
    // types and could not share one list.
    for (auto switchOff : {+[](SoundSource& source) { source.Owner().SetActive(false); },
                           +[](SoundSource& source) { source.SetEnabled(false); }}) {
        // Undoes the switch of the round before, so that each way of switching off is tested
        // alone.
        Source->Owner().SetActive(true);
        Source->SetEnabled(true);
        Source->Play();
        EXPECT_TRUE(Source->IsPlaying());
        switchOff(*Source);
        EXPECT_FALSE(Source->IsPlaying());
        // Play on a source that is switched off must not start it.
        Source->Play();
        EXPECT_FALSE(Source->IsPlaying());
    }
}

TEST_F(SoundTest, FilesOfAllKindsAreReadAndBrokenOnesRefused) {
    EXPECT_DOUBLE_EQ(SoundClip::Decode("stereo", WavOf(0.5, 100, 22050, 2))->Length(), 0.5);
    const std::string wav = WavOf(0.5);
    for (const std::string& broken : {std::string(), std::string("MThd"), std::string("no sound at all"),
                                      wav.substr(0, 20), midi().substr(0, 16)})
        EXPECT_THROW(SoundClip::Decode("broken", broken), zub::FormatError) << broken.size();
    // Its header promises more than there is.
    EXPECT_NEAR(SoundClip::Decode("short", wav.substr(0, wav.size() / 2))->Length(), 0.25, 0.01);

    // A missing file gives an empty clip and one reported error, where Decode would throw.
    EXPECT_FALSE(SoundClip::Load("sounds/no_such_sound"));
    EXPECT_THAT(Errors, testing::ElementsAre(testing::HasSubstr("sounds/no_such_sound")));
}

TEST_F(SoundTest, MusicIsPlayedFromItsNotes) {
    const SoundClipPtr piece = SoundClip::Decode("piece", midi());
    // A second for the note, and the time in which it fades.
    EXPECT_GT(piece->Length(), 1);
    EXPECT_LT(piece->Length(), 4);
    const auto samples = piece->Samples();
    // Asking again gives the same buffer, so the notes are not turned into samples twice.
    EXPECT_EQ(samples, piece->Samples());
    // The samples are filled in while this thread sleeps, and Ready tells how far they are. Data
    // is read only once all are there, and the limit of 5000 rounds turns a stall into a failed
    // test.
    for (int i = 0; i < 5000 && samples->Ready < samples->Count(); ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    ASSERT_EQ(samples->Ready, samples->Count());
    const auto [low, high] = std::minmax_element(samples->Data.begin(), samples->Data.end());
    EXPECT_GT(*high - *low, 500);
}

// Sends the sound into a file and looks at what would have been heard.
class SoundDeviceTest : public SoundTest {
protected:
    // SDL picks its driver when audio is initialised, so the variables are set first and the
    // subsystem is shut down before the mixer opens its device.
    SoundDeviceTest() {
        setenv("SDL_AUDIODRIVER", "disk", 1);
        setenv("SDL_DISKAUDIOFILE", File.c_str(), 1);
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        SoundMixer::Current().OpenDevice();
    }
    // Closes the device while Folder still exists, as members are destroyed after this body. The
    // volumes go back to 0 decibels, which is full volume, for the tests that follow.
    ~SoundDeviceTest() override {
        SoundMixer::Current().CloseDevice();
        for (const char* name : {"MusicVolume", "SfxVolume"}) SoundMixer::Current().SetVolume(name, 0);
        setenv("SDL_AUDIODRIVER", "dummy", 1);
    }

    // The level is constant, so the loudest sample heard is simply the level times the volume. The
    // low rate of 1000 keeps 1000 seconds small.
    static SoundClipPtr Endless(std::int16_t level) {
        return SoundClip::Decode("endless", WavOf(1000, level, 1000));
    }
    // Left and right in turn, as they come out from now on.
    std::vector<std::int16_t> Heard() {
        // What is already on its way still sounds as before.
        const std::uintmax_t from = WaitFor(8192);
        return HeardBetween(from, WaitFor(8192));
    }
    int Loudest() { return std::ranges::max(Heard()); }

    // Waits until the file has grown by that many bytes, so a device must be open and writing. The
    // result is rounded down to 4 bytes, one 16-bit sample for each side, so that reading starts
    // with a left one: 8194 gives 8192.
    std::uintmax_t WaitFor(std::uintmax_t more) {
        const std::uintmax_t end = std::filesystem::file_size(File) + more;
        while (std::filesystem::file_size(File) < end) std::this_thread::yield();
        return end / 4 * 4;
    }
    std::vector<std::int16_t> HeardBetween(std::uintmax_t from, std::uintmax_t to) {
        std::ifstream file(File, std::ios::binary);
        file.seekg(static_cast<std::streamoff>(from));
        std::vector<std::int16_t> samples((to - from) / 2);
        file.read(reinterpret_cast<char*>(samples.data()), static_cast<std::streamsize>(samples.size() * 2));
        return samples;
    }

    // Must stay before File, which is built from its path; members are initialised in the order of
    // their declaration.
    TemporaryFolder Folder;
    const std::filesystem::path File = Folder.Path() / "heard";
};

TEST_F(SoundDeviceTest, SoundsAddUpInTheVolumesOfTheirGroups) {
    SoundMixer& mixer = SoundMixer::Current();
    EXPECT_EQ(Loudest(), 0);
    Source->SetGroup(MixerGroup::Music);
    Source->SetClip(Endless(8000));
    Source->Play();
    EXPECT_EQ(Loudest(), 8000);
    // Adds 8000 * 0.5 = 4000 to the 8000 already playing. It follows the Music group of its
    // source, so the SfxVolume below changes nothing.
    Source->PlayOnce(Endless(8000), 0.5f);
    EXPECT_EQ(Loudest(), 12000);
    mixer.SetVolume("SfxVolume", -80);
    EXPECT_EQ(Loudest(), 12000);
    // -20 decibels is a factor of 0.1, which makes 1200 of 12000.
    mixer.SetVolume("MusicVolume", -20);
    EXPECT_NEAR(Loudest(), 1200, 1);
    // -80 has to mean silence: as a plain factor of 0.0001 it would leave 1.2 of 12000, not 0.
    mixer.SetVolume("MusicVolume", -80);
    EXPECT_EQ(Loudest(), 0);
    mixer.SetVolume("MusicVolume", 0);
    // Together with the 12000 this adds up to 162000, far more than 16 bits hold, and must stop at
    // the limit instead of wrapping round.
    for (int i = 0; i < 5; ++i) Source->PlayOnce(Endless(30000));
    EXPECT_EQ(Loudest(), 32767);

    EXPECT_THAT(Errors, testing::IsEmpty());
    mixer.SetVolume("Loudness", 0);
    EXPECT_EQ(Errors.size(), 1u);
}

// Cut off at what a device takes, or in the middle, they would crackle.
TEST_F(SoundDeviceTest, TooLoudSoundsGetSofterAndStoppedOnesFade) {
    std::string bytes = WavOf(1000, 30000, 1000, 2);
    const std::int16_t half = 15000;
    // The samples begin after a header of 44 bytes, left before right, so the first right one is
    // at 46 and the next 4 bytes on.
    for (std::size_t i = 46; i < bytes.size(); i += 4) std::memcpy(&bytes[i], &half, sizeof half);
    const SoundClipPtr clip = SoundClip::Decode("left", bytes);
    Source->PlayOnce(clip);
    // Two at once make 60000 on the left and 30000 on the right. Scaling both by 32767 / 60000
    // gives 32767 and about 16384, while cutting each off alone would leave the right at 30000.
    Source->PlayOnce(clip);
    // The sounds of the test before may have been louder.
    WaitFor(65536);
    const std::vector<std::int16_t> heard = Heard();
    EXPECT_EQ(heard[0], 32767);
    EXPECT_NEAR(heard[1], 16384, 1) << "the right side is still half as loud as the left one";

    // The place is taken before the source is switched off, so the whole fade lies in what is
    // read.
    const std::uintmax_t from = WaitFor(0);
    Source->SetEnabled(false);
    const std::vector<std::int16_t> end = HeardBetween(from, WaitFor(16384));
    EXPECT_EQ(end.back(), 0);
    // Two samples back is the same side one step earlier. A hard stop would jump by up to 32767,
    // and steps below 200 spread the fall over at least 165 of them.
    for (std::size_t i = 2; i < end.size(); ++i) ASSERT_LT(std::abs(end[i] - end[i - 2]), 200) << i;
}

TEST_F(SoundDeviceTest, SoundsGoOnWhenTheDeviceIsLost) {
    std::vector<bool> changes;
    const int subscription =
        SoundMixer::Current().DeviceChanged.Add([&](bool isOther) { changes.push_back(isOther); });
    Source->SetClip(Endless(8000));
    Source->Play();
    EXPECT_EQ(Loudest(), 8000);
    // SDL tells of a lost device by its number, which we do not know; of the others nothing is expected.
    for (Uint32 device = 1; device < 32; ++device) {
        SDL_Event lost{};
        lost.type = SDL_AUDIODEVICEREMOVED;
        lost.adevice.which = device;
        SDL_PushEvent(&lost);
        // The pushed event is handled in the frame, so changes is looked at only after it.
        Frame();
        if (!changes.empty()) break;
    }
    EXPECT_THAT(changes, testing::ElementsAre(true));
    EXPECT_TRUE(Source->IsPlaying());
    EXPECT_EQ(Loudest(), 8000);
    // The callback holds a reference to the local changes and must be gone before the test
    // returns. The checks above are EXPECT, not ASSERT, so a failed one still gets here.
    SoundMixer::Current().DeviceChanged.Remove(subscription);
}

} // namespace
