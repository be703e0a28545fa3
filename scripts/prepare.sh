#!/usr/bin/env bash
# What ./play and ./test share: installing what is missing, and building. Sourced by them, at the root.

fail() {
    echo "$*" >&2
    exit 1
}

missingPackages() {
    local package command
    while read -r package command; do
        if [[ -z $package || $package == \#* ]]; then continue; fi
        if [[ -n $command ]] && command -v "$command" >/dev/null; then continue; fi
        if [[ $(dpkg-query -W -f '${db:Status-Status}' "$package" 2>/dev/null) != installed ]]; then
            echo "$package"
        fi
    done <scripts/packages.txt
}

installDebianPackages() {
    local missing asRoot=()
    command -v dpkg-query >/dev/null ||
        fail "This is no Debian system: install what scripts/packages.txt names, then build with cmake (see README.md)."
    mapfile -t missing < <(missingPackages)
    if ((${#missing[@]} == 0)); then return; fi

    echo "These packages are missing: ${missing[*]}"
    if ((EUID != 0)); then
        command -v sudo >/dev/null || fail "Install them as root: apt-get install ${missing[*]}"
        asRoot=(sudo)
    fi
    if [[ -t 0 && -z ${CI:-} ]]; then
        local answer
        read -rp "Install them now? [Y/n] " answer
        if [[ $answer == [nN]* ]]; then fail "Nothing was installed."; fi
    fi
    "${asRoot[@]}" apt-get update -q
    "${asRoot[@]}" env DEBIAN_FRONTEND=noninteractive \
        apt-get install -y -q --no-install-recommends "${missing[@]}"
}

# Installs Debian's packages and the icons, unless these very lists were seen to already.
installPackages() {
    local wanted stamp=build/installed
    wanted=$(cat scripts/packages.txt package-lock.json)
    if [[ -d node_modules && -f $stamp && $(<"$stamp") == "$wanted" ]]; then return; fi
    installDebianPackages
    npm ci --ignore-scripts --no-audit --no-fund
    mkdir -p build
    echo "$wanted" >"$stamp"
}

# build TARGET...: the optimised build, with all cores. QUELT_WERROR=ON makes warnings errors.
build() {
    if [[ ! -f build/release/build.ninja || -n ${QUELT_WERROR:-} ]]; then
        cmake --preset release -DQUELT_WERROR="${QUELT_WERROR:-OFF}"
    fi
    cmake --build --preset release --target "$@"
}
