namespace PawBrawl.Engine.Interface;

/// <summary>How words are set and coloured. Outline, shadow and spacing are parts of the font size.</summary>
[Settings]
public sealed class TextStyle
{
    public EFont Font { get; set; }
    public float Size { get; set; } = 20;
    public Color Color { get; set; } = Color.White;

    /// <summary>At the baseline; the same as above when left out.</summary>
    public Color? Bottom { get; set; }

    public float Outline { get; set; }
    public Color OutlineColor { get; set; } = Color.Parse("0E2038");

    /// <summary>How far the outline falls down as a hard shadow.</summary>
    public float Drop { get; set; }

    public float Tracking { get; set; }

    /// <summary>From one line to the next.</summary>
    public float LineStep { get; set; } = 1.5f;

    /// <summary>Units that an empty line adds.</summary>
    public float ParagraphGap { get; set; } = 14;

    /// <summary>Takes its colours from the button or box it stands on.</summary>
    public bool FollowsBox { get; set; }
}
