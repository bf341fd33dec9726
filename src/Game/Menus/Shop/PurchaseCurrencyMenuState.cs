using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;

namespace PawBrawl.Menus.Shop;

/// <summary>Lumite is earned, never sold for money: says where.</summary>
[StateOf<GameAppState>]
public sealed class PurchaseCurrencyMenuState() : MenuState(EPBAppState.PurchaseCurrency)
{
    public override void Enter()
    {
        base.Enter();
        Main.PopUpInfo(Localization.GetLocalizedText("Shop.WhereLumiteIs"), title: Localization.GetLocalizedText("Shop.MoreLumite"), onExitPopup: CloseImmediatly, popupVariant: "PawBrawl/Common/InfoBluePopup");
    }
}
