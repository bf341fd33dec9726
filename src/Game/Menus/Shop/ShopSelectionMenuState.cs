/*
 * Lets the player choose between the essential and the fashion shop, and decorates the choice with
 * goods that are on sale. When the prefab has loaded, ShowBuddies places up to three featured
 * buddies, and an avatar is dressed in a featured outfit. Both draw on GoodsOf, which reads the
 * catalogue's store items. The buttons open a shop on the active sub state machine or lead back to
 * the lobby.
 */
using System.Numerics;
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Items;
using PawBrawl.Data.Skins;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Screens;
using PawBrawl.Menus.Lobby;
using PawBrawl.Menus.Wardrobe;

namespace PawBrawl.Menus.Shop;

/// <summary>The doors to both shops. What stands behind them is for sale.</summary>
[StateOf<PBMainLobbyPlayAppState>]
public sealed class ShopSelectionMenuState : BaseMainLobbyMenuState
{
    /// <summary>Who stands here shares his pedestal with the others.</summary>
    const string c_Middle = "Good2";

    /// <summary>
    /// The order decides who stands where, since buddies are dealt out from the front. With two of
    /// them Good2 and Good1 are filled and Good3 stays empty.
    /// </summary>
    static readonly string[] s_Places = [c_Middle, "Good1", "Good3"];

    /// <summary>Its pedestal is so much wider than usual.</summary>
    static readonly Vector3 s_Wide = new(1.7f, 1, 1.7f);

    public ShopSelectionMenuState() : base(EPBAppState.ShopSelection) => (m_BackgroundBehaviour, m_HasBackButton, m_HasSettings, m_HasHomeButton) = (EBackBehaviour.Hidden, false, false, false);

    public static void Show(FSM fsm, Action? onExitState = null) => Open<ShopSelectionMenuState>(fsm, EPBAppState.ShopSelection, onExitState);

    public override void Enter()
    {
        base.Enter();
        LockedBlackFadeOut();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        ShowBuddies();
        if (m_GuiPrefab!.Find("Dressed") is not { } place) return;
        var avatar = AddStateRenderer<WardrobeAvatar>(place);
        // The last set on the shelf is worn. With none for sale the avatar keeps the look it came
        // with.
        if (GoodsOf(EItemContentType.FashionShop, EFashionShopCategory.FashionSet).LastOrDefault() is { } outfit) Outfits.PutOn(avatar.Look, outfit);
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        // Asked before the sub state machine is looked for, so the way back works even when there
        // is none.
        if (button.Name.Contains("BackButton")) GoToPreviousState();
        else if (GameAppState.ActiveSubFsm is not { } fsm) return false;
        else if (button.Name.Contains("Essential")) EssentialShopMenuState.Show(fsm);
        else if (button.Name.Contains("Fashion")) FashionShopMenuState.Show(fsm);
        else return false;
        return true;
    }

    protected override void GoToPreviousState() => GoTo(EPBAppState.MainMenuLobby);

    /// <summary>
    /// Goes from each store to the IDs it refers to and from there to the items. IDs that lead to
    /// no item drop out through OfType, and without a catalogue the result is empty.
    /// </summary>
    static IEnumerable<CatalogItemData> GoodsOf(EItemContentType type, EFashionShopCategory shelf) =>
        CatalogItemManager.Current?.GetAllStoreItems(type, shelf).SelectMany(static shop => shop.ItemReferences.Keys).Select(static id => CatalogItemManager.Current.GetItemByID(id)).OfType<CatalogItemData>() ?? [];

    void ShowBuddies()
    {
        var buddies = GoodsOf(EItemContentType.EssentialShop, EFashionShopCategory.Featured).Where(static item => item is BuddyCatalogItemData or BuddySkinCatalogItemData);
        foreach (var (place, item) in s_Places.Zip(buddies))
        {
            var buddy = AddStateRenderer<BuddyRenderer>(m_GuiPrefab!.Find(place));
            // A skin is shown on the species it belongs to, so it passes two different IDs, while
            // a plain buddy passes its own twice. The pedestal waits for the callback and is made
            // only for the middle place.
            buddy.Initialize(item is BuddySkinCatalogItemData { Buddy: { } species } ? FriendlyID.Get(species) : item.FriendlyID, item.FriendlyID, _ => { if (place == c_Middle) AddPedestal(buddy); });
        }
    }

    static void AddPedestal(BuddyRenderer buddy)
    {
        buddy.GeneratePedestal(null, play: true);
        if (buddy.Pedestal is not { } pedestal || !pedestal) return;
        pedestal.TurnAway();
        // Multiplies the scale that is there, so a visual of 2, 2, 2 becomes 3.4, 2, 3.4. Running
        // it twice on one pedestal would widen it twice.
        pedestal.Object.Find("Visual")!.LocalScale *= s_Wide;
    }
}
