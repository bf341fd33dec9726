using System.Runtime.InteropServices;

namespace PawBrawl.Engine.Interface.Fonts;

/// <summary>The game's own fonts, and those of the machine for letters that ours lack.</summary>
public sealed class Typefaces
{
    static readonly string[] s_Likely =
        ["notosans", "dejavusans", "segoeui", "arialuni", "arial", "tahoma", "msyh", "simsun", "malgun", "meiryo", "yugoth", "pingfang", "hiragino", "applesdgothic", "geeza", "freesans", "droidsans", "wqy", "unifont"];

    readonly Borrowed m_Light = new(bold: false), m_Bold = new(bold: true);
    readonly HashSet<int> m_Missing = [];

    /// <summary>Fonts of the machine in use, and those not looked at yet.</summary>
    sealed class Borrowed(bool bold)
    {
        public readonly List<Typeface> Faces = [];
        public readonly Lazy<Queue<string>> Others = new(() => new Queue<string>(MachineFonts(bold)));
    }

    public Typefaces()
    {
        string folder = Path.Combine(AppContext.BaseDirectory, "Fonts");
        Title = Open("Title", Path.Combine(folder, "Roboto-Black.ttf"), 64, 11);
        Strong = Open("Strong", Path.Combine(folder, "OpenSans-ExtraBold.ttf"), 52, 8);
        Body = Open("Body", Path.Combine(folder, "OpenSans-SemiBold.ttf"), 52, 8);
        Body.Bold = Strong;
    }

    /// <summary>Headings, buttons, numbers and names.</summary>
    public Typeface Title { get; }

    /// <summary>Titles of rows and cards, and bold words.</summary>
    public Typeface Strong { get; }

    /// <summary>For reading.</summary>
    public Typeface Body { get; }

    public Typeface Get(EFont font) => font switch { EFont.Title => Title, EFont.Strong => Strong, _ => Body };

    internal Letter Elsewhere(int letter, Typeface asked)
    {
        var borrowed = asked == Body ? m_Light : m_Bold;
        foreach (var face in borrowed.Faces)
            if (face.File.Glyph(letter) is not 0 and var glyph) return new Letter(face, glyph);
        while (borrowed.Others.Value.TryDequeue(out string? path))
        {
            if (TryOpen(path) is not { } face) continue;
            borrowed.Faces.Add(face);
            if (face.File.Glyph(letter) is not 0 and var glyph) return new Letter(face, glyph);
        }
        if (m_Missing.Add(letter)) Log.Warning($"No font has the letter U+{letter:X4}.");
        return new Letter(asked, 0);
    }

    Typeface Open(string name, string path, int texelSize, int range) => new(this, name, new FontFile(File.ReadAllBytes(path)), texelSize, range);

    Typeface? TryOpen(string path)
    {
        try { return Open(Path.GetFileName(path), path, 52, 8); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException or KeyNotFoundException or ArgumentException or IndexOutOfRangeException) { return null; }
    }

    /// <summary>Upright fonts, those with many scripts and of the right weight first.</summary>
    static IEnumerable<string> MachineFonts(bool bold)
    {
        string home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        string[] folders = RuntimeInformation.IsOSPlatform(OSPlatform.Windows) ? [Environment.GetFolderPath(Environment.SpecialFolder.Fonts)]
            : RuntimeInformation.IsOSPlatform(OSPlatform.OSX) ? ["/System/Library/Fonts", "/Library/Fonts", Path.Combine(home, "Library/Fonts")]
            : ["/usr/share/fonts", "/usr/local/share/fonts", Path.Combine(home, ".fonts"), Path.Combine(home, ".local/share/fonts")];
        var rules = new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true };
        return folders.Where(Directory.Exists).SelectMany(f => Directory.EnumerateFiles(f, "*.?t?", rules)).Where(f => Path.GetExtension(f).ToLowerInvariant() is ".ttf" or ".ttc" or ".otf")
            .Select(path => (Path: path, Name: Path.GetFileNameWithoutExtension(path).ToLowerInvariant().Replace(" ", "")))
            .Select(f => (f.Path, f.Name, Rank: Array.FindIndex(s_Likely, f.Name.StartsWith)))
            .Where(f => f.Rank >= 0 && !f.Name.Contains("italic") && !f.Name.Contains("oblique") && !f.Name.Contains("mono"))
            .OrderBy(f => f.Rank).ThenBy(f => f.Name.Contains("bold") || f.Name.EndsWith("bd") ? !bold : bold).ThenBy(f => f.Name.Length).ThenBy(f => f.Name, StringComparer.Ordinal).Select(f => f.Path);
    }
}
