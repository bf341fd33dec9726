namespace PawBrawl.UI.Helpers;

/// <summary>Waits for its first user.</summary>
public static class AsyncHelper
{
    /// <summary>Seconds of real time, also while the game is paused.</summary>
    public static async Task Delay(float seconds)
    {
        double end = World.Clock.RealTime + seconds;
        while (World.Clock.RealTime < end) await Task.Yield();
    }
}
