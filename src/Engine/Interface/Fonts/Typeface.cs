using PawBrawl.Engine.Interface.Drawing;

namespace PawBrawl.Engine.Interface.Fonts;

/// <summary>A letter of a typeface, or of the one that stands in where it has none.</summary>
public sealed class Letter(Typeface face, int glyph)
{
    public Typeface Face { get; } = face;
    public int Glyph { get; } = glyph;
    public float Advance { get; } = glyph >= 0 ? face.File.Advance(glyph) : 0;

    internal readonly FieldCell Cell = new();
    internal readonly ulong Key = FieldStore.KeyOf($"{face.Name} {glyph} {face.TexelSize} {face.Range}");
}

/// <summary>A font as texts use it. Lengths are parts of the font size.</summary>
public sealed class Typeface
{
    readonly Dictionary<int, Letter> m_Letters = [];
    readonly Dictionary<(int, int), float> m_Kerning = [];
    readonly Typefaces m_All;

    /// <param name="texelSize">Texels of the distance field to the font size.</param>
    /// <param name="range">Texels that an outline may reach outwards.</param>
    internal Typeface(Typefaces all, string name, FontFile file, int texelSize, int range) =>
        (m_All, Name, File, TexelSize, Range) = (all, name, file, texelSize, range);

    public string Name { get; }
    public FontFile File { get; }
    public int TexelSize { get; }
    public int Range { get; }
    public float CapHeight => File.CapHeight;

    /// <summary>What bold words are set in.</summary>
    public Typeface Bold { get => field ?? this; internal set; }

    /// <summary>Never none: a letter that no font has is a box.</summary>
    public Letter Get(int letter)
    {
        if (m_Letters.TryGetValue(letter, out var known)) return known;
        int glyph = File.Glyph(letter);
        return m_Letters[letter] = glyph != 0 || letter == ' ' ? new Letter(this, glyph) : m_All.Elsewhere(letter, this);
    }

    /// <summary>Letters that other fonts stood in for are looked for again.</summary>
    internal void ForgetOthers()
    {
        foreach (int letter in m_Letters.Where(entry => entry.Value.Face != this).Select(static entry => entry.Key).ToList()) m_Letters.Remove(letter);
    }

    public float Kerning(Letter first, Letter second)
    {
        if (first.Face != this || second.Face != this) return 0;
        if (!m_Kerning.TryGetValue((first.Glyph, second.Glyph), out float kerning))
            m_Kerning[(first.Glyph, second.Glyph)] = kerning = File.Kerning(first.Glyph, second.Glyph);
        return kerning;
    }

    internal FieldPicture MakeField(int glyph) => GlyphField.Make(File.Outline(glyph), TexelSize, Range);
}
