#pragma once

#include "Request.h"

#include <optional>
#include <random>
#include <vector>

namespace standin {

// A rule after which some requests or messages fail.
struct Failure {
    enum Kind {
        // Of web requests, and of websockets that want to open.
        Silent,  // no answer comes, and the call is not done
        Dropped, // the connection ends before the call is done
        Lost,    // the call is done, and the connection ends before the answer
        Late,    // the answer comes after some seconds
        Refused, // a status with a sentence, and the call is not done
        Rubbish, // an answer that means nothing, and the call is not done
        // Of messages in a websocket.
        MessageDropped,
        MessageLate,
        MessageTwice,
        MessageSwapped, // comes after the next one
        MessageRubbish, // something else comes in its place
        MessageCut,     // the websocket closes in its place
    };

    // Part of the address with its query, in any letter case. Empty for all.
    std::string Address = {};
    Kind What = Silent;
    double Chance = 1;
    // How often it strikes; 0 without end.
    int Times = 0;
    // For those that are late.
    double Seconds = 1;
    // For those that are refused. With 200 the sentence may be any answer.
    int Status = 503;
    std::string Sentence = "The server is busy. Please try again.";
};

// A kind as people name it, such as "dropped" or "message-twice". Throws a refusal that lists all.
Failure::Kind FailureKind(const std::string& name);
const char* FailureName(Failure::Kind kind);

// All rules. The first one that fits an address and strikes counts.
class Failures {
public:
    void Add(Failure failure) { rules_.push_back({failure, failure.Times}); }
    void Clear() { rules_.clear(); }
    // The same seed and the same requests give the same failures.
    void Seed(unsigned seed) { chance_.seed(seed); }
    std::vector<Failure> All() const;

    std::optional<Failure> ForRequest(const std::string& address) { return Strike(address, false); }
    std::optional<Failure> ForMessage(const std::string& address) { return Strike(address, true); }

private:
    struct Rule {
        Failure What;
        int Left;
    };

    std::optional<Failure> Strike(const std::string& address, bool isMessage);

    std::vector<Rule> rules_;
    std::mt19937 chance_;
};

} // namespace standin
