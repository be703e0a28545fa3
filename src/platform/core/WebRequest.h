#pragma once

#include "platform/core/Pump.h"
#include "platform/core/WebForm.h"

#include <cstdint>
#include <map>
#include <memory>
#include <optional>

namespace platform {

// What came back for a request.
struct WebReply {
    // 0 when no reply came; Error then says why, "Request timeout" for a time-out.
    std::int64_t Status = 0;
    std::string Error;
    std::string Body;
    WebPairs Headers;
    // "HTTP/1.1 200 OK", of the last reply when there were redirects.
    std::string StatusLine;

    bool IsNetworkError() const { return Status == 0; }
    bool IsHttpError() const { return Status >= 400 && Status < 600; }
    bool IsSuccess() const { return !IsNetworkError() && !IsHttpError(); }
};

// One transfer, from its start to its one and only end. It runs in the background; Pump() brings its end to
// the main thread, so nothing changes within a frame. For the main thread only. Dropping one that has no
// callback abandons the transfer.
class WebExchange {
public:
    ~WebExchange();
    bool IsDone() const { return isDone_; }
    // Empty until the exchange is done.
    const WebReply& Reply() const { return reply_; }
    // Ends the transfer without any call back; it never becomes done.
    void Abort();

private:
    friend class WebRequest;
    struct Transfer;
    void finish();

    std::shared_ptr<Transfer> transfer_;
    std::function<void(const WebReply&)> then_;
    StillThere owner_;
    bool isDone_ = false;
    WebReply reply_;
};

// A request to a web server. Certificates are verified. Redirects are followed, but another host never sees
// the headers and the body set here.
class WebRequest {
public:
    // The method is "get" or "post". Blanks in the address are encoded on the way out.
    WebRequest(std::string method, std::string url);

    // Replaces an earlier value of that name, whatever its letter case. An empty value leaves the header out.
    // Throws an ArgumentError when either holds a line break.
    void SetHeader(std::string_view name, std::string_view value);
    // A post may go without.
    std::optional<std::string> Body;
    // For the whole exchange, in seconds; 0 waits as long as it takes.
    int Timeout = 0;
    // How many seconds may pass without a single byte. A server that is silent for longer has failed.
    int LongestSilence = 30;
    // How long the reply may be, unpacked. A longer one fails.
    std::size_t MostBytes = 20'000'000;

    const std::string& Url() const { return url_; }
    const WebPairs& Headers() const { return headers_; }

    // Starts the transfer. `then` is called once, on the main thread and never from inside this call, unless
    // the exchange is aborted or the owner has gone. Without `then`, keep the result and look at IsDone().
    std::shared_ptr<WebExchange> Send(std::function<void(const WebReply&)> then = {},
                                      StillThere owner = {}) const;

    // Whether two addresses have the same scheme, host and port: for secrets that only one server may see.
    static bool IsSameServer(const std::string& url, const std::string& other);

private:
    std::string method_;
    std::string url_;
    WebPairs headers_;
};

// The older form of a request: it starts at once, as a post when there is a body and else as a get, and is
// looked at until it is done.
class Www {
public:
    explicit Www(const std::string& url, std::optional<std::string> body = {},
                 const std::map<std::string, std::string>& headers = {});

    const std::string& Url() const { return url_; }
    bool IsDone() const { return exchange_->IsDone(); }
    void Abort() { exchange_->Abort(); }
    const std::string& Text() const { return exchange_->Reply().Body; }
    const std::string& Bytes() const { return exchange_->Reply().Body; }
    // Empty after a success; set without a reply and for a status of 400 and above.
    const std::string& Error() const { return exchange_->Reply().Error; }
    // Names in capitals. "STATUS" holds the whole status line and is absent without a reply.
    std::map<std::string, std::string> ResponseHeaders() const;

private:
    std::string url_;
    std::shared_ptr<WebExchange> exchange_;
};

} // namespace platform
