/*
 * Builds the action lists for the four steps of the lobby's tour, numbered 0 to 3. GetStep picks a
 * step, which maps each screen to a queue of lists; a list strings together speeches, presses,
 * waits and changes of the overlay. The last step first asks the catalogue, shop, balance and
 * inventory, and then gives either the farewell alone or a purchase in the fashion menu with the
 * farewell after it.
 */
using PawBrawl.App.Flow;
using PawBrawl.Data.Items;
using PawBrawl.Menus.Shop;
using PawBrawl.Menus.Wardrobe;
using PawBrawl.Online.Session;
using PawBrawl.Tutorials.Layer;

namespace PawBrawl.Tutorials.Lobby;

/// <summary>What one step of the lobby's tour does, by screen. A screen that opens again gets its next list.</summary>
public sealed class FTUELobbyDictionary : Dictionary<EPBAppState, Queue<List<FTUEUIAction>>>
{
    /// <summary>
    /// Serves as the item's ID in catalogue and inventory and also as a name to press in the
    /// fashion menu, so all three have to agree.
    /// </summary>
    const string c_WeaponFriendlyID = "TennisBall";

    /// <summary>Seconds in which a newcomer sees the lobby before it darkens around the way on.</summary>
    const float c_FirstLook = 2.5f;

    /// <summary>Made anew each time, as its actions remember how far they are. None after the last step.</summary>
    public static FTUELobbyDictionary? GetStep(int step) => step switch
    {
        0 => InitStepBuddyAdventure(),
        1 => InitStepBuddyLoadout(),
        2 => InitStepLaunchGameVsBot(),
        3 => InitStepEquipmentLoadout(),
        _ => null,
    };

    static FTUELobbyDictionary InitStepBuddyAdventure() => new()
    {
        [EPBAppState.MainMenuLobby] = Lists([new FTUEUIEnableSkip(true), new FTUEUIShowDarkOverlay(true, c_FirstLook), Press(true, false, "AdventureButton"), new FTUEUIShowDarkOverlay(false)]),
    };

    /// <summary>
    /// The lobby's list leaves the overlay on, and the team menu's list takes it off near its end,
    /// so the shade lasts across the change of screen.
    /// </summary>
    static FTUELobbyDictionary InitStepBuddyLoadout() => new()
    {
        [EPBAppState.MainMenuLobby] = Lists([new FTUEUIEnableSkip(true), new FTUEUIShowDarkOverlay(true), Say(("FluffkinExcited", EDrZavaruzaExpression.Excited)), Press(true, false, "LoadoutButton")]),
        [EPBAppState.BuddiesSelectionTeamMenu] = Lists(
        [
            Say(("AllYoursBuddies", EDrZavaruzaExpression.Standard), ("Switching", EDrZavaruzaExpression.Excited)), Press(false, true, "Fluffkin", "SwapButton"),
            Say(("Cuddle", EDrZavaruzaExpression.Excited), ("SecondMatch", EDrZavaruzaExpression.Proud)), new FTUEUIEndStepAction(), new FTUEUIShowDarkOverlay(false), new FTUEUIPointBack(), new FTUEUIRefreshData(),
        ]),
    };

    static FTUELobbyDictionary InitStepLaunchGameVsBot() => new()
    {
        [EPBAppState.MainMenuLobby] = Lists([new FTUEUIEnableSkip(true), new FTUEUIShowDarkOverlay(true), Press(true, false, "PlayButton"), new FTUEUIShowDarkOverlay(false)]),
    };

