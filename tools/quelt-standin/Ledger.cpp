#include "Ledger.h"

#include "foundation/Logging.h"
#include "foundation/ObjectExtensions.h"

#include <chrono>
#include <fmt/core.h>
#include <thread>

namespace standin {

using zub::ObjectExtensions::ParseJson;
using zub::ObjectExtensions::PrintJson;

namespace {

// Ends the file's key of what lies beside something that nobody could read. No key of a family has it, and it
// sorts before the "/" behind which the parts of a thing follow.
constexpr char beside = '!';

} // namespace

std::string Ledger::PlaceFor(std::string key) const {
    while (unread_.contains(key)) key += beside;
    return key;
}

Ledger::Entry* Ledger::Page::Tell(const std::string& place) {
    const auto entry = ledger_.written_.find(place);
    if (entry == ledger_.written_.end()) return nullptr;
    entry->second.ToldFor = ledger_.saves_;
    return &entry->second;
}

void Ledger::Page::Write(const std::string& key, const Json& value) {
    const std::string place = ledger_.PlaceFor(family_ + key);
    std::string text = PrintJson(value);
    const Entry* written = Tell(place);
    if (!written || written->Text != text) changes_[place] = std::move(text);
}

void Ledger::Page::WriteOnce(const std::string& key, const std::function<Json()>& value) {
    const std::string place = ledger_.PlaceFor(family_ + key);
    if (!Tell(place)) changes_[place] = PrintJson(value());
}

Ledger::Ledger(const std::filesystem::path& file) {
    if (file.empty()) return;
    lock_.emplace(file.string() + ".lock");
    // One that is just ending may have it for another moment.
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(2);
    while (!lock_->Take()) {
        if (std::chrono::steady_clock::now() > end) throw Taken("Another server keeps " + file.string());
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
    }
    file_ = std::make_unique<zub::SettingsFile>(file);
    unread_ = file_->Read();
}

void Ledger::Keep(const std::string& name, std::function<void(Page&)> write,
                  const std::function<void(const std::string& key, const Json& value)>& restore) {
    const std::string family = name + '/';
    std::string last, failure;
    int failures = 0;
    for (auto next = unread_.lower_bound(family); next != unread_.end() && next->first.starts_with(family);) {
        const auto kept = next++;
        const std::string key = kept->first.substr(0, kept->first.find(beside));
        // It took the place of one that can be read again.
        if (key == last) continue;
        try {
            restore(key.substr(family.size()), ParseJson(kept->second));
            last = key;
            written_[kept->first] = {std::move(kept->second)};
            unread_.erase(kept);
        } catch (const std::exception& error) {
            if (failures++ == 0) failure = kept->first + ": " + error.what();
        }
    }
    if (failures)
        zub::ZubLogger::LogError(fmt::format("{} of {} cannot be read, and stay as they are, such as {}",
                                             failures, name, failure));
    families_.push_back({family, std::move(write)});
}

bool Ledger::Save() {
    if (!file_) return true;
    ++saves_;
    zub::SettingsFile::Changes changes;
    for (const Family& family : families_) {
        Page page(*this, family.Name, changes);
        family.Write(page);
    }
    for (const auto& [key, entry] : written_)
        if (entry.ToldFor != saves_) changes[key] = std::nullopt;
    if (changes.empty()) return true;
    if (!file_->Write(changes)) return false;
    for (auto& [key, text] : changes)
        if (text)
            written_[key] = {std::move(*text)};
        else
            written_.erase(key);
    return true;
}

} // namespace standin
