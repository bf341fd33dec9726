#!/usr/bin/env bash
# Writes src/Game/CompiledMethods.txt anew: what .NET compiles under a player's eyes in his first match and in the shop, in his program and in the match's server.
# The game prepares it in the lobby. To be run when programs with a folder in PAWBRAWL_FRAMES write down frames that compiled much.
set -euo pipefail
root=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)
folder=$(mktemp -d)
trap 'rm -rf "$folder"' EXIT
export LC_ALL=C

# record NAME SCRIPT: what is prepared already would not be compiled again, so this is done without a list.
record() {
    printf '%b' "$2" >"$folder/$1.script"
    PAWBRAWL_COMPILED=$folder/$1 "$root/play" --size 640x360 --data "$folder/data" --script "$folder/$1.script" >/dev/null
}

# added PROGRAM: what it compiled in the match and not before it.
added() { comm -13 <(sort -u "$folder/lobby/$1"-*) <(sort -u "$folder/match/$1"-*); }

list=$root/src/Game/CompiledMethods.txt
: >"$list"
lobby='draw shots\nnewcomer\nwait 1200\n'
record lobby "${lobby}quit"
rm -rf "$folder/data"
record match "${lobby}press PlayButton\nat WaitingRoom 180s\npress ReadyButton\nat Battlefield 60s\nbotplay\nat MVP 300s\npress GoOn\nat ResultScreen 60s\npress HomeButton
at MainMenuLobby 60s\nwait 60\nnewcomer\npress ShopButton\nat EssentialShop 30s\nwait 300\nquit"
{ added PawBrawl.Desktop; added PawBrawl.Server; } | sort -u >"$list"
