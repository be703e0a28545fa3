/*
 * Sends web requests with libcurl on one background thread and brings their replies to the main
 * thread. Send copies the request into a Transfer and hands it to the Mover, whose loop drives all
 * transfers, follows redirects itself and finishes those that are done. Finish then posts to the
 * main queue, and the next Pump() calls WebExchange::finish, which publishes the reply and calls
 * back. From Add until that moment the Transfer belongs to the Mover's thread; the main thread
 * touches nothing in it but the atomic IsAborted.
 */
#include "platform/core/WebRequest.h"

#include "foundation/Errors.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <curl/curl.h>
#include <mutex>
#include <openssl/crypto.h>
#include <strings.h>
#include <thread>

namespace platform {

using Clock = std::chrono::steady_clock;

namespace {

constexpr int maxRedirects = 20;
constexpr std::size_t mostHeaderBytes = 200'000;

struct CurlFree {
    void operator()(curl_slist* list) const { curl_slist_free_all(list); }
    void operator()(CURL* easy) const { curl_easy_cleanup(easy); }
    void operator()(CURLU* url) const { curl_url_cleanup(url); }
};

// Addresses may hold blanks and letters that only the wire forbids.
std::string wireAddress(const std::string& url) {
    // '%' passes unchanged, so an address that is already encoded is not encoded twice: "a b%20c"
    // becomes "a%20b%20c".
    std::string address;
    for (const char c : url) {
        if (static_cast<unsigned char>(c) <= ' ' || static_cast<unsigned char>(c) >= 127)
            address += EscapeUriData({&c, 1});
        else
            address += c;
    }
    return address;
}

std::string partOf(CURLU* url, CURLUPart part) {
    char* text = nullptr;
    if (curl_url_get(url, part, &text, CURLU_DEFAULT_PORT) != CURLUE_OK) return {};
    const std::string result = text;
    curl_free(text);
    return result;
}

struct Server {
    std::string Host;
    // "http80"
    std::string Door;
};

// Nothing for what is no address.
std::optional<Server> serverOf(const std::string& address) {
    const std::unique_ptr<CURLU, CurlFree> url(curl_url());
    if (curl_url_set(url.get(), CURLUPART_URL, address.c_str(), 0) != CURLUE_OK) return {};
    return Server{partOf(url.get(), CURLUPART_HOST),
                  partOf(url.get(), CURLUPART_SCHEME) + partOf(url.get(), CURLUPART_PORT)};
}

// Whether the server of `next` may see what was meant for that of `previous`: the same host and port, or the
// same host's move from http to https.
bool isForSameServer(const std::string& previous, const std::string& next) {
    const auto from = serverOf(previous), to = serverOf(next);
    if (!from || !to || strcasecmp(from->Host.c_str(), to->Host.c_str()) != 0) return false;
    // The move is accepted in this direction and between the usual ports only: "http80" to
    // "https443" passes, "https443" to "http80" and "http8080" to "https443" do not.
    return from->Door == to->Door || (from->Door == "http80" && to->Door == "https443");
}

bool isOnThisMachine(const std::string& address) {
    const auto server = serverOf(address);
    return server && (server->Host == "127.0.0.1" || server->Host == "localhost");
}

std::string_view trim(std::string_view text) {
    constexpr std::string_view blanks = " \t\r\n";
    const std::size_t start = text.find_first_not_of(blanks);
    // Without the check for npos, a text of blanks alone would make substr throw.
    return start == text.npos ? "" : text.substr(start, text.find_last_not_of(blanks) - start + 1);
}

} // namespace

// What the background thread works on. It owns all it touches; the exchange may be gone long before it ends.
struct WebExchange::Transfer {
    std::string Address;
    bool IsPost = false;
    std::optional<std::string> Body;
    WebPairs Headers;
    // Fixed once in Send, so that all redirects share the same time.
    std::optional<Clock::time_point> Deadline;
    long LongestSilence = 0;
    std::size_t MostBytes = 0;
    // Counts on across redirects and interim replies, as FollowRedirect renews the Reply but not
    // this.
    std::size_t HeaderBytes = 0;
    bool IsTooLong = false;
    // True at the start, so that the very first line can be taken as a status line.
    bool IsBetweenBlocks = true;
    int Redirects = 0;
    // The one member that both threads use while the transfer runs.
    std::atomic<bool> IsAborted = false;
    WebReply Reply;
    // Called on the Mover's thread, as the last thing that happens to the transfer.
    std::function<void()> Ended;

