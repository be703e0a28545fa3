#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace zub {

class KeyValueStore;

// One typed setting. It holds no value itself: every read goes to the store, so two of them with the same key
// see each other's writes. Secure ones live in the store of secrets.
class PrefBase {
public:
    // The key is lower-cased.
    explicit PrefBase(std::string_view key, bool secure = false);
    virtual ~PrefBase() = default;

    // The key under which the value is stored now.
    virtual std::string Key() const { return key_; }
    virtual bool Exists() const;
    // Without a save.
    void Delete();

protected:
    KeyValueStore& Store() const;
    void SaveIfPlain();

private:
    std::string key_;
    bool secure_;
};

// Only a stored 1 is true. A write is kept with the next save that anyone makes.
class PrefBool : public PrefBase {
public:
    explicit PrefBool(std::string_view key, bool defaultValue = false, bool secure = false)
        : PrefBase(key, secure), defaultValue_(defaultValue) {}

    bool Value() const;
    void SetValue(bool value);

private:
    bool defaultValue_;
};

class PrefFloat : public PrefBase {
public:
    explicit PrefFloat(std::string_view key, float defaultValue = 0, bool secure = false)
        : PrefBase(key, secure), defValue_(defaultValue) {}

    float Value() const;
    void SetValue(float value);

private:
    float defValue_;
};

class PrefString : public PrefBase {
public:
    using PrefBase::PrefBase;

    bool HasKey() const { return Exists(); }
    std::optional<std::string> StringValue() const;
    // No value deletes the key.
    void SetStringValue(std::optional<std::string> value);
};

// Settings that each signed-in user has for himself; while nobody is signed in they share one entry.
class UserPrefBool : public PrefBool {
public:
    explicit UserPrefBool(std::string_view key, bool secure = false) : PrefBool(key, false, secure) {}
    std::string Key() const override;
};

class UserPrefString : public PrefString {
public:
    using PrefString::PrefString;
    std::string Key() const override;
};

// Who is signed in. The session, which lives in a higher layer, tells it here; nobody is signed in until
// then.
class SignedInUser {
public:
    using NameSource = std::function<std::optional<std::string>()>;

    static std::optional<std::string> Name();
    static void SetNameSource(NameSource source);
};

} // namespace zub
