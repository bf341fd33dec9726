using PawBrawl.Online.MetaGames;

namespace PawBrawl.App.MetaGames;

/// <summary>Counts a period down on the side games' clock, and writes what is left once a second.</summary>
public class MGProgressTime : TQBehaviour
{
    [Setting] bool m_AutoRefresh = true;
    double m_TimeLeft = -1;
    float m_TotalDuration = -1;
    int m_LastRefreshTime = -1;
    GetTimeLeftStr? m_GetTimeLeftMethod;

    /// <param name="timeleft">Seconds, like the whole.</param>
    public delegate string GetTimeLeftStr(double timeleft, double totalDuration);

    /// <summary>The period is over. Also told to who sets one that is.</summary>
    [NotSetting] public Action? OnProgressDone { get; set; }

    /// <summary>The part that has gone by.</summary>
    protected float Ratio { get; private set; }

    public static float GetProgress(DateTimeOffset start, DateTimeOffset end, int? boost)
    {
        var (left, total) = Measure(start, end, boost);
        return Math.Clamp(1 - (float)left / total, 0, 1);
    }

    /// <summary>A start that is still to come counts as now.</summary>
    public void SetStatus(DateTimeOffset startTime, TimeSpan totalDuration)
    {
        var gone = MGDate.Now - startTime;
        (m_TimeLeft, m_TotalDuration) = ((totalDuration - (gone > TimeSpan.Zero ? gone : TimeSpan.Zero)).TotalSeconds, (float)totalDuration.TotalSeconds);
        Refresh();
    }

    /// <param name="boost">Seconds by which the whole is longer.</param>
    public void SetStatus(DateTimeOffset start, DateTimeOffset end, int? boost = null)
    {
        (m_TimeLeft, m_TotalDuration) = Measure(start, end, boost);
        Refresh();
    }

    public void EnableAutoRefresh(bool enable) => m_AutoRefresh = enable;
    public void SetGetTimeLeftMethod(GetTimeLeftStr? method) => m_GetTimeLeftMethod = method;

    public string GetTimeLeftString(double timeLeft, double totalDuration)
    {
        string text = m_GetTimeLeftMethod?.Invoke(timeLeft, totalDuration) ?? DisplayHelper.DisplayCasual(TimeSpan.FromSeconds(timeLeft));
        UpdateText(text);
        return text;
    }

    /// <returns>The period is over.</returns>
    protected virtual bool Refresh()
    {
        if (m_TimeLeft <= 0 || m_TotalDuration <= 0)
        {
            RefreshFinish();
            return true;
        }
        Ratio = Math.Clamp(1 - (float)m_TimeLeft / m_TotalDuration, 0, 1);
        GetTimeLeftString(m_TimeLeft, m_TotalDuration);
        return false;
    }

    protected virtual void RefreshFinish() => OnProgressDone?.Invoke();
    protected virtual void UpdateText(string text) { }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!m_AutoRefresh) return;
        if (m_TimeLeft > 0) m_TimeLeft -= MGDate.DeltaTime;
        int second = (int)Math.Floor(m_TimeLeft);
        if (second == m_LastRefreshTime) return;
        m_LastRefreshTime = second;
        Refresh();
    }

    static (double Left, float Total) Measure(DateTimeOffset start, DateTimeOffset end, int? boost) => ((end - MGDate.Now).TotalSeconds, (float)(end - start).TotalSeconds + (boost ?? 0));
}
