namespace PawBrawl.App.Boot;

/// <summary>Moves its object below "CoreSystems", where it lives through all scene changes. A second one of the same name goes.</summary>
[UpdateOrder(-1000)]
public sealed class CoreObject : Component
{
    protected override void OnCreate()
    {
        var core = Finder.FindRoot(Finder.c_CoreSystems);
        if (Object.Parent == core) return;
        if (core.FindPath(Name) == null) Object.SetParent(core, keepWorld: false);
        else Object.DestroyNow();
    }
}