    std::unique_ptr<CURL, CurlFree> Easy;
    std::unique_ptr<curl_slist, CurlFree> HeaderList;

    void Prepare();
    // Whether the reply sent the transfer on to another address.
    bool FollowRedirect();
    void Finish(CURLcode code);

    // Another size than the one given ends the transfer.
    static std::size_t takeBody(char* data, std::size_t, std::size_t size, Transfer* self) {
        // The body never grows beyond MostBytes, so the subtraction cannot wrap. With 100 allowed
        // and 90 held, a piece of 20 is more than the 10 left and ends the transfer. Curl has
        // already unpacked the data here, so the limit holds for the unpacked size.
        self->IsTooLong = size > self->MostBytes - self->Reply.Body.size();
        if (self->IsTooLong) return 0;
        self->Reply.Body.append(data, size);
        return size;
    }
    static std::size_t takeHeader(char* data, std::size_t, std::size_t size, Transfer* self) {
        self->IsTooLong = (self->HeaderBytes += size) > mostHeaderBytes;
        if (self->IsTooLong) return 0;
        const std::string_view line = trim({data, size});
        const std::size_t colon = line.find(':');
        // An empty line ends a block; another reply may follow, such as after a "100 Continue".
        if (std::exchange(self->IsBetweenBlocks, line.empty()) && line.starts_with("HTTP/")) {
            self->Reply.StatusLine = line;
            // Headers of an interim reply must not mix with those of the real one, so each new
            // status line starts afresh.
            self->Reply.Headers.clear();
        } else if (colon != line.npos)
            self->Reply.Headers.emplace_back(trim(line.substr(0, colon)), trim(line.substr(colon + 1)));
        return size;
    }
    // Any result but 0 makes curl end the transfer.
    static int watchAbort(Transfer* self, curl_off_t, curl_off_t, curl_off_t, curl_off_t) {
        return self->IsAborted ? 1 : 0;
    }
};

// Sets up the curl handle for the present Address, both for the first request and again after each
// redirect. The handle itself is kept, because the Mover finds the transfer by it. It must not be
// attached to the multi handle while this runs.
void WebExchange::Transfer::Prepare() {
    if (!Easy) Easy.reset(curl_easy_init());
    CURL* easy = Easy.get();
    // Forgets the options of the previous hop, among them the pointers to the old body and header
    // list, which may be freed from here on.
    curl_easy_reset(easy);
    curl_easy_setopt(easy, CURLOPT_URL, Address.c_str());
    // A proxy would look for the server on its own machine, and see the passwords for ours.
    if (isOnThisMachine(Address)) curl_easy_setopt(easy, CURLOPT_PROXY, "");
    // Curl must not use signals for its time-outs in a program with several threads.
    curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "http,https");
    // The empty text offers every encoding that this curl can unpack.
    curl_easy_setopt(easy, CURLOPT_ACCEPT_ENCODING, "");
    curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, &takeBody);
    curl_easy_setopt(easy, CURLOPT_WRITEDATA, this);
    curl_easy_setopt(easy, CURLOPT_HEADERFUNCTION, &takeHeader);
    curl_easy_setopt(easy, CURLOPT_HEADERDATA, this);
    curl_easy_setopt(easy, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(easy, CURLOPT_XFERINFOFUNCTION, &watchAbort);
    curl_easy_setopt(easy, CURLOPT_XFERINFODATA, this);
    if (IsPost) {
        curl_easy_setopt(easy, CURLOPT_POST, 1L);
        // Curl keeps the pointer and does not copy, so Body must stay unchanged until the transfer
        // ends or is prepared anew. The explicit size lets it hold zero bytes.
        curl_easy_setopt(easy, CURLOPT_POSTFIELDS, Body ? Body->data() : "");
        curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(Body ? Body->size() : 0));
    }
    curl_easy_setopt(easy, CURLOPT_CONNECTTIMEOUT, LongestSilence);
    // Less than one byte a second over LongestSilence seconds counts as a time-out.
    curl_easy_setopt(easy, CURLOPT_LOW_SPEED_LIMIT, 1L);
    curl_easy_setopt(easy, CURLOPT_LOW_SPEED_TIME, LongestSilence);
    if (Deadline) {
        const auto left =
            std::chrono::duration_cast<std::chrono::milliseconds>(*Deadline - Clock::now()).count();
        // At least 1, since curl takes 0 as no limit at all. With a Timeout of 10 and 4 seconds
        // spent before a redirect, the next hop gets about 6000.
        curl_easy_setopt(easy, CURLOPT_TIMEOUT_MS, std::max<long>(1, left));
    }
    // An empty "Expect" keeps long bodies from waiting a second for a go-ahead that few servers give.
    curl_slist* list = curl_slist_append(nullptr, "Expect:");
    for (const auto& [name, value] : Headers) list = curl_slist_append(list, (name + ": " + value).c_str());
    // Curl reads the list during the transfer, so it has to live as long. The earlier one is freed
    // here.
    HeaderList.reset(list);
    curl_easy_setopt(easy, CURLOPT_HTTPHEADER, list);
}

