using PawBrawl.App.Flow;

namespace PawBrawl.Menus.Shop;

/// <summary>Clothes for sale.</summary>
[StateOf<GameAppState>]
public sealed class FashionShopMenuState() : BaseShopMenuState(EPBAppState.FashionShop)
{
    public static void Show(FSM fsm, Action? onExitState = null) => Open<FashionShopMenuState>(fsm, EPBAppState.FashionShop, onExitState, FSM.EStack.Push);
}
