#!/usr/bin/env bash
# Starts what ./pack has made as somebody does who has no .NET: as a newcomer, then once more. tools/try-archive.sh linux
# also plays a match, on a server of its own; tools/try-archive.sh windows needs wine, which is too slow for that.
set -uo pipefail
root=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)
. "$root/tools/setup.sh"
system=$1 work=$(mktemp -d)
trap 'rm -rf "$work"' EXIT
need_window virtual
cd "$work"
case $system in
    linux) tar -xzf "$root"/.out/archives/PawBrawl-*-linux.tar.gz ;;
    windows) need_packages unzip && unzip -q "$root"/.out/archives/PawBrawl-*-windows.zip ;;
esac
sed -i 's/\("\(MatchDuration\|TimeMax\)":\) 180/\1 8/' PawBrawl/game/content/Services/titledata.json

echo newcomer >first.script
[ "$system" = windows ] || cat >>first.script <<'S'
press PlayButton
at WaitingRoom 120s
press ReadyButton
at Battlefield 120s
at ResultScreen 120s
press HomeButton
at MainMenuLobby 60s
S
echo quit >>first.script
cat >second.script <<'S'
at MainMenuLobby 120s
quit
S

# start SCRIPT: with nothing that this machine has to run .NET.
start() {
    local game=(env -u DOTNET_ROOT HOME="$work" PATH= PawBrawl/PawBrawl)
    if [ "$system" = windows ]; then
        # Wine's own pads fall over when a program ends.
        game=(env WINEPREFIX="$work/wine" 'WINEDLLOVERRIDES=mshtml,xinput1_4,xinput1_3,xinput1_2,xinput1_1,xinput9_1_0=;winedbg.exe=d' WINEDEBUG=-all DOTNET_EnableWriteXorExecute=0 wine PawBrawl/PawBrawl.exe)
    fi
    on_virtual_screen timeout 600 "${game[@]}" --size 640x360 --script "$1"
}

good=0 bad=0
for script in first second; do
    if start $script.script >said.log 2>&1 </dev/null; then good=$((good + 1)); else
        bad=$((bad + 1))
        cat said.log
    fi
done
echo "Archive for $system: $good passed, $bad failed"
[ "$bad" -eq 0 ]
