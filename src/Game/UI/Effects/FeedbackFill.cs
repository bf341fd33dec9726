using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Effects;

/// <summary>Empties or fills an image up to a value.</summary>
public sealed class FeedbackFill : Feedback
{
    float m_From;

    public Image? Target { get; set; }

    /// <summary>0 empty, 1 full.</summary>
    public float Destination { get; set; }

    protected internal override void Begin() => m_From = Target.Live()?.FillAmount ?? 0;

    protected override void Show(float amount)
    {
        if (Target != null) Target.FillAmount = float.Lerp(m_From, Destination, amount);
    }
}
