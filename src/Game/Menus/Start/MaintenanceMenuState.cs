using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Services.Screens;
using PawBrawl.UI.Layout;

namespace PawBrawl.Menus.Start;

/// <summary>The services are closed for a while. Nothing leads on from here.</summary>
[StateOf<Main>]
public sealed class MaintenanceMenuState : MenuState
{
    public MaintenanceMenuState() : base(EAppState.Maintenance) => (m_SortingLayer, m_SortingOrder) = (ECanvasSortingLayer.ImportantUI, -100);

    public override void Enter()
    {
        LoadPrefab(EBundle.UI);
        base.Enter();
        BlackFader.FadeOut();
    }

    public override void Exit()
    {
        base.Exit();
        UnloadPrefab();
    }
}
