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
echo "at MainMenuLobby 120s" >second.script
for script in first second; do printf 'shot %s.png\nquit\n' $script >>$script.script; done

# start OPTIONS...: with nothing that this machine has to run .NET.
start() {
    local game=(env -u DOTNET_ROOT HOME="$work" PATH= PawBrawl/PawBrawl)
    if [ "$system" = windows ]; then
        game=(env WINEPREFIX="$work/wine" 'WINEDLLOVERRIDES=mshtml=;winedbg.exe=d' WINEDEBUG=-all DOTNET_EnableWriteXorExecute=0 wine PawBrawl/PawBrawl.exe)
    fi
    on_virtual_screen timeout 600 "${game[@]}" --size 640x360 "$@"
}

good=0 bad=0
if [ "$system" = linux ]; then
    # Developers' scenes would open with their own rights.
    start --scene PBDebugMenu >said.log 2>&1 </dev/null
    if [ $? -eq 2 ]; then good=1; else bad=1; cat said.log; fi
fi
for script in first second; do
    start --script $script.script >said.log 2>&1 </dev/null
    ended=$?
    # Wine sometimes falls over when a program ends, so there only the lobby's picture counts.
    if [ -s $script.png ] && { [ $ended -eq 0 ] || [ "$system" = windows ]; }; then good=$((good + 1)); else
        bad=$((bad + 1))
        cat said.log
    fi
done
echo "Archive for $system: $good passed, $bad failed"
[ "$bad" -eq 0 ]
