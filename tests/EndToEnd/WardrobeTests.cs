/*
 * Drives the menus for clothes, weapons and buddies against local services and checks what the
 * player then wears, owns or can choose. A test usually writes rewards straight into the store,
 * lets the game fetch them with Renew, and changes the lobby's state to the menu it needs. There
 * Turn switches tabs and cards, while Shown and At read what is on the screen. Nearly every step
 * waits for the game to catch up, because menus, requests and models need frames to arrive.
 */
using PawBrawl.App.Cards;
using PawBrawl.App.Flow;
using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Skins;
using PawBrawl.Engine;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Models;
using PawBrawl.LocalServices.Content;
using PawBrawl.Match.Photos;
using PawBrawl.Online.Loadouts;
using PawBrawl.Online.Modules;
using PawBrawl.Online.Session;

namespace PawBrawl.EndToEnd;

/// <summary>Clothes with real services: trying on changes nothing, putting on lasts.</summary>
public sealed class WardrobeTests : ServedTests
{
    /// <summary>
    /// xUnit makes a new object for each test, so each one starts in a freshly entered lobby.
    /// </summary>
    public WardrobeTests() => Served.EnterLobby();

    static string? Hat => Worn(EAvatarSkinBodyPart.Hat);
    /// <summary>
    /// Reads the player's avatar and not the model on the screen, so a thing that is only tried on
    /// does not appear here. Gives null when nothing is worn on that part.
    /// </summary>
    static string? Worn(EAvatarSkinBodyPart part) => FashionGameDataManager.Instance.GetAvatarSkin()!.SkinItems.GetValueOrDefault(part)?.SkinItemID;

    [Fact]
    public void What_is_put_on_is_kept_however_one_leaves()
    {
        Services.Backend.Store.Write(data => { Services.Backend.Inventory.Grant(data, ClientPlayFabManager.PlayFabId, [new Reward("HatSunny", 1), new Reward("FaceStern", 1)]); });
        // The store was changed behind the game's back; until this refresh its inventory knows
        // nothing of the grant.
        Renew(ClientPlayFabManager.InventoryModule!.Refresh);
        ServedGame.Lobby!.ChangeState(EPBAppState.FashionMenu);
        Served.Until(EPBAppState.FashionMenu);
        Turn("Head");
        Turn("FaceStern");
        Served.Press("EquipButton");
        Turn("Hat");
        // This hat was not granted, so it can only be tried on, and the check below wants the head
        // still bare.
        Turn("HatTrail");
        Assert.Null(Hat);
        Turn("HatSunny");
        Served.Press("EquipButton");
        Assert.Equal("HatSunny", Hat);

        // Not by its arrow, which saves as well.
        ServedGame.Lobby.ChangeState(EPBAppState.MainMenuLobby);
        Served.Until(EPBAppState.MainMenuLobby);
        // Refreshing before the save is through could bring back the old clothes.
        Served.Game.Until(() => PlayFabUserData.WhenSaved.IsCompleted);
        Renew(ClientPlayFabManager.UserDataModule!.Refresh);
        // Both values have just come from the services again, so this proves that they were saved
        // and not merely remembered.
        Assert.Equal(("HatSunny", "FaceStern"), (Hat, Worn(EAvatarSkinBodyPart.Head)));
    }

    [Fact]
    public void Marks_hold_when_the_player_is_signed_in_anew_meanwhile()
    {
        Services.Backend.Store.Write(data => { Services.Backend.Inventory.Grant(data, ClientPlayFabManager.PlayFabId, [new Reward("HatSunny", 1), new Reward("TennisBall", 1)]); });
        Renew(ClientPlayFabManager.InventoryModule!.Refresh);
        ServedGame.Lobby!.ChangeState(EPBAppState.FashionMenu);
        Served.Until(EPBAppState.FashionMenu);
        bool isThere = false;
        // Listens before the loading starts, so that the answer cannot be missed.
        ClientPlayFabManager.AllDataRequestSuccess += () => isThere = true;
        ClientPlayFabManager.Instance!.LoadModules();
        Served.Game.Until(() => isThere);
        // The first name of each pair is the tab, the second the card on it.
        foreach (string[] item in (string[][])[["Hat", "HatSunny"], ["Weapon", "TennisBall"]])
        {
            foreach (string place in item) Turn(place);
            Served.Press("EquipButton");
            // The button stays in sight but can no longer be pressed: that is how the menu marks
            // what is equipped.
            Served.Game.Until(static () => Shown<Button>("EquipButton") is { Interactable: false });
        }
    }

