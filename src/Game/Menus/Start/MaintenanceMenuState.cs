/*
 * Shows that the services are closed, with the message from the title data and the player's ID.
 * Enter loads the prefab and clears the black fade, and Exit unloads it again.
 */
using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Session;
using PawBrawl.Services.Screens;
using PawBrawl.UI.Layout;

namespace PawBrawl.Menus.Start;

/// <summary>The services are closed for a while. Nothing leads on from here.</summary>
[StateOf<Main>]
public sealed class MaintenanceMenuState : MenuState
{
    public MaintenanceMenuState() : base(EAppState.Maintenance) => (m_SortingLayer, m_SortingOrder) = (ECanvasSortingLayer.ImportantUI, -100);

    public static void Show(FSM fsm, Action? onExitState = null) => Open<MaintenanceMenuState>(fsm, EAppState.Maintenance, onExitState);

    public override void Enter()
    {
        // Asked for before base.Enter, and given back in Exit only after base.Exit, so the base
        // class has the prefab throughout.
        LoadPrefab(EBundle.UI);
        base.Enter();
        BlackFader.FadeOut();
    }

    public override void Exit()
    {
        base.Exit();
        UnloadPrefab();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        // Without title data or a message the text is emptied, so the prefab's own wording does
        // not show.
        if (FindComponent<Text>(out var info, "InfoText")) info.Value = ClientPlayFabManager.TitleData?.Maintenance?.Message?.GetLocalizedText() ?? "";
        if (FindComponent<Text>(out var player, "PlayfabIDText")) player.Value = ClientPlayFabManager.PlayFabId;
    }
}
