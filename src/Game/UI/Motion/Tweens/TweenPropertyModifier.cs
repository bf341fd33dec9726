/*
 * Adds a fixed amount per second to one position coordinate or one rotation angle of the object.
 * Init copies the settings and, like OnEnabled, picks the delegate that matches Property; OnUpdate
 * then calls that delegate with the rate times the elapsed time. Without a delegate, or once a
 * limited duration is used up, updates change nothing.
 */
using System.Numerics;

namespace PawBrawl.UI.Motion;

/// <summary>How a property changes while time passes; angles in degrees.</summary>
[Settings]
public sealed class TweenPropertyModifierStruct
{
    public ETweenProperty Property { get; set; } = ETweenProperty.None;
    public float AddOverTime { get; set; }
    public float Duration { get; set; }
    public bool UnlimitedDuration { get; set; }
    public bool UnscaledDeltaTime { get; set; }
}

/// <summary>Changes one property of its object at a constant rate.</summary>
public sealed class TweenPropertyModifier : TQBehaviour
{
    [Setting] float m_AddOverTime;
    [Setting] float m_Duration;
    [Setting] bool m_UnlimitedDuration = true;
    [Setting] bool m_UnscaledDeltaTime;
    /// <summary>
    /// Chosen from Property when Init or OnEnabled runs, so assigning Property later has no effect
    /// until one of them runs again.
    /// </summary>
    Action<float>? m_ModificatorMethod;

    public ETweenProperty Property { get; set; } = ETweenProperty.None;

    public void Init(TweenPropertyModifierStruct values)
    {
        (Property, m_AddOverTime, m_Duration) = (values.Property, values.AddOverTime, values.Duration);
        (m_UnlimitedDuration, m_UnscaledDeltaTime) = (values.UnlimitedDuration, values.UnscaledDeltaTime);
        m_ModificatorMethod = GetModificatorMethod();
    }

    public Action<float>? GetModificatorMethod()
    {
        switch (Property)
        {
            case ETweenProperty.X: return by => Object.Position += new Vector3(by, 0, 0);
            case ETweenProperty.Y: return by => Object.Position += new Vector3(0, by, 0);
            case ETweenProperty.Z: return by => Object.Position += new Vector3(0, 0, by);
            case ETweenProperty.RotX: return by => Turn(new(by, 0, 0));
            case ETweenProperty.RotY: return by => Turn(new(0, by, 0));
            case ETweenProperty.RotZ: return by => Turn(new(0, 0, by));
            case ETweenProperty.None: return null;
            default:
                TQLog.Error($"ModificatorMethod not implemented for {Property}");
                return null;
        }
    }

    public float GetDeltaTime() => m_UnscaledDeltaTime ? World.Clock.RealDelta : World.Clock.Delta;

    protected override void OnEnabled() => m_ModificatorMethod = GetModificatorMethod();

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_ModificatorMethod == null) return;
        float dt = GetDeltaTime();
        // The remaining time is counted down in the setting itself, and the frame that takes it
        // below zero adds nothing. With 1 second left and frames of 0.4 it goes 0.6, 0.2, -0.2, so
        // two frames are applied.
        if (!m_UnlimitedDuration && (m_Duration -= dt) < 0) return;
        m_ModificatorMethod(m_AddOverTime * dt);
    }

    /// <summary>
    /// Goes by way of angles, because degrees can be added axis by axis there.
    /// </summary>
    void Turn(Vector3 by) => Object.Rotation = Angles.ToRotation(Object.Rotation.ToAngles() + by);
}
