using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface.Fonts;

namespace PawBrawl.Engine.Interface.Drawing;

/// <summary>
/// Turns what graphics show into quads. Graphics work in their own units: origin in the pivot, y up.
/// </summary>
public sealed partial class Painter
{
    readonly DrawList m_List;
    readonly FieldAtlas m_Atlas;
    readonly RowTable m_Rows;
    Matrix3x2 m_Place;
    ((BoxLook? Look, float Height, BoxState State, Vector4? Radius) Key, int Row) m_LastBox;
    (Color Color, float Opacity, uint Packed) m_LastColor;

    internal Painter(DrawList list, FieldAtlas atlas, RowTable rows, Theme theme, Typefaces faces) =>
        (m_List, m_Atlas, m_Rows, Theme, Faces) = (list, atlas, rows, theme, faces);

    public Theme Theme { get; }
    public Typefaces Faces { get; }

    /// <summary>Of the object being painted, together with all around it.</summary>
    public float Opacity { get; internal set; } = 1;

    /// <summary>How much of its colour what is painted now has lost, 0 to 1.</summary>
    public float Grey { get; internal set; }

    /// <summary>Of boxes at their lower edge, instead of their tint.</summary>
    internal Color? LowerTint { get; set; }

    /// <summary>The same at their right edge, and at the corner between the two.</summary>
    internal Color? RightTint { get; set; }
    internal Color? LowerRightTint { get; set; }

    /// <summary>The box that what is painted now stands on.</summary>
    public BoxLook? Ground { get; internal set; }

    /// <summary>The control that what is painted now belongs to.</summary>
    public Control? Control { get; internal set; }

    /// <summary>Something was left out because it is still being made.</summary>
    internal bool HasGaps { get; private set; }

    internal Matrix3x2 Place { get => m_Place; set => m_Place = value; }

    /// <summary>All there is to paint on.</summary>
    internal Rect Canvas { get; init; }

    /// <param name="state">Of the control it belongs to: raised boxes sink, and all react to the pointer.</param>
    /// <param name="filled">The part of a ring that is drawn.</param>
    public void Box(Rect rect, BoxLook look, Color tint, BoxState state = default, float filled = 1, Vector4? radius = null)
    {
        if (rect.Width <= 0 || rect.Height <= 0) return;
        float lip = look.LipOf(rect.Height), sunk = look.Raised ? MathF.Max(0, lip - 2) * state.Pressed : 0;
        // Most screens show the same box many times in a row.
        var key = (look, rect.Height, state, radius);
        if (m_LastBox.Key != key) m_LastBox = (key, m_Rows.Find(RowOf(look, rect.Height, lip, sunk, state, radius)));
        rect = rect with { Height = rect.Height - sunk };
        float reach = look.EdgeWidth + 3 + (look.Shadow.W > 0 ? look.Shadow.Z + MathF.Max(MathF.Abs(look.Shadow.X), MathF.Abs(look.Shadow.Y)) : 0);
        var half = rect.Size / 2;
        var quad = QuadAt(rect.Grow(reach));
        quad.Row = m_LastBox.Row;
        quad.Shape = half;
        quad.Inner = new(-half.X - reach, -half.Y - reach, half.X + reach, half.Y + reach);
        quad.Extra = filled;
        quad.Tint(Pack(tint), Pack(LowerTint ?? tint));
        if (RightTint is { } right) (quad.TopRight, quad.BottomRight) = (Pack(right), Pack(LowerRightTint ?? right));
        m_List.Add(quad);
        bool isSolid = Opacity >= 1 && Clip < 0 && lip <= 0 && look is { RingWidth: 0, Top.A: >= 1, Bottom.A: >= 1 } && (radius ?? look.RadiusOf(rect.Height)) == Vector4.Zero
            && (quad.Top & quad.Bottom & quad.TopRight & quad.BottomRight) >> 24 == byte.MaxValue;
        if (isSolid && CoversCanvas(rect)) m_List.Cover();
    }

    bool CoversCanvas(Rect rect)
    {
        if (m_Place.M12 != 0 || m_Place.M21 != 0) return false;
        Vector2 min = Vector2.Transform(rect.Min, m_Place), max = Vector2.Transform(rect.Max, m_Place), slack = new(0.01f);
        return Vector2.Clamp(Canvas.Min, min - slack, max + slack) == Canvas.Min && Vector2.Clamp(Canvas.Max, min - slack, max + slack) == Canvas.Max;
    }

