/*
 * Turns a written score into a MIDI file in three stages. Composer first reads the whole text into
 * parts, sections and an order of play, then performs the sections one after another, which fills
 * the parts with notes timed in ticks, and at last writes a tempo track and a track for each part.
 * Parts and sections must be declared above the lines that name them. The Composer keeps its state
 * between stages and does not reset it, so a score needs a fresh one.
 */
#include "Score.h"

#include "foundation/Errors.h"

#include <array>
#include <charconv>
#include <cmath>
#include <fmt/format.h>
#include <map>
#include <sstream>

namespace art_build {

namespace {

constexpr int TicksPerBeat = 480;

// Start and Length are in ticks, and Start counts from the beginning of the piece, not of the
// section.
struct Note {
    int Start, Length, Pitch, Velocity;
};

struct Part {
    std::string Name;
    int Program = 0, Volume = 80, Pan = 64, Reverb = 60;
    std::vector<Note> Notes;
};

using Chord = std::vector<int>;

// What a part does in a section: one line of the score.
struct Line {
    // An index, as pointers into parts_ would break when a later part makes the vector grow.
    // Number is kept because lines are performed after reading ends, and errors should still name
    // the right line.
    std::size_t Part;
    std::string Manner;
    std::vector<std::string> Words;
    int Number;
};

struct Section {
    std::vector<Chord> Bars;
    std::vector<Line> Lines;
};

class Composer {
public:
    Bytes Run(std::string_view score) {
        std::istringstream lines{std::string(score)};
        for (std::string line; std::getline(lines, line);) {
            ++number_;
            if (!line.starts_with('#')) read(line); // within a line it makes a black key
        }
        if (order_.empty()) fail("the score says nothing to play");
        int start = 0;
        for (const std::string& name : order_) {
            const Section& section = sections_.at(name);
            for (const Line& line : section.Lines) perform(section, line, start);
            start += static_cast<int>(section.Bars.size()) * barTicks();
        }
        return write(start);
    }

private:
    [[noreturn]] void fail(const std::string& reason) const {
        throw zub::FormatError(fmt::format("Line {} of a score: {}", number_, reason));
    }

    int numberOf(const std::string& text) const {
        int value = 0;
        const char* end = text.data() + text.size();
        // The number has to fill the whole text, so "12x" fails. Empty text would count as read to
        // its end, hence the second check.
        if (std::from_chars(text.data(), end, value).ptr != end || text.empty()) fail(text + " is no number");
        return value;
    }

    // "c4" is the middle C; "f#3" and "bb3" are the black keys beside f3 and b3.
    int pitchOf(const std::string& text) const {
        // The place of a letter is its distance from c in half steps, and the gaps are the black
        // keys: c is 0, e 4, f 5, b 11. So "c4" gives 4 * 12 + 12 + 0 = 60 and "bb3" gives 36 + 12
        // + 11 - 1 = 58.
        constexpr std::string_view names = "c d ef g a b";
        const std::size_t step = text.size() < 2 ? std::string_view::npos : names.find(text[0]);
        if (step == std::string_view::npos || text[0] == ' ') fail(text + " is no note");
        const int shift = text[1] == '#' ? 1 : text[1] == 'b' ? -1 : 0;
        const int pitch = numberOf(text.substr(shift ? 2 : 1)) * 12 + 12 + static_cast<int>(step) + shift;
        if (pitch < 12 || pitch > 120) fail(text + " is out of hearing");
        return pitch;
    }

    void read(const std::string& text) {
        std::istringstream line(text);
        std::vector<std::string> words;
        for (std::string word; line >> word;) words.push_back(word);
        if (words.empty()) return;
        const std::string first = words[0];
        words.erase(words.begin());
        if (first == "tempo" && words.size() == 1) {
            tempo_ = numberOf(words[0]);
            // The lower limit also keeps write from dividing by zero, and its slowest beat within
            // three bytes.
            if (tempo_ < 20 || tempo_ > 300) fail("such a tempo cannot be played");
        } else if (first == "beats" && words.size() == 1) {
            // Unlike the tempo, a number out of range is moved to the nearest limit. Bars are
            // measured after reading, so the last such line counts for the whole piece.
            beats_ = std::clamp(numberOf(words[0]), 1, 12);
        } else if (first == "part" && words.size() % 2 == 1) {
            readPart(words);
        } else if (first == "section" && words.size() == 1) {
            // A name used before continues its section. The pointer stays good when sections are
            // added, because a std::map does not move its entries.
            current_ = &sections_[words[0]];
        } else if (first == "play") {
            for (const std::string& name : words) {
                // Checked here so that Run can look the names up without a test. A name may come
                // again, which plays the section again.
                if (!sections_.contains(name)) fail("there is no section " + name);
                order_.push_back(name);
            }
        } else if (first == "chords" && current_) {
            readChords(words);
        } else if (current_ && words.size() > 1) {
            current_->Lines.push_back(
                {partCalled(first), words[0], {words.begin() + 1, words.end()}, number_});
        } else {
            fail("cannot make sense of " + first);
        }
    }

