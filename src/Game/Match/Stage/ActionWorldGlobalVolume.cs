using PawBrawl.Data.Sheets.Match;
using PawBrawl.Engine.Graphics;

namespace PawBrawl.Match.Stage;

/// <summary>Tones the picture of the world at crunch time, within a second there and back. Its part of the same name has the filter.</summary>
public sealed class ActionWorldGlobalVolume : TQBehaviour
{
    const float c_ColorTransitionDuration = 1;

    ColorFilter? m_ColorAdjustements;
    Color m_MainColor, m_CrunchTimeColor;
    float m_ColorLerpValue;
    bool m_IsCrunchTime;

    public static ActionWorldGlobalVolume? InstanceSingleton { get; private set; }

    public void SetColorFilterToCrunchTime() => m_IsCrunchTime = m_ColorAdjustements != null;
    public void SetColorFilterToMain() => m_IsCrunchTime = false;

    /// <param name="value">0 is the scene's own colour, 1 that of crunch time.</param>
    public void SetColorLerp(float value)
    {
        if (m_ColorAdjustements.Live() is not { } filter) return;
        m_ColorLerpValue = Math.Clamp(value, 0, 1);
        filter.Enabled = m_ColorLerpValue > 0;
        filter.Filter = Color.Lerp(m_MainColor, m_CrunchTimeColor, m_ColorLerpValue);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        InstanceSingleton = this;
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (!FindComponent(out ColorFilter filter, nameof(ActionWorldGlobalVolume))) return;
        m_ColorAdjustements = filter;
        filter.Exposure = 0;
        m_MainColor = filter.Filter;
        if (MatchSettingsRSD.Instance is { } settings && Color.TryParse(settings.CrunchTimeScreenColor, out var color)) m_CrunchTimeColor = color;
        SetColorLerp(0);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        float step = World.Clock.Delta / c_ColorTransitionDuration;
        if (m_IsCrunchTime && m_ColorLerpValue < 1) SetColorLerp(m_ColorLerpValue + step);
        else if (!m_IsCrunchTime && m_ColorLerpValue > 0) SetColorLerp(m_ColorLerpValue - step);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (ReferenceEquals(InstanceSingleton, this)) InstanceSingleton = null;
    }
}