    [Fact]
    public void A_buddy_that_is_seen_for_the_first_time_is_as_large_as_ever()
    {
        Services.Backend.Store.Write(data => { Services.Backend.Inventory.Grant(data, ClientPlayFabManager.PlayFabId, [new Reward("Fluffkin", 1)]); });
        Renew(ClientPlayFabManager.InventoryModule!.Refresh);
        ServedGame.Lobby!.ChangeState(EPBAppState.BuddiesSelectionTeamMenu);
        Served.Until(EPBAppState.BuddiesSelectionTeamMenu);
        Turn("Fluffkin");
        Served.Press("SwapButton");
        // The first look is the one at which the model may still have to be made. The second,
        // after leaving and coming back, is the measure it is held against.
        float first = SizeOfFluffkin();
        ServedGame.Lobby.ChangeState(EPBAppState.MainMenuLobby);
        Served.Until(EPBAppState.MainMenuLobby);
        ServedGame.Lobby.ChangeState(EPBAppState.BuddiesSelectionTeamMenu);
        Served.Until(EPBAppState.BuddiesSelectionTeamMenu);
        Assert.Equal(SizeOfFluffkin(), first, 0.02f);

        float SizeOfFluffkin()
        {
            // Kept outside the search, so that the model found by the last look can be measured
            // afterwards. The search goes on until the body has its mesh for the lobby, because
            // before that there is no finished model to measure.
            SceneObject? model = null;
            Served.Game.Until(() => (model = World.Scenes.Roots().SelectMany(static root => root.GetAll<ScreenUIToWorld>()).Select(static place => place.GameObjectRoot.Live())
                .FirstOrDefault(static model => model?.GetBelow<MeshRenderer>() is { } body && body.Model.Contains("Fluffkin") && body.MeshAt(EModelDetail.Lobby) != null)) != null);
            // The size is read only after it has had time to settle.
            Served.Game.Seconds(1);
            return model!.LocalScale.X;
        }
    }

    [Fact]
    public void Only_what_the_filter_hides_cannot_be_chosen()
    {
        ServedGame.Lobby!.ChangeState(EPBAppState.FashionMenu);
        Served.Until(EPBAppState.FashionMenu);
        var filter = Shown<Dropdown>("OwnedDropdown")!;
        filter.Value = (int)EItemFilter.Locked;
        // With nothing chosen there is nothing to colour, so the button has to go as well.
        Served.Game.Until(() => Shown<Area>("NoSelectionPanel") != null && Shown<Button>("ColorButton") == null);
        // Bare heads can be chosen always.
        Turn("Hat");
        Served.Game.Until(() => Shown<Area>("NoSelectionPanel") == null && Shown<Button>("EquipButton") != null);

        // A buddy's own look is nothing that could be bought.
        ServedGame.Lobby.ChangeState(EPBAppState.BuddySkin);
        Served.Until(EPBAppState.BuddySkin);
        // Both looks have to be listed first; otherwise a list still being filled could pass for a
        // filtered one.
        Served.Game.Until(() => Skins() is { Length: 2 });
        Shown<Dropdown>("OwnedDropdown")!.Value = (int)EItemFilter.Locked;
        Served.Game.Until(() => Skins() is ["LanternRidev"]);
    }

    [Fact]
    public void What_is_bought_here_is_worn_by_one_press()
    {
        // Enough crystals to pay for the hat, which is not granted itself.
        Services.Backend.Store.Write(data => { Services.Backend.Inventory.Grant(data, ClientPlayFabManager.PlayFabId, [new Reward("Crystal", 5000)]); });
        Renew(ClientPlayFabManager.InventoryModule!.Refresh);
        ServedGame.Lobby!.ChangeState(EPBAppState.FashionMenu);
        Served.Until(EPBAppState.FashionMenu);
        Turn("Hat");
        Turn("HatTrail");
        Served.Press("UnlockButton");
        At(EPBAppState.ShopConfirmationPopUp);
        Served.Press("ShopPurchaseButton");
        At(EPBAppState.ShopConfirmationScreenOverlay);
        Served.Press("EquipNowButton");
        // Worn and back from the pop-ups: both have to hold, as the button alone could change
        // while a pop-up is still open.
        Served.Game.Until(() => Shown<Button>("EquipButton") is { Interactable: false } && App.Boot.Main.TopState is GameAppState);
        Assert.Equal("HatTrail", Hat);
        // Nobody is asked again.
        Served.Game.Seconds(1);
        Assert.IsType<GameAppState>(App.Boot.Main.TopState);
    }

    /// <summary>
    /// A screen can be on top while its events are still locked, and a press would then be lost.
    /// </summary>
    void At(EPBAppState screen) => Served.Game.Until(() => screen.Equals(GameAppState.ActiveSubFsm?.TopStateReference) && !UI.Events.RegisterUI.IsLockedUIEvents);

    /// <summary>
    /// Names in the order of the cards, or an empty list as long as the card list is not there.
    /// </summary>
    static string[] Skins() => [.. World.Find("BuddyInventoryCardList")?.GetAll<Toggle>().Select(static card => card.Name) ?? []];

    /// <summary>
    /// Takes the last of several with the same name, and null when there is none, which callers use
    /// to wait for things to vanish.
    /// </summary>
    static T? Shown<T>(string name) where T : Component => World.Scenes.Roots().SelectMany(static root => root.GetAll<T>()).LastOrDefault(part => part.Object.Name == name);

    /// <summary>
    /// No error handler is passed, so a refresh that fails shows itself as a wait that is not
    /// fulfilled.
    /// </summary>
    void Renew(Action<Action?, Action<PlayFabError>?> refresh)
    {
        bool isThere = false;
        refresh(() => isThere = true, null);
        Served.Game.Until(() => isThere);
    }

    /// <summary>
    /// Sets the toggle directly instead of tapping it, but only once a player could have done so
    /// too. The pause lets the menu follow.
    /// </summary>
    void Turn(string name)
    {
        Toggle? toggle = null;
        Served.Game.Until(() => !UI.Events.RegisterUI.IsLockedUIEvents && (toggle = Shown<Toggle>(name)) is { IsInteractable: true });
        toggle!.IsOn = true;
        Served.Game.Seconds(0.5);
    }
}
