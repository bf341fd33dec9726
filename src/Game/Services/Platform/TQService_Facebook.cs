namespace PawBrawl.Services.Platform;

/// <summary>Stops the game while the overlay of a social network covers it. Waits for its first user.</summary>
public sealed class TQService_Facebook : Component
{
    double? m_TimeScale;

    public static TQService_Facebook? Instance { get; set; }

    /// <summary>Called by the network's kit.</summary>
    public void OnHideUnity(bool isGameShown)
    {
        if (!isGameShown) (m_TimeScale, World.Clock.TimeScale) = (m_TimeScale ?? World.Clock.TimeScale, 0);
        else if (m_TimeScale is { } before) (m_TimeScale, World.Clock.TimeScale) = (null, before);
    }

    protected override void OnCreate()
    {
        if (Instance != null) Object.Destroy();
    }
}