    /// <summary>Who has no weapon that reaches far gets one first, if he did not spend his crystals on other things.</summary>
    static FTUELobbyDictionary InitStepEquipmentLoadout()
    {
        // Used on both ways out: as the lobby's only list without a purchase, or as its second,
        // which comes when the player returns from the fashion menu.
        List<FTUEUIAction> farewell =
        [
            new FTUEUIShowDarkOverlay(true),
            Say(("DistantVoice", EDrZavaruzaExpression.None), ("GottaRun", EDrZavaruzaExpression.Cheeky), ("PartingGift", EDrZavaruzaExpression.Shocked),
                ("MagnificentCrusher", EDrZavaruzaExpression.Excited), ("Go", EDrZavaruzaExpression.Proud)),
            new FTUEUIShowDarkOverlay(false), new FTUEUIRewardAction(), new FTUEUIEnableSkip(false), new FTUEUIEndStepAction(),
        ];
        var weapon = CatalogItemManager.Current?.GetItemByFriendlyID(c_WeaponFriendlyID);
        // Stops at the first no: without a catalogue or an item neither shop nor balance is asked,
        // and the step falls back to the farewell.
        bool canBuy = weapon != null && PurchaseManager.Instance.FindShop(weapon) && PurchaseManager.Instance.CheckSufficientBalance(weapon);
        // A missing inventory manager gives null, which is not true, so the player then counts as
        // not having the weapon.
        if (!canBuy || ClientPlayFabManager.InventoryItemManager?.HasItemByFriendlyID(c_WeaponFriendlyID) == true) return new() { [EPBAppState.MainMenuLobby] = Lists(farewell) };
        return new()
        {
            [EPBAppState.MainMenuLobby] = Lists(
            [
                new FTUEUIEnableSkip(true), new FTUEUIShowDarkOverlay(true),
                Say(("ExcitingMatch", EDrZavaruzaExpression.Excited), ("PhoneRing", EDrZavaruzaExpression.None), ("GetThat", EDrZavaruzaExpression.Shocked),
                    ("Answering", EDrZavaruzaExpression.Standard), ("FollowDrG", EDrZavaruzaExpression.Cheeky)),
                Press(true, false, "FashionButton"),
            ], farewell),
            [EPBAppState.FashionMenu] = Lists(
            [
                Say(("EnterFashionMenu", EDrZavaruzaExpression.Standard), ("GetAGun", EDrZavaruzaExpression.Cheeky), ("TheresGun", EDrZavaruzaExpression.None)),
                Press(true, false, c_WeaponFriendlyID, "UnlockButton"), new FTUEUIWaitMenuLoaded(EPBAppState.ShopConfirmationPopUp, 0.5f),
                // What it costs and what it does is to be read, and the question has a shade of its own.
                new FTUEUIShowDarkOverlay(false), Press(false, true, "ShopPurchaseButton"),
                new FTUEUIWaitAction(HearOfWeapon, DoNotHearOfWeapon), new FTUEUIShowDarkOverlay(true),
                Say(("Weapon", EDrZavaruzaExpression.Proud), ("LookAround", EDrZavaruzaExpression.Excited)), new FTUEUIShowDarkOverlay(false),
            ]),
        };
    }

    /// <summary>
    /// Starts the wait after the purchase button. The closing of the equip pop-up calls isThere and
    /// so ends it; a refused purchase goes to LetGo instead, as no such pop-up could be waited for.
    /// </summary>
    static void HearOfWeapon(Action isThere)
    {
        FashionTabContentRenderer.OnEquipPopUpClosed += isThere;
        PurchaseManager.Instance.OnPurchaseRefused += LetGo;
    }

    /// <summary>
    /// Needs the same delegate that HearOfWeapon was given, or the static event would keep it.
    /// </summary>
    static void DoNotHearOfWeapon(Action isThere)
    {
        FashionTabContentRenderer.OnEquipPopUpClosed -= isThere;
        // Instance is touched only while the manager exists; the static event above needs no such
        // check.
        if (PurchaseManager.IsInstanciated) PurchaseManager.Instance.OnPurchaseRefused -= LetGo;
    }

    /// <summary>Such as without a network.</summary>
    static void LetGo() => PBFTUEUIManager.Instance.Live()?.LetGo();

    static Queue<List<FTUEUIAction>> Lists(params List<FTUEUIAction>[] lists) => new(lists);
    /// <summary>
    /// Several names belong to one action, such as Fluffkin and SwapButton. The two flags are
    /// separate, so a press can leave the header as it is.
    /// </summary>
    static FTUEUISelectableAction Press(bool disableHeader, bool enableHeader, params string[] names) => new(names, disableHeader, enableHeader);

    /// <summary>
    /// Makes one action of all the speeches, in the order given: two pairs become two
    /// FTUEInstructionData, both with keys from FTUELobby.
    /// </summary>
    static FTUEUIInstructionAction Say(params (string Key, EDrZavaruzaExpression Face)[] speeches) =>
        new([.. speeches.Select(static speech => new FTUEInstructionData(speech.Key, EFTUELocalizationKey.FTUELobby, speech.Face))]);
}
