namespace PawBrawl.Services.Props;

/// <summary>Bursts in an even rhythm. It tells the log of each. Waits for its first user.</summary>
public sealed class FresnelControlScript : GlowBursts
{
    /// <summary>Seconds.</summary>
    public float TimeBetweenBursts { get; set; } = 3;

    protected override float DrawTimeBetweenBursts() => TimeBetweenBursts;

    protected override void Note(string text) => TQLog.Info(text, this);
}
