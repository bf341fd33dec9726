/*
 * Drives one label through wait, pop-in, life and pop-out with a single clock, m_Time, then
 * destroys its object. OnCreate finds the parts, fills in the words and sums up the times; OnStart
 * remembers the scale, rotation and X that later frames build on. Once the wait is over, OnUpdate
 * applies drift and sway through UpdateCommon and then picks the phase that sets the scale.
 */
using System.Numerics;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Effects;

public enum ETimeScale { Scaled, Unscaled }

/// <summary>A label that pops in after a while, drifts and sways, pops out and is gone.</summary>
public sealed class TweenText : TQBehaviour
{
    const string c_Text = "Text";
    const float c_Smallest = 0.001f, c_SwaysASecond = 0.4f, c_SwayDegrees = 20, c_SwayUnits = 40;

    Text m_Text = null!;
    Area m_Transform = null!;
    Vector3 m_OriginalScale = Vector3.One;
    Quaternion m_OriginalRotation;
    float m_OriginalXPos, m_Time, m_TotalLifeTime;

    /// <summary>The id of its words.</summary>
    public string LocalizationTag { get; set; } = "";

    /// <summary>Seconds, as all times here.</summary>
    public float StartDelay { get; set; } = 4;

    public EEasing InTween { get; set; } = EEasing.InBounce;
    public float InDuration { get; set; } = 0.5f;
    public float LifeTime { get; set; } = 1;
    public EEasing OutTween { get; set; } = EEasing.OutCirc;
    public float OutDuration { get; set; } = 0.5f;

    /// <summary>Units a second. Across it only sways.</summary>
    public Vector2 Velocity { get; set; } = new(0, 1);

    /// <summary>A second, while it is fully shown.</summary>
    public float Growing { get; set; } = 0.2f;
    public float FloatEffect { get; set; } = 0.1f;
    public ETimeScale TimeScale { get; set; } = ETimeScale.Unscaled;

    /// <summary>
    /// Setting LocalizationTag alone changes nothing on screen; this must follow. It needs m_Text,
    /// so OnCreate calls it only when the label was found.
    /// </summary>
    public void ReplaceTextByLocalization()
    {
        if (Localization.GetLocalizedText(LocalizationTag, out string text)) m_Text.Value = text;
        else TQLog.Error($"Localization not found: \"{LocalizationTag}\"", this);
    }

    public void UpdateCommon(float dt)
    {
        m_Transform.AnchoredPosition += Velocity * dt;
        // One swing takes 2.5 seconds; a FloatEffect of 0.1 gives at most 2 degrees and 4 units.
        // The clock includes the wait, so the label may appear in mid-swing.
        float sway = MathF.Sin(m_Time * 2 * MathF.PI * c_SwaysASecond) * FloatEffect;
        Object.Rotation = m_OriginalRotation * Angles.ToRotation(new(0, 0, sway * c_SwayDegrees));
        // X is worked out anew from its first value, which drops the sideways part of Velocity;
        // only the drift in Y adds up.
        m_Transform.AnchoredPosition = m_Transform.AnchoredPosition with { X = m_OriginalXPos - c_SwayUnits * sway };
    }

    public void UpdateTweenIn() => Object.LocalScale = m_OriginalScale * InTween.At((m_Time - StartDelay) / InDuration);

    public void UpdateLifeCycle(float dt)
    {
        // Grows the base scale itself, so that the pop-out shrinks from the size reached here.
        m_OriginalScale += new Vector3(Growing * dt);
        Object.LocalScale = m_OriginalScale;
    }

    public void UpdateTweenOut() => Object.LocalScale = m_OriginalScale * OutTween.At((m_Time - (LifeTime + StartDelay + InDuration)) / OutDuration, 1, 0);

    protected override void OnCreate()
    {
        base.OnCreate();
        FindComponent(out m_Text, c_Text);
        m_Transform = Get<Area>()!;
        m_Transform.IsValid("TweenText RectTransform");
        // By default 4 + 0.5 + 1 + 0.5 = 6 seconds. Times set later still shift the phases, but
        // not this end.
        m_TotalLifeTime = StartDelay + InDuration + LifeTime + OutDuration;
        if (m_Text != null) ReplaceTextByLocalization();
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (m_Transform == null) return;
        m_OriginalScale = Object.LocalScale;
        Object.LocalScale = new(c_Smallest);
        m_OriginalRotation = Object.Rotation;
        m_OriginalXPos = m_Transform.AnchoredPosition.X;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        float dt = TimeScale == ETimeScale.Scaled ? World.Clock.Delta : World.Clock.RealDelta;
        m_Time += dt;
        if (m_Time < StartDelay || m_Transform == null) return;
        UpdateCommon(dt);
        // The latest phase is tested first, since a late time passes the earlier tests too: by
        // default 5 seconds is life and 5.75 is pop-out.
        if (m_Time > m_TotalLifeTime) Object.Destroy();
        else if (m_Time > StartDelay + InDuration + LifeTime) UpdateTweenOut();
        else if (m_Time > StartDelay + InDuration) UpdateLifeCycle(dt);
        else UpdateTweenIn();
    }
}
