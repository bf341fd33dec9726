#!/usr/bin/env bash
# Gathers the licences of all that ships with the game from the packages themselves: tools/licences.sh FOLDER RUNTIME, after
# the game was published for that runtime (linux-x64). Fails when a package names a licence whose text it does not know.
set -euo pipefail
root=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)
to=$1 runtime=$2
assets=$root/src/Desktop/obj/project.assets.json
packages=$(sed -n '/"packageFolders"/{n;s/^ *"\(.*\)": {.*/\1/p;q}' "$assets")

newest() { ls -d "$packages/$1"/* | sort -V | tail -n 1; }
# take FILE FIRST LAST: its lines from one text to another.
take() { sed -n "/$2/,/$3/{p;/$3/q}" "$1" | tr -d '\r'; }
# field NUSPEC NAME
field() { sed -n "s/.*<$2[^>]*>\([^<]*\)<.*/\1/p" "$1" | head -n 1 | tr -d '\r'; }

mkdir -p "$to"
dotnet=$(newest "microsoft.netcore.app.runtime.$runtime") web=$(newest "microsoft.aspnetcore.app.runtime.$runtime")
cp "$dotnet/LICENSE.TXT" "$to/.NET.txt"
cp "$dotnet/THIRD-PARTY-NOTICES.TXT" "$to/.NET - parts by others.txt"
cp "$web/THIRD-PARTY-NOTICES.TXT" "$to/ASP.NET Core - parts by others.txt"
# Many packages only name a common licence. Its text stands in those of .NET.
take "$dotnet/LICENSE.TXT" 'Permission is hereby granted' '^SOFTWARE\.' >"$to/MIT.txt"
take "$dotnet/THIRD-PARTY-NOTICES.TXT" "This software is provided 'as-is'" 'any source distribution' >"$to/Zlib.txt"
take "$web/THIRD-PARTY-NOTICES.TXT" '^ *Apache License' 'END OF TERMS' >"$to/Apache-2.0.txt"
ofl=$(newest uno.fonts.roboto)/OFL.txt
take "$ofl" '^SIL OPEN FONT LICENSE' '^OTHER DEALINGS IN THE FONT' >"$to/OFL-1.1.txt"

{
    echo "PawBrawl is made with these packages. Licences that are only named here lie beside this list."
    sed -n 's/^ *"path": "\([^".]*[^"]*\)",\?$/\1/p' "$assets" | grep -v csproj | sort -u | while read -r path; do
        nuspec=$(ls "$packages/$path"/*.nuspec) id=$(field "$nuspec" id)
        licence=$(field "$nuspec" license) owner=$(field "$nuspec" copyright)
        texts=()
        for file in "$packages/$path"/{LICENSE,OFL,THIRD-PARTY-NOTICES}*; do
            [ -f "$file" ] || continue
            file=${file##*/}
            texts+=("$id - ${file%.*}.txt")
            cp "$packages/$path/$file" "$to/${texts[-1]}"
        done
        [ "${#texts[@]}" -eq 0 ] || [[ $licence != LICENSE* ]] || licence=
        # This one names none.
        [ "$id" != StbImageWriteSharp ] || licence=Unlicense
        [ -n "$licence${texts[*]}" ] || { echo "$id names no licence." >&2; exit 1; }
        for name in $licence; do
            [[ $name == AND || $name == OR || $name == Unlicense || -s $to/$name.txt ]] || { echo "The text of $id's licence '$name' is not known." >&2; exit 1; }
        done
        printf '\n%s %s %s\n    %s\n' "$id" "$(field "$nuspec" version)" "$(field "$nuspec" projectUrl)" "${owner:-$(field "$nuspec" authors)}"
        [ -z "$licence" ] || echo "    $licence"
        for text in "${texts[@]}"; do echo "    see \"$text\""; done
    done
    cat <<'PARTS'

What these packages carry in turn
    Open Sans: Copyright 2020 The Open Sans Project Authors (https://github.com/googlefonts/opensans). OFL-1.1
    Roboto: Copyright 2011 The Roboto Project Authors (https://github.com/googlefonts/roboto-classic). OFL-1.1
    raylib: Copyright Ramon Santamaria and others. Zlib
    GLFW: Copyright Marcus Geelnard, Camilla Löwy and others. Zlib
    cgltf by Johannes Kuhlmann, M3D by bzt, par_shapes by Philip Rideout, QOI and QOA by Dominic Szablewski, tinyobj_loader_c by Syoyo Fujita, vox_loader by Johann Nadalutti: each copyright its author. MIT
    stb by Sean Barrett and others, miniaudio and dr_libs by David Reid, sinfl and sdefl by Micha Mettke, msf_gif by Miles Fogle, jar_mod and jar_xm by Joshua Reisenauer, SQLite: free for everybody

"Unlicense" says that a work belongs to everybody.
PARTS
} >"$to/Packages.txt"
fonts=$root/.out/fonts
if compgen -G "$fonts/*.otf" >/dev/null; then
    cp "$fonts/Noto Sans CJK.txt" "$to/"
    printf '\nThe letters of Japanese, Chinese and Korean come from Noto Sans CJK: see "Noto Sans CJK.txt"\n' >>"$to/Packages.txt"
fi
chmod 644 "$to"/*
