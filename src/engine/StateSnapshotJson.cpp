/*
 * Turns a StateSnapshot into indented JSON text and reads such text back. Each record has a fields
 * template that hands its member names and members to an archive: Writer stores them in an ordered
 * JSON object, and Reader looks them up in a parsed one. Nested records recurse, because write and
 * read call fields again with a fresh archive for the inner record, while lists and optionals go
 * through their own overloads. A text of the wrong shape ends in a FormatError.
 */
#include "engine/StateSnapshot.h"
#include "foundation/Errors.h"
#include "foundation/ObjectExtensions.h"
#include "foundation/Text.h"
#include "foundation/ValueTypes.h"

#include <nlohmann/json.hpp>
#include <type_traits>

// The JSON form of snapshots. Each record lists its fields once, for writing and reading alike. Enumerations
// are numbers.
namespace QueltServerCore {

namespace {

using Json = nlohmann::ordered_json;

// T is deduced as const when Writer passes a const record and as non-const when Reader fills one,
// so the constraint strips const to let one template serve both. A new field must be added here as
// well as in the struct, or it is silently lost in a round trip.
template <class Archive, class T>
void fields(Archive& a, T& r) requires std::is_same_v<std::remove_const_t<T>, SnapshotPlayerData> {
    a("Health", r.Health), a("Gold", r.Gold), a("WildGold", r.WildGold), a("SageGold", r.SageGold);
    a("EvilGold", r.EvilGold), a("GoodGold", r.GoodGold), a("TurnNumber", r.TurnNumber);
    a("CardsPlayed", r.CardsPlayed), a("Banished", r.Banished);
}

template <class Archive, class T>
void fields(Archive& a, T& r) requires std::is_same_v<std::remove_const_t<T>, SnapshotCardData> {
    a("Id", r.Id), a("TokenStringId", r.TokenStringId), a("OwnerId", r.OwnerId), a("Location", r.Location);
    a("Position", r.Position);
}

template <class Archive, class T>
void fields(Archive& a, T& r) requires std::is_same_v<std::remove_const_t<T>, SnapshotProperty> {
    a("OwnerId", r.OwnerId), a("Name", r.Name), a("SourceId", r.SourceId), a("SourceName", r.SourceName);
    a("OwnedByPlayer", r.OwnedByPlayer), a("Duration", r.Duration);
}

template <class Archive, class T>
void fields(Archive& a, T& r) requires std::is_same_v<std::remove_const_t<T>, SnapshotBuff> {
    a("Name", r.Name), a("BuffType", r.BuffType), a("OwnerId", r.OwnerId), a("SourceName", r.SourceName);
    a("SourceId", r.SourceId), a("Duration", r.Duration), a("OwnedByPlayer", r.OwnedByPlayer),
        a("Offense", r.Offense);
    a("Defense", r.Defense), a("ControllerId", r.ControllerId), a("ControllerName", r.ControllerName);
    a("Modifier", r.Modifier);
}

template <class Archive, class T>
void fields(Archive& a, T& r) requires std::is_same_v<std::remove_const_t<T>, SnapshotCounter> {
    a("Id", r.Id), a("OwnerId", r.OwnerId), a("Buffs", r.Buffs);
}

template <class Archive, class T>
void fields(Archive& a, T& r) requires std::is_same_v<std::remove_const_t<T>, SnapshotEffect> {
    a("EffectType", r.EffectType), a("EffectId", r.EffectId), a("EffectPlayer", r.EffectPlayer);
    a("SourceId", r.SourceId), a("Queue", r.Queue);
}

template <class Archive, class T>
void fields(Archive& a, T& r) requires std::is_same_v<std::remove_const_t<T>, LoggerItem> {
    a("Text", r.Text), a("Owner", r.Owner);
    // IsEmpty follows from the other fields, so it is written for whoever reads the JSON, but
    // Reader ignores it.
    a.Computed("IsEmpty", r.IsEmpty());
}

template <class Archive, class T>
void fields(Archive& a, T& r) requires std::is_same_v<std::remove_const_t<T>, StateSnapshot> {
    a("MoveOrder", r.MoveOrder), a("CoreVersion", r.CoreVersion), a("RandomSeed", r.RandomSeed),
        a("P1Data", r.P1Data);
    a("P2Data", r.P2Data), a("CurrentPlayerId", r.CurrentPlayerId),
        a("InitiativePlayerId", r.InitiativePlayerId);
    a("Phase", r.Phase), a("PhaseFirst", r.PhaseFirst), a("ActionTaken", r.ActionTaken);
    a("CardContinuousNeedUpdate", r.CardContinuousNeedUpdate);
    a("PlayerContinuousNeedUpdate", r.PlayerContinuousNeedUpdate),
        a("HasContinuousInGame", r.HasContinuousInGame);
    a("IsAttacking", r.IsAttacking), a("EndGameReason", r.EndGameReason), a("WinnerId", r.WinnerId);
    a("NextEffectId", r.NextEffectId), a("NextCardId", r.NextCardId), a("Cards", r.Cards);
    a("CardProperties", r.CardProperties), a("PlayerProperties", r.PlayerProperties),
        a("CardBuffs", r.CardBuffs);
    a("PlayerBuffs", r.PlayerBuffs), a("Counters", r.Counters), a("Logs", r.Logs), a("Effects", r.Effects);
}

using CountersById = std::pair<int, std::vector<SnapshotCounter>>;

// A field of another arithmetic type, such as double, would be taken for a record and fail to
// compile for want of a fields overload.
template <class T>
concept Plain = std::is_same_v<T, int> || std::is_same_v<T, bool> || std::is_same_v<T, std::string>;

struct Writer {
    Json Object = Json::object();

