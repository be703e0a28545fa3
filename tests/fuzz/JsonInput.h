/*
 * Changes fuzzer input as JSON instead of as bytes. Mutate parses the current input, starts again
 * from an example if that is of no use, otherwise changes one or more places in the tree, and
 * writes the text back into the fuzzer's buffer. The choices made here come from one generator
 * started with the given seed, so a run can be repeated.
 */
#pragma once

#include "foundation/ZubRandom.h"

#include <cstring>
#include <functional>
#include <nlohmann/json.hpp>

// libFuzzer defines this, so whatever uses the header must be linked with it.
extern "C" std::size_t LLVMFuzzerMutate(std::uint8_t* data, std::size_t size, std::size_t maxSize);

// Random JSON that gets past the parser: it grows out of true records, of which single values are changed,
// dropped, doubled or swapped.
class JsonInput {
public:
    using Json = nlohmann::ordered_json;
    // Makes the text of a true record.
    using Example = std::function<std::string(unsigned seed)>;

    // data must have room for maxSize bytes, not just size; the return value is the new length.
    static std::size_t Mutate(std::uint8_t* data, std::size_t size, std::size_t maxSize, unsigned seed,
                              const Example& example) {
        JsonInput input(seed);
        Json json = Json::parse(data, data + size, nullptr, false);
        // A failed parse gives a discarded value here, not an exception. Plain values are replaced
        // too, as they have nothing to walk into. Otherwise changes repeat until a one in three
        // chance ends them, about three on average.
        if (json.is_discarded() || !json.is_structured() || input.oneIn(50))
            json = Json::parse(example(seed));
        else if (input.oneIn(20))
            return LLVMFuzzerMutate(data, size, maxSize);
        else
            do input.change(json);
            while (!input.oneIn(3));
        const std::string text = json.dump(-1, ' ', false, Json::error_handler_t::replace);
        // data is still untouched here, so the fallback works on the old input.
        if (text.size() > maxSize) return LLVMFuzzerMutate(data, size, maxSize);
        std::memcpy(data, text.data(), text.size());
        return text.size();
    }

private:
    explicit JsonInput(unsigned seed) : random_(static_cast<int>(seed)) {}

    // count must not be zero. In containers beyond 32767 elements only the first 32767 can be
    // picked.
    int below(std::size_t count) {
        return random_.Range(static_cast<int>(std::min<std::size_t>(count, 32767)));
    }
    bool oneIn(int count) { return below(count) == 0; }

    // Walks down to some value and changes it.
    void change(Json& json) {
        // Records within records are texts.
        Json inner = json.is_string() ? Json::parse(json.get<std::string>(), nullptr, false) : Json();
        // A record inside a text is changed and packed again, so that it still parses; one time in
        // twelve the text is treated like any other value.
        if (inner.is_structured() && !oneIn(12)) {
            change(inner);
            json = inner.dump(-1, ' ', false, Json::error_handler_t::replace);
            return;
        }
        // Empty containers must stop here, as there is no child to pick below.
        if (!json.is_structured() || json.empty() || oneIn(8)) {
            json = value(json);
            return;
        }
        const auto child = std::next(json.begin(), below(json.size()));
        // The element is copied before the array grows, since growing may move it. It also
        // invalidates child, which this branch no longer uses.
        if (json.is_array() && oneIn(6))
            json.push_back(Json(*std::next(json.begin(), below(json.size()))));
        else if (oneIn(12))
            json.erase(child);
        else
            change(*child);
    }

    Json value(const Json& old) {
        static const Json odd[] = {0,
                                   1,
                                   -1,
                                   2,
                                   3,
                                   7,
                                   2147483647,
                                   -2147483648LL,
                                   4294967296LL,
                                   1e300,
                                   0.5,
                                   true,
                                   false,
                                   "",
                                   "0",
                                   "-1",
                                   "Card",
                                   "Player",
                                   "x",
                                   nullptr,
                                   Json::array(),
                                   Json::object(),
                                   Json::array({0}),
                                   Json::array({0, 0})};
        // Moves the number by -4 to 4, so 7 becomes something from 3 to 11 and limits are met from
        // both sides.
        if (old.is_number_integer() && !oneIn(3)) return old.get<long long>() + below(9) - 4;
        return odd[below(std::size(odd))];
    }

    zub::ZubRandom random_;
};
