#!/usr/bin/env bash
# Writes src/Game/CompiledMethods.txt anew: what .NET compiles under a player's eyes in his first match and in the shops, in his program and in the match's server.
# The game prepares it in the lobby. Takes five minutes, and needs a machine that does nothing else, as the server must have practised before. To be run when
# programs with a folder in PAWBRAWL_FRAMES write down frames that compiled much.
set -euo pipefail
root=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)
folder=$(mktemp -d)
trap 'rm -rf "$folder"' EXIT

# since TEXT PROGRAM: what it compiled after that text had come in its log.
since() { sed -n "/^#.*$1/,\$p" "$folder/compiled/$2"-* | grep -v '^#'; }

# What is prepared already would not be compiled again.
list=$root/src/Game/CompiledMethods.txt
: >"$list"
cat >"$folder/script" <<'END'
draw shots
newcomer
wait 900
press PlayButton
at WaitingRoom 180s
press ReadyButton
at Battlefield 60s
at MVP 300s
press GoOn
at ResultScreen 60s
press HomeButton
at MainMenuLobby 60s
wait 60
newcomer
press ShopButton
at EssentialShop 30s
wait 300
press OtherShopsButton
at ShopSelection 30s
press FashionButton
at FashionShop 30s
wait 60
quit
END
PAWBRAWL_COMPILED=$folder/compiled "$root/play" --size 640x360 --data "$folder/data" --script "$folder/script" >/dev/null
{ since 'Requesting multiplayer server' PawBrawl.Desktop; since 'A match for' PawBrawl.Server; } | LC_ALL=C sort -u >"$list"
