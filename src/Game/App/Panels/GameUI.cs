using PawBrawl.Engine.Interface;

namespace PawBrawl.App.Panels;

/// <summary>Base of the interface that belongs to a scene.</summary>
public abstract class GameUI : BaseUI
{
    /// <summary>Holds what is put into the interface while it runs; none without a part of that name.</summary>
    public Area? DynamicLayer { get; private set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (FindComponent<Area>(out var layer, "DynamicLayer")) DynamicLayer = layer;
    }
}
