namespace PawBrawl.App.Timing;

/// <summary>Seconds since the level began: of the game, and real ones.</summary>
public sealed class TimeCounter : TQObject
{
    public float Time { get; set; }
    public float RealTime { get; set; }

    public override void Update()
    {
        base.Update();
        Time += TimeModule.DeltaTime;
        RealTime += TimeModule.RealDeltaTime;
    }

    public override void Reset()
    {
        base.Reset();
        Time = RealTime = 0;
    }
}
