using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;

namespace PawBrawl.Menus.Shop;

/// <summary>A shop with nothing on its shelves: says so, and leaves the player where he was.</summary>
public abstract class ClosedShopMenuState(EPBAppState reference) : MenuState(reference)
{
    public override void Enter()
    {
        base.Enter();
        Main.PopUpInfo(Localization.GetLocalizedText("Shop.Closed"), onExitPopup: CloseImmediatly, popupVariant: "PawBrawl/Common/InfoBluePopup");
    }
}