    template <class T>
    void operator()(const char* name, const T& value) {
        Object[name] = write(value);
    }
    void Computed(const char* name, bool value) { Object[name] = value; }

    template <class T>
    static Json write(const T& value) {
        if constexpr (Plain<T>) {
            return value;
        } else if constexpr (std::is_enum_v<T>) {
            return static_cast<int>(value);
        } else {
            Writer writer;
            fields(writer, value);
            return std::move(writer.Object);
        }
    }
    template <class T>
    static Json write(const std::optional<T>& value) {
        // An empty optional is written as null rather than left out. Reader skips null, so the
        // field comes back empty.
        return value ? write(*value) : Json();
    }
    template <class T>
    static Json write(const std::vector<T>& list) {
        // Starting from an array makes an empty list come out as [] instead of null.
        Json json = Json::array();
        for (const T& item : list) json.push_back(write(item));
        return json;
    }
    // As a non-template this overload wins over the one for vectors. The id becomes the key, so
    // the counters of card 12 stand under "12"; if an id occurred twice, the later entry would
    // replace the earlier.
    static Json write(const std::vector<CountersById>& list) {
        Json json = Json::object();
        for (const auto& [id, counters] : list) json[std::to_string(id)] = write(counters);
        return json;
    }
};

// Missing fields keep their defaults, unknown ones are ignored.
struct Reader {
    // No game reaches such numbers, and the rules may add a few of them up.
    static constexpr int most = 100'000'000;
    // Only a reference, so the parsed JSON must outlive the reader. In FromJson it lasts until the
    // outermost read returns.
    const Json& Object;

    template <class T>
    void operator()(const char* name, T& value) {
        // Null counts as missing, which leaves the default in place and an optional empty.
        if (const Json* member = find(name); member && !member->is_null()) read(*member, value);
        // Checks an int member after reading: a Health of 100000000 passes, 100000001 throws.
        // RandomSeed is exempt because it may be any int. The string_view makes this a comparison
        // of text, not of pointers.
        if constexpr (std::is_same_v<T, int>)
            if (std::string_view(name) != "RandomSeed" && (value < -most || value > most))
                throw zub::FormatError("A snapshot holds an impossible " + std::string(name));
    }
    void Computed(const char*, bool) {}

    // The exact name wins; failing that, the first member that differs only in case is taken, so
    // "health" can fill Health. Null means that there is no such member. The result points into
    // Object.
    const Json* find(const char* name) const {
        if (const auto exact = Object.find(name); exact != Object.end()) return &*exact;
        for (const auto& [key, value] : Object.items())
            if (zub::EqualsIgnoreCase(key, name)) return &value;
        return nullptr;
    }

    template <class T>
    static void read(const Json& json, T& value) {
        if constexpr (Plain<T> || std::is_enum_v<T>) {
            zub::TypeOf<T>().FromJson(&value, json);
        } else {
            if (!json.is_object()) throw zub::FormatError("A snapshot holds a value where a record belongs");
            Reader reader{json};
            fields(reader, value);
        }
    }
    template <class T>
    static void read(const Json& json, std::optional<T>& value) {
        // Null was already filtered out by the caller, so a value can be created at once and
        // filled in place.
        read(json, value.emplace());
    }
    template <class T>
    static void read(const Json& json, std::vector<T>& list) {
        if (!json.is_array()) throw zub::FormatError("A snapshot holds a value where a list belongs");
        // Each item is appended as a default element and then filled, so the list must start
        // empty, as it does in a new snapshot. Null is not skipped here: a null among records
        // throws.
        for (const Json& item : json) read(item, list.emplace_back());
    }
    static void read(const Json& json, std::vector<CountersById>& list) {
        if (!json.is_object()) throw zub::FormatError("The counters of a snapshot must be an object");
        // Reverses the writer's keys: "12" becomes an entry with id 12. The 0 is the initial size
        // of its counter list, which read then fills.
        for (const auto& [id, counters] : json.items())
            read(counters, list.emplace_back(zub::ParseInt(id), 0).second);
    }
};

} // namespace

std::string StateSnapshot::ToJson() const {
    return Writer::write(*this).dump(2);
}

StateSnapshot StateSnapshot::FromJson(std::string_view json) {
    try {
        // Reading fills a local snapshot, so a failure halfway never hands a partly filled one to
        // the caller.
        StateSnapshot snapshot;
        Reader::read(zub::ObjectExtensions::ParseJson(json), snapshot);
        return snapshot;
    } catch (const Json::exception& error) {
        // Callers need to handle only FormatError, not the exceptions of the JSON library.
        throw zub::FormatError(error.what());
    }
}

} // namespace QueltServerCore
