namespace PawBrawl.Framework.Objects;

/// <summary>A behaviour of which there is one, living below "CoreSystems" and so through all scene changes.</summary>
public abstract class TQBehaviourManager<T> : TQBehaviourPersistantSingleton<T> where T : TQBehaviourManager<T>
{
    protected override bool IsPersitantAcrossScene => false;

    protected override void OnCreate()
    {
        base.OnCreate();
        if (IsDestroyed || !IsRegistered) return;
        Finder.PushToRoot(Finder.c_CoreSystems, Object);
        Finder.AddRoot(Name, Object);
    }

    protected override void OnDestroyed()
    {
        bool wasRegistered = IsRegistered;
        base.OnDestroyed();
        if (wasRegistered && Finder.IsRoot(Name, Object)) Finder.RemoveRoot(Name);
    }
}
