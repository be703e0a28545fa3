#include "uikit/markup/UxmlBrowser.h"

#include "foundation/Clock.h"
#include "foundation/DateFormat.h"
#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "foundation/Text.h"
#include "foundation/XmlExtensions.h"
#include "platform/core/Device.h"
#include "platform/core/scene/ErrorGuard.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/SceneValues.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Label.h"
#include "uikit/markup/Uxml.h"
#include "uikit/markup/UxmlContext.h"
#include "uikit/markup/UxmlForm.h"
#include "uikit/markup/UxmlImages.h"

#include <pugixml.hpp>

namespace quelt {

using platform::Handle;
using platform::Object;
using platform::Www;

namespace {

const zub::Member members[] = {zub::Field<&UxmlBrowser::_startUrl>("_startUrl"),
                               zub::Field<&UxmlBrowser::addTimestamp>("addTimestamp"),
                               zub::Field<&UxmlBrowser::_startContent>("_startContent"),
                               zub::Field<&UxmlBrowser::_forceStartContent>("_forceStartContent"),
                               platform::Required(zub::Field<&UxmlBrowser::_target>("_target")),
                               platform::Required(zub::Field<&UxmlBrowser::_context>("_context")),
                               zub::Field<&UxmlBrowser::_loadCanvasGroup>("_loadCanvasGroup"),
                               zub::Field<&UxmlBrowser::_loadIndicator>("_loadIndicator"),
                               zub::Field<&UxmlBrowser::_clearOnLoad>("_clearOnLoad"),
                               zub::Field<&UxmlBrowser::_showWhileLoading>("_showWhileLoading"),
                               zub::Field<&UxmlBrowser::_hideOnLoad>("_hideOnLoad"),
                               zub::Field<&UxmlBrowser::_showOnError>("_showOnError"),
                               platform::Required(zub::Field<&UxmlBrowser::_statusText>("_statusText")),
                               platform::Required(zub::Field<&UxmlBrowser::_statusObject>("_statusObject")),
                               zub::Field<&UxmlBrowser::ClickHandler>("ClickHandler"),
                               zub::Field<&UxmlBrowser::ClickHandlerEvent>("ClickHandlerEvent"),
                               zub::Field<&UxmlBrowser::WwwLoaded>("WwwLoaded"),
                               platform::Operation<&UxmlBrowser::LoadUrl>("LoadUrl"),
                               platform::Operation<&UxmlBrowser::RefreshUrl>("RefreshUrl"),
                               platform::Operation<&UxmlBrowser::LoadText>("LoadText"),
                               platform::Operation<&UxmlBrowser::HandleClicks>("HandleClicks")};

pugi::xml_document read(const std::string& page) {
    return zub::XmlExtensions::ParseXml(page, "The page");
}

std::vector<std::string> picturesOf(const std::string& page) {
    const pugi::xml_document document = read(page);
    return UxmlImages::ParseImageLinks(document.document_element());
}

void setActive(const std::vector<Handle<Object>>& objects, bool isActive) {
    for (const Handle<Object>& object : objects)
        if (object) object->SetActive(isActive);
}

} // namespace

const zub::MemberTable UxmlBrowser::Members{"UxmlBrowser", &Component::Members, members};

void UxmlBrowser::OnStart() {
    HideError();
    ShowStart();
}

void UxmlBrowser::RefreshUrl() {
    if (_currentUrl.empty())
        ShowStart();
    else
        LoadUrl(_currentUrl);
}

void UxmlBrowser::ShowStart() {
    if (!_startUrl.empty() && !_forceStartContent)
        LoadUrl(_startUrl);
    else if (!_startContent.empty())
        LoadText(_startContent);
}

void UxmlBrowser::LoadUrl(std::string address) {
    const Www request = CreateWww(address);
    StartRoutine(ShowAnswer(request, std::move(address)));
}

void UxmlBrowser::LoadText(std::string page) {
    StartRoutine(ShowText(std::move(page)));
}

zub::Routine UxmlBrowser::ShowAnswer(Www request, std::string address) {
    HideError();
    SetLoading(true);
    co_await request;
    if (!request.Error().empty()) {
        Fail(request.Error());
        co_return;
    }
    _currentUrl = address;
    platform::Guarded([&] { WwwLoaded.Raise(request); });
    zub::Routine content = ShowPage(request.Text());
    co_await content;
}

zub::Routine UxmlBrowser::ShowText(std::string page) {
    HideError();
    SetLoading(true);
    zub::Routine content = ShowPage(page);
    co_await content;
}

zub::Routine UxmlBrowser::ShowPage(std::string page) {
    std::vector<std::string> pictures;
    try {
        pictures = picturesOf(page);
    } catch (const zub::Error& error) {
        Fail(error.Message());
        co_return;
    }
    for (const std::string& address : pictures) {
        if (UxmlImages::IsImageCached(address)) continue;
        const Www request(address);
        co_await request;
        if (!request.Error().empty()) {
            Fail(request.Error());
            co_return;
        }
        // Without room on the disk the page does without the picture.
        platform::Guarded([&] { UxmlImages::CacheImage(address, request.Bytes()); });
    }
    SetLoading(false);
    LoadDocument(page);
}

void UxmlBrowser::Fail(const std::string& message) {
    SetLoading(false);
    ShowError(message);
}

void UxmlBrowser::LoadDocument(const std::string& page) {
    HideError();
    SetLoading(false);
    try {
        Generate(read(page));
        _target->SetActive(true);
    } catch (const std::exception& error) {
        zub::ZubLogger::LogError(error.what());
        ShowError(error.what());
    }
}

void UxmlBrowser::Generate(const pugi::xml_document& page) {
    const pugi::xml_node root = page.document_element();
    UxmlContext& context = *_context;
    DeleteChildren(*_target);
    context.ClickHandler = [browser = Handle(this)](const std::string& link) {
        if (browser) browser->HandleClicks(link);
    };
    context.Process(&UxmlCustomProcessor::PreprocessUxml, root);
    Uxml::Generate(context, root, *_target);
    context.Process(&UxmlCustomProcessor::PostprocessUxml, root);
}

void UxmlBrowser::DeleteChildren(Object& parent) {
    parent.DestroyChildren();
}

void UxmlBrowser::SetLoading(bool isLoading) {
    if (isLoading && _clearOnLoad) DeleteChildren(*_target);
    if (_loadCanvasGroup) _loadCanvasGroup->IsInteractable = !isLoading;
    if (_loadIndicator) _loadIndicator->SetActive(isLoading);
    setActive(_showWhileLoading, isLoading);
    if (isLoading) setActive(_hideOnLoad, false);
}

void UxmlBrowser::ShowError(const std::string& message) {
    _statusObject->SetActive(true);
    _statusText->SetText(message);
    DeleteChildren(*_target);
    _target->SetActive(false);
    setActive(_showOnError, true);
}

void UxmlBrowser::HideError() {
    _statusText->SetText("");
    _statusObject->SetActive(false);
    setActive(_showOnError, false);
}

Www UxmlBrowser::CreateWww(const std::string& address, const PostData& post) const {
    return CreateWwwFunc ? CreateWwwFunc(address, addTimestamp, post)
                         : DefaultCreateWww(address, addTimestamp, post);
}

Www UxmlBrowser::DefaultCreateWww(const std::string& address, bool addTimestamp, const PostData& post) {
    return Www(addTimestamp ? WithTimestamp(address) : address, post);
}

std::string UxmlBrowser::WithTimestamp(const std::string& address) {
    return platform::AddParameter(address,
                                  "ts=" + zub::FormatDate(zub::Clock::Current().Now(), "yyyyMMddHHmmss"));
}

void UxmlBrowser::HandleClicks(std::string link) {
    if (link.find('|') != link.npos) {
        for (const std::string_view part : zub::Split(link, '|')) HandleClicks(std::string(part));
        return;
    }
    const auto follows = [&link](std::string_view prefix) {
        if (!link.starts_with(prefix)) return false;
        link.erase(0, prefix.size());
        return true;
    };
    if (follows("go:")) {
        zub::ZubLogger::Log("Link clicked:" + link);
        LoadUrl(link);
    } else if (follows("post:")) {
        PostForm(link);
    } else if (follows("postempty:")) {
        // Some servers refuse a post without a body.
        StartRoutine(ShowAnswer(CreateWww(link, "A"), link));
    } else if (follows("log:")) {
        zub::ZubLogger::Log(link);
    } else if (follows("url:")) {
        platform::Device::OpenAddress(link);
    } else {
        ClickHandler.Raise(link);
        ClickHandlerEvent.Raise(link);
    }
}

void UxmlBrowser::PostForm(const std::string& address) {
    const platform::WebPairs form = UxmlForm::GetFormParameters(*_target);
    // The names only: values may be passwords.
    for (const auto& [name, value] : form) zub::ZubLogger::Log(name);
    const Www request = CreateWww(address, platform::EncodeForm(form));
    zub::ZubLogger::Log("Link clicked:" + request.Url());
    StartRoutine(ShowAnswer(request, address));
}

} // namespace quelt
