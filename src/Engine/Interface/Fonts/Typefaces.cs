namespace PawBrawl.Engine.Interface.Fonts;

/// <summary>The game's own fonts, and others for letters that these lack: <see cref="OtherFonts"/>.</summary>
public sealed class Typefaces
{
    readonly OtherFonts m_Light, m_Bold;
    readonly HashSet<int> m_Missing = [];

    public Typefaces()
    {
        Title = Open("Title", OwnFile("Roboto-Black.ttf"), 64, 11);
        Strong = Open("Strong", OwnFile("OpenSans-ExtraBold.ttf"), 52, 8);
        Body = Open("Body", OwnFile("OpenSans-SemiBold.ttf"), 52, 8);
        Body.Bold = Strong;
        (m_Light, m_Bold) = (new(this, bold: false), new(this, bold: true));
    }

    /// <summary>Headings, buttons, numbers and names.</summary>
    public Typeface Title { get; }

    /// <summary>Titles of rows and cards, and bold words.</summary>
    public Typeface Strong { get; }

    /// <summary>For reading.</summary>
    public Typeface Body { get; }

    /// <summary>The English name of the language that is spoken. Chinese and Japanese write the same letters in other shapes.</summary>
    public string Language
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            foreach (var face in (ReadOnlySpan<Typeface>)[Title, Strong, Body]) face.ForgetOthers();
        }
    } = "English";

    /// <summary>Words that lines do not cut, of a language that has no gaps between them. Without them any letter may end a line.</summary>
    public HashSet<string> Words { get; set; } = [];

    public Typeface Get(EFont font) => font switch { EFont.Title => Title, EFont.Strong => Strong, _ => Body };

    /// <summary>Whether the fonts that come with the game have this letter, so that it is there on every machine.</summary>
    public bool ComesWithGame(int letter) => Body.File.Glyph(letter) != 0 && Title.File.Glyph(letter) != 0 && Strong.File.Glyph(letter) != 0 || m_Light.ComesWithGame(letter, Language) && m_Bold.ComesWithGame(letter, Language);

    /// <summary>Japanese, Chinese and Korean have fonts of their own, which are made by a tool and taken along by the next build.</summary>
    public bool LacksOwnFont => m_Light.IsMissing(Language) || m_Bold.IsMissing(Language);

    internal Letter Elsewhere(int letter, Typeface asked)
    {
        if ((asked == Body ? m_Light : m_Bold).Find(letter, Language) is { } found) return found;
        if (m_Missing.Add(letter)) Log.Warning($"No font has the letter U+{letter:X4}.");
        return new Letter(asked, 0);
    }

    internal static string OwnFile(string name) => Path.Combine(AppContext.BaseDirectory, "Fonts", name);

    Typeface Open(string name, string path, int texelSize, int range) => new(this, name, new FontFile(File.ReadAllBytes(path)), texelSize, range);
}
