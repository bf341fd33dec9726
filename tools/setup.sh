# Sourced by the programs of the top folder: sees to what the machine lacks, or says in one line what to install.
export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1 DOTNET_CLI_USE_MSBUILD_SERVER=0

need_dotnet() {
    command -v dotnet >/dev/null && dotnet --list-sdks | grep -q '^10\.' && return
    if command -v dpkg >/dev/null && ! dpkg -s dotnet-sdk-10.0 >/dev/null 2>&1; then
        need_packages dotnet-sdk-10.0
        return
    fi
    echo "Please install the .NET 10 SDK, so that 'dotnet --version' says 10." >&2
    exit 1
}

# need_packages PACKAGE...: installs Debian packages where that needs no password.
need_packages() {
    local missing=() p
    for p in "$@"; do dpkg -s "$p" 2>/dev/null | grep -q '^Status: install ok' || missing+=("$p"); done
    [ ${#missing[@]} -eq 0 ] && return
    local root=()
    [ "$(id -u)" -eq 0 ] || root=(sudo -n)
    if "${root[@]}" true 2>/dev/null && command -v apt-get >/dev/null; then
        echo "Installing ${missing[*]} ..."
        { "${root[@]}" apt-get install -y "${missing[@]}" || { "${root[@]}" apt-get update && "${root[@]}" apt-get install -y "${missing[@]}"; }; } >/dev/null 2>&1 && return
    fi
    echo "Please run: sudo apt-get install ${missing[*]}" >&2
    exit 1
}

# What a window needs; with "virtual", also a screen that nobody sees.
need_window() {
    command -v dpkg >/dev/null || return
    local packages=(libgl1 libgl1-mesa-dri libx11-6 libxrandr2 libxinerama1 libxcursor1 libxi6)
    [ "${1:-}" = virtual ] && packages+=(xvfb xauth)
    need_packages "${packages[@]}"
}

# Without -noreset a screen goes for a moment when its last window closes, and the next one finds none.
on_virtual_screen() { xvfb-run -a -s "-screen 0 1920x1080x24 -noreset" "$@"; }

# quietly COMMAND...: says nothing unless it fails.
quietly() {
    local said
    said=$("$@" 2>&1) || { printf '%s\n' "$said" >&2; return 1; }
}

# wants_help NAME ARGUMENTS...: with --help among them, prints the text of that name and needs no build for it.
wants_help() {
    local name=$1 text
    shift
    [[ " $* " == *" --help "* || " $* " == *" -h "* ]] || return
    text=$(sed -n "/string $name = \"\"\"/,/\"\"\";/{/\"\"\"/d;s/^        //;p}" "$root/src/Engine/Programs/ProgramOptions.cs")
    [ -n "$text" ] && printf '%s\n' "$text"
}

# publish PROJECT FOLDER: builds a program there, if anything has changed since it was last built. Two that are started
# at the same moment build one after the other.
publish() {
    mkdir -p "$root/.out"
    { flock 9 2>/dev/null; publish_alone "$@"; } 9>"$root/.out/lock"
}

publish_alone() {
    [ -f "$2/.built" ] && [ -z "$(find "$root/src" "$root/.out/fonts" "$root"/*.props "$root"/*.targets \( -name bin -o -name obj \) -prune -o -type f -newer "$2/.built" -print -quit 2>/dev/null)" ] && return
    need_dotnet
    echo "Building, about a minute the first time ..." >&2
    mkdir -p "$2" && touch "$2/.building"
    quietly dotnet publish "$root/src/$1" -c Release -o "$2" -p:QuickStart=true -v q --nologo 9>&- || return 1
    mv "$2/.building" "$2/.built"
}
