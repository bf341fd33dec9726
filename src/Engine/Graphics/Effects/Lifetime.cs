namespace PawBrawl.Engine.Graphics.Effects;

/// <summary>Destroys its object after so many seconds of game time: effects that nobody ends.</summary>
public sealed class Lifetime : Component
{
    public float Seconds { get; set; } = 1;

    protected override void OnStart() => Object.Destroy(Seconds);
}
