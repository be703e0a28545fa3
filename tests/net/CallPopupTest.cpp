/*
 * Puts the waiting boxes and the call input view into a scene, sends their calls to the fixture's
 * web server and checks what the player reads and what the caller is told. CallPopup holds the
 * helpers; the two box fixtures hand it the popup that shows the messages, so that these can read
 * it and click its button. A test sets an answer first, starts a call, plays frames until
 * something is noted or the message shows, and compares the texts. To look at the waiting itself,
 * it keeps the server silent and sets the true answer later.
 */
#include "CallFixture.h"
#include "net/www/HttpStatusException.h"
#include "net/www/WwwCall.h"
#include "net/www/WwwCallInputView.h"
#include "net/www/WwwCallPopupV2.h"
#include "net/www/WwwCallPopupV3.h"
#include "net/www/ZubNetworkRequest.h"
#include "shell/popups/InfoPopupV2.h"
#include "uikit/input/InputModeBehaviour.h"

#include <nlohmann/json.hpp>

using namespace quelt;
using platform::Handle;
using platform::Object;
using Json = nlohmann::ordered_json;

namespace {

class CallPopup : public CallFixture {
protected:
    bool IsSeen(std::string_view path) { return Find(path).IsActive(); }
    // Header and text in one string with a bar between them, so one comparison covers both:
    // "Error|No such deck", or "|Too late." when the header is empty. A hidden box gives an empty
    // string, whatever texts it still holds.
    std::string Failure() {
        const Handle<Object> box = Message->Owner();
        return box->IsActive() ? Message->_headerText->Text() + "|" + Message->_text->PlainText() : "";
    }
    // The result is taken before the four further frames, so it tells only whether the message
    // came up in time. A success message counts too, as it uses the same popup.
    bool RunUntilFailure() {
        const bool hasFailed = RunUntil([this] { return Message->Owner().IsActive(); });
        Frames(4);
        return hasFailed;
    }
    void ClickOk() { Click(MiddleOf(Message->_button1->Owner())); }
    // Throws when the reply has no deck or the deck is no string. The cases with nothing but an ok
    // result count on this: the reply is good, and still ends as "Unable to parse result".
    std::function<void(const Json&)> NoteDeck() {
        return [this](const Json& reply) { Noted.push_back(reply.at("deck").get<std::string>()); };
    }

    // Has to be set by the derived fixture before Failure, RunUntilFailure or ClickOk is called.
    // CallInput shows no message popup and leaves it empty, so its tests keep away from these
    // three.
    Handle<InfoPopupV2> Message;
};

} // namespace

class RequestBox : public CallPopup {
protected:
    // The box has to be in the scene before a test submits, because SubmitOnce is static and is
    // not told which box to use. Its message popup comes with it and is not put there separately.
    RequestBox() {
        Popup = Put("requestbox").Need<WwwCallPopupV3>();
        Message = Popup->infoPopup;
    }
    ZubNetworkRequest Request(const char* path = "/Deck") {
        return ZubNetworkRequest::Get(Server.Url() + path);
    }
    Handle<WwwCallPopupV3> Popup;
};

TEST_F(RequestBox, HoldsTheScreenUntilTheAnswerIsThere) {
    Object& below = Put("button");
    // As the first sibling the button lies beneath the box, and the offset moves it out of the
    // middle. Were the click to get through to it, "clicked" would stand before "Nine Bells" in
    // the notes at the end.
    below.SetSiblingIndex(0);
    below.Box().SetAnchoredPosition({-450, 250});
    below.Need<platform::Button>().OnClick.Add(Note("clicked"));
    Answer("/Deck", {0});
    WwwCallPopupV3::SubmitOnce(Request(), "Loading decks...", [this](const std::string& reply) {
        Noted.push_back(reply);
        // Checked inside the callback, since the order counts: the box has to be hidden already
        // when the caller gets the reply, not merely some time afterwards.
        EXPECT_FALSE(Popup->wwwPopup->IsActive());
    });
    Frames(10);
    Click(MiddleOf(below));
    EXPECT_TRUE(Popup->wwwPopup->IsActive());
    EXPECT_EQ(Popup->_title->Text(), "Loading decks...");
    EXPECT_FALSE(Popup->_cancelButton->Owner().IsActive());
    Answer("/Deck", {200, "Nine Bells"});
    EXPECT_TRUE(RunUntilNoted());
    EXPECT_EQ(Notes(), "Nine Bells");
}

