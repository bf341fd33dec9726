#!/usr/bin/env bash
# Makes the fonts that Japanese, Chinese and Korean need, in .out/fonts, from where builds take them along: of a large font the
# letters that each of these languages writes, and all that its table has. Languages without a table get none.
set -euo pipefail
root=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)
tables=$root/content/Static/Localization to=$root/.out/fonts
due=()
for language in Japanese ChineseSimplified Korean; do
    [ -f "$tables/$language.texts" ] || { rm -f "$to/$language"-*.otf; continue; }
    for made in "$to/$language"-{Regular,Bold}.otf; do
        [ "$made" -nt "$tables/$language.texts" ] && [ "$made" -nt "${BASH_SOURCE[0]}" ] || due+=("$language")
    done
done
[ ${#due[@]} -eq 0 ] && exit
. "$root/tools/setup.sh"
need_packages fonts-noto-cjk python3-fonttools
mkdir -p "$to"
cp /usr/share/doc/fonts-noto-cjk/copyright "$to/Noto Sans CJK.txt"
/usr/bin/python3 - "$tables" "$to" "${due[@]}" <<'PYTHON'
import os, sys
from xml.etree import ElementTree
from fontTools import subset
from fontTools.ttLib import TTFont

tables, to, *due = sys.argv[1:]
noto = "/usr/share/fonts/opentype/noto/NotoSansCJK-%s.ttc"


def in_code(code, rows):
    """The letters of a national standard's rows, of 94 each."""
    for row in rows:
        for column in range(1, 95):
            try:
                yield from bytes([0xA0 + row, 0xA0 + column]).decode(code)
            except UnicodeDecodeError:
                pass


# Which font of the collection, and the letters that texts and names are written in day by day.
languages = {
    "Japanese": (0, "euc_jp", range(1, 48)),
    "Korean": (1, "euc_kr", [1, 3, *range(16, 41)]),
    "ChineseSimplified": (2, "gb2312", [1, 3, *range(16, 56)]),
}
for language in sorted(set(due)):
    index, code, rows = languages[language]
    letters = set(in_code(code, rows))
    for text in ElementTree.parse(os.path.join(tables, language + ".texts")).iter("Text"):
        letters.update(text.get("text", ""))
    for weight in "Regular", "Bold":
        font = TTFont(noto % weight, fontNumber=index)
        options = subset.Options(layout_features=[], hinting=False, notdef_outline=True, name_IDs=[0, 1, 2, 4, 13, 14], drop_tables=["GSUB", "GPOS", "GDEF", "BASE", "VORG", "vhea", "vmtx", "DSIG"])
        maker = subset.Subsetter(options)
        # Latin letters come from the game's main fonts.
        maker.populate(unicodes=[ord(letter) for letter in letters if ord(letter) > 0x24F])
        maker.subset(font)
        made = os.path.join(to, "%s-%s.otf" % (language, weight))
        font.save(made + ".new")
        os.replace(made + ".new", made)
PYTHON
size=$(cat "$to"/*.otf | wc -c)
[ "$size" -lt 5000000 ] || { echo "The fonts for Japanese, Chinese and Korean take $size bytes, more than 5 MB." >&2; exit 1; }
