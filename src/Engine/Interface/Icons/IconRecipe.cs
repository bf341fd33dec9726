using System.Globalization;
using System.Text.RegularExpressions;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface.Drawing;

namespace PawBrawl.Engine.Interface.Icons;

/// <summary>
/// A picture written as text: layers "colour shape shape;" on a square of 100 units, y down, later ones on top. A colour
/// is RRGGBB with #, the name of a role, or * for the tint it is drawn in; +30 or -20 lightens or darkens it by that many
/// percent, and ^ after it keeps the layer inside of the art below. A first word "turn 45;" turns the whole, "volume 0;" takes away the light from above.
/// </summary>
public sealed partial class IconRecipe
{
    /// <summary>Units of the square to a texel, and how far outside of the square distances are kept.</summary>
    public const float c_Texel = 0.9f, c_Range = 12, c_Margin = 13;
    const int c_Side = (int)((100 + 2 * c_Margin) / c_Texel);

    readonly List<IconLayer> m_Layers = [];
    readonly float m_Turn;

    public IconRecipe(string text)
    {
        Text = text;
        foreach (string part in text.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            int space = part.IndexOf(' ');
            if (space < 0) throw new FormatException($"'{part}' has no shape");
            if (part[..space] == "turn") m_Turn = float.Parse(part[space..], CultureInfo.InvariantCulture) * MathF.PI / 180;
            else if (part[..space] == "volume") Volume = float.Parse(part[space..], CultureInfo.InvariantCulture);
            else m_Layers.Add(new IconLayer(part[..space], ReadShapes(part[space..])));
        }
        if (m_Layers.Count is 0 or > 60) throw new FormatException("an icon has 1 to 60 layers");
    }

    public string Text { get; }

    /// <summary>How much lighter it is above than below: 1 for all that stand alone, 0 for parts of a larger picture.</summary>
    public float Volume { get; } = 1;
    public IReadOnlyList<IconLayer> Layers => m_Layers;

    /// <summary>The outline of everything, then each layer.</summary>
    public FieldPicture[] Make()
    {
        var pictures = new byte[m_Layers.Count + 1][];
        for (int i = 0; i < pictures.Length; i++) pictures[i] = new byte[c_Side * c_Side];
        var (sin, cos) = MathF.SinCos(-m_Turn);
        for (int row = 0; row < c_Side; row++)
            for (int column = 0; column < c_Side; column++)
            {
                float x = (column + 0.5f) * c_Texel - c_Margin - 50, y = (row + 0.5f) * c_Texel - c_Margin - 50;
                (x, y) = (x * cos - y * sin + 50, x * sin + y * cos + 50);
                float all = 1e9f;
                int at = row * c_Side + column;
                for (int i = 0; i < m_Layers.Count; i++)
                {
                    float d = m_Layers[i].Distance(x, y);
                    if (m_Layers[i].StaysInside) d = MathF.Max(d, all);
                    else all = MathF.Min(all, d);
                    pictures[i + 1][at] = FieldPicture.Encode(d, c_Range);
                }
                pictures[0][at] = FieldPicture.Encode(all, c_Range);
            }
        const float corner = -c_Margin / c_Texel;
        return [.. pictures.Select(p => new FieldPicture(c_Side, c_Side, corner, corner, p).Trim())];
    }

    /// <summary>As a picture for the world, where no theme says what roles look like: only fixed colours show.</summary>
    public Texture Paint(int size)
    {
        var picture = new Texture(size, size);
        float unit = 100f / size;
        var (sin, cos) = MathF.SinCos(-m_Turn);
        for (int row = 0; row < size; row++)
            for (int column = 0; column < size; column++)
            {
                float x = (column + 0.5f) * unit - 50, y = (row + 0.5f) * unit - 50;
                (x, y) = (x * cos - y * sin + 50, x * sin + y * cos + 50);
                float all = 1e9f;
                var color = Color.Clear;
                foreach (var layer in m_Layers)
                {
                    float d = layer.Distance(x, y);
                    if (layer.StaysInside) d = MathF.Max(d, all);
                    else all = MathF.Min(all, d);
                    if (layer.Fixed is { } paint) color = Over(color, paint, Math.Clamp(0.5f - d / unit, 0, 1));
                }
                picture[column, row] = color;
            }
        return picture;
    }

    /// <summary>Whether there is any art at a point of the square.</summary>
    public bool Covers(float x, float y)
    {
        var (sin, cos) = MathF.SinCos(-m_Turn);
        (x, y) = ((x - 50) * cos - (y - 50) * sin + 50, (x - 50) * sin + (y - 50) * cos + 50);
        return m_Layers.Exists(l => !l.StaysInside && l.Distance(x, y) <= 0);
    }

    static Color Over(Color below, Color paint, float share)
    {
        if (share <= 0) return below;
        float opacity = share + below.A * (1 - share);
        return Color.Lerp(below, paint, share / opacity) with { A = opacity };
    }

    static List<IconShape> ReadShapes(string text)
    {
        var shapes = new List<IconShape>();
        foreach (Match m in Shape().Matches(text))
        {
            var part = m.Groups[1].Value switch { "-" => EIconPart.Cut, "&" => EIconPart.Overlap, _ => EIconPart.Add };
            shapes.Add(new IconShape(m.Groups[2].Value[0], part, IconShape.Numbers(m.Groups[3].Value)));
        }
        return shapes.Count > 0 ? shapes : throw new FormatException($"'{text.Trim()}' holds no shape");
    }

    [GeneratedRegex(@"([-&]?)([a-zA-Z])([^a-zA-Z&]*?)(?=\s*(?:[-&]?[a-zA-Z]|$))")]
    private static partial Regex Shape();
}

/// <summary>Shapes of one colour.</summary>
public sealed class IconLayer
{
    readonly List<IconShape> m_Shapes;

    internal IconLayer(string color, List<IconShape> shapes)
    {
        StaysInside = color.EndsWith('^');
        color = color.TrimEnd('^');
        int sign = color.IndexOfAny(['+', '-'], 1);
        if (sign > 0) Shade = float.Parse(color[sign..], CultureInfo.InvariantCulture) / 100;
        Role = sign > 0 ? color[..sign] : color;
        if (Role[0] == '#') Fixed = Color.Parse(Role);
        m_Shapes = shapes;
    }

    public bool StaysInside { get; }

    /// <summary>"*" for the tint, the name of a role, or a colour itself.</summary>
    public string Role { get; }
    public Color? Fixed { get; }

    /// <summary>-1 to 1: towards dark or white.</summary>
    public float Shade { get; }

    internal float Distance(float x, float y)
    {
        float d = 1e9f;
        foreach (var shape in m_Shapes)
        {
            float e = shape.Distance(x, y);
            d = shape.Part switch { EIconPart.Cut => MathF.Max(d, -e), EIconPart.Overlap => MathF.Max(d, e), _ => MathF.Min(d, e) };
        }
        return d;
    }
}