    static Row RowOf(BoxLook look, float height, float lip, float sunk, BoxState state, Vector4? radius)
    {
        var shadow = Vector4.Lerp(look.Shadow, new Vector4(0, 2, 3, look.Shadow.W), look.Raised ? state.Pressed : 0);
        var row = new Row();
        Color top = look.Top, bottom = look.Bottom;
        if (state.Hovered > 0) (top, bottom) = (Shade(top, 0.14f * state.Hovered), Shade(bottom, 0.14f * state.Hovered));
        if (state.Pressed > 0 && look.Raised) (top, bottom) = (Color.Lerp(top, look.Lip, 0.16f * state.Pressed), Color.Lerp(bottom, look.Lip, 0.16f * state.Pressed));
        row[0] = new(lip - sunk, look.EdgeWidth, look.RingWidth, 0);
        row[1] = radius ?? look.RadiusOf(height);
        row[2] = ToVector(top);
        row[3] = ToVector(bottom);
        row[4] = ToVector(look.Edge);
        row[5] = ToVector(look.Lip);
        row[6] = ToVector(look.Highlight) * new Vector4(1, 1, 1, look.Raised ? 1 - 0.55f * state.Pressed : 1);
        row[7] = new(look.HighlightWidth, look.HighlightSoft, look.Facet, look.Pattern);
        row[8] = shadow;
        row[9] = ToVector(look.ShadowColor);
        row[10] = ToVector(look.Line);
        return row;
    }

    /// <summary>A soft ellipse of light or shade.</summary>
    public void Glow(Rect rect, Color color)
    {
        var row = new Row();
        row[8] = new(0, 0, 0.98f, 1);
        row[0] = new(0, 0, -1, 0);
        var quad = QuadAt(rect);
        quad.Row = m_Rows.Find(row);
        quad.Shape = rect.Size / 2;
        quad.Inner = new(-1, -1, 1, 1);
        quad.Tint(Pack(color), Pack(color));
        m_List.Add(quad);
    }

    /// <summary>A picture made of shapes, as large as fits.</summary>
    /// <param name="color">Multiplies all of it.</param>
    /// <param name="tint">For layers without a colour of their own.</param>
    public void Icon(Sprite sprite, Rect rect, Color color, Color tint, float outline, float drop, Color outlineColor)
    {
        var recipe = sprite.Recipe!;
        if (!IsReady(sprite)) return;
        float size = MathF.Min(rect.Width, rect.Height), texel = size / 100 * Icons.IconRecipe.c_Texel, range = 2 * Icons.IconRecipe.c_Range * size / 100;
        var corner = new Vector2(rect.Center.X - size / 2, rect.Center.Y + size / 2);
        var whole = sprite.Cells[0];
        var around = outlineColor * color;
        if (drop > 0) Field(whole, corner - new Vector2(0, drop), texel, range, outline, around, around);
        if (outline > 0) Field(whole, corner, texel, range, outline, around, around);
        for (int i = 0; i < recipe.Layers.Count; i++)
        {
            var layer = recipe.Layers[i];
            var cell = sprite.Cells[i + 1];
            if (cell.Width == 0) continue;
            var own = Shade(layer.Fixed ?? (layer.Role == "*" ? tint : Theme.Find(layer.Role) ?? Color.White), layer.Shade);
            // Lighter above and darker below the middle of the picture: free volume.
            float from = corner.Y + cell.Y * -texel, to = from - cell.Height * texel, middle = rect.Center.Y, span = size * 0.84f;
            Color At(float y) => Shade(own, Math.Clamp((y - middle) / span, -0.5f, 0.5f) * 0.2f * recipe.Volume) * color;
            Field(cell, corner, texel, range, 0, At(from), At(to));
        }
    }

    /// <summary>The outer shape of such a picture, in one colour.</summary>
    public void Silhouette(Sprite sprite, Rect rect, Color color)
    {
        if (!IsReady(sprite)) return;
        float size = MathF.Min(rect.Width, rect.Height);
        Field(sprite.Cells[0], new(rect.Center.X - size / 2, rect.Center.Y + size / 2), size / 100 * Icons.IconRecipe.c_Texel, 2 * Icons.IconRecipe.c_Range * size / 100, 0, color, color);
    }

