/*
 * Follows a player's session through login, profile, access rights and logout, and checks what is
 * kept for each user and what is dropped. A telemetry component in the scene records the user ids
 * reported along the way, and each test starts with a fresh session object. Further tests cover
 * reading profiles from JSON and listeners whose owner has been destroyed.
 */
#include "client/LoginInfo.h"
#include "cards/ItemRepository.h"
#include "client/ITelemetry.h"
#include "client/SessionListener.h"
#include "foundation/Clock.h"
#include "foundation/Errors.h"
#include "foundation/ObjectExtensions.h"
#include "foundation/Prefs.h"
#include "foundation/Settings.h"
#include "platform/core/scene/FrameLoop.h"
#include "platform/core/scene/SceneManager.h"

#include <gmock/gmock.h>

using namespace quelt;
using platform::Handle;
using platform::Object;
using QueltServerCore::ItemRepository;
using testing::ElementsAre;
using testing::Pair;

namespace {

class TelemetryDouble : public platform::Component, public ITelemetry {
public:
    // Stores an absent value as "(none)", so that clearing a property leaves a visible entry in
    // the recorded order.
    void SetProp(const std::string& key, std::optional<std::string> value) override {
        Props.emplace_back(key, value.value_or("(none)"));
    }
    void Submit(const std::string&, const std::vector<Value>&) override {}

    std::vector<std::pair<std::string, std::string>> Props;
};

class LoginInfoTest : public testing::Test {
protected:
    // Settings and the name source are reached through static calls and outlive the fixture, so
    // both are reset to keep one test's user out of the next.
    ~LoginInfoTest() override {
        zub::Settings::Close();
        zub::SignedInUser::SetNameSource(nullptr);
    }

    // Logs in first, so that the profile and access rights belong to the new user. Only Ann gets
    // developer access.
    void SignIn(const std::string& name, const std::string& avatar) {
        login_->RecordLogin(name, "token of " + name, "12");
        UserProfile profile;
        profile.UserAvatar = avatar;
        login_->SetProfile(profile);
        login_->RecordAccess(name == "Ann");
    }

    zub::StepClock clock_;
    platform::FrameLoop loop_;
    Handle<TelemetryDouble> telemetry_ = Object::Make("Telemetry")->Add<TelemetryDouble>();
    Handle<LoginInfo> login_ = Object::Make("Session")->Add<LoginInfo>();
};

TEST_F(LoginInfoTest, EveryUserHasHisOwnSession) {
    EXPECT_FALSE(login_->IsLoggedIn());
    EXPECT_EQ(login_->Profile().UserAvatar, "MurderousNecromancer");
    EXPECT_EQ(login_->Profile().UserPlaymat, "good1");

    // Only the last part of the avatar path is kept, and the playmat, which this profile leaves
    // unset, falls back to its default.
    SignIn("Bob", "avatars/Knight");
    EXPECT_THAT(login_->GetAuthHeaders(),
                ElementsAre(Pair("Auth", "token of Bob"), Pair("coreversion", "69")));
    EXPECT_EQ(login_->UserId(), 12);
    EXPECT_EQ(login_->Profile().UserAvatar, "Knight");
    EXPECT_EQ(login_->Profile().UserPlaymat, "good1");

    ItemRepository::SaveAllItems(ItemRepository::FoilCategory, {{"ice_drake", 2}});
    std::string tokenAtTheEnd;
    // Logout listeners must still see the token of the session that is ending; it may be cleared
    // only after they have run.
    login_->OnLogout.Subscribe([&] { tokenAtTheEnd = login_->UserToken(); });
    login_->RecordLogout();
    EXPECT_EQ(tokenAtTheEnd, "token of Bob");
    EXPECT_FALSE(login_->IsLoggedIn());
    EXPECT_EQ(login_->Profile().UserAvatar, "MurderousNecromancer");
    // Bob's foils are stored under his name, so they are out of reach once nobody is signed in.
    EXPECT_TRUE(ItemRepository::GetItems(ItemRepository::FoilCategory).empty());

    SignIn("Ann", "Stag");
    EXPECT_TRUE(login_->IsDev());
    login_->RecordLogout();
    EXPECT_FALSE(login_->IsDev());

    // User names match in any case: BOB finds the avatar saved for Bob without a new SetProfile,
    // yet telemetry reports the name as typed. The first "(none)" comes before any login.
    login_->RecordLogin("BOB", "token", "12");
    EXPECT_EQ(login_->Profile().UserAvatar, "Knight");
    EXPECT_THAT(telemetry_->Props,
                ElementsAre(Pair("userid", "(none)"), Pair("userid", "Bob"), Pair("userid", "(none)"),
                            Pair("userid", "Ann"), Pair("userid", "(none)"), Pair("userid", "BOB")));
}

TEST_F(LoginInfoTest, ProfilesOfTheServerAreReadAsTheyCome) {
    using namespace zub::ObjectExtensions;
    // Keys match in any case, unknown ones such as Hat are skipped, and missing ones stay without
    // a value.
    const auto profile = DeSerializeJson<UserProfile>(R"({"userid": 7, "GoldCount": 1200, "Hat": "red"})");
    EXPECT_EQ(profile.UserId, 7);
    EXPECT_EQ(profile.GoldCount, 1200);
    EXPECT_EQ(profile.UserName, std::nullopt);
    EXPECT_EQ(DeSerializeJson<UserProfile>(SerializeJson(profile)).GoldCount, 1200);
    for (const char* text : {"", "[]", "<html>"})
        EXPECT_THROW(DeSerializeJson<UserProfile>(text), zub::FormatError);
}

// It keeps its memory until the next frame, but all that it refers to may be gone.
TEST_F(LoginInfoTest, WhatWasDestroyedHearsNothingOfTheSession) {
    const Handle<Object> object = Object::Make("Board");
    SessionListener session;
    int logouts = 0;
    session.Follow(*object->Add<TelemetryDouble>(), {}, [&] { ++logouts; });
    SignIn("Bob", "Knight");
    login_->RecordLogout();
    EXPECT_EQ(logouts, 1);
    // No frame runs between this and the next logout, so the component's memory still exists and
    // the listener has to notice the destruction by itself.
    object->Destroy();
    login_->RecordLogout();
    EXPECT_EQ(logouts, 1);
}

} // namespace
