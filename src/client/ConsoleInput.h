#pragma once

#include "platform/core/scene/Component.h"
#include "platform/core/scene/Event.h"

namespace zub::diag {

// One word that developers can type, and what it does.
struct ConsoleCommand : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string Command;
    // Both are shown by "help WORD".
    std::string Description;
    std::string Usage;
    // What follows the word must not be logged, such as a token.
    bool IsSecret = false;
    // Brings what was typed after the word; empty when there was nothing.
    platform::Event<std::string> OnCommand;
};

// Takes the lines that are typed into the console. Screens have one each, with commands of their own.
class ConsoleInput : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::vector<ConsoleCommand> commands;
    // Brings each line that was handled, known or not.
    platform::Event<std::string> onInput;

    // Several lines may stand in one text, with ";" between them.
    virtual void OnConsoleInput(const std::string& text);

    // Hands a text to all that are there.
    static void SendToAll(const std::string& text);
    // The text without what follows secret words.
    static std::string ForLog(const std::string& text);

protected:
    void HandleLine(const std::string& line);
    void HandleCommand(const std::string& command, const std::string& argument);

private:
    const ConsoleCommand* Find(const std::string& lowerCaseWord) const;
    void ListCommands() const;
};

} // namespace zub::diag
