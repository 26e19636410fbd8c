# Sourced by the other scripts: makes sure that this machine has what the game needs.
# On Debian as root it installs what is missing; elsewhere it names the one command to run.

export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1 DOTNET_CLI_UI_LANGUAGE=en

command -v dotnet >/dev/null || { echo "The .NET 10 SDK is missing: https://dotnet.microsoft.com/download" >&2; exit 1; }

# Libraries that the window needs, as file:package; "virtual" adds those for machines without a screen.
# Behind it stand programs that are needed too, such as wine.
need_libraries() {
    [ "$(uname)" = Linux ] || return 0
    local missing=() pair program known
    known=$(PATH="$PATH:/sbin:/usr/sbin" ldconfig -p)
    for pair in libGL.so.1:libgl1 libX11.so.6:libx11-6 libXcursor.so.1:libxcursor1 libXi.so.6:libxi6 \
        libXinerama.so.1:libxinerama1 libXrandr.so.2:libxrandr2 libasound.so.2:libasound2; do
        case "$known" in *"${pair%%:*}"*) ;; *) missing+=("${pair##*:}") ;; esac
    done
    if [ "${1:-}" = virtual ]; then
        command -v Xvfb >/dev/null || missing+=(xvfb)
        case "$known" in *libXtst.so.6*) ;; *) missing+=(libxtst6) ;; esac # tests move the mouse with it
        { compgen -G '/usr/lib*/dri/swrast_dri.so' || compgen -G '/usr/lib/*/dri/swrast_dri.so'; } >/dev/null || missing+=(libgl1-mesa-dri)
    fi
    for program in "${@:2}"; do command -v "$program" >/dev/null || missing+=("$program"); done
    [ ${#missing[@]} -eq 0 ] && return 0

    if ! command -v apt-get >/dev/null; then
        echo "Please install these libraries first (Debian's names): ${missing[*]}" >&2
        exit 1
    fi
    if [ "$(id -u)" != 0 ]; then
        echo "Please run this first: sudo apt-get install ${missing[*]}" >&2
        exit 1
    fi
    echo "Installing ${missing[*]} ..."
    { apt-get update && DEBIAN_FRONTEND=noninteractive apt-get install -y --no-install-recommends "${missing[@]}"; } >/dev/null \
        || { echo "Could not install: ${missing[*]}" >&2; exit 1; }
}

# Usage: build PROJECT [options]
build() { quietly build "$@"; }

# Compiles the game and the runtime to machine code together, which halves the wait at each start. Takes a minute after a change of code.
game=.out/game/publish/Talvik/release/Talvik
publish_game() {
    [ -e "$game" ] || echo "Building the game; this takes a minute or two." >&2
    quietly publish src/Talvik --self-contained --artifacts-path "$PWD/.out/game"
}

# Fills the game's cache, so that no sound comes late at a player's first start. Needed again after a change of the game or its content,
# in which it tells all mistakes: the published game itself trusts what came with it.
prepare_game() {
    local prepared=.out/game/prepared
    [ -e "$prepared" ] && [ -z "$(find "${game%/*}" -type f -newer "$prepared" -print -quit)" ] && return
    echo "Making music, sounds and figures; this takes some 20 seconds, once." >&2
    "$game" --prepare
    touch "$prepared"
}

# Says something only when it fails, or has a warning: the few that stop no build, such as a known hole in a package.
# The compiler ends before it pays to count what its own hot code does. Without that it takes a sixth less of the processors.
quietly() {
    local output
    output=$(DOTNET_TieredPGO=0 dotnet "$@" --configuration Release --verbosity quiet 2>&1) || { printf '%s\n' "$output" >&2; exit 1; }
    grep ' warning ' <<<"$output" | sort -u >&2 || true
}
