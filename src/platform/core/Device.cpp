#include "platform/core/Device.h"

#include "foundation/Logging.h"
#include "platform/core/Build.h"

#include <algorithm>
#include <charconv>
#include <fstream>
#include <ifaddrs.h>
#include <net/if.h>
#include <spawn.h>
#include <sys/sysinfo.h>
#include <sys/utsname.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

extern char** environ;

namespace platform {

namespace {

// The value of the first line of a system file that begins with the key; without a key the whole first line.
std::string readFact(const std::filesystem::path& file, std::string_view key = {}) {
    std::ifstream stream(file);
    for (std::string line; std::getline(stream, line);) {
        if (!line.starts_with(key)) continue;
        std::string_view value = std::string_view(line).substr(key.size());
        const std::size_t start = value.find_first_not_of(" \t:=\"");
        if (start == value.npos) return {};
        return std::string(value.substr(start, value.find_last_not_of(" \t\"") - start + 1));
    }
    return {};
}

int readNumber(const std::string& text) {
    int number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

DeviceFacts findFacts() {
    DeviceFacts facts;
    utsname system{};
    uname(&system);
    facts.Model = readFact("/sys/class/dmi/id/product_name");
    facts.Name = system.nodename;
    facts.Type = ThisBuild.IsDesktop ? "Desktop" : "Handheld";
    facts.OperatingSystem =
        readFact("/etc/os-release", "PRETTY_NAME=") + " (" + system.sysname + " " + system.release + ")";
    facts.ProcessorType = readFact("/proc/cpuinfo", "model name");
    facts.ProcessorCount = static_cast<int>(std::thread::hardware_concurrency());
    facts.ProcessorMegahertz = readNumber(readFact("/proc/cpuinfo", "cpu MHz"));
    struct sysinfo memory {};
    sysinfo(&memory);
    facts.MemoryMegabytes = static_cast<int>(memory.totalram * memory.mem_unit >> 20);
    // "de_DE.UTF-8", or "C" where none was chosen.
    const char* language = std::getenv("LANG");
    const bool isChosen = language && std::islower(static_cast<unsigned char>(*language));
    facts.Language = isChosen ? std::string(language).substr(0, 2) : "en";
    return facts;
}

bool isWebAddress(std::string_view url) {
    std::string start(url.substr(0, 8));
    std::transform(start.begin(), start.end(), start.begin(),
                   [](unsigned char c) { return std::tolower(c); });
    if (!start.starts_with("http://") && !start.starts_with("https://")) return false;
    return std::none_of(url.begin(), url.end(), [](unsigned char c) { return c < ' ' || c == 127; });
}

} // namespace

bool IsDevelopmentBuild() {
#ifdef QUELT_DEVELOPMENT
    return true;
#else
    return false;
#endif
}

const DeviceFacts& Device::Facts() {
    static const DeviceFacts facts = findFacts();
    return facts;
}

std::int64_t Device::UsedMemory() {
    std::ifstream stream("/proc/self/statm");
    std::int64_t size = 0, resident = 0;
    stream >> size >> resident;
    return resident * sysconf(_SC_PAGESIZE);
}

Device::BatteryFacts Device::ReadBattery(const std::filesystem::path& supplies) {
    constexpr std::pair<const char*, BatteryStatus> states[] = {{"Charging", BatteryStatus::Charging},
                                                                {"Discharging", BatteryStatus::Discharging},
                                                                {"Not charging", BatteryStatus::NotCharging},
                                                                {"Full", BatteryStatus::Full}};
    std::error_code error;
    for (const auto& supply : std::filesystem::directory_iterator(supplies, error)) {
        const std::string level = readFact(supply.path() / "capacity");
        if (readFact(supply.path() / "type") != "Battery" || readFact(supply.path() / "scope") == "Device" ||
            level.empty())
            continue;
        const auto state = std::ranges::find(states, readFact(supply.path() / "status"),
                                             [](const auto& entry) { return std::string(entry.first); });
        return {std::clamp(static_cast<float>(readNumber(level)) / 100, 0.f, 1.f),
                state == std::end(states) ? BatteryStatus::Unknown : state->second};
    }
    return {};
}

Reachability Device::Internet() {
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) return Reachability::NotReachable;
    bool isReachable = false;
    for (const ifaddrs* one = all; one; one = one->ifa_next) {
        const bool hasAddress =
            one->ifa_addr && (one->ifa_addr->sa_family == AF_INET || one->ifa_addr->sa_family == AF_INET6);
        isReachable |= hasAddress && (one->ifa_flags & IFF_RUNNING) && !(one->ifa_flags & IFF_LOOPBACK);
    }
    freeifaddrs(all);
    return isReachable ? Reachability::LocalNetwork : Reachability::NotReachable;
}

bool Device::OpenAddress(std::string_view url) {
    if (!isWebAddress(url)) {
        zub::ZubLogger::LogWarning("Only web addresses are opened in the browser");
        return false;
    }
    std::string program = "xdg-open", address(url);
    char* arguments[] = {program.data(), address.data(), nullptr};
    pid_t child = 0;
    if (posix_spawnp(&child, program.c_str(), nullptr, nullptr, arguments, environ) != 0) {
        zub::ZubLogger::LogWarning("There is no browser to open an address with");
        return false;
    }
    // Somebody must wait for it, or it stays in the process table.
    std::thread([child] { waitpid(child, nullptr, 0); }).detach();
    return true;
}

} // namespace platform
