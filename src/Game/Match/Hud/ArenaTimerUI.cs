using System.Globalization;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Match.Hud;

/// <summary>Shows the match's time, at the end in plain seconds. Its part "TimeTxt" is the text.</summary>
public sealed class ArenaTimerUI : TQBehaviour
{
    Text? m_TimeText;

    /// <summary>From so many seconds on, the seconds alone are shown.</summary>
    [Setting] int m_TimeLeftBump;

    public static string GetFormatedTimeLeft(int timeLeft) => string.Create(CultureInfo.InvariantCulture, $"{timeLeft / 60:00}:{timeLeft % 60:00}");

    public void SetBumpAtTimeLeft(int seconds) => m_TimeLeftBump = seconds;

    public void SetTimer(int time, bool bump)
    {
        if (m_TimeText == null) m_TimeText = Object.Find("TimeTxt")?.Get<Text>();
        if (m_TimeText != null) m_TimeText.Value = bump || m_TimeLeftBump >= time ? time.ToString(CultureInfo.InvariantCulture) : GetFormatedTimeLeft(time);
    }
}
