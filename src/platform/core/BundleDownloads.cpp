/*
 * Fetches bundles over the network and keeps them in a folder, under file names made from address
 * and version hash. Load first looks for a kept file and opens it in the background; otherwise it
 * sends a request, and the reply is checked, written and opened in the background too. Either way
 * the outcome travels through a shared Result to the caller's callback. Once a new version has
 * opened, the other versions of the same address are deleted.
 */
#include "platform/core/BundleDownloads.h"

#include "foundation/Logging.h"
#include "platform/core/Folders.h"
#include "platform/core/WebRequest.h"

#include <openssl/evp.h>
#include <zlib.h>

namespace platform {

namespace {

constexpr std::size_t hashDigits = 32;

// Two digits for each byte, the high half first: the bytes 10 and 243 become "0af3".
std::string hexOf(const unsigned char* bytes, std::size_t size) {
    std::string text;
    for (std::size_t i = 0; i < size; ++i)
        for (const int half : {bytes[i] >> 4, bytes[i] & 15}) text += "0123456789abcdef"[half];
    return text;
}

constexpr const char* ending = ".assetbundle";

// The file of a pair; nothing when the hash is none. Addresses go in as digests: any text is a good file
// name.
std::optional<std::string> fileOf(std::string_view url, std::string_view hash) {
    if (hash.size() != hashDigits) return std::nullopt;
    std::string version;
    for (const char c : hash) {
        if (!std::isxdigit(static_cast<unsigned char>(c))) return std::nullopt;
        // Lower case throughout, so that one hash written in either case leads to the same file.
        version += static_cast<char>(std::tolower(static_cast<unsigned char>(c)));
    }
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    EVP_Digest(url.data(), url.size(), digest, &size, EVP_sha256(), nullptr);
    // Half of the 32 digest bytes is used, so a name is 32 digits for the address, a dash, 32
    // digits of version and the ending.
    return hexOf(digest, 16) + "-" + version + ending;
}

// Serves kept files and fresh downloads alike, hence the status 200 even where opening fails: the
// data did arrive.
BundleDownloads::Result openKept(const DataFiles& files, const std::string& name) {
    try {
        return {std::make_shared<Bundle>(files.PathOf(name)), 200, {}};
    } catch (const FileError& error) {
        // Nobody can use it, so the next request gets a new one.
        files.Delete(name);
        return {nullptr, 200, error.Message()};
    }
}

// Those in use stay readable.
void deleteOthers(const DataFiles& files, const std::string& name) {
    // Digests have no dash, so the first one ends the address part. The pattern then matches every
    // version of that address.
    const std::string sameAddress = name.substr(0, name.find('-') + 1) + "*" + ending;
    for (const std::string& version : files.List("", sameAddress))
        if (version != name) files.Delete(version);
}

BundleDownloads::Result keep(const DataFiles& files, const std::string& name, const WebReply& reply,
                             std::uint32_t crc) {
    const auto* bytes = reinterpret_cast<const unsigned char*>(reply.Body.data());
    // Tested before writing, so that data with a wrong checksum never gets into the folder.
    if (crc != 0 && crc32_z(0, bytes, reply.Body.size()) != crc)
        return {nullptr, reply.Status, "The checksum of the downloaded bundle is wrong"};
    files.Write(name, reply.Body);
    BundleDownloads::Result result = openKept(files, name);
    // Only after the new file has opened: a download that proves unreadable leaves the older
    // versions in place.
    if (result.Loaded) deleteOthers(files, name);
    return result;
}

} // namespace

BundleDownloads::BundleDownloads(DataFiles files) : files_(std::move(files)) {}

BundleDownloads& BundleDownloads::Shared() {
    static auto* shared = new BundleDownloads(DataFiles(Folders::Data() / "bundle-cache"));
    return *shared;
}

bool BundleDownloads::IsCached(std::string_view url, std::string_view hash) const {
    const auto name = fileOf(url, hash);
    return name && files_.Exists(*name);
}

void BundleDownloads::Load(const std::string& url, const std::string& hash, std::uint32_t crc,
                           StillThere owner, std::function<void(Result)> then) const {
    const auto name = fileOf(url, hash);
    // Posted and not called directly, because `then` has to run on the main thread whichever
    // thread asked.
    if (!name)
        return PostToMainThread(
            [=] {
                then({nullptr, 0, "The version of the bundle is no hash: " + hash});
            },
            owner);

    // Written by the background work and read by the report that follows it, which moves the
    // content out; so it serves a single report.
    auto result = std::make_shared<Result>();
    const auto report = [=] { then(std::move(*result)); };
    // Files are read and written in the background; what fails there becomes the reason.
    const auto runWork = [=](auto work) {
        const auto guarded = [=] {
            try {
                *result = work();
            } catch (const zub::Error& error) {
                *result = {nullptr, 0, error.Message()};
            }
        };
        RunInBackground(guarded, report, owner);
    };
    // No request is sent for a kept file, and `crc` plays no part here: it is compared only when
    // data is downloaded.
    if (files_.Exists(*name)) return runWork([files = files_, name] { return openKept(files, *name); });
    WebRequest request("get", url);
    request.MostBytes = 300'000'000;
    request.Send(
        [=, files = files_](const WebReply& reply) {
            // The status and reason of the reply are passed on, and nothing in the folder changes.
            if (!reply.IsSuccess()) return then({nullptr, reply.Status, reply.Error});
            // The closure holds its own copy of the reply, since it may run after this callback
            // has returned.
            runWork([=] { return keep(files, *name, reply, crc); });
        },
        owner);
}

// Matches finished bundles only. The temporary files of DataFiles::Write end in "~" and are left
// alone.
void BundleDownloads::Clear() const {
    for (const std::string& name : files_.List("", std::string("*") + ending)) files_.Delete(name);
}

} // namespace platform