TEST_F(RequestBox, TellsWhatWentWrong) {
    struct Case {
        ServedReply Reply;
        std::string Words;
    };
    const std::string troubled = "The server has a problem. Please try again later (502).";
    // A 200 fails when its result is ERR or err, and then its message is shown; with no result, or
    // no JSON at all, it cannot be parsed. With an error status, a message field, an Error field
    // or a plain sentence is shown as it came. An empty body, HTML or JSON with neither field
    // gives the general words with the status, so the trace with 502 ends in "(502)". Angle
    // brackets in a message have to reach the reader as they are.
    for (const Case& expected :
         {Case{{200, R"({"result": "ERR", "message": "You own no such <b>deck</b>."})"},
               "You own no such <b>deck</b>."},
          Case{{200, R"({"deck": "Nine Bells"})"}, "Unable to parse result"},
          Case{{200, "<html>"}, "Unable to parse result"},
          Case{{200, R"({"result": "ok"})"}, "Unable to parse result"},
          Case{{409, "That name is taken."}, "That name is taken."}, Case{{502, ""}, troubled},
          Case{{502, "<html>Bad gateway</html>"}, troubled},
          Case{{409, R"({"Result": "CantAfford", "Error": "It costs <5> gems."})"}, "It costs <5> gems."},
          Case{{400, R"({"result": "err", "message": "Too late."})"}, "Too late."},
          Case{{502, R"({"trace": "at line 5"})"}, troubled}}) {
        Answer("/Deck", expected.Reply);
        WwwCallPopupV3::SubmitOnceJ(Request(), "", NoteDeck(), Note("failed"));
        // An empty title is replaced by this one.
        EXPECT_EQ(Popup->_title->Text(), "Please wait");
        ASSERT_TRUE(RunUntilFailure());
        EXPECT_EQ(Failure(), "|" + expected.Words);
        EXPECT_FALSE(Popup->wwwPopup->IsActive());
        EXPECT_EQ(Notes(), "") << "nobody has read it yet";
        // The failure callback waits for this click, so a caller goes on only after the message
        // was read. Reading the notes also empties them, which lets the next case start afresh.
        ClickOk();
        EXPECT_EQ(Notes(), "failed");
    }
}

TEST_F(RequestBox, CallersTellFailuresOfTheNetworkInTheirOwnWords) {
    const auto words = [](const HttpStatusException& failure) {
        return "Status " + std::to_string(failure.StatusCode);
    };
    const auto fail = [](const std::string&) { throw zub::Error("This deck is broken."); };
    // No answer is set yet, so the server replies 404 and the success callback is not reached. The
    // status goes through words, which makes "Status 404" of it.
    WwwCallPopupV3::SubmitOnce(Request(), "", fail, {}, "", words);
    ASSERT_TRUE(RunUntilFailure());
    EXPECT_EQ(Failure(), "|Status 404");
    ClickOk();
    Answer("/Deck", {200});
    // Now the reply is good and the callback itself throws. That is no HttpStatusException, so its
    // own text is shown and words has no part in it.
    WwwCallPopupV3::SubmitOnce(Request(), "", fail, {}, "", words);
    ASSERT_TRUE(RunUntilFailure());
    EXPECT_EQ(Failure(), "|This deck is broken.");
}

TEST_F(RequestBox, WorksAgainAfterItWasCancelled) {
    Answer("/Deck", {0});
    WwwCallPopupV3::SubmitOnce(Request(), "", [this](const std::string&) { Noted.push_back("first"); });
    Frames(5);
    Popup->Cancel();
    // Lets the held request finish after the cancelling. The 30 frames give its late answer time
    // to arrive; if it still reached the first callback, "first" would turn up in the notes below.
    Answer("/Deck", {200});
    Frames(30);
    WwwCallPopupV3::SubmitOnce(
        Request(), "", [this](const std::string&) { Noted.push_back("second"); }, {}, "The deck is saved.");
    // Nothing has failed here: the wait is for the success message. The callback is held back
    // until the click, just as a failure callback is.
    ASSERT_TRUE(RunUntilFailure());
    EXPECT_EQ(Failure(), "|The deck is saved.");
    EXPECT_EQ(Notes(), "");
    ClickOk();
    EXPECT_EQ(Notes(), "second");
    EXPECT_FALSE(Popup->wwwPopup->IsActive());
}

class CallBox : public CallPopup {
protected:
    // Unlike the other box, this one is given its message popup by hand, from a separate object.
    // Settings and endpoint have to be there before Show, which generates the request from them.
    CallBox() {
        Call = Object::Make("Call")->Add<WwwCall>();
        Call->settings = std::make_shared<WwwQueltSettings>();
        Call->endpoint = "/Deck";
        Call->timeout = 10;
        Popup = Put("callbox").Need<WwwCallPopupV2>();
        Popup->_infoPopup = Message = Put("messagebox").Need<InfoPopupV2>();
    }
    // Makes a new run for each showing, because a run keeps the outcome of its one call.
    void Show(bool allowCancel = false, bool silentMode = false) {
        Popup->Show(*Call, std::make_shared<WwwRun>(Call->Generate("")), NoteDeck(), "Saving", allowCancel,
                    Note("failed"), silentMode);
    }
    Handle<WwwCall> Call;
    Handle<WwwCallPopupV2> Popup;
};

