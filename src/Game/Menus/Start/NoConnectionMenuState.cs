using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Online.Boot;
using PawBrawl.Services.Screens;
using PawBrawl.UI.Layout;

namespace PawBrawl.Menus.Start;

/// <summary>Covers everything while there is no network, and goes by itself.</summary>
[StateOf<Main>]
public sealed class NoConnectionMenuState : MenuState
{
    /// <summary>Among the pop-ups: it hides those that wait below it and cannot be answered, and lies under those that come later.</summary>
    public NoConnectionMenuState() : base(EPBAppState.NoConnection) => (m_PrefabPath, m_SortingLayer) = ("PawBrawl/Menu/Common/", ECanvasSortingLayer.ImportantUI);

    public override void Enter()
    {
        LoadPrefab(EBundle.UI);
        base.Enter();
        BlackFader.FadeOut();
        InternetConnectivityManager.OnConnectionRestored += ConnectionRestored;
        // The connection may have come back before this screen was there.
        if (InternetConnectivityManager.IsConnected == true) EndState();
    }

    public override void Exit()
    {
        base.Exit();
        UnloadPrefab();
        InternetConnectivityManager.OnConnectionRestored -= ConnectionRestored;
    }

    void ConnectionRestored() => CloseWithAnim();
}