    void readPart(const std::vector<std::string>& words) {
        Part part{words[0]};
        for (std::size_t i = 1; i + 1 < words.size(); i += 2) {
            const int value = numberOf(words[i + 1]);
            if (value < 0 || value > 127) fail("values of parts go from 0 to 127");
            if (words[i] == "program")
                part.Program = value;
            else if (words[i] == "volume")
                part.Volume = value;
            else if (words[i] == "pan")
                part.Pan = value;
            else if (words[i] == "reverb")
                part.Reverb = value;
            else
                fail("parts have no " + words[i]);
        }
        // The place in this list becomes the MIDI channel in write, counted from 0, so nine parts
        // take 0 to 8.
        parts_.push_back(part);
        // Channel 10 is for drums.
        if (parts_.size() > 9) fail("a score has at most nine parts");
    }

    std::size_t partCalled(const std::string& name) const {
        for (std::size_t i = 0; i < parts_.size(); ++i) {
            if (parts_[i].Name == name) return i;
        }
        fail("there is no part " + name);
    }

    void readChords(const std::vector<std::string>& words) {
        Chord chord;
        for (const std::string& word : words) {
            // Each bar has one chord: "c3 e3 g3 | f3 a3 c4" makes two bars. A bar line with no
            // notes before it adds nothing, so leading and closing lines are harmless.
            if (word != "|") {
                chord.push_back(pitchOf(word));
            } else if (!chord.empty()) {
                current_->Bars.push_back(std::move(chord));
                chord = {};
            }
        }
        if (!chord.empty()) current_->Bars.push_back(std::move(chord));
    }

    int barTicks() const { return beats_ * TicksPerBeat; }

    void perform(const Section& section, const Line& line, int start) {
        number_ = line.Number;
        if (line.Manner == "hold") return hold(section, line, start);
        if (line.Manner == "pattern") return pattern(section, line, start);
        if (line.Manner == "melody") return melody(section, line, start);
        fail("parts hold, follow a pattern or have a melody, but do not " + line.Manner);
    }

    int voiceOf(const Chord& chord, const std::string& word) const {
        // Voices count from 1 in the order the chord was written. With c3 e3 g3, which is 48 52
        // 55, "3+" gives 55 + 12 = 67 and "1-" gives 36.
        const std::size_t marks = word.find_first_of("+-");
        const int voice = numberOf(word.substr(0, marks));
        if (voice < 1 || voice > static_cast<int>(chord.size())) fail(word + " is no voice of the chord");
        const int octave = marks == std::string::npos ? 0 : word[marks] == '+' ? 12 : -12;
        return chord[static_cast<std::size_t>(voice - 1)] + octave;
    }

    // The named voices, a bar long; a voice that stays on its note is not struck again.
    void hold(const Section& section, const Line& line, int start) {
        for (const std::string& word : line.Words) {
            // A placeholder: no voice has the pitch -1, so the first bar starts a real note, and
            // add drops this one for its length of zero. Afterwards a note grows bar by bar until
            // the pitch changes; the last one is added behind the loop.
            Note note{start, 0, -1, 62};
            for (std::size_t bar = 0; bar < section.Bars.size(); ++bar) {
                const int pitch = voiceOf(section.Bars[bar], word);
                if (pitch != note.Pitch) {
                    add(line.Part, note);
                    note = {start + static_cast<int>(bar) * barTicks(), 0, pitch, 62};
                }
                note.Length += barTicks();
            }
            add(line.Part, note);
        }
    }

