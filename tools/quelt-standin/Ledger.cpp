#include "Ledger.h"

#include "foundation/Logging.h"

#include <chrono>
#include <thread>

namespace standin {

namespace {

// Texts come from clients, and may be no proper ones.
std::string textOf(const Json& value) {
    return value.dump(-1, ' ', false, Json::error_handler_t::replace);
}

} // namespace

Ledger::Entry* Ledger::Page::Tell(const std::string& key) {
    const auto entry = ledger_.written_.find(family_ + key);
    if (entry == ledger_.written_.end()) return nullptr;
    entry->second.ToldFor = ledger_.saves_;
    return &entry->second;
}

void Ledger::Page::Write(const std::string& key, const Json& value) {
    std::string text = textOf(value);
    const Entry* written = Tell(key);
    if (!written || written->Text != text) changes_[family_ + key] = std::move(text);
}

void Ledger::Page::WriteOnce(const std::string& key, const std::function<Json()>& value) {
    if (!Tell(key)) changes_[family_ + key] = textOf(value());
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
    for (auto& [key, text] : file_->Read()) written_[key] = {std::move(text), 0, false};
}

void Ledger::Keep(const std::string& name, std::function<void(Page&)> write,
                  const std::function<void(const std::string& key, const Json& value)>& restore) {
    const std::string family = name + '/';
    for (auto entry = written_.lower_bound(family);
         entry != written_.end() && entry->first.starts_with(family); ++entry)
        try {
            restore(entry->first.substr(family.size()), Json::parse(entry->second.Text));
            entry->second.IsKnown = true;
        } catch (const std::exception& error) {
            zub::ZubLogger::LogError("Cannot take back " + entry->first + ": " + error.what());
        }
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
        if (entry.IsKnown && entry.ToldFor != saves_) changes[key] = std::nullopt;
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
