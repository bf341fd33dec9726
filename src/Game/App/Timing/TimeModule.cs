using PawBrawl.App.Boot;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Input;

namespace PawBrawl.App.Timing;

/// <summary>The running level's clock, which sets the pace of the whole engine.</summary>
public sealed class TimeModule : BaseTimeModule<TimeCounter>
{
    static readonly float[] s_Times = [1, 2, 3, 4, 5, 6, 7, 7, 14, 21, 28, 28, 56, 84, 112, 336, 672, 1008];

    public static int GetTimesCount() => s_Times.Length;

    /// <summary>Which bracket of elapsed time a stamp of the level's clock is in.</summary>
    public static int GetTimeIdx(float stamp)
    {
        float elapsed = (TimeCounter?.Time ?? 0) - stamp;
        int idx = Array.FindIndex(s_Times, t => t >= elapsed);
        return idx >= 0 ? idx : s_Times.Length - 1;
    }

    public override void Shutdown()
    {
        base.Shutdown();
        if (TimeCounter == null && World.IsRunning) World.Clock.TimeScale = 1;
    }

    protected override void OnUpdate()
    {
        World.Clock.TimeScale = FinalTimeScale;
        if (!Main.CanCheatGame()) return;
        var keys = World.Get<InputDevices>();
        if (keys.WentDown(EKey.V)) Visuals.Current.FrameRate = 10;
        if (keys.WentDown(EKey.B)) Visuals.Current.FrameRate = 25;
        if (keys.WentDown(EKey.N)) Visuals.Current.FrameRate = 0;
    }
}
