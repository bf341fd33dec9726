using System.Numerics;

namespace PawBrawl.UI.Effects;

/// <summary>Flies its object, or another, to a place that may move meanwhile.</summary>
public sealed class FeedbackDestination : Feedback
{
    Vector3 m_From;

    public SceneObject? Target { get; set; }
    public SceneObject? Destination { get; set; }

    protected internal override void Begin() => m_From = Affected.Position;

    protected override void Show(float amount)
    {
        if (Destination != null) Affected.Position = Vector3.Lerp(m_From, Destination.Position, amount);
    }

    SceneObject Affected => Target != null ? Target : Object;
}
