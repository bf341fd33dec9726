using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Lobby;

namespace PawBrawl.Menus.Shop;

/// <summary>The doors to both shops. What stands behind them is for sale.</summary>
[StateOf<PBMainLobbyPlayAppState>]
public sealed class ShopSelectionMenuState : BaseMainLobbyMenuState
{
    public ShopSelectionMenuState() : base(EPBAppState.ShopSelection) => (m_BackgroundBehaviour, m_HasBackButton, m_HasSettings, m_HasHomeButton) = (EBackBehaviour.Hidden, false, false, false);

    public static void Show(FSM fsm, Action? onExitState = null) => Open<ShopSelectionMenuState>(fsm, EPBAppState.ShopSelection, onExitState);

    public override void Enter()
    {
        base.Enter();
        LockedBlackFadeOut();
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name.Contains("BackButton")) GoToPreviousState();
        else if (GameAppState.ActiveSubFsm is not { } fsm) return false;
        else if (button.Name.Contains("Essential")) EssentialShopMenuState.Show(fsm);
        else if (button.Name.Contains("Fashion")) FashionShopMenuState.Show(fsm);
        else return false;
        return true;
    }

    protected override void GoToPreviousState() => GoTo(EPBAppState.MainMenuLobby);
}
