using PawBrawl.Services.Input;
using PawBrawl.UI.Layout;

namespace PawBrawl.Match.Hud.Developers;

/// <summary>For developers: the way to the cheats, there only while they are on.</summary>
public sealed class CheatViewActivatorUI : TQBehaviour
{
    public void OnCheatUpdated()
    {
        Object.SetActive(CheatActivator.CheatEnabled);
        Object.SiblingIndex = int.MaxValue;
    }

    protected override void OnStart()
    {
        base.OnStart();
        CanvasUtility.SetSortingOrder(Object, ECanvasSortingLayer.ImportantUI, 0);
        CheatActivator.OnCheatActivated += OnCheatUpdated;
        CheatActivator.OnCheatDeactivated += OnCheatUpdated;
        OnCheatUpdated();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        CheatActivator.OnCheatActivated -= OnCheatUpdated;
        CheatActivator.OnCheatDeactivated -= OnCheatUpdated;
    }
}