// Curl is not told to follow redirects and merely reports where one leads, so that headers and
// body can be dropped before another server sees them. After a true result the caller has to call
// Prepare again.
bool WebExchange::Transfer::FollowRedirect() {
    long status = 0;
    char* next = nullptr;
    curl_easy_getinfo(Easy.get(), CURLINFO_RESPONSE_CODE, &status);
    curl_easy_getinfo(Easy.get(), CURLINFO_REDIRECT_URL, &next);
    // The 21st redirect is not followed; its own 3xx reply then becomes the result.
    if (!next || IsAborted || ++Redirects > maxRedirects) return false;
    // Copied, because the text belongs to the handle and goes with the next reset.
    const std::string address = next;
    const bool isSameServer = isForSameServer(Address, address);
    // They do not come back when a later redirect returns to the first server.
    if (!isSameServer) Headers.clear();
    // 307 and 308 repeat the request, which may hold a password; the others ask for a page.
    if (!isSameServer || (status != 307 && status != 308)) {
        IsPost = false;
        Body.reset();
    }
    Address = address;
    Reply = {};
    return true;
}

// Turns curl's result into the final Reply, lets go of the curl objects and reports the end. The
// handle must have been taken out of the multi handle before, as it is freed here.
void WebExchange::Transfer::Finish(CURLcode code) {
    if (code == CURLE_OK) {
        long status = 0;
        curl_easy_getinfo(Easy.get(), CURLINFO_RESPONSE_CODE, &status);
        // Has to be set before IsHttpError() is asked, which reads it.
        Reply.Status = status;
        const std::size_t blank = Reply.StatusLine.find(' ');
        // "HTTP/1.1 404 Not Found" gives "404 Not Found"; a status line without a blank gives the
        // bare number.
        if (Reply.IsHttpError())
            Reply.Error = blank == std::string::npos
                              ? std::to_string(status)
                              : std::string(trim(std::string_view(Reply.StatusLine).substr(blank)));
    } else {
        // Drops what had arrived, so that a failed reply has Status 0 and no partial body.
        Reply = {};
        // Asked first, because curl itself knows a refused piece only as a write error.
        Reply.Error = IsTooLong                          ? "The answer is too long"
                      : code == CURLE_OPERATION_TIMEDOUT ? "Request timeout"
                                                         : curl_easy_strerror(code);
    }
    Easy.reset();
    HeaderList.reset();
    // Comes last: once this has posted, the main thread may move the Reply away.
    if (Ended) Ended();
}

namespace {

// The thread that moves the bytes of all exchanges. Never destroyed: it may be busy while the program ends.
template <class Transfer>
class Mover {
public:
    static Mover& Shared() {
        static auto* shared = new Mover;
        return *shared;
    }