    // The words are spread evenly over each bar, and every note rings until the next one of the same part.
    void pattern(const Section& section, const Line& line, int start) {
        const int steps = static_cast<int>(line.Words.size());
        for (std::size_t bar = 0; bar < section.Bars.size(); ++bar) {
            for (int i = 0; i < steps; ++i) {
                const std::string& word = line.Words[static_cast<std::size_t>(i)];
                if (word == ".") continue;
                // Multiplying before dividing keeps rounding from piling up over the bar. Seven
                // words in 1920 ticks start at 0, 274, 548 and so on. A line has at least one
                // word, which read makes sure of.
                const int from = start + static_cast<int>(bar) * barTicks() + i * barTicks() / steps;
                int ring = 1;
                while (i + ring < steps && line.Words[static_cast<std::size_t>(i + ring)] == ".") ++ring;
                // The first beat leans a little, and so does the middle of the phrase.
                const int accent = i == 0 ? 10 : i * 2 == steps ? 4 : 0;
                // The note lasts one step longer than its own word and the dots after it, so it
                // overlaps what follows. In "1 . 2 3" over 1920 ticks the first note has ring 2
                // and lasts 3 * 480 = 1440 ticks, while the next starts at 960.
                add(line.Part, {from, std::max(ring + 1, 2) * barTicks() / steps,
                                voiceOf(section.Bars[bar], word), 58 + accent + swell(section, bar)});
            }
        }
    }

    // Notes with their lengths in beats ("a4/2", "a4" for one); "." rests. Bar lines are checked.
    void melody(const Section& section, const Line& line, int start) {
        const int end = static_cast<int>(section.Bars.size()) * barTicks();
        int at = 0;
        for (const std::string& word : line.Words) {
            if (word == "|") {
                // Rests count too, as they move the time on. In bars of four beats "a4/2 b4 c5 |"
                // reaches 960 + 480 + 480 = 1920 and passes.
                if (at % barTicks() != 0) fail(fmt::format("bar {} is not full", at / barTicks() + 1));
                continue;
            }
            const std::size_t slash = word.find('/');
            double beats = 1;
            if (slash != std::string::npos) {
                const char* last = word.data() + word.size();
                if (std::from_chars(word.data() + slash + 1, last, beats).ptr != last || beats <= 0)
                    fail(word + " has no length");
            }
            // Rounding lets thirds of a beat close a bar: 0.333 * 480 is 159.84 and becomes 160,
            // and three of them make 480.
            const int length = static_cast<int>(std::lround(beats * TicksPerBeat));
            const std::string name = word.substr(0, slash);
            if (name != ".") {
                const int accent = at % barTicks() == 0 ? 6 : 0;
                add(line.Part, {start + at, length, pitchOf(name),
                                70 + accent + swell(section, static_cast<std::size_t>(at / barTicks()))});
            }
            at += length;
        }
        if (at != end)
            fail(fmt::format("the melody has {} beats, the section {}", at / double(TicksPerBeat),
                             end / TicksPerBeat));
    }

    // Louder towards the middle of a section, softer at its end.
    int swell(const Section& section, std::size_t bar) const {
        // Measured at the middle of the bar, so the outer bars get a little as well: four bars add
        // 4, 9, 9 and 4.
        const double place = (static_cast<double>(bar) + 0.5) / static_cast<double>(section.Bars.size());
        return static_cast<int>(std::lround(10 * std::sin(place * 3.14159265)));
    }

    void add(std::size_t part, const Note& note) {
        if (note.Length > 0) parts_[part].Notes.push_back(note);
    }

    Bytes write(int end) const;

    int number_ = 0, tempo_ = 80, beats_ = 4;
    std::vector<Part> parts_;
    std::map<std::string, Section> sections_;
    Section* current_ = nullptr;
    std::vector<std::string> order_;
};

// The highest byte goes first, as MIDI wants it: 480 in two bytes is 01 E0.
void putNumber(Bytes& out, std::uint32_t value, int bytes) {
    for (int i = bytes - 1; i >= 0; --i) out.push_back(static_cast<std::uint8_t>(value >> (8 * i)));
}

// One track of a MIDI file; events may come in any order.
class Track {
public:
    // The rank orders events of the same tick, lowest first: settings have 0, ends of notes 1,
    // beginnings 2 and the end of the track 9.
    void Add(int at, int rank, std::initializer_list<int> bytes) {
        Bytes event;
        for (int byte : bytes) event.push_back(static_cast<std::uint8_t>(byte));
        events_.push_back({at, rank, std::move(event)});
    }

