using System.Globalization;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Stage;

namespace PawBrawl.Match.Hud.Displays;

/// <summary>Shows the match's time, its last seconds as large single numbers. Its part "TimeTxt" is the text.</summary>
public sealed class ArenaTimerUI : TQBehaviour, ITimeDisplay
{
    const float c_BumpSize = 1.5f, c_BumpDuration = 0.25f;

    Text? m_TimeText;
    float m_Size, m_Bump;

    /// <summary>From so many seconds on, the seconds alone are shown.</summary>
    [Setting] int m_TimeLeftBump;

    public static string GetFormatedTimeLeft(int timeLeft) => string.Create(CultureInfo.InvariantCulture, $"{timeLeft / 60:00}:{timeLeft % 60:00}");

    public void SetBumpAtTimeLeft(int seconds) => m_TimeLeftBump = seconds;

    public void SetTimer(int time, bool bump)
    {
        if (m_TimeText == null) m_TimeText = Object.Find("TimeTxt")?.Get<Text>();
        if (m_TimeText == null) return;
        if (m_Size == 0) m_Size = m_TimeText.FontSize;
        bump |= m_TimeLeftBump >= time;
        m_TimeText.Value = bump ? time.ToString(CultureInfo.InvariantCulture) : GetFormatedTimeLeft(time);
        m_TimeText.FontSize = bump ? m_Size * c_BumpSize : m_Size;
        m_Bump = bump ? c_BumpDuration : 0;
        if (bump && time > 0) new SoundEvent(EFmodEvent.PawBrawl_CrunchTimeTick).Play();
        m_TimeText.Object.LocalScale = System.Numerics.Vector3.One;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_Bump <= 0 || m_TimeText == null) return;
        m_Bump = Math.Max(0, m_Bump - World.Clock.Delta);
        m_TimeText.Object.LocalScale = new System.Numerics.Vector3(1 + m_Bump);
    }
}
