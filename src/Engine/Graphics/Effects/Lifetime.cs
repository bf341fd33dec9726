namespace PawBrawl.Engine.Graphics.Effects;

/// <summary>Ends its object after so many seconds of game time: effects that nobody ends.</summary>
public sealed class Lifetime : Component
{
    double m_Ends;

    public float Seconds { get; set; } = 1;

    /// <summary>Takes the object in place of its destruction, to switch it on again some day.</summary>
    [NotSetting] public Action<SceneObject>? Keeper { get; set; }

    protected override void OnEnabled() => m_Ends = World.Clock.Time + Seconds;

    protected override void OnUpdate()
    {
        if (World.Clock.Time < m_Ends) return;
        if (Keeper != null) Keeper(Object);
        else Object.Destroy();
    }
}
