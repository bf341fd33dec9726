#!/usr/bin/env bash
# Compiles and links every pair of shaders with the reference compiler, as the program puts them together. Drivers
# forgive different things; what passes here is plain GLSL. Warnings count as errors.
# With --costs it says instead how many instructions each takes for a pixel, to within a quarter of what a card's driver makes.
set -uo pipefail
root=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)
. "$root/tools/setup.sh"
need_packages glslang-tools spirv-tools
cd "$root/src/Engine.Desktop/Shaders" || exit 1
work=$(mktemp -d)
trap 'rm -rf "$work"' EXIT
costs=${1:-}

# source_of NAME [WORD...]
source_of() {
    printf '#version 330 core\n'
    [ $# -eq 1 ] || printf '#define %s\n' "${@:2}"
    awk 'function show(file, line, part) { while ((getline line < file) > 0) if (line ~ /^#include/) { split(line, part, "\""); show(part[2] ".glsl") } else print line }
        BEGIN { show(ARGV[1] ".glsl") }' "$1"
}

check() { # VERTEX FRAGMENT [WORD...]
    local said at
    at=$(mktemp -d "$work/XXXXXX")
    source_of "$1" "${@:3}" >"$at/x.vert"
    source_of "$2" "${@:3}" >"$at/x.frag"
    if [ "$costs" ]; then echo "$*: $(cost "$at")"
    elif said=$(glslangValidator -l "$at"/x.{vert,frag} 2>&1) && ! grep -q WARNING <<<"$said"; then echo good
    else printf '%s\n' "$*:" "$said" >&2; fi
}

# Loops are written out, then each part of a vector counts; cards multiply and add in one. Of effects one shape is
# counted, of the interface's boxes their inside: that is what most pixels take.
cost() { # FOLDER
    sed -i 's/^#version.*/#version 450 core\n#extension GL_EXT_control_flow_attributes : enable/; s/\bfor (/[[unroll]] for (/; 
        s/^flat in int shape;/const int shape = 4;/; s/^    if (covers .*return f;$/    return f;/' "$1/x.frag"
    glslangValidator -G --aml --amb -o "$1/x.spv" "$1/x.frag" >/dev/null &&
        spirv-opt --merge-return --inline-entry-points-exhaustive --eliminate-dead-functions --private-to-local --ssa-rewrite --ccp --loop-unroll -O -O "$1/x.spv" -o "$1/y.spv" &&
        spirv-dis --no-color --raw-id "$1/y.spv" | awk '
            BEGIN { split("FMix 2 Pow 3 Length 2 Normalize 2 FClamp 0 OpVectorShuffle 0 OpFNegate 0", w); for (i = 1; i in w; i += 2) weight[w[i]] = w[i + 1] }
            /OpTypeVector/ { wide[$1] = $5 }
            / = Op(FMul|VectorTimesScalar) / { product[$1] = 1 }
            / = OpF(Add|Sub) / && (product[$5] || product[$6]) { next }
            / = OpDot / { sum += 3; next }
            / = OpImage(S|Dref|.*Gather)/ { sum += 6; next }
            / = Op(ExtInst|F|I|S|U|Select|Logical|Image|Convert|Vector|Matrix|DPd|Bit|Shift|Is|Not)/ {
                what = $3 == "OpExtInst" ? $6 : $3
                sum += ($4 in wide ? wide[$4] : 1) * (what in weight ? weight[what] : 1)
            }
            /OpBranch|OpKill|OpSwitch/ { sum++ }
            END { print sum }'
}

all() {
    local name words
    for name in *_fragment.glsl; do
        name=${name%.glsl}
        case $name in
            toon_*) for words in {,SKIN}" "{,LEAF}" "{,ACTOR}; do check mesh_vertex "$name" $words & done ;;
            outline_*) for words in "" SKIN; do check mesh_vertex "$name" $words OUTLINE & done ;;
            depth_*) for words in "" SKIN; do check mesh_vertex "$name" $words & done ;;
            pattern_*) for words in NOISE BLADES STONES; do check screen_vertex "$name" $words & done ;;
            island_* | water_* | copy_*) check mesh_vertex "$name" & ;;
            effect_* | interface_*) check "${name%_*}_vertex" "$name" & ;;
            *) check screen_vertex "$name" & ;;
        esac
    done
    wait
}

if [ "$costs" ]; then all | sort; exit; fi
all >"$work/results" 2>"$work/faults"
cat "$work/faults" >&2
good=$(grep -c good "$work/results") bad=$(grep -c ':$' "$work/faults")
echo "Shaders: $good passed, $bad failed"; [ "$bad" -eq 0 ] && [ "$good" -gt 0 ]
