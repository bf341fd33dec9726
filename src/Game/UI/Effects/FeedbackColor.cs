/*
 * Blends a graphic from its own colour towards another by the amount given, looking for one below
 * its object if no Target is set.
 */
using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Effects;

/// <summary>Colours a graphic.</summary>
public sealed class FeedbackColor : Feedback
{
    Color? m_Start;

    public Graphic? Target { get; set; }
    public Color Color { get; set; } = Color.White;

    protected internal override void Begin()
    {
        if (Target == null) Target = Object.GetBelow<Graphic>(includeInactive: true);
        // Kept from the first time on, or a replay begun halfway would take a mixed colour for the
        // graphic's own.
        if (Target != null) m_Start ??= Target.Color;
    }

    protected override void Show(float amount)
    {
        if (Target != null && m_Start is { } start) Target.Color = Color.Lerp(start, Color, amount);
    }
}
