/*
 * Writes moves and their parts as JSON text and reads them back. The moveKinds table pairs a
 * writer with a reader for each kind; Serialize finds the entry by the move's Kind(), Deserialize
 * by the \"MoveType\" member. Inputs, targets and damage assignments are stored as texts that hold
 * records of their own, so reading a move opens one Record inside another. Enum values travel by
 * name, written by enumText and looked up in a single table shared by several enums. The writer
 * and the reader of a record must agree on each member name, since a missing member is an error.
 */
#include "engine/GameMoveExtensions.h"

#include "engine/GameMove.h"
#include "foundation/Errors.h"
#include "foundation/ObjectExtensions.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <unordered_map>

namespace QueltServerCore {

namespace {

using Json = nlohmann::ordered_json;

// A value without a name throws instead of being written as a number, which could not be read
// back. If two names share a value, the first is written.
template <class Enum>
std::string enumText(Enum value) {
    for (const zub::EnumName& name : NamesOf(value))
        if (name.Value == static_cast<int>(value)) return std::string(name.Name);
    throw zub::KeyNotFoundError("The given key was not present in the dictionary.");
}

// The write functions return texts, so the list holds strings with JSON inside them, not objects.
// GetRecords insists on exactly that.
template <class Range, class Write>
Json texts(const Range& items, Write write) {
    // Made an array from the start: a default Json is null, and an empty list would then be
    // written as null and refused by GetRecords.
    Json list = Json::array();
    for (const auto& item : items) list.push_back(write(item));
    return list;
}

Json inputRecords(const EffectInputs& inputs) {
    return texts(inputs,
                 [](const EffectInputPtr& input) { return GameMoveExtensions::Serialize(input.get()); });
}

Json targetRecords(const std::vector<EffectTarget>& targets) {
    return texts(targets, [](const EffectTarget& target) { return GameMoveExtensions::Serialize(target); });
}

Json assignmentRecords(const std::vector<DamageAssignment>& assignments) {
    return texts(assignments, [](const DamageAssignment& a) { return GameMoveExtensions::Serialize(a); });
}

// One JSON object, read by member name. Members that the caller does not ask for are ignored.
class Record {
public:
    // Tested once here, so member() can rely on having an object to search.
    explicit Record(std::string_view text) : json_(zub::ObjectExtensions::ParseJson(text)) {
        if (!json_.is_object()) throw zub::FormatError("A record must be a JSON object");
    }

    // Nothing falls back to a default: a missing member throws in member(), and a value of the
    // wrong type is left to the FromJson of T.
    template <class T>
    T Get(const char* name) const {
        T value{};
        zub::TypeOf<T>().FromJson(&value, member(name));
        return value;
    }

    template <class Enum>
    Enum GetEnum(const char* name) const {
        // The lookup returns a plain number and does not know which enum was asked for; the cast
        // supplies the type.
        return static_cast<Enum>(EnumExtensions::FromStringValue(Get<std::string>(name)));
    }

    // Each element is a text that holds a record.
    template <class Read>
    auto GetRecords(const char* name, Read read) const {
        // The element type is whatever the read function returns, so one method serves inputs,
        // targets and assignments.
        std::vector<decltype(read(std::string_view()))> items;
        if (!member(name).is_array()) throw zub::FormatError(std::string(name) + " must be an array");
        for (const Json& element : member(name)) {
            if (!element.is_string()) throw zub::FormatError(std::string(name) + " must hold texts");
            // The view points into this record's JSON. The read function must copy what it wants
            // to keep, which the readers here do by parsing the text into a Record of their own.
            items.push_back(read(std::string_view(element.get_ref<const std::string&>())));
        }
        return items;
    }

private:
    // The reference is good only as long as this Record lives. A member that is present but null
    // counts as found.
    const Json& member(const char* name) const {
        const auto found = json_.find(name);
        if (found == json_.end()) throw zub::FormatError("The record lacks " + std::string(name));
        return *found;
    }

