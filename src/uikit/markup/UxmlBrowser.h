#pragma once

#include "platform/core/scene/Component.h"
#include "platform/core/scene/Event.h"
#include "platform/core/WebRequest.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace pugi {
class xml_document;
}

namespace platform {
class CanvasGroup;
class Label;
} // namespace platform

namespace quelt {

class UxmlContext;

using StringEvent = platform::Event<std::string>;

// A very small web browser: shows markup pages (Uxml.h) in a place of its scene, fetches them and their
// pictures, and follows the links of their buttons:
//
//     go:ADDRESS           shows another page
//     post:ADDRESS         sends what has been filled in, and shows the answer
//     postempty:ADDRESS    sends next to nothing, and shows the answer
//     url:ADDRESS          opens the player's own browser
//     log:TEXT             writes to the log
//
// Several are joined by "|". All others are for ClickHandler.
class UxmlBrowser : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string _startUrl;
    // Requests get the time as "ts", so that nobody answers them with an old page.
    bool addTimestamp = false;
    // A page as text, shown at the start when there is no address or when it is forced.
    std::string _startContent;
    bool _forceStartContent = false;

    // Where pages are shown, and what they are made of.
    platform::Handle<platform::Object> _target;
    platform::Handle<UxmlContext> _context;
    // Locked while something is loading.
    platform::Handle<platform::CanvasGroup> _loadCanvasGroup;
    platform::Handle<platform::Object> _loadIndicator;
    bool _clearOnLoad = false;
    std::vector<platform::Handle<platform::Object>> _showWhileLoading;
    // Do not come back by themselves.
    std::vector<platform::Handle<platform::Object>> _hideOnLoad;
    std::vector<platform::Handle<platform::Object>> _showOnError;
    platform::Handle<platform::Label> _statusText;
    platform::Handle<platform::Object> _statusObject;

    // These two get the links that the browser does not know, in this order.
    StringEvent ClickHandler;
    StringEvent ClickHandlerEvent;
    // A page has arrived and is not shown yet.
    platform::Event<const platform::Www&> WwwLoaded;

    // The page that was last fetched.
    std::string _currentUrl;

    // Makes the requests for pages; DefaultCreateWww when not set.
    using PostData = std::optional<std::string>;
    std::function<platform::Www(const std::string& address, bool addTimestamp, const PostData& post)>
        CreateWwwFunc;

    void LoadUrl(std::string address);
    // The last page again, or if none has come yet, what the browser starts with.
    void RefreshUrl();
    void LoadText(std::string page);
    void HandleClicks(std::string link);

    platform::Www CreateWww(const std::string& address, const PostData& post = {}) const;
    static platform::Www DefaultCreateWww(const std::string& address, bool addTimestamp,
                                          const PostData& post);
    static std::string WithTimestamp(const std::string& address);

    void SetLoading(bool isLoading);
    void ShowError(const std::string& message);
    void HideError();
    // Shows a page whose pictures are here.
    void LoadDocument(const std::string& page);
    static void DeleteChildren(platform::Object& parent);

protected:
    void OnStart() override;

private:
    void ShowStart();
    zub::Routine ShowAnswer(platform::Www request, std::string address);
    zub::Routine ShowText(std::string page);
    // Fetches its pictures first.
    zub::Routine ShowPage(std::string page);
    void Fail(const std::string& message);
    void PostForm(const std::string& address);
    void Generate(const pugi::xml_document& page);
};

} // namespace quelt
