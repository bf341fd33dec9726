namespace PawBrawl.Match.Arena;

/// <summary>A bush in which one can hide.</summary>
public sealed class InvisibilityHider : TQBehaviour
{
    /// <summary>All that stand in the arena.</summary>
    public static List<InvisibilityHider> Instances { get; } = [];

    protected override void OnCreate()
    {
        base.OnCreate();
        Instances.Add(this);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Instances.Remove(this);
    }
}