TEST_F(CallBox, TellsWhatWentWrong) {
    struct Case {
        ServedReply Reply;
        std::string Words;
    };
    const std::string troubled = "The server has a problem. Please try again later (500).";
    // For 403 and 503 the words are fixed and the body is ignored. Otherwise a leading EX marks
    // words meant for the player: "EX No such deck" loses the mark and is shown. EX alone, white
    // space or HTML leaves nothing to show, so the general words with the status are used.
    for (const Case& expected :
         {Case{{200, R"({"result": "err", "message": "The deck is too small."})"}, "The deck is too small."},
          Case{{200, "{}"}, "Unable to parse result"},
          Case{{200, R"({"result": "ok"})"}, "Unable to parse result"},
          Case{{403, "Go away"}, "Server is not available"},
          Case{{503, "Later"}, "Server is under maintenance. Please try later"},
          Case{{404, "EX No such deck"}, "No such deck"}, Case{{500, "EX"}, troubled},
          Case{{500, " \n"}, troubled}, Case{{500, "<html>Out of order</html>"}, troubled}}) {
        Answer("/Deck", expected.Reply);
        Show();
        EXPECT_TRUE(Popup->IsRunning());
        ASSERT_TRUE(RunUntilFailure());
        EXPECT_EQ(Failure(), "Error|" + expected.Words);
        EXPECT_FALSE(Popup->IsRunning());
        ClickOk();
        EXPECT_EQ(Notes(), "failed");
    }
    // Nothing should be listening at this port, so the connection fails without any status. The
    // address is looked up when the request is generated, which is why the existing Call follows
    // the change.
    QueltClientConfig::SetGameServerUrl("http://127.0.0.1:1");
    Show();
    ASSERT_TRUE(RunUntilFailure());
    EXPECT_EQ(Failure(), "Error|No internet connection");
}

TEST_F(CallBox, CanBeCancelledWhereTheCallerAllowsIt) {
    Answer("/Deck", {0});
    Show(true);
    Frames(5);
    Click(MiddleOf(Popup->_cancelButton->Owner()));
    EXPECT_FALSE(Popup->Owner().IsActive());
    // The answer comes only after the cancelling, and must not be noted. The same answer then
    // serves the second showing, which proves that the popup can be used again and that a result
    // of OK in capitals is good.
    Answer("/Deck", {200, R"({"result": "OK", "deck": "Nine Bells"})"});
    Frames(30);
    EXPECT_EQ(Notes(), "");
    Show();
    EXPECT_TRUE(RunUntilNoted());
    EXPECT_EQ(Notes(), "Nine Bells");
}

class CallInput : public CallPopup {
protected:
    CallInput() {
        Call = Object::Make("Call")->Add<WwwCall>();
        Call->settings = std::make_shared<WwwQueltSettings>();
        Call->endpoint = "/Concede";
        View = Put("callinput").Need<WwwCallInputView>();
        const Handle<Object> table = Object::Make("Table");
        View->inputModes = table->Add<InputModeBehaviour>();
        View->inputModes->AnimController = table->Add<ZubAnimController>();
    }
    Handle<WwwCall> Call;
    Handle<WwwCallInputView> View;
};

TEST_F(CallInput, LeavesItsModeHoweverTheCallEnds) {
    struct Case {
        ServedReply Reply;
        std::string Noted;
    };
    for (const Case& expected :
         {Case{{200, R"({"result": "ok", "deck": "Nine Bells"})"}, "Nine Bells done"},
          Case{{200, R"({"result": "err", "message": "Too late."})"}, "Error: Too late."},
          Case{{200, "{}"}, "Error: "}, Case{{200, "no JSON"}, "Error: "},
          Case{{500, "EX Out of order"}, "Error: Out of order"}}) {
        // The server is silent at first so that the view can be seen while the call is under way;
        // an immediate answer might close it before the check.
        Answer("/Concede", {0});
        const auto run = std::make_shared<WwwRun>(Call->Generate(""));
        View->inputModes->Push(
            View->GetInputMode("Leaving...", Call, run, NoteDeck(), Note("done"),
                               [this](const std::string& error) { Noted.push_back(error); }));
        Frames(2);
        EXPECT_TRUE(View->Owner().IsActive());
        Answer("/Concede", expected.Reply);
        EXPECT_TRUE(RunUntil([&] { return !View->Owner().IsActive(); }));
        // On success the reply is noted before "done"; on failure only the error callback is
        // heard. A reply that cannot be parsed has no words of its own, which leaves the bare
        // "Error: ".
        EXPECT_EQ(Notes(), expected.Noted);
        // The mode has to take itself off the stack, since nothing here pops it.
        EXPECT_FALSE(View->inputModes->InputModeManager().TopInputMode());
    }
}
