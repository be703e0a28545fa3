/*
 * Applies a frame rate and stores one, as two separate steps under a key that the other rate
 * options do not share.
 */
#include "client/QueltPlayerPrefs.h"

#include "foundation/FramePace.h"
#include "foundation/QueltPlayerPrefsUtils.h"
#include "foundation/Settings.h"

namespace quelt {

namespace {

constexpr const char* frameRateKey = "Settings.FrameRate";
constexpr int rateWhenNoneIsSaved = 30;

} // namespace

const zub::MemberTable QueltPlayerPrefs::Members{"QueltPlayerPrefs", &Component::Members};

void QueltPlayerPrefs::SetFrameRate(int fr) {
    // DefaultRate is a request for the saved rate, not a rate itself; other numbers are used
    // directly and are not stored.
    bool isSavedRate = fr == zub::FramePace::DefaultRate;
    int rate = isSavedRate ? zub::Settings::Plain().GetInt(frameRateKey, rateWhenNoneIsSaved) : fr;
    zub::FramePace::Current() = {.HasVerticalSync = false, .TargetFrameRate = rate};
}

void QueltPlayerPrefs::SaveFrameRate(int fr) {
    zub::QueltPlayerPrefsUtils::SavePrefValue(frameRateKey, fr);
}

} // namespace quelt
