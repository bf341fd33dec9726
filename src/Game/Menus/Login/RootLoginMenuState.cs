using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Menus.Lobby;
using PawBrawl.UI.Layout;

namespace PawBrawl.Menus.Login;

/// <summary>The ways to sign in, over the screen that asked for them.</summary>
[StateOf<PBMainLobbyPlayAppState>, StateOf<GameAppState>]
public sealed class RootLoginMenuState : BaseMainLobbyMenuState
{
    public RootLoginMenuState() : base(EPBAppState.RootLoginMenu) => (m_HasSettings, m_SortingLayer) = (false, ECanvasSortingLayer.WinPopup);

    protected override void GoToPreviousState() => CloseWithAnim();
}
