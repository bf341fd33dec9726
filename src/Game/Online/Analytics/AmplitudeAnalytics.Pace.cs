using PawBrawl.Data.Saves;

namespace PawBrawl.Online.Analytics;

/// <summary>How long players wait for a match, and how smoothly it runs.</summary>
public sealed partial class AmplitudeAnalytics
{
    /// <summary>Milliseconds to the server and back.</summary>
    const int c_LatencyThreshold = 250;

    double? m_StartMatchmakingTimestamp;
    double m_MatchmakingDuration;

    /// <summary>Frames a second that count as slow.</summary>
    float m_FPSThreshold;
    bool m_StartCountingFPSDip;
    double m_FPSDipStartDuration, m_FPSDipTotalDuration;

    /// <summary>The time above the threshold that lasts now has been counted.</summary>
    bool m_HasCountedLatency;
    int m_LatencyIncreasedCounter;

    /// <summary>Set while a match runs: milliseconds to its server and back. Asked in each frame.</summary>
    public static Func<int>? MatchPing { get; set; }

    public void StartMatchmakingTimer() => m_StartMatchmakingTimestamp = World.Clock.RealTime;

    public void StopMatchmakingTimer()
    {
        m_MatchmakingDuration = World.Clock.RealTime - m_StartMatchmakingTimestamp ?? 0;
        m_StartMatchmakingTimestamp = null;
    }

    /// <summary>Whoever wants fewer pictures a second is not told of them as slow.</summary>
    public void UpdateFPSSettings(EFPSTarget target) => m_FPSThreshold = target == EFPSTarget.FPS_60 ? 30 : 15;

    void CheckFrameRate(float frame)
    {
        bool isSlow = frame * m_FPSThreshold >= 1;
        if (isSlow && !m_StartCountingFPSDip) (m_StartCountingFPSDip, m_FPSDipStartDuration) = (true, m_CurrentTime);
        else if (!isSlow) EndFPSDip();
    }

    void EndFPSDip()
    {
        if (!m_StartCountingFPSDip) return;
        m_FPSDipTotalDuration += m_CurrentTime - m_FPSDipStartDuration;
        (m_StartCountingFPSDip, m_FPSDipStartDuration) = (false, 0);
    }

    void CheckLatency(int ping)
    {
        bool isHigh = ping >= c_LatencyThreshold;
        if (isHigh && !m_HasCountedLatency) m_LatencyIncreasedCounter++;
        m_HasCountedLatency = isHigh;
    }
}
