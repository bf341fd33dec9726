using System.Runtime.InteropServices;

namespace PawBrawl.Engine.Interface.Fonts;

/// <summary>
/// The fonts, in one weight, that letters come from which the game's main ones lack. For Japanese, Chinese and Korean some come
/// with the game, those of the language that is spoken first; then all that the machine has.
/// </summary>
/// <param name="bold">For headings and bold words.</param>
sealed class OtherFonts(Typefaces all, bool bold)
{
    const int c_FirstPicture = 0x2E80;

    static readonly string[] s_Likely =
        ["notosans", "dejavusans", "segoeui", "arialuni", "arial", "tahoma", "msyh", "simsun", "malgun", "meiryo", "yugoth", "pingfang", "hiragino", "applesdgothic", "geeza", "freesans", "droidsans", "wqy", "unifont"];

    /// <summary>Which fonts of machines have a language's shapes. One file may hold those of several, told apart by the end of their names.</summary>
    static readonly (string Language, string Part, string[] Likely)[] s_Pictures =
    [
        ("Japanese", "JP", ["notosansjp", "notosanscjk", "yugoth", "meiryo", "hiraginosansw", "hiraginokaku", "ヒラギノ", "msgothic", "ipagothic", "takao"]),
        ("ChineseSimplified", "SC", ["notosanssc", "notosanscjk", "msyh", "pingfang", "stheiti", "hiraginosansgb", "simhei", "wqy", "simsun", "droidsansfallback"]),
        ("Korean", "KR", ["notosanskr", "notosanscjk", "malgun", "applesdgothic", "nanumgothic", "gulim"]),
    ];

    readonly Dictionary<(string Path, string Part), Typeface?> m_Open = [];
    readonly Lazy<List<(string Path, string Name)>> m_OfMachine = new(static () => [.. FindAll()]);

    /// <summary>None when no font has it.</summary>
    public Letter? Find(int letter, string language)
    {
        foreach (var (path, part) in letter >= c_FirstPicture ? Pictures(language).Concat(Usual()) : Usual().Concat(Pictures(language)))
            if (Open(path, part) is { } face && face.File.Glyph(letter) is not 0 and var glyph) return new Letter(face, glyph);
        return null;
    }

    /// <summary>The language needs a font that the game brings, and this build took none along.</summary>
    public bool IsMissing(string language) => Array.Exists(s_Pictures, pictures => pictures.Language == language) && Open(Own(language), "") == null;

    public bool ComesWithGame(int letter, string language) => Open(Own(language), "")?.File.Glyph(letter) is > 0;

    string Own(string language) => Typefaces.OwnFile($"{language}-{(bold ? "Bold" : "Regular")}.otf");

    /// <summary>The language's own first: its shapes are the right ones also for letters that others write too.</summary>
    IEnumerable<(string Path, string Part)> Pictures(string language)
    {
        var languages = s_Pictures.OrderByDescending(l => l.Language == language).ToArray();
        foreach (var (name, _, _) in languages) yield return (Own(name), "");
        foreach (var (_, part, likely) in languages)
            foreach (string start in likely)
                foreach (var font in m_OfMachine.Value.Where(font => font.Name.StartsWith(start)).OrderBy(Weight).ThenBy(static font => font.Name.Length)) yield return (font.Path, part);
    }

    /// <summary>Those with many scripts first.</summary>
    IEnumerable<(string Path, string Part)> Usual() => m_OfMachine.Value.Select(static font => (font.Path, font.Name, Rank: Array.FindIndex(s_Likely, font.Name.StartsWith)))
        .Where(static font => font.Rank >= 0).OrderBy(static font => font.Rank).ThenBy(font => Weight((font.Path, font.Name))).ThenBy(static font => font.Name.Length).ThenBy(static font => font.Name, StringComparer.Ordinal)
        .Select(static font => (font.Path, ""));

    bool Weight((string Path, string Name) font) => font.Name.Contains("bold") || font.Name.EndsWith("bd") ? !bold : bold;

    /// <param name="part">The end of a font's name in a collection; the first one serves when none is called so.</param>
    Typeface? Open(string path, string part)
    {
        if (m_Open.TryGetValue((path, part), out var known)) return known;
        return m_Open[(path, part)] = TryOpen(path, part);
    }

    Typeface? TryOpen(string path, string part)
    {
        try
        {
            if (!File.Exists(path)) return null;
            byte[] data = File.ReadAllBytes(path);
            int index = FontFile.FindIn(data, part);
            return new Typeface(all, $"{Path.GetFileName(path)} {index}", new FontFile(data, index), 52, 8);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException or KeyNotFoundException or ArgumentException or IndexOutOfRangeException) { return null; }
    }

    /// <summary>Upright fonts of the machine.</summary>
    static IEnumerable<(string Path, string Name)> FindAll()
    {
        string home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        string[] folders = RuntimeInformation.IsOSPlatform(OSPlatform.Windows) ? [Environment.GetFolderPath(Environment.SpecialFolder.Fonts)]
            : RuntimeInformation.IsOSPlatform(OSPlatform.OSX) ? ["/System/Library/Fonts", "/Library/Fonts", Path.Combine(home, "Library/Fonts")]
            : ["/usr/share/fonts", "/usr/local/share/fonts", Path.Combine(home, ".fonts"), Path.Combine(home, ".local/share/fonts")];
        var rules = new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true };
        return folders.Where(Directory.Exists).SelectMany(f => Directory.EnumerateFiles(f, "*.?t?", rules)).Where(f => Path.GetExtension(f).ToLowerInvariant() is ".ttf" or ".ttc" or ".otf")
            .Select(path => (Path: path, Name: Path.GetFileNameWithoutExtension(path).ToLowerInvariant().Replace(" ", "")))
            .Where(static f => !f.Name.Contains("italic") && !f.Name.Contains("oblique") && !f.Name.Contains("mono"));
    }
}
