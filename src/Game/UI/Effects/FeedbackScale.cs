using System.Numerics;

namespace PawBrawl.UI.Effects;

/// <summary>Swells its object, or another.</summary>
public sealed class FeedbackScale : Feedback
{
    Vector3? m_Start;

    public SceneObject? Target { get; set; }

    /// <summary>Added to the size where the curve is 1: 0.2 is a fifth more.</summary>
    public float Strength { get; set; } = 0.2f;

    protected internal override void Begin() => m_Start ??= Affected.LocalScale;

    protected override void Show(float amount) => Affected.LocalScale = m_Start!.Value * (1 + Strength * amount);

    SceneObject Affected => Target != null ? Target : Object;
}
