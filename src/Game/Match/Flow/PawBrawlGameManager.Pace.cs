using PawBrawl.Engine.Input;

namespace PawBrawl.Match.Flow;

/// <summary>How smoothly the last fight ran. It is known as long as the program runs, so that the lobby can offer a lower quality.</summary>
public partial class PawBrawlGameManager
{
    /// <summary>Frames a second, and slow ones a minute, that nobody should have to bear.</summary>
    const float c_LowPerfAFPSThreshold = 20, c_LowPerfSpikePerMin = 10;

    /// <summary>Frames a second below which a single one is felt.</summary>
    const float c_FPSSpikeThreshold = 5;

    static int m_GameFrames, m_SpikeCount;
    static float m_GameTime, m_TotalFPS;

    public static bool IsGameRunningSlow => m_GameFrames >= 1 && (m_TotalFPS / m_GameFrames < c_LowPerfAFPSThreshold || m_SpikeCount / (m_GameTime / 60) > c_LowPerfSpikePerMin);

    public static void ResetLowPerfTracker() => (m_GameFrames, m_SpikeCount, m_GameTime, m_TotalFPS) = (0, 0, 0, 0);

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (World.Loop.TryGet<InputDevices>() is { } keys && (keys.WentDown(EKey.Tab) || keys.WentUp(EKey.Tab))) m_DebugScoreboard.Live()?.SetActive(keys.WentDown(EKey.Tab));
        if (IsInBattlefield && World.Clock.RealDelta is > 0 and var frame) CountFrame(frame);
    }

    internal static void CountFrame(float seconds)
    {
        float fps = 1 / seconds;
        m_GameFrames++;
        m_GameTime += seconds;
        m_TotalFPS += fps;
        if (fps < c_FPSSpikeThreshold) m_SpikeCount++;
    }
}