    void Add(std::shared_ptr<Transfer> transfer) {
        {
            std::lock_guard lock(guard_);
            added_.push_back(std::move(transfer));
        }
        // The thread may be asleep in curl_multi_poll for up to a minute. This is the one call on
        // the multi handle that other threads may make.
        curl_multi_wakeup(multi_);
    }
    void Wake() { curl_multi_wakeup(multi_); }

private:
    Mover() {
        // The libraries must not tidy up at exit while this thread still uses them.
        OPENSSL_init_crypto(OPENSSL_INIT_NO_ATEXIT, nullptr);
        curl_global_init(CURL_GLOBAL_ALL);
        multi_ = curl_multi_init();
        // Started last, since the loop uses multi_ at once.
        std::thread([this] { run(); }).detach();
    }

    // Each round starts new transfers, moves bytes, finishes what is done and drops what was
    // aborted, then sleeps until there is traffic, a time-out or a wake-up. Finished ones come
    // first, so the handles still listed afterwards are all attached and can be removed.
    void run() {
        while (true) {
            takeAdded();
            int running = 0;
            curl_multi_perform(multi_, &running);
            finishDone();
            std::erase_if(transfers_, [this](const auto& transfer) {
                if (!transfer->IsAborted) return false;
                // The handle has to leave the multi handle before the erased transfer frees it.
                curl_multi_remove_handle(multi_, transfer->Easy.get());
                return true;
            });
            curl_multi_poll(multi_, nullptr, 0, transfers_.empty() ? 60000 : 1000, nullptr);
        }
    }

    void takeAdded() {
        std::vector<std::shared_ptr<Transfer>> added;
        {
            std::lock_guard lock(guard_);
            // Prepared outside the lock, so that Add on the main thread hardly ever waits.
            added.swap(added_);
        }
        for (auto& transfer : added) {
            transfer->Prepare();
            curl_multi_add_handle(multi_, transfer->Easy.get());
            transfers_.push_back(std::move(transfer));
        }
    }

    void finishDone() {
        int left = 0;
        while (const CURLMsg* message = curl_multi_info_read(multi_, &left)) {
            if (message->msg != CURLMSG_DONE) continue;
            // The message is no longer valid once its handle is removed, so both values are taken
            // out before.
            const CURLcode code = message->data.result;
            CURL* easy = message->easy_handle;
            const auto found = std::find_if(transfers_.begin(), transfers_.end(), [&](const auto& transfer) {
                return transfer->Easy.get() == easy;
            });
            // Keeps the transfer alive for Finish after it has been erased from the list.
            const std::shared_ptr<Transfer> transfer = *found;
            curl_multi_remove_handle(multi_, easy);
            if (code == CURLE_OK && transfer->FollowRedirect()) {
                // Options may only be changed this thoroughly while the handle is detached; it is
                // then added again for the next hop and stays in transfers_.
                transfer->Prepare();
                curl_multi_add_handle(multi_, easy);
                continue;
            }
            transfers_.erase(found);
            transfer->Finish(code);
        }
    }

    CURLM* multi_ = nullptr;
    std::mutex guard_;
    std::vector<std::shared_ptr<Transfer>> added_;
    std::vector<std::shared_ptr<Transfer>> transfers_;
};

// Exchanges that live until they have called back, whether or not the caller keeps them.
std::vector<std::shared_ptr<WebExchange>>& reporting() {
    static auto* exchanges = new std::vector<std::shared_ptr<WebExchange>>;
    return *exchanges;
}

} // namespace

// An exchange with a callback is held by reporting() and gets here after it has ended or was
// aborted; one without is abandoned when its last holder lets go.
WebExchange::~WebExchange() {
    Abort();
}

void WebExchange::Abort() {
    // The exchange of the flag lets just the first call through, also when the destructor comes
    // here again.
    if (isDone_ || !transfer_ || transfer_->IsAborted.exchange(true)) return;
    Mover<Transfer>::Shared().Wake();
    // Must stay the last step: it may drop the last reference and so destroy this object.
    std::erase_if(reporting(), [this](const auto& exchange) { return exchange.get() == this; });
}

// Runs within Pump() on the main thread. The caller holds a reference, so that leaving reporting()
// does not destroy the object midway.
void WebExchange::finish() {
    // The abort may have come after the transfer ended but before this work had its turn.
    if (transfer_->IsAborted) return;
    reply_ = std::move(transfer_->Reply);
    isDone_ = true;
    std::erase_if(reporting(), [this](const auto& exchange) { return exchange.get() == this; });
    // Taken out of the member, so that whatever the callback holds is freed right after the call.
    const auto then = std::exchange(then_, {});
    if (then && (!owner_ || owner_())) then(reply_);
}

