#pragma once

#include "platform/core/scene/Component.h"

#include <optional>
#include <vector>

namespace platform {
class Button;
class InputField;
} // namespace platform

namespace quelt {

// Something that a key does on a form.
class KeyCommand : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Of several keys that are held, the one with the highest number counts.
    int CommandPriority = 0;

    // False when there was nothing to do: then another command may use the key.
    virtual bool ExecuteCommand() = 0;
    virtual void Activate() {}
    virtual void Deactivate() {}
};

// Clicks a button.
class PressButtonCommand : public KeyCommand {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Button> button;

    bool ExecuteCommand() override;
};

// The first of several commands that has something to do.
class KeyCommandsChain : public KeyCommand {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::vector<platform::Handle<KeyCommand>> commandsChan;

    bool ExecuteCommand() override;
    void Activate() override;
    void Deactivate() override;
};

// Goes from field to field; with none selected, to the first empty one.
class SelectNextInputStringCommand : public KeyCommand {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::vector<platform::Handle<platform::InputField>> selectableFields;
    std::optional<int> currentFieldIdx;

    bool ExecuteCommand() override;

private:
    int NextIndex() const;
};

} // namespace quelt
