#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>

namespace platform {

enum class BatteryStatus : int { Unknown, Charging, Discharging, NotCharging, Full };
enum class Reachability : int { NotReachable, CarrierData, LocalNetwork };

// What is known about the machine, for bug reports. A fact that cannot be found out is empty or 0.
struct DeviceFacts {
    std::string Model;
    std::string Name;
    std::string Type;
    std::string OperatingSystem;
    std::string ProcessorType;
    int ProcessorCount = 0;
    int ProcessorMegahertz = 0;
    int MemoryMegabytes = 0;
    // "en", "de"
    std::string Language;
};

// The machine that the game runs on.
class Device {
public:
    static const DeviceFacts& Facts();
    // Bytes that the program uses now.
    static std::int64_t UsedMemory();

    // 0 to 1; -1 without a battery.
    static float BatteryLevel() { return ReadBattery().Level; }
    static BatteryStatus Battery() { return ReadBattery().Status; }
    struct BatteryFacts {
        float Level = -1;
        BatteryStatus Status = BatteryStatus::Unknown;
    };
    // From where the system lists all that gives power. Batteries of mice and the like do not count.
    static BatteryFacts ReadBattery(const std::filesystem::path& supplies = "/sys/class/power_supply");
    // Whether there is any network besides the machine itself.
    static Reachability Internet();

    // Shows a page in the player's browser. Only "http:" and "https:" addresses are opened; false for others
    // and when there is no browser.
    static bool OpenAddress(std::string_view url);
};

} // namespace platform