    /// <summary>A texture or a part of it; what has borders keeps them.</summary>
    /// <param name="borders">Units to a pixel of the borders.</param>
    public void Picture(Sprite sprite, Rect rect, Color tint, float borders = 1)
    {
        var texture = sprite.Texture!;
        var part = sprite.Part;
        if (sprite.Border == default)
        {
            Picture(texture, rect, part, tint);
            return;
        }
        var b = sprite.Border;
        float shrink = MathF.Min(borders, MathF.Min(rect.Width / MathF.Max(1, b.X + b.Z), rect.Height / MathF.Max(1, b.Y + b.W)));
        Span<float> x = [rect.X, rect.X + b.X * shrink, rect.Right - b.Z * shrink, rect.Right], y = [rect.Y, rect.Y + b.W * shrink, rect.Top - b.Y * shrink, rect.Top];
        Span<float> u = [part.X, part.X + b.X, part.Right - b.Z, part.Right], v = [part.Y, part.Y + b.W, part.Top - b.Y, part.Top];
        for (int row = 0; row < 3; row++)
            for (int column = 0; column < 3; column++)
            {
                var piece = new Rect(x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]);
                if (piece.Width > 0 && piece.Height > 0) Picture(texture, piece, new Rect(u[column], v[row], u[column + 1] - u[column], v[row + 1] - v[row]), tint);
            }
    }

    /// <param name="part">In pixels from the texture's lower left corner.</param>
    public void Picture(Texture texture, Rect rect, Rect part, Color tint)
    {
        if (texture.IsDestroyed) return;
        var quad = QuadAt(rect);
        quad.Kind += (float)EQuad.Picture;
        quad.Inner = new(part.X / texture.Width, 1 - part.Top / texture.Height, part.Right / texture.Width, 1 - part.Y / texture.Height);
        quad.Tint(Pack(tint), Pack(tint));
        m_List.Add(quad, texture);
    }

    /// <summary>A letter as part of a line; lines are painted whole, outline first, so that no outline covers a neighbour.</summary>
    internal void Letter(in PlacedLetter letter, Vector2 origin, float grow, Color top, Color bottom)
    {
        var cell = letter.Letter.Cell;
        if (cell.State != EFieldState.Ready)
        {
            HasGaps = true;
            if (cell.State == EFieldState.New) Ask(letter.Letter);
            return;
        }
        if (cell.Width == 0) return;
        float texel = letter.Size / letter.Letter.Face.TexelSize;
        Field(cell, origin + new Vector2(letter.X, -letter.Baseline), texel, 2 * letter.Letter.Face.Range * texel, grow, top, bottom);
    }

    internal void Underline(in PlacedLetter letter, Vector2 origin, Color color)
    {
        float size = letter.Size, thickness = MathF.Max(1, size * 0.06f);
        Box(new Rect(origin.X + letter.X, origin.Y - letter.Baseline - size * 0.16f, letter.Letter.Advance * size, thickness), Theme.Box("plain"), color);
    }

    void Ask(Letter letter) => m_Atlas.Ask([letter.Cell], [letter.Key], () => [letter.Face.MakeField(letter.Glyph)]);

    bool IsReady(Sprite sprite)
    {
        if (sprite.Cells[0].State == EFieldState.Ready) return true;
        HasGaps = true;
        if (sprite.Cells[0].State != EFieldState.New) return false;
        var keys = new ulong[sprite.Cells.Length];
        for (int i = 0; i < keys.Length; i++) keys[i] = FieldStore.KeyOf($"{i} {sprite.Recipe!.Text}");
        m_Atlas.Ask(sprite.Cells, keys, sprite.Recipe!.Make);
        return false;
    }

    void Field(FieldCell cell, Vector2 origin, float texel, float range, float grow, Color top, Color bottom)
    {
        float width = cell.Width * texel, height = cell.Height * texel;
        var quad = QuadAt(new Rect(origin.X + cell.X * texel, origin.Y - cell.Y * texel - height, width, height));
        quad.Kind += (float)EQuad.Field;
        quad.Shape = new(range, grow);
        quad.Inner = new(cell.U, cell.V, cell.U + cell.Width, cell.V + cell.Height);
        quad.Tint(Pack(top), Pack(bottom));
        m_List.Add(quad);
    }

    Quad QuadAt(Rect rect) => new()
    {
        Corner = Vector2.Transform(new Vector2(rect.X, rect.Top), m_Place),
        Right = Vector2.TransformNormal(new Vector2(rect.Width, 0), m_Place),
        Down = Vector2.TransformNormal(new Vector2(0, -rect.Height), m_Place),
        Clip = Clip,
        Kind = MathF.Min(Grey, 0.99f),
    };

    uint Pack(Color c)
    {
        if (m_LastColor.Color == c && m_LastColor.Opacity == Opacity) return m_LastColor.Packed;
        uint packed = (uint)(Math.Clamp(c.R, 0, 1) * 255 + 0.5f) | (uint)(Math.Clamp(c.G, 0, 1) * 255 + 0.5f) << 8 | (uint)(Math.Clamp(c.B, 0, 1) * 255 + 0.5f) << 16
        | (uint)(Math.Clamp(c.A * Opacity, 0, 1) * 255 + 0.5f) << 24;
        m_LastColor = (c, Opacity, packed);
        return packed;
    }

    static Vector4 ToVector(Color c) => new(c.R, c.G, c.B, c.A);

    /// <summary>Towards white above 0, towards a deep blue below.</summary>
    internal static Color Shade(Color c, float by) =>
        Color.Lerp(c, by >= 0 ? new Color(1, 1, 1, c.A) : new Color(0.03f, 0.08f, 0.235f, c.A), MathF.Abs(by));
}

/// <summary>How far a control has gone towards being hovered and pressed, 0 to 1.</summary>
public readonly record struct BoxState(float Hovered, float Pressed);
