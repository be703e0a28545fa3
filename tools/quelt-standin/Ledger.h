#pragma once

#include "foundation/SettingsFile.h"
#include "platform/core/FileLock.h"

#include <functional>
#include <nlohmann/json.hpp>

namespace standin {

using Json = nlohmann::ordered_json;

// What outlasts the server. Each family of calls says once what of it lasts, and gets it back at once, as it
// was kept by the server before. From then on everything that has changed is written before a call is
// answered, in one piece with what else the call has changed, so that no call can forget it.
//
// What nobody can read stays in the file: another build of the server may have written it, and will find it
// as it was. What this one keeps under the same key, such as a new account with the same name, lies beside
// it, and only counts for builds that cannot read the older one.
//
//     ledger.Keep("Quests", books_);
//     ledger.Keep("LastQuest", lastId_);
class Ledger {
    struct Entry {
        std::string Text;
        // The number of the save for which it was told last.
        unsigned ToldFor = 0;
    };

public:
    // Where a family of calls tells what it has.
    class Page {
    public:
        void Write(const std::string& key, const Json& value);
        // For what never changes as long as it is there, such as a move: `value` is asked only when the key
        // is new.
        void WriteOnce(const std::string& key, const std::function<Json()>& value);

    private:
        friend Ledger;
        Page(Ledger& ledger, const std::string& family, zub::SettingsFile::Changes& changes)
            : ledger_(ledger), family_(family), changes_(changes) {}
        // What the file has in this place; null when that is nothing.
        Entry* Tell(const std::string& place);

        Ledger& ledger_;
        const std::string& family_;
        zub::SettingsFile::Changes& changes_;
    };

    // Thrown where another server keeps the file.
    struct Taken : std::runtime_error {
        using std::runtime_error::runtime_error;
    };

    // Without a file nothing lasts.
    explicit Ledger(const std::filesystem::path& file);

    // A value that goes to JSON and back; for structures see LastingMembers. It is written as a whole.
    template <class T>
    void Keep(const std::string& name, T& value) {
        Keep(
            name, [&value](Page& page) { page.Write("", value); },
            [&value](const std::string&, const Json& kept) { value = kept.get<T>(); });
    }

    // Many things, each with a key of its own: `write` tells all that there are, and what it no longer tells
    // is forgotten. `restore` gets them one by one, sorted by key, and throws at what it cannot read.
    void Keep(const std::string& name, std::function<void(Page&)> write,
              const std::function<void(const std::string& key, const Json& value)>& restore);

    // Writes what has changed since the last time. False when that failed; the next time tries it again.
    bool Save();

private:
    struct Family {
        std::string Name;
        std::function<void(Page&)> Write;
    };

    // The file's key for what a family keeps under this one.
    std::string PlaceFor(std::string key) const;

    std::optional<platform::FileLock> lock_;
    std::unique_ptr<zub::SettingsFile> file_;
    // What the file holds: what the families have there, and what none of them has taken back.
    std::map<std::string, Entry> written_;
    std::map<std::string, std::string> unread_;
    std::vector<Family> families_;
    unsigned saves_ = 0;
};

// A structure that lasts lists its members once, by the names under which they are kept. One that is missing
// in an older file stays as a new structure has it.
//
//     static void LastingMembers(auto& quest, auto member) {
//         member("Id", quest.Id);
//         member("Progress", quest.Progress);
//     }
template <class T>
concept Lasting = requires(T& thing) {
    T::LastingMembers(thing, [](const char*, auto&) {});
};

template <Lasting T>
void to_json(Json& json, const T& thing) {
    json = Json::object();
    T::LastingMembers(thing, [&](const char* name, const auto& member) { json[name] = member; });
}

template <Lasting T>
void from_json(const Json& json, T& thing) {
    const auto& members = json.get_ref<const Json::object_t&>();
    T::LastingMembers(thing, [&](const char* name, auto& member) {
        if (const auto kept = members.find(name); kept != members.end()) kept->second.get_to(member);
    });
}

} // namespace standin

// Null when there is none.
template <class T>
struct nlohmann::adl_serializer<std::optional<T>> {
    static void to_json(standin::Json& json, const std::optional<T>& value) {
        json = value ? standin::Json(*value) : standin::Json();
    }
    static void from_json(const standin::Json& json, std::optional<T>& value) {
        if (json.is_null())
            value.reset();
        else
            value = json.get<T>();
    }
};