    void Write(Bytes& out, int end) {
        // Notes end before others begin at the same moment.
        std::stable_sort(events_.begin(), events_.end(), [](const Event& a, const Event& b) {
            return std::pair(a.At, a.Rank) < std::pair(b.At, b.Rank);
        });
        // The end mark must be the last event, so it waits for any event later than the given end.
        // It stays in the list, so a track is to be written once.
        events_.push_back({std::max(end, events_.empty() ? 0 : events_.back().At), 9, {0xFF, 0x2F, 0}});
        Bytes body;
        int now = 0;
        for (const Event& event : events_) {
            // MIDI stores the time since the event before, which is why the events had to be
            // sorted.
            putDelta(body, static_cast<std::uint32_t>(event.At - now));
            now = event.At;
            body.insert(body.end(), event.Data.begin(), event.Data.end());
        }
        for (char c : std::string_view("MTrk")) out.push_back(static_cast<std::uint8_t>(c));
        putNumber(out, static_cast<std::uint32_t>(body.size()), 4);
        out.insert(out.end(), body.begin(), body.end());
    }

private:
    struct Event {
        int At, Rank;
        Bytes Data;
    };

    static void putDelta(Bytes& out, std::uint32_t value) {
        // Seven bits go into each byte, and the high bit says that more follow: 1920 is 15 * 128
        // and becomes 8F 00. Leading zeros are left out, but a zero in between stays, as the test
        // looks at the higher bits too.
        for (int shift : {21, 14, 7}) {
            if (value >> shift) out.push_back(static_cast<std::uint8_t>(0x80 | ((value >> shift) & 0x7F)));
        }
        out.push_back(value & 0x7F);
    }

    std::vector<Event> events_;
};

// A key that is struck again ends its first note, or the end of that note would silence the second one.
std::vector<Note> withoutOverlap(std::vector<Note> notes) {
    std::stable_sort(notes.begin(), notes.end(),
                     [](const Note& a, const Note& b) { return a.Start < b.Start; });
    std::array<Note*, 128> sounding{};
    for (Note& note : notes) {
        Note*& before = sounding[static_cast<std::size_t>(note.Pitch)];
        // At least 5 ticks, because write ends notes 4 ticks early and the end has to come after
        // the beginning. A note of 1440 ticks struck again after 960 is cut to 960.
        if (before) before->Length = std::max(5, std::min(before->Length, note.Start - before->Start));
        before = &note;
    }
    return notes;
}

Bytes Composer::write(int end) const {
    Bytes out;
    for (char c : std::string_view("MThd")) out.push_back(static_cast<std::uint8_t>(c));
    putNumber(out, 6, 4);
    putNumber(out, 1, 2);
    // The tempo has a track of its own besides those of the parts.
    putNumber(out, static_cast<std::uint32_t>(parts_.size() + 1), 2);
    putNumber(out, TicksPerBeat, 2);

    Track tempo;
    // Microseconds for a beat: a tempo of 80 gives 750000, and the slower beat below 937500.
    const int beat = 60'000'000 / tempo_;
    tempo.Add(0, 0, {0xFF, 0x51, 3, beat >> 16, (beat >> 8) & 0xFF, beat & 0xFF});
    // The last notes slow down a little and may ring out.
    const int slower = beat * 5 / 4;
    // Takes effect where the last bar begins. The tracks end two beats after the music.
    tempo.Add(end - barTicks(), 0, {0xFF, 0x51, 3, slower >> 16, (slower >> 8) & 0xFF, slower & 0xFF});
    tempo.Write(out, end + TicksPerBeat * 2);

    for (std::size_t i = 0; i < parts_.size(); ++i) {
        const Part& part = parts_[i];
        const int channel = static_cast<int>(i);
        Track track;
        track.Add(0, 0, {0xC0 | channel, part.Program});
        const std::pair<int, int> controls[] = {{7, part.Volume}, {10, part.Pan}, {91, part.Reverb}};
        for (const auto& [control, value] : controls) track.Add(0, 0, {0xB0 | channel, control, value});
        for (const Note& note : withoutOverlap(part.Notes)) {
            // Velocity must not fall to 0, which MIDI takes for the end of a note.
            track.Add(note.Start, 2, {0x90 | channel, note.Pitch, std::clamp(note.Velocity, 1, 127)});
            track.Add(note.Start + note.Length - 4, 1, {0x80 | channel, note.Pitch, 0});
        }
        track.Write(out, end + TicksPerBeat * 2);
    }
    return out;
}

} // namespace

Bytes MidiOf(std::string_view score) {
    return Composer().Run(score);
}

} // namespace art_build