    Json json_;
};

using Ints = std::vector<int>;

// One kind of move: how it is written after its "MoveType", and read.
struct MoveKind {
    // Must equal what Kind() returns for the type, as this is the only link between a move and its
    // entry.
    std::string_view Name;
    // Plain function pointers, so the lambdas in the table cannot capture anything; all they need
    // comes in as arguments.
    void (*Write)(const GameMove& move, Json& json);
    std::unique_ptr<GameMove> (*Read)(const Record& record);
};

// The cast is unchecked. It holds because an entry is picked by Kind(), so an entry under the
// wrong name would read the move as a type that it is not.
template <class Move>
const Move& as(const GameMove& move) {
    return static_cast<const Move&>(move);
}

// Returns the base pointer so that each reading lambda has exactly the return type that
// MoveKind::Read asks for. A lambda returning a pointer to the derived type would not convert.
template <class Move, class... Arguments>
std::unique_ptr<GameMove> make(Arguments&&... arguments) {
    return std::make_unique<Move>(std::forward<Arguments>(arguments)...);
}

// A new kind of move needs an entry here before it can be sent or saved. AiMove has none, so
// serializing one throws. SenderIdx and StateValue are not written for any kind, and a move that
// was read has their defaults.
const MoveKind moveKinds[] = {
    {"AddCardMove",
     [](const GameMove& move, Json& json) {
         json["CardName"] = as<AddCardMove>(move).CardName;
         json["Player"] = enumText(as<AddCardMove>(move).Player);
         json["Location"] = enumText(as<AddCardMove>(move).Location);
     },
     [](const Record& record) {
         // Arguments follow the constructor, not the record. Members are found by name, so their
         // order in the text does not matter.
         return make<AddCardMove>(record.Get<std::string>("CardName"),
                                  record.GetEnum<CardLocation>("Location"),
                                  record.GetEnum<TargetSelectorPlayerEnum>("Player"));
     }},
    {"ConcedeMove", [](const GameMove& move, Json& json) { json["LoserId"] = as<ConcedeMove>(move).LoserId; },
     [](const Record& record) { return make<ConcedeMove>(record.Get<int>("LoserId")); }},
    {"DeclareAttackersMove",
     [](const GameMove& move, Json& json) {
         json["Separate"] = as<DeclareAttackersMove>(move).Separate;
         json["Attackers"] = as<DeclareAttackersMove>(move).Attackers;
     },
     [](const Record& record) {
         return make<DeclareAttackersMove>(record.Get<Ints>("Attackers"), record.Get<bool>("Separate"));
     }},
    {"DeclareBlockersMove",
     [](const GameMove& move, Json& json) { json["Blockers"] = as<DeclareBlockersMove>(move).Blockers; },
     [](const Record& record) { return make<DeclareBlockersMove>(record.Get<Ints>("Blockers")); }},
    {"DiscardMove",
     [](const GameMove& move, Json& json) {
         json["Count"] = as<DiscardMove>(move).Count;
         json["Player"] = enumText(as<DiscardMove>(move).Player);
     },
     [](const Record& record) {
         return make<DiscardMove>(record.Get<int>("Count"),
                                  record.GetEnum<TargetSelectorPlayerEnum>("Player"));
     }},
    {"EndGameMove",
     [](const GameMove& move, Json& json) {
         json["WinnerId"] = as<EndGameMove>(move).WinnerId;
         json["Reason"] = enumText(as<EndGameMove>(move).Reason);
     },
     [](const Record& record) {
         return make<EndGameMove>(record.Get<int>("WinnerId"), record.GetEnum<EndGameReason>("Reason"));
     }},
    {"GainGoldMove", [](const GameMove&, Json&) {}, [](const Record&) { return make<GainGoldMove>(); }},
    {"PassMove",
     [](const GameMove& move, Json& json) { json["PassType"] = enumText(as<PassMove>(move).PassType); },
     [](const Record& record) { return make<PassMove>(record.GetEnum<PassEnum>("PassType")); }},
    {"PlayCardMove",
     [](const GameMove& move, Json& json) {
         json["CardId"] = as<PlayCardMove>(move).CardId;
         json["Inputs"] = inputRecords(as<PlayCardMove>(move).Inputs);
     },
     [](const Record& record) {
         // The flag for effects without targets is not part of the record: a move that was read
         // has it false, whatever the sender's move had.
         return make<PlayCardMove>(record.Get<int>("CardId"),
                                   record.GetRecords("Inputs", GameMoveExtensions::ToEffectInput), false);
     }},
    {"PlayPowerMove",
     [](const GameMove& move, Json& json) {
         json["PowerId"] = as<PlayPowerMove>(move).PowerId;
         // Input may be null, which Serialize turns into an empty text.
         json["Input"] = GameMoveExtensions::Serialize(as<PlayPowerMove>(move).Input.get());
     },
     [](const Record& record) {
         // The other half of that rule: an empty text becomes a null input again and is not
         // parsed.
         const auto input = record.Get<std::string>("Input");
         return make<PlayPowerMove>(record.Get<int>("PowerId"),
                                    input.empty() ? nullptr : GameMoveExtensions::ToEffectInput(input));
     }},
    {"ResolveAssignDamageEffectMove",
     [](const GameMove& move, Json& json) {
         // The id is a member of the base ResolveEffectMove, so the cast goes there; the next line
         // needs the derived type.
         json["EffectContextId"] = as<ResolveEffectMove>(move).EffectContextId;
         json["Assignments"] = assignmentRecords(as<ResolveAssignDamageEffectMove>(move).Assignments);
     },
     [](const Record& record) {
         return make<ResolveAssignDamageEffectMove>(
             record.Get<int>("EffectContextId"),
             record.GetRecords("Assignments", GameMoveExtensions::ToDamageAssignment));
     }},
    {"ResolveChoiceEffectMove",
     [](const GameMove& move, Json& json) {
         json["EffectContextId"] = as<ResolveEffectMove>(move).EffectContextId;
         json["ChoiceIdx"] = as<ResolveChoiceEffectMove>(move).ChoiceIdx;
     },
     [](const Record& record) {
         return make<ResolveChoiceEffectMove>(record.Get<int>("EffectContextId"),
                                              record.Get<int>("ChoiceIdx"));
     }},
    {"ResolveTargetedEffectMove",
     [](const GameMove& move, Json& json) {
         json["EffectContextId"] = as<ResolveEffectMove>(move).EffectContextId;
         json["Targets"] = targetRecords(as<ResolveTargetedEffectMove>(move).Targets);
     },
     [](const Record& record) {
         return make<ResolveTargetedEffectMove>(
             record.Get<int>("EffectContextId"),
             record.GetRecords("Targets", GameMoveExtensions::ToEffectTarget));
     }},
    {"ResolveEffectMove",
     [](const GameMove& move, Json& json) {
         json["EffectContextId"] = as<ResolveEffectMove>(move).EffectContextId;
     },
     [](const Record& record) { return make<ResolveEffectMove>(record.Get<int>("EffectContextId")); }},
    {"ResolveStackedEffectMove",
     [](const GameMove& move, Json& json) {
         // The array keeps the order of the ids, which is the order in which the triggers are to
         // be resolved.
         json["EffectContextIds"] = as<ResolveStackedEffectMove>(move).EffectContextIds;
     },
     [](const Record& record) {
         return make<ResolveStackedEffectMove>(record.Get<Ints>("EffectContextIds"));
     }}};

// Serves both directions, so an unknown \"MoveType\" in a text and a move without an entry end in
// the same error. The result refers to the static table and stays valid.
const MoveKind& kindOf(std::string_view name) {
    const auto kind = std::ranges::find(moveKinds, name, &MoveKind::Name);
    if (kind != std::end(moveKinds)) return *kind;
    throw zub::ArgumentError("Error serializing - unknown type");
}

// Takes the text by value because it changes it: '|' is accepted as a separator beside the ','
// that Serialize writes. Nothing trims spaces, so a name has to follow its separator directly.
std::vector<DamageType> damageTypes(std::string text) {
    std::ranges::replace(text, '|', ',');
    std::vector<DamageType> types;
    for (std::size_t start = 0; start <= text.size();) {
        // Without a further comma, find gives npos, and min turns that into the end of the text.
        // For \"A,B\" the first round takes 0 to 1, the second 2 to 3, and a start of 4 ends the
        // loop.
        const std::size_t end = std::min(text.find(',', start), text.size());
        types.push_back(
            static_cast<DamageType>(EnumExtensions::FromStringValue(text.substr(start, end - start))));
        start = end + 1;
    }
    return types;
}

template <class Enum>
void addTexts(std::unordered_map<std::string_view, int>& values) {
    // The value Enum{} only selects whose names are listed. emplace keeps an existing entry, so a
    // name used by two enums has the number of the one added first and must mean the same number
    // in both. The keys are views, so the names have to outlive the table.
    for (const zub::EnumName& name : NamesOf(Enum{})) values.emplace(name.Name, name.Value);
}

} // namespace

std::string GameMoveExtensions::Serialize(const GameMove& move) {
    const MoveKind& kind = kindOf(move.Kind());
    Json json;
    // ordered_json keeps members in the order they are added, so the kind stands first in the text
    // and the writer's members follow.
    json["MoveType"] = kind.Name;
    kind.Write(move, json);
    return json.dump(2);
}

std::string GameMoveExtensions::Serialize(const EffectInput* input) {
    // Lets a power without an input be written; the reader of PlayPowerMove turns the empty text
    // back into null.
    if (!input) return {};
    Json json;
    json["EffectId"] = input->EffectId;
    // The first cast that succeeds decides the type. Should one input type derive from another,
    // the derived one has to be tested ahead of its base.
    if (auto* targeted = dynamic_cast<const TargetedEffectInput*>(input)) {
        json["Type"] = "TargetedEffectInput";
        json["Targets"] = targetRecords(targeted->Targets);
    } else if (auto* choice = dynamic_cast<const ChoiceEffectInput*>(input)) {
        json["Type"] = "ChoiceEffectInput";
        json["ChoiceIndex"] = choice->ChoiceIndex;
    } else if (auto* damage = dynamic_cast<const AssignDamageEffectInput*>(input)) {
        json["Type"] = "AssignDamageEffectInput";
        json["Assignments"] = assignmentRecords(damage->Assignments);
    } else if (auto* resolve = dynamic_cast<const ResolveEffectInput*>(input)) {
        json["Type"] = "ResolveEffectInput";
        json["Description"] = resolve->Description;
    } else if (auto* stacked = dynamic_cast<const ResolveStackedEffectInput*>(input)) {
        json["Type"] = "ResolveStackedEffectInput";
        // The member is called EffectContextIds although the field is EffectIds; ToEffectInput
        // reads it under the same name.
        json["EffectContextIds"] = stacked->EffectIds;
        json["Description"] = stacked->Description;
    } else {
        throw zub::ArgumentError("Error serializing - unknown type");
    }
    return json.dump(2);
}

std::string GameMoveExtensions::Serialize(const EffectTarget& target) {
    Json json;
    json["TargetType"] = enumText(target.TargetType);
    json["ControllerId"] = target.ControllerId;
    json["OwnerId"] = target.OwnerId;
    json["Id"] = target.Id;
    json["IsChampion"] = target.IsChampion;
    return json.dump(2);
}

std::string GameMoveExtensions::Serialize(const DamageAssignment& assignment) {
    std::string types;
    // Joins the names with commas and none in front: two types A and B give \"A,B\". damageTypes
    // splits this again.
    for (DamageType type : assignment.DamageType) types += (types.empty() ? "" : ",") + enumText(type);
    Json json;
    json["SourceId"] = assignment.SourceId;
    json["TargetId"] = assignment.TargetId;
    json["Damage"] = assignment.Damage;
    json["TargetType"] = enumText(assignment.TargetType);
    json["DamageType"] = types;
    return json.dump(2);
}

std::unique_ptr<GameMove> GameMoveExtensions::Deserialize(std::string_view text) {
    const Record record(text);
    // The name is a temporary string, which lives until the end of this statement. kindOf only
    // compares it and returns a table entry, so nothing keeps a view of it.
    return kindOf(record.Get<std::string>("MoveType")).Read(record);
}

// The \"Type\" text chooses the class, and an unknown one throws. These names are written out both
// here and in Serialize, so a new input type needs a branch in each.
EffectInputPtr GameMoveExtensions::ToEffectInput(std::string_view text) {
    const Record record(text);
    const auto type = record.Get<std::string>("Type");
    if (type == "TargetedEffectInput")
        return std::make_shared<TargetedEffectInput>(record.GetRecords("Targets", ToEffectTarget),
                                                     record.Get<int>("EffectId"));
    if (type == "ChoiceEffectInput")
        return std::make_shared<ChoiceEffectInput>(record.Get<int>("ChoiceIndex"),
                                                   record.Get<int>("EffectId"));
    // The record has an EffectId here too, but the constructor takes only the assignments, so it
    // is not read. The stacked input below likewise takes just its list and the description.
    if (type == "AssignDamageEffectInput")
        return std::make_shared<AssignDamageEffectInput>(
            record.GetRecords("Assignments", ToDamageAssignment));
    if (type == "ResolveEffectInput")
        return std::make_shared<ResolveEffectInput>(record.Get<int>("EffectId"),
                                                    record.Get<std::string>("Description"));
    if (type == "ResolveStackedEffectInput")
        return std::make_shared<ResolveStackedEffectInput>(record.Get<Ints>("EffectContextIds"),
                                                           record.Get<std::string>("Description"));
    throw zub::ArgumentError("Error deserializing - no type found");
}

// Each member is required. Adding one here and in Serialize would make records stored before that
// unreadable, unless its absence is allowed for.
EffectTarget GameMoveExtensions::ToEffectTarget(std::string_view text) {
    const Record record(text);
    EffectTarget target;
    target.TargetType = record.GetEnum<TargetType>("TargetType");
    target.ControllerId = record.Get<int>("ControllerId");
    target.OwnerId = record.Get<int>("OwnerId");
    target.Id = record.Get<int>("Id");
    target.IsChampion = record.Get<bool>("IsChampion");
    return target;
}

DamageAssignment GameMoveExtensions::ToDamageAssignment(std::string_view text) {
    const Record record(text);
    DamageAssignment assignment;
    assignment.SourceId = record.Get<int>("SourceId");
    assignment.TargetId = record.Get<int>("TargetId");
    assignment.Damage = record.Get<int>("Damage");
    assignment.TargetType = record.GetEnum<TargetType>("TargetType");
    // The types are one text with separators, not an array, hence the extra step.
    assignment.DamageType = damageTypes(record.Get<std::string>("DamageType"));
    return assignment;
}

// The table is built at the first call and kept. An enum that is read by name must be listed in
// it, or its names end in the exception below even though enumText can write them.
int EnumExtensions::FromStringValue(std::string_view text) {
    static const auto values = [] {
        std::unordered_map<std::string_view, int> all;
        addTexts<PassEnum>(all);
        addTexts<TargetSelectorPlayerEnum>(all);
        addTexts<EndGameReason>(all);
        addTexts<TargetType>(all);
        addTexts<DamageType>(all);
        addTexts<CardLocation>(all);
        addTexts<BuffTiming>(all);
        return all;
    }();
    const auto found = values.find(text);
    if (found == values.end())
        throw zub::KeyNotFoundError("The given key was not present in the dictionary.");
    return found->second;
}

// For callers that know only the GameMove header. Nothing is caught here, so the errors of
// GameMoveExtensions reach them unchanged.
std::string GameMove::Serialize(const GameMove& move) {
    return GameMoveExtensions::Serialize(move);
}

std::unique_ptr<GameMove> GameMove::Deserialize(std::string_view record) {
    return GameMoveExtensions::Deserialize(record);
}

} // namespace QueltServerCore
