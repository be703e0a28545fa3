#include "BundleBuilder.h"

#include "foundation/Errors.h"

#include <atomic>
#include <exception>
#include <fmt/format.h>
#include <map>
#include <thread>
#include <zip.h>

namespace art_build {

namespace {

using Archive = std::unique_ptr<zip_t, void (*)(zip_t*)>;

// Every entry carries the same time, or two runs would give different files.
constexpr zip_uint16_t EntryDate = (40 << 9) | (1 << 5) | 1;

Archive openArchive(const std::filesystem::path& file, int flags) {
    int code = 0;
    return {zip_open(file.c_str(), flags, &code), zip_discard};
}

// The assets of the last run by name and stamp, which each entry has as its comment.
class LastBundle {
public:
    explicit LastBundle(const std::filesystem::path& file) : archive_(openArchive(file, ZIP_RDONLY)) {
        const zip_int64_t count = archive_ ? zip_get_num_entries(archive_.get(), 0) : 0;
        for (zip_int64_t i = 0; i < count; ++i) {
            zip_uint32_t length = 0;
            const char* comment = zip_file_get_comment(archive_.get(), i, &length, 0);
            const std::string stamp(comment ? comment : "", comment ? length : 0);
            entries_.push_back({zip_get_name(archive_.get(), i, 0), stamp});
        }
    }

    using Entry = std::pair<std::string, std::string>;
    const std::vector<Entry>& Entries() const { return entries_; }

    // Empty when there is no such asset with this stamp.
    Bytes Read(const Entry& wanted) const {
        const auto found = std::find(entries_.begin(), entries_.end(), wanted);
        if (found == entries_.end()) return {};
        const auto index = static_cast<zip_uint64_t>(found - entries_.begin());
        zip_stat_t facts;
        const std::unique_ptr<zip_file_t, int (*)(zip_file_t*)> file(
            zip_fopen_index(archive_.get(), index, 0), zip_fclose);
        if (!file || zip_stat_index(archive_.get(), index, 0, &facts) != 0) return {};
        Bytes bytes(facts.size);
        return zip_fread(file.get(), bytes.data(), bytes.size()) == static_cast<zip_int64_t>(bytes.size())
                   ? bytes
                   : Bytes{};
    }

private:
    Archive archive_;
    std::vector<Entry> entries_;
};

// Pictures are compressed already.
bool isPacked(const std::string& name) {
    return name.ends_with(".png") || name.ends_with(".ogg");
}

void writeBundle(const std::filesystem::path& file, const std::vector<LastBundle::Entry>& entries,
                 const std::vector<Bytes>& contents) {
    std::filesystem::create_directories(file.parent_path());
    const std::filesystem::path fresh = file.string() + ".new";
    Archive archive = openArchive(fresh, ZIP_CREATE | ZIP_TRUNCATE);
    if (!archive) throw zub::Error("Cannot write " + fresh.string());
    for (std::size_t i = 0; i < entries.size(); ++i) {
        const auto& [name, stamp] = entries[i];
        zip_source_t* source = zip_source_buffer(archive.get(), contents[i].data(), contents[i].size(), 0);
        const zip_int64_t index = zip_file_add(archive.get(), name.c_str(), source, ZIP_FL_ENC_UTF_8);
        if (index < 0) throw zub::Error(fmt::format("Cannot add {} to {}", name, fresh.string()));
        const auto entry = static_cast<zip_uint64_t>(index);
        zip_file_set_dostime(archive.get(), entry, 0, EntryDate, 0);
        zip_file_set_comment(archive.get(), entry, stamp.c_str(), static_cast<zip_uint16_t>(stamp.size()), 0);
        zip_set_file_compression(archive.get(), entry, isPacked(name) ? ZIP_CM_STORE : ZIP_CM_DEFLATE, 6);
    }
    if (zip_close(archive.get()) != 0)
        throw zub::Error(fmt::format("Cannot write {}: {}", fresh.string(), zip_strerror(archive.get())));
    archive.release();
    std::filesystem::rename(fresh, file);
}

std::string reasonOf(const std::function<void()>& task) {
    try {
        task();
        return {};
    } catch (const std::exception& error) {
        return error.what();
    }
}

// A bundle on its way: what it is to hold, and the contents as they come in, from any thread.
class Work {
public:
    Work(const BundlePlan& plan, std::filesystem::path file, std::vector<LastBundle::Entry> entries,
         const LastBundle& last)
        : plan_(plan), file_(std::move(file)), entries_(std::move(entries)), errors_(entries_.size() + 1) {
        for (const auto& entry : entries_) contents_.push_back(last.Read(entry));
        left_ = static_cast<int>(Missing().size());
    }

