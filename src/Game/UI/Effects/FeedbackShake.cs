using System.Numerics;

namespace PawBrawl.UI.Effects;

/// <summary>Shakes its object from side to side, as a head says no.</summary>
public sealed class FeedbackShake : Feedback
{
    const float c_Shakes = 3;

    Vector3? m_Start;

    /// <summary>Units to each side at first; it dies away.</summary>
    public float Strength { get; set; } = 12;

    protected internal override void Begin() => m_Start ??= Object.LocalPosition;

    protected override void Show(float amount) =>
        Object.LocalPosition = m_Start!.Value + new Vector3(Strength * (1 - amount) * MathF.Sin(2 * MathF.PI * c_Shakes * amount), 0, 0);
}
