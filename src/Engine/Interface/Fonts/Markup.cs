using System.Globalization;

namespace PawBrawl.Engine.Interface.Fonts;

/// <summary>What marks change between two places of a text.</summary>
readonly record struct Mark(bool Bold, bool Underlined, Color? Color, float Opacity, float Scale, float Size, short Link)
{
    public static readonly Mark None = new(false, false, null, 1, 1, 0, -1);
}

/// <summary>
/// Splits a text into letters and their marks: b, u, color=NAME or #RRGGBB, alpha=#FF, size=30 or 75%, link="id". Anything
/// else in angle brackets is plain text.
/// </summary>
sealed class Markup
{
    public readonly List<(int Letter, int Mark)> Letters = [];
    public readonly List<Mark> Marks = [Mark.None];
    public readonly List<string> Links = [];
    readonly List<(string Tag, Mark Before)> m_Open = [];

    public void Read(string text, bool isPlain, Func<string, Color?> colorOf)
    {
        Letters.Clear();
        Marks.RemoveRange(1, Marks.Count - 1);
        Links.Clear();
        m_Open.Clear();
        for (int i = 0; i < text.Length; i++)
        {
            char c = text[i];
            if (c == '<' && !isPlain && TryTag(text, ref i, colorOf)) continue;
            // Shaped texts may hold U+0000, which stands for nothing.
            if (c is '\0' or '\r') continue;
            int letter = char.IsHighSurrogate(c) && i + 1 < text.Length && char.IsLowSurrogate(text[i + 1]) ? char.ConvertToUtf32(c, text[++i]) : c;
            Letters.Add((letter, Marks.Count - 1));
        }
    }

    bool TryTag(string text, ref int i, Func<string, Color?> colorOf)
    {
        int end = text.IndexOf('>', i);
        if (end < 0 || end - i > 80) return false;
        var tag = text.AsSpan(i + 1, end - i - 1);
        if (tag.Length > 1 && tag[0] == '/')
        {
            string name = tag[1..].ToString();
            int open = m_Open.FindLastIndex(o => o.Tag == name);
            if (open < 0) return IsTag(name) && Skip(ref i, end);
            Marks.Add(m_Open[open].Before);
            m_Open.RemoveRange(open, m_Open.Count - open);
            return Skip(ref i, end);
        }
        int equals = tag.IndexOf('=');
        string word = (equals < 0 ? tag : tag[..equals]).ToString();
        string value = equals < 0 ? "" : tag[(equals + 1)..].Trim('"').ToString();
        var before = Marks[^1];
        if (Change(word, value, before, colorOf) is not { } mark) return false;
        // "alpha" holds until it is changed again.
        if (word != "alpha") m_Open.Add((word, before));
        Marks.Add(mark);
        return Skip(ref i, end);
    }

    Mark? Change(string word, string value, Mark now, Func<string, Color?> colorOf)
    {
        switch (word)
        {
            case "b": return now with { Bold = true };
            case "u": return now with { Underlined = true };
            case "color": return (value.StartsWith('#') ? Color.TryParse(value, out var c) ? c : null : colorOf(value)) is { } color ? now with { Color = color } : null;
            case "alpha": return byte.TryParse(value.AsSpan().TrimStart('#'), NumberStyles.HexNumber, CultureInfo.InvariantCulture, out byte a) ? now with { Opacity = a / 255f } : null;
            case "size" when value.EndsWith('%'): return float.TryParse(value[..^1], CultureInfo.InvariantCulture, out float part) && part is > 0 and < 1000 ? now with { Scale = part / 100 } : null;
            case "size": return float.TryParse(value, CultureInfo.InvariantCulture, out float size) && size is > 0 and < 500 ? now with { Size = size } : null;
            case "link":
                Links.Add(value);
                return now with { Link = (short)(Links.Count - 1) };
            default: return null;
        }
    }

    static bool IsTag(string word) => word is "b" or "u" or "color" or "alpha" or "size" or "link";

    static bool Skip(ref int i, int end)
    {
        i = end;
        return true;
    }
}