    std::vector<std::size_t> Missing() const {
        std::vector<std::size_t> missing;
        for (std::size_t i = 0; i < contents_.size(); ++i) {
            if (contents_[i].empty()) missing.push_back(i);
        }
        return missing;
    }

    // Whoever makes the last asset writes the file, so that few bundles are in memory at a time.
    void Make(std::size_t i) {
        errors_[i] = reasonOf([&] { contents_[i] = plan_.Assets[i].Make(); });
        if (--left_ == 0) Write();
    }

    void Write() {
        if (std::all_of(errors_.begin(), errors_.end(),
                        [](const std::string& error) { return error.empty(); }))
            errors_.back() = reasonOf([&] { writeBundle(file_, entries_, contents_); });
        contents_.clear();
    }

    void Report(std::vector<std::string>& failures) const {
        for (std::size_t i = 0; i < errors_.size(); ++i) {
            const std::string what = i < entries_.size() ? entries_[i].first : file_.string();
            if (!errors_[i].empty())
                failures.push_back(fmt::format("{}: {}: {}", plan_.Name, what, errors_[i]));
        }
    }

private:
    const BundlePlan& plan_;
    std::filesystem::path file_;
    std::vector<LastBundle::Entry> entries_;
    std::vector<Bytes> contents_;
    // One for each asset, and one for the file.
    std::vector<std::string> errors_;
    std::atomic<int> left_ = 0;
};

void runInParallel(std::size_t count, const std::function<void(std::size_t)>& task) {
    std::atomic<std::size_t> next = 0;
    std::vector<std::jthread> workers;
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i) {
        workers.emplace_back([&] {
            for (std::size_t at; (at = next++) < count;) task(at);
        });
    }
}

} // namespace

std::string StampOf(std::string_view text) {
    std::uint64_t hash = 0xCBF29CE484222325;
    for (char c : text) hash = (hash ^ static_cast<std::uint8_t>(c)) * 0x100000001B3;
    return fmt::format("{:016x}", hash);
}

BuildResult BuildBundles(const std::vector<BundlePlan>& plans, const std::filesystem::path& folder,
                         const std::string& programStamp) {
    BuildResult result;
    std::vector<std::unique_ptr<Work>> changed;
    std::vector<std::pair<Work*, std::size_t>> tasks;
    for (const BundlePlan& plan : plans) {
        std::vector<LastBundle::Entry> entries;
        for (const Asset& asset : plan.Assets)
            entries.push_back({asset.Name, StampOf(programStamp + asset.Inputs)});
        result.Kept += static_cast<int>(entries.size());
        const std::filesystem::path file = folder / (plan.Name + ".assetbundle");
        const LastBundle last(file);
        if (last.Entries() == entries) continue;

        changed.push_back(std::make_unique<Work>(plan, file, std::move(entries), last));
        Work* work = changed.back().get();
        const std::vector<std::size_t> missing = work->Missing();
        for (std::size_t i : missing) tasks.push_back({work, i});
        if (missing.empty()) work->Write();
    }
    runInParallel(tasks.size(), [&tasks](std::size_t at) { tasks[at].first->Make(tasks[at].second); });
    for (const auto& work : changed) work->Report(result.Failures);
    result.Made = static_cast<int>(tasks.size());
    result.Kept -= result.Made;
    return result;
}

} // namespace art_build
