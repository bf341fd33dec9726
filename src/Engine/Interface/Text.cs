using System.Numerics;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Interface.Drawing;
using PawBrawl.Engine.Interface.Fonts;

namespace PawBrawl.Engine.Interface;

public enum ETextFit
{
    /// <summary>Runs over the edges of its area when it is too long.</summary>
    Overflow,
    /// <summary>Gets smaller, then ends with three dots.</summary>
    Shrink,
    /// <summary>Ends with three dots.</summary>
    Cut,
}

/// <summary>Words in one of the theme's styles.</summary>
public sealed class Text : Graphic, ISized
{
    /// <summary>No text gets smaller than this by itself.</summary>
    public const float c_SmallestSize = 14;

    readonly TextLayout m_Layout = new();
    readonly TextLayout m_Measure = new();
    Vector2 m_Room = new(-1);
    int m_ThemeVersion = -1;

    public Text() => CatchesPointer = false;

    /// <summary>
    /// May hold marks such as b, color, size and link in angle brackets, unless <see cref="IsPlain"/>. One that begins
    /// with @ is the id of a text in the player's language.
    /// </summary>
    [Setting("Text")]
    public string Value { get; set { value ??= ""; bool isSame = field == value; field = value; if (!isSame) Changed(); } } = "";

    /// <summary>For names and other texts by players: shows every letter as it is.</summary>
    public bool IsPlain { get; set { field = value; Changed(); } }

    /// <summary>The name of a text style in the theme.</summary>
    public string Style
    {
        get;
        set
        {
            if (field == value) return;
            if (!IsCreated) Names.CheckText(value);
            field = value;
            Changed();
        }
    } = "body";

    /// <summary>Sets running text in its bold face.</summary>
    public bool IsBold { get; set { if (field == value) return; field = value; Changed(); } }

    /// <summary>In units; 0 takes it from the style.</summary>
    public float FontSize { get; set { if (field == value) return; field = value; Changed(); } }

    /// <summary>The name of a colour in the theme, instead of the style's.</summary>
    public string Role { get; set { field = value; Redraw(); } } = "";

    public ETextFit Fit { get; set { field = value; Changed(); } }

    /// <summary>Breaks lines that are too long.</summary>
    public bool Wraps { get; set { field = value; Changed(); } }

    /// <summary>0 for any number.</summary>
    public int MostLines { get; set { field = value; Changed(); } }

    /// <summary>Where lines lie in the area: 0 left or bottom, 0.5 in the middle, 1 right or top.</summary>
    public Vector2 Align { get; set { field = value; Redraw(); } } = new(0, 0.5f);

    /// <summary>Units that the lines are moved to the left, for fields with longer lines than they have room.</summary>
    internal float Shift { get; set { if (field == value) return; field = value; Redraw(); } }

    /// <summary>A link was pressed; its id.</summary>
    public event Action<string>? LinkPressed;

    public bool IsEmpty => Words.Length == 0;

    public float ShownSize => Layout().ShownSize;

    /// <summary>Some of it is missing or lies outside of its area.</summary>
    public bool IsTooLong
    {
        get
        {
            var layout = Layout();
            return layout.IsCut || layout.Width > Area.Width + 0.5f || layout.Height > Area.Height + 0.5f && layout.Lines.Count > 1;
        }
    }

    /// <summary>The part of the area that has words.</summary>
    public Rect TextRect
    {
        get
        {
            var layout = Layout();
            var origin = Origin(layout);
            return new Rect(origin.X + (Area.Width - layout.Width) * Align.X, origin.Y - layout.Height, layout.Width, layout.Height);
        }
    }

    internal override bool FollowsSize => Wraps;

    internal override bool MayCatch => CatchesPointer || LinkPressed != null;

    public override bool Catches(Vector2 at) => CatchesPointer || LinkPressed != null && LinkAt(at).Length > 0;

    /// <summary>What it would take: at most this wide when it wraps.</summary>
    public Vector2 PreferredSize(float width = float.PositiveInfinity)
    {
        if (Words.Length == 0 || Faces is not { } faces) return Vector2.Zero;
        m_Measure.Fill(Words, Format(StyleOf()) with { SmallestSize = 1000, Cuts = false }, faces, width, float.PositiveInfinity, Color0);
        return new(MathF.Ceiling(m_Measure.Width * 2) / 2, m_Measure.Height);
    }

    public override Vector2 NaturalSize(float width) => PreferredSize(width);

    /// <summary>The id of the link at a place of the area, or nothing.</summary>
    public string LinkAt(Vector2 at)
    {
        var layout = Layout();
        if (!layout.HasLinks) return "";
        var origin = Origin(layout);
        foreach (var line in layout.Lines)
        {
            float left = origin.X + (Area.Width - line.Width) * Align.X, top = origin.Y - line.Top;
            if (at.Y > top || at.Y < top - line.Height) continue;
            for (int i = line.First; i < line.End; i++)
            {
                var letter = layout.Letters[i];
                if (at.X >= left + letter.X && at.X < left + letter.X + letter.Letter.Advance * letter.Size) return layout.LinkOf(letter);
            }
        }
        return "";
    }

    /// <summary>Tells of the link at that pixel; false when there is none.</summary>
    internal bool PressLink(Vector2 pixel)
    {
        var at = Object.ToLocal(new Vector3(pixel, Object.Position.Z));
        if (LinkPressed == null || LinkAt(new(at.X, at.Y)) is not { Length: > 0 } link) return false;
        LinkPressed(link);
        return true;
    }

