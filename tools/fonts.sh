#!/usr/bin/env bash
# Makes the fonts that Japanese, Chinese and Korean need, in .out/fonts, from where builds take them along: of a large font the
# letters that each of these languages writes, and all that its table has. Languages without a table get none.
set -euo pipefail
root=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)
# What builds take along only changes when a table brings a new letter.
tables=$root/content/Static/Localization to=$root/.out/fonts letters=$root/.out/letters
due=()
for language in Japanese ChineseSimplified Korean; do
    [ -f "$tables/$language.texts" ] || { rm -f "$to/$language"-*.otf "$letters/$language"; continue; }
    [ -f "$to/$language-Bold.otf" ] && [ "$letters/$language" -nt "${BASH_SOURCE[0]}" ] || rm -f "$letters/$language"
    [ "$letters/$language" -nt "$tables/$language.texts" ] || due+=("$language")
done
[ ${#due[@]} -eq 0 ] && exit
. "$root/tools/setup.sh"
need_packages fonts-noto-cjk python3-fonttools
mkdir -p "$to" "$letters"
cp -u /usr/share/doc/fonts-noto-cjk/copyright "$to/Noto Sans CJK.txt"
/usr/bin/python3 - "$tables" "$to" "$letters" "${due[@]}" <<'PYTHON'
import os, sys
from xml.etree import ElementTree
from fontTools import subset
from fontTools.ttLib import TTFont

tables, to, known, *due = sys.argv[1:]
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
for language in due:
    index, code, rows = languages[language]
    letters = set(in_code(code, rows))
    for text in ElementTree.parse(os.path.join(tables, language + ".texts")).iter("Text"):
        letters.update(text.get("text", ""))
    # Latin letters come from the game's main fonts.
    wanted = "".join(sorted(letter for letter in letters if ord(letter) > 0x24F))
    note = os.path.join(known, language)
    if os.path.exists(note) and open(note, encoding="utf-8").read() == wanted:
        os.utime(note)
        continue
    for weight in "Regular", "Bold":
        font = TTFont(noto % weight, fontNumber=index)
        options = subset.Options(layout_features=[], hinting=False, notdef_outline=True, name_IDs=[0, 1, 2, 4, 13, 14], drop_tables=["GSUB", "GPOS", "GDEF", "BASE", "VORG", "vhea", "vmtx", "DSIG"])
        maker = subset.Subsetter(options)
        maker.populate(text=wanted)
        maker.subset(font)
        made = os.path.join(to, "%s-%s.otf" % (language, weight))
        font.save(made + ".new")
        os.replace(made + ".new", made)
    with open(note, "w", encoding="utf-8") as file:
        file.write(wanted)
PYTHON
size=$(cat "$to"/*.otf | wc -c)
[ "$size" -lt 5000000 ] || { echo "The fonts for Japanese, Chinese and Korean take $size bytes, more than 5 MB." >&2; exit 1; }
