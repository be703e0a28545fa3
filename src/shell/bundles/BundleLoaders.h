#pragma once

#include "shell/bundles/IBundleLoader.h"

// Loaders to be put around one another, and the one for files.

namespace quelt {

// Takes bundles from files on this machine.
class FileBundleLoader : public IBundleLoader {
public:
    // Where the bundle of a name lies.
    using PathFunc = std::function<std::string(const std::string& bundleName)>;

    explicit FileBundleLoader(PathFunc pathFunc) : remapper_(std::move(pathFunc)) {}
    zub::Routine LoadBundleAsync(RoutineHost owner, std::string bundleName, OnBundle onSuccess,
                                 OnFailure onFailure) override;

private:
    PathFunc remapper_;
};

// Asks for every bundle by another name.
class FilterLoader : public IBundleLoader {
public:
    using NameFilter = std::function<std::string(const std::string& bundleName)>;

    FilterLoader(BundleLoaderPtr loader, NameFilter nameFilter)
        : loader_(std::move(loader)), nameFilter_(std::move(nameFilter)) {}
    zub::Routine LoadBundleAsync(RoutineHost owner, std::string bundleName, OnBundle onSuccess,
                                 OnFailure onFailure) override;

private:
    BundleLoaderPtr loader_;
    NameFilter nameFilter_;
};

// Waits first, to try out how the game feels with a slow network.
class DelayBundleLoader : public IBundleLoader {
public:
    DelayBundleLoader(BundleLoaderPtr innerLoader, float delaySecs)
        : innerLoader_(std::move(innerLoader)), delay_(delaySecs) {}
    zub::Routine LoadBundleAsync(RoutineHost owner, std::string bundleName, OnBundle onSuccess,
                                 OnFailure onFailure) override;

private:
    BundleLoaderPtr innerLoader_;
    float delay_;
};

// Gives up after some seconds. The load itself goes on, and what it brings later is dropped.
class TimeoutBundleLoader : public IBundleLoader {
public:
    TimeoutBundleLoader(BundleLoaderPtr loader, float timeout)
        : loader_(std::move(loader)), timeout_(timeout) {}
    zub::Routine LoadBundleAsync(RoutineHost owner, std::string bundleName, OnBundle onSuccess,
                                 OnFailure onFailure) override;

private:
    BundleLoaderPtr loader_;
    float timeout_;
};

// Asks a second loader for what the first cannot get.
class FallbackBundleLoader : public IBundleLoader {
public:
    FallbackBundleLoader(BundleLoaderPtr loader, BundleLoaderPtr fallbackLoader)
        : loader_(std::move(loader)), fallbackLoader_(std::move(fallbackLoader)) {}
    zub::Routine LoadBundleAsync(RoutineHost owner, std::string bundleName, OnBundle onSuccess,
                                 OnFailure onFailure) override;

private:
    BundleLoaderPtr loader_;
    BundleLoaderPtr fallbackLoader_;
};

// Fails at once while there is no network.
class ConnectivityCheckBundleLoader : public IBundleLoader {
public:
    explicit ConnectivityCheckBundleLoader(BundleLoaderPtr loader) : loader_(std::move(loader)) {}
    zub::Routine LoadBundleAsync(RoutineHost owner, std::string bundleName, OnBundle onSuccess,
                                 OnFailure onFailure) override;

private:
    BundleLoaderPtr loader_;
};

} // namespace quelt
