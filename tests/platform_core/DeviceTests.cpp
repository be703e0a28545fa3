#include "platform/core/DataFiles.h"
#include "platform/core/Device.h"
#include "platform/core/PlatformServices.h"
#include "support/PumpUntil.h"
#include "support/TemporaryFolder.h"

#include <cstdlib>
#include <gtest/gtest.h>

namespace {

using namespace platform;

// A browser that writes down its arguments, one a line.
TEST(Device, OpensOnlyWebAddressesAndWithoutAShell) {
    const TemporaryFolder folder;
    const DataFiles files(folder.Path());
    // The script writes to "part" and renames it at the end, so the wait for "opened" cannot end
    // on a half-written file.
    files.Write("xdg-open", "#!/bin/sh\nprintf '%s\\n' \"$@\" > \"$(dirname \"$0\")/part\"\n"
                            "mv \"$(dirname \"$0\")/part\" \"$(dirname \"$0\")/opened\"\n");
    std::filesystem::permissions(files.PathOf("xdg-open"), std::filesystem::perms::owner_all);
    const std::string path = std::getenv("PATH");
    // The folder comes first so that its xdg-open is found before a real one; the old path stays
    // because the script needs dirname and mv.
    setenv("PATH", (folder.Path().string() + ":" + path).c_str(), 1);
    for (const char* url :
         {"file:///etc/passwd", "javascript:alert(1)", "--help", "", "httpx://a", "http://a\nb"})
        EXPECT_FALSE(Device::OpenAddress(url)) << url;
    const std::string url = "HTTPS://example.com/?a=1&b='$(touch x)' ;c";
    EXPECT_TRUE(Device::OpenAddress(url));
    EXPECT_TRUE(PumpUntil([&] { return files.Exists("opened"); }));
    EXPECT_EQ(files.ReadText("opened"), url + "\n");
    // With the folder alone on the path and the script deleted, there is no opener left to start,
    // so even a good address gives false.
    setenv("PATH", folder.Path().c_str(), 1);
    files.Delete("xdg-open");
    EXPECT_FALSE(Device::OpenAddress(url));
    setenv("PATH", path.c_str(), 1);
}

TEST(Device, TellsHowFullItsBatteryIs) {
    const TemporaryFolder folder;
    const DataFiles files(folder.Path());
    EXPECT_EQ(Device::ReadBattery(folder.Path()).Level, -1);
    EXPECT_EQ(Device::ReadBattery(folder.Path() / "none").Level, -1);
    files.Write("AC/type", "Mains\n");
    // A battery with scope "Device" belongs to a peripheral: its 5 percent must not show up as
    // 0.05, and the level stays -1, as without a battery.
    files.Write("mouse/type", "Battery\n");
    files.Write("mouse/scope", "Device\n");
    files.Write("mouse/capacity", "5\n");
    EXPECT_EQ(Device::ReadBattery(folder.Path()).Level, -1);
    files.Write("BAT0/type", "Battery\n");
    files.Write("BAT0/capacity", "64\n");
    files.Write("BAT0/status", "Not charging\n");
    const Device::BatteryFacts battery = Device::ReadBattery(folder.Path());
    EXPECT_FLOAT_EQ(battery.Level, 0.64f);
    EXPECT_EQ(battery.Status, BatteryStatus::NotCharging);
}

TEST(Device, KnowsItsMemory) {
    const auto before = Device::UsedMemory();
    // Filling with 'x' touches every page, so the 64 MiB really count as used; asking for 60
    // leaves room for memory released meanwhile.
    const std::vector<char> filled(64 << 20, 'x');
    EXPECT_GE(Device::UsedMemory() - before, 60 << 20);
    EXPECT_GT(std::int64_t(Device::Facts().MemoryMegabytes) << 20, Device::UsedMemory());
}

// Answers a request for a ticket in the next frame, as a store's client does.
struct StoreAccount : AccountService {
    std::function<void(const Ticket&)> Waiting;
    bool IsRunning() const override { return true; }
    std::string DisplayName() const override { return "Player"; }
    void RequestTicket(std::function<void(const Ticket&)> then) override { Waiting = std::move(then); }
    void Pump() override {
        // Waiting is emptied before the call, so an answer is given once and a callback may ask
        // for another ticket.
        if (const auto then = std::exchange(Waiting, {})) then({"OK", "ticket"});
    }
};

TEST(PlatformServices, AccountAnswersComeWithTheFrame) {
    EXPECT_FALSE(PlatformServices::Accounts().IsRunning());
    PlatformServices::Replace(std::make_unique<StoreAccount>());
    std::string ticket;
    PlatformServices::Accounts().RequestTicket([&](const auto& given) { ticket = given.Bytes; });
    EXPECT_EQ(ticket, "");
    Pump();
    EXPECT_EQ(ticket, "ticket");
    PlatformServices::Replace(std::unique_ptr<AccountService>());
    EXPECT_FALSE(PlatformServices::Accounts().IsRunning());
}

} // namespace