    /// <summary>Where the letter with that number begins, and the middle of its line; for carets.</summary>
    internal Vector2 PlaceOf(int letter)
    {
        var layout = Layout();
        var origin = Origin(layout);
        foreach (var line in layout.Lines)
        {
            if (letter > line.End || letter == line.End && line.End < layout.Letters.Count && line != layout.Lines[^1]) continue;
            float x = letter < line.End ? layout.Letters[letter].X : line.Width;
            return new(origin.X + (Area.Width - line.Width) * Align.X + x, origin.Y - line.Top - line.Height / 2);
        }
        return new(origin.X + Area.Width * Align.X, origin.Y - StyleSize * 0.75f);
    }

    /// <summary>The number of the letter whose beginning is nearest.</summary>
    internal int NearestLetter(Vector2 at)
    {
        int best = 0;
        float nearest = float.MaxValue;
        for (int i = 0; i <= Layout().Letters.Count; i++)
        {
            var to = PlaceOf(i) - at;
            float distance = MathF.Abs(to.Y) * 100 + MathF.Abs(to.X);
            if (distance < nearest) (nearest, best) = (distance, i);
        }
        return best;
    }

    void ISized.OnSizeChanged() => m_Room = new(-1);

    protected internal override void Paint(Painter painter)
    {
        var layout = Layout();
        if (layout.Letters.Count == 0) return;
        var style = StyleOf();
        var (fill, outline) = style.FollowsBox ? painter.LabelColors(layout.ShownSize) : (style.Color, style.OutlineColor);
        if (Role.Length > 0) fill = painter.Theme.Find(Role) ?? fill;
        var bottom = LowerColor is { } lower ? lower : (style.Bottom ?? fill) * Color;
        float around = outline == null || style.Outline <= 0 ? 0 : MathF.Max(1.5f, style.Outline * layout.ShownSize);
        float drop = around <= 0 || style.Drop <= 0 ? 0 : MathF.Max(1.5f, style.Drop * layout.ShownSize);
        var origin = Origin(layout);
        foreach (var line in layout.Lines)
        {
            var start = new Vector2(origin.X + (Area.Width - line.Width) * Align.X, origin.Y);
            var edge = (outline ?? Color.Clear) * new Color(1, 1, 1, Color.A);
            if (drop > 0) PaintLine(painter, layout, line, start - new Vector2(0, drop), around, edge, edge, false);
            if (around > 0) PaintLine(painter, layout, line, start, around, edge, edge, false);
            PaintLine(painter, layout, line, start, 0, fill * Color, bottom, true);
        }
    }

    void PaintLine(Painter painter, TextLayout layout, in TextLine line, Vector2 start, float grow, Color top, Color bottom, bool ownColors)
    {
        for (int i = line.First; i < line.End; i++)
        {
            var letter = layout.Letters[i];
            var (a, b) = (top, bottom);
            if (ownColors && RightColor is { } right)
            {
                float across = line.Width > 0 ? Math.Clamp((letter.X + letter.Letter.Advance * letter.Size / 2) / line.Width, 0, 1) : 0;
                (a, b) = (Color.Lerp(top, right, across), Color.Lerp(bottom, LowerRightColor ?? right, across));
            }
            if (letter.Mark > 0)
            {
                var mark = layout.MarkOf(letter);
                if (ownColors && mark.Color is { } own) a = b = own * Color;
                (a, b) = (a with { A = a.A * mark.Opacity }, b with { A = b.A * mark.Opacity });
                if (ownColors && mark.Underlined) painter.Underline(letter, start, a);
            }
            painter.Letter(letter, start, grow, a, b);
        }
    }

    /// <summary>What stands behind its id may have changed.</summary>
    public void Refresh() => Changed();

    protected override void OnCreate() => m_Room = new(-1);

    void Changed()
    {
        m_Room = new(-1);
        Resize();
    }

    static Typefaces? Faces => UserInterface.Current?.Faces;

    static Color? Color0(string name) => UserInterface.Current?.Theme.Find(name);

    /// <summary>What it says, in the language of the player.</summary>
    internal string Words => !IsPlain && Value.StartsWith('@') ? UserInterface.Current?.FindText(Value[1..]) ?? "" : Value;

    TextStyle StyleOf() => UserInterface.Current?.Theme.Text(Style) ?? new TextStyle();

    float StyleSize => FontSize > 0 ? FontSize : StyleOf().Size;

    TextFormat Format(TextStyle style)
    {
        float size = FontSize > 0 ? FontSize : style.Size;
        var font = IsBold && style.Font == EFont.Body ? EFont.Strong : style.Font;
        return new(font, size, Fit == ETextFit.Shrink ? MathF.Min(size, c_SmallestSize) : size, style.LineStep, style.ParagraphGap, style.Tracking, Wraps, IsPlain, Fit != ETextFit.Overflow, MostLines);
    }

    TextLayout Layout()
    {
        var room = new Vector2(Area.Width, Area.Height);
        int version = UserInterface.Current?.Theme.Version ?? 0;
        if (m_Room == room && m_ThemeVersion == version || Faces is not { } faces) return m_Layout;
        (m_Room, m_ThemeVersion) = (room, version);
        // A single line may hang over the upper and lower edge; only its words have to fit.
        var format = Format(StyleOf());
        m_Layout.Fill(Words, format, faces, Fit == ETextFit.Overflow && !Wraps ? float.PositiveInfinity : room.X, Wraps && Fit != ETextFit.Overflow ? room.Y : float.PositiveInfinity, Color0);
        return m_Layout;
    }

    /// <summary>The upper left corner of the block of lines, in the area's units.</summary>
    Vector2 Origin(TextLayout layout)
    {
        var rect = Area.Rect;
        return new(rect.X - Shift, rect.Y + rect.Height * Align.Y + layout.Height * (1 - Align.Y));
    }
}
