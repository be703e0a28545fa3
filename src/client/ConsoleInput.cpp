#include "client/ConsoleInput.h"

#include "foundation/Logging.h"
#include "foundation/Text.h"
#include "platform/core/scene/SceneManager.h"

namespace zub::diag {

namespace {

const zub::Member commandMembers[] = {
    Field<&ConsoleCommand::Command>("Command"),     Field<&ConsoleCommand::Description>("Description"),
    Field<&ConsoleCommand::Usage>("Usage"),         Field<&ConsoleCommand::IsSecret>("IsSecret"),
    Field<&ConsoleCommand::OnCommand>("OnCommand"),
};
const zub::Member members[] = {
    Field<&ConsoleInput::commands>("commands"),
    Field<&ConsoleInput::onInput>("onInput"),
};

// The word, and what follows it.
std::pair<std::string, std::string> wordAndArgument(std::string_view line) {
    line = Trim(line);
    const std::size_t space = std::min(line.find(' '), line.size());
    return {std::string(line.substr(0, space)), std::string(Trim(line.substr(space)))};
}

} // namespace

const zub::MemberTable ConsoleCommand::Members{"ConsoleCommand", nullptr, commandMembers};
const zub::MemberTable ConsoleInput::Members{"ConsoleInput", &Component::Members, members};

void ConsoleInput::OnConsoleInput(const std::string& text) {
    for (const std::string_view line : Split(text, ';')) HandleLine(std::string(line));
}

void ConsoleInput::HandleLine(const std::string& line) {
    if (line == "help") return ListCommands();
    const auto [command, argument] = wordAndArgument(line);
    HandleCommand(command, argument);
    onInput.Raise(std::string(Trim(line)));
}

void ConsoleInput::HandleCommand(const std::string& command, const std::string& argument) {
    const std::string word = ToLower(command);
    if (word == "help") {
        if (const ConsoleCommand* known = Find(argument))
            ZubLogger::Log("Description:\n" + known->Description + "\nUsage:\n" + known->Usage);
    } else if (const ConsoleCommand* known = Find(word)) {
        // The screen may go, and the command with it.
        const platform::Event<std::string> event = known->OnCommand;
        event.Raise(argument);
    }
}

const ConsoleCommand* ConsoleInput::Find(const std::string& lowerCaseWord) const {
    const auto found = std::ranges::find_if(
        commands, [&](const ConsoleCommand& command) { return ToLower(command.Command) == lowerCaseWord; });
    return found == commands.end() ? nullptr : &*found;
}

void ConsoleInput::ListCommands() const {
    std::string list = "Command list:\n";
    for (const ConsoleCommand& command : commands) list += "\t" + command.Command + "\n";
    ZubLogger::Log(list);
}

void ConsoleInput::SendToAll(const std::string& text) {
    for (const platform::Handle<ConsoleInput>& input : platform::FindAll<ConsoleInput>())
        if (input) input->OnConsoleInput(text);
}

std::string ConsoleInput::ForLog(const std::string& text) {
    const auto inputs = platform::FindAll<ConsoleInput>();
    std::string shown;
    for (const std::string_view line : Split(text, ';')) {
        const std::string word = wordAndArgument(line).first;
        const bool isSecret = std::ranges::any_of(inputs, [&](const platform::Handle<ConsoleInput>& input) {
            const ConsoleCommand* command = input->Find(ToLower(word));
            return command && command->IsSecret;
        });
        if (!shown.empty()) shown += ';';
        shown += isSecret ? word : std::string(line);
    }
    return shown;
}

} // namespace zub::diag