WebRequest::WebRequest(std::string method, std::string url)
    : method_(std::move(method)), url_(std::move(url)) {}

void WebRequest::SetHeader(std::string_view name, std::string_view value) {
    // The length 3 is needed for the zero byte to count; such a byte would cut the header short in
    // Prepare.
    for (const std::string_view part : {name, value})
        if (part.find_first_of(std::string_view("\r\n\0", 3)) != part.npos)
            throw zub::ArgumentError("A header must not hold line breaks");
    const std::string key(name);
    const auto known = std::find_if(headers_.begin(), headers_.end(), [&](const auto& header) {
        return strcasecmp(header.first.c_str(), key.c_str()) == 0;
    });
    if (value.empty()) {
        if (known != headers_.end()) headers_.erase(known);
    } else if (known != headers_.end())
        *known = {key, std::string(value)};
    else
        headers_.emplace_back(key, value);
}

// Copies all it needs, so the request may be changed, sent again or destroyed afterwards. Any
// method but "post", in whatever letter case, goes out as a get.
std::shared_ptr<WebExchange> WebRequest::Send(std::function<void(const WebReply&)> then,
                                              StillThere owner) const {
    auto exchange = std::make_shared<WebExchange>();
    auto transfer = std::make_shared<WebExchange::Transfer>();
    exchange->transfer_ = transfer;
    transfer->Address = wireAddress(url_);
    transfer->IsPost = strcasecmp(method_.c_str(), "post") == 0;
    transfer->Body = Body;
    transfer->Headers = headers_;
    transfer->MostBytes = MostBytes;
    transfer->LongestSilence = LongestSilence;
    if (Timeout > 0) transfer->Deadline = Clock::now() + std::chrono::seconds(Timeout);

    // A weak reference, as the exchange owns the transfer and a strong one would close a circle
    // that keeps both alive. When the exchange has gone, the end is simply ignored.
    transfer->Ended = [exchange = std::weak_ptr(exchange)] {
        PostToMainThread([exchange] {
            if (const auto ended = exchange.lock()) ended->finish();
        });
    };
    if (then) reporting().push_back(exchange);
    exchange->then_ = std::move(then);
    exchange->owner_ = std::move(owner);
    // The transfer has to be complete by now, since the other thread may start it at once.
    Mover<WebExchange::Transfer>::Shared().Add(std::move(transfer));
    return exchange;
}

// Stricter than the check for redirects: http and https on the same host differ here. An address
// that cannot be parsed matches nothing.
bool WebRequest::IsSameServer(const std::string& url, const std::string& other) {
    const auto one = serverOf(wireAddress(url)), two = serverOf(wireAddress(other));
    return one && two && strcasecmp(one->Host.c_str(), two->Host.c_str()) == 0 && one->Door == two->Door;
}

Www::Www(const std::string& url, std::optional<std::string> body,
         const std::map<std::string, std::string>& headers)
    : url_(url) {
    // The presence of a body decides, so an empty one still makes a post. It must be asked before
    // the body is moved away below.
    WebRequest request(body ? "post" : "get", url);
    for (const auto& [name, value] : headers) request.SetHeader(name, value);
    request.Body = std::move(body);
    // No callback is given, so exchange_ alone keeps the transfer going, and it is abandoned with
    // the last copy of this object.
    exchange_ = request.Send();
}

// Names that differ in case only fall together: "Set-Cookie: a" and "set-cookie: b" give
// "SET-COOKIE" with "a,b". Empty until the exchange is done.
std::map<std::string, std::string> Www::ResponseHeaders() const {
    std::map<std::string, std::string> headers;
    for (auto [name, value] : exchange_->Reply().Headers) {
        for (char& c : name) c = c >= 'a' && c <= 'z' ? static_cast<char>(c - 'a' + 'A') : c;
        std::string& known = headers[name];
        known += (known.empty() ? "" : ",") + value;
    }
    // Comes after the loop, so that it replaces a header which is itself called "Status".
    if (!exchange_->Reply().StatusLine.empty()) headers["STATUS"] = exchange_->Reply().StatusLine;
    return headers;
}

} // namespace platform
