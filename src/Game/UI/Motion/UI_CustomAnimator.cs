using PawBrawl.Engine.Animation;

namespace PawBrawl.UI.Motion;

/// <summary>Hands a curve's value to whoever listens, to animate what no other animator knows. Waits for its first user.</summary>
public sealed class UI_CustomAnimator : UI_BaseAnimator
{
    [Setting] Curve m_PropertyCurve;

    public event Action<float>? Changed;

    protected override void InitStartValues(SceneObject? anchor)
    {
        if (anchor != null) Object.Position = anchor.Position;
    }

    protected override void UpdateSpecificAnimation(float t) => Changed?.Invoke(m_PropertyCurve.At(t));
}
