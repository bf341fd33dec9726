/*
 * Keeps an icon 2 units above its Element and scales it up over one second. Giving it a different
 * Element resets time and scale to zero, and OnUpdate() then grows it along EaseCurve to the scale
 * recorded in OnCreate(). It is active only while it has a living Element and is not Hidden.
 */
using System.Numerics;
using PawBrawl.Engine.Animation;

namespace PawBrawl.Match.Bodies.Panels;

/// <summary>An icon that floats above something and pops in when that changes. Waits for its first user.</summary>
public sealed class IconUpInfo : TQBehaviour
{
    const float c_PopTweenTime = 1, c_Above = 2;

    Vector3 m_ScaleOriginal;
    SceneObject? m_Element;
    float m_Time;

    [Setting("Ease curve")] public EEasing EaseCurve { get; set; } = EEasing.InBounce;

    /// <summary>None hides it.</summary>
    [NotSetting]
    public SceneObject? Element
    {
        get => m_Element.Live();
        set
        {
            // Setting the same Element again does not replay the pop.
            if (value != m_Element)
            {
                m_Time = 0;
                Object.LocalScale = Vector3.Zero;
            }
            m_Element = value;
            RefreshVisibility();
        }
    }

    [NotSetting] public bool Hidden { get; set { field = value; RefreshVisibility(); } }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_ScaleOriginal = Object.LocalScale;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (Element is not { } element) return;
        Object.Position = element.Position + Vector3.UnitY * c_Above;
        if (m_Time > c_PopTweenTime) return;
        m_Time += World.Clock.Delta;
        // The last step is capped, so a time of 1.03 still ends at the curve's value for 1.
        Object.LocalScale = m_ScaleOriginal * EaseCurve.At(Math.Min(m_Time / c_PopTweenTime, 1));
    }

    void RefreshVisibility() => Object.SetActive(!Hidden && Element != null);
}
