using PawBrawl.App.Flow;
using PawBrawl.App.Panels;
using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Items;
using PawBrawl.Engine;
using PawBrawl.Engine.Interface;
using PawBrawl.Harness;
using PawBrawl.LocalServices;
using PawBrawl.LocalServices.Content;
using PawBrawl.Online.Loadouts;
using PawBrawl.Online.Modules;
using PawBrawl.Online.Session;

namespace PawBrawl.EndToEnd;

/// <summary>Clothes with real services: trying on changes nothing, putting on lasts.</summary>
public sealed class WardrobeTests : IDisposable
{
    readonly string m_Folder = Directory.CreateTempSubdirectory("wardrobe").FullName;
    readonly LocalServer m_Services;
    readonly ServedGame m_Game;

    public WardrobeTests()
    {
        m_Services = LocalServer.Start(new LocalServerOptions { DataFolder = Path.Combine(m_Folder, "Services") });
        m_Game = new(m_Services, m_Folder);
        m_Game.EnterLobby();
    }

    public void Dispose()
    {
        try { m_Game.Dispose(); }
        finally
        {
            m_Services.Dispose();
            TestFolder.Delete(m_Folder);
        }
    }

    static string? Hat => FashionGameDataManager.Instance.GetAvatarSkin()!.SkinItems.GetValueOrDefault(EAvatarSkinBodyPart.Hat)?.SkinItemID;

    [Fact]
    public void What_is_put_on_is_kept_however_one_leaves()
    {
        m_Services.Backend.Store.Write(data => { m_Services.Backend.Inventory.Grant(data, ClientPlayFabManager.PlayFabId, [new Reward("HatSunny", 1)]); });
        Renew(ClientPlayFabManager.InventoryModule!.Refresh);
        ServedGame.Lobby!.ChangeState(EPBAppState.FashionMenu);
        m_Game.Until(EPBAppState.FashionMenu);
        Turn("Hat");
        Turn("HatTrail");
        Assert.Null(Hat);
        Turn("HatSunny");
        m_Game.Press("EquipButton");
        Assert.Equal("HatSunny", Hat);

        // Not by its arrow, which saves as well.
        ServedGame.Lobby.ChangeState(EPBAppState.MainMenuLobby);
        m_Game.Until(EPBAppState.MainMenuLobby);
        m_Game.Game.Until(() => PlayFabUserData.WhenSaved.IsCompleted);
        Renew(ClientPlayFabManager.UserDataModule!.Refresh);
        Assert.Equal("HatSunny", Hat);
    }

    [Fact]
    public void Only_what_the_filter_hides_cannot_be_chosen()
    {
        ServedGame.Lobby!.ChangeState(EPBAppState.FashionMenu);
        m_Game.Until(EPBAppState.FashionMenu);
        var filter = Shown<Dropdown>("OwnedDropdown")!;
        filter.Value = (int)EItemFilter.Locked;
        m_Game.Game.Until(() => Shown<Area>("NoSelectionPanel") != null && Shown<Button>("ColorButton") == null);
        // Bare heads can be chosen always.
        Turn("Hat");
        m_Game.Game.Until(() => Shown<Area>("NoSelectionPanel") == null && Shown<Button>("EquipButton") != null);

        // A buddy's own look is nothing that could be bought.
        ServedGame.Lobby.ChangeState(EPBAppState.BuddySkin);
        m_Game.Until(EPBAppState.BuddySkin);
        m_Game.Game.Until(() => Skins() is { Length: 2 });
        Shown<Dropdown>("OwnedDropdown")!.Value = (int)EItemFilter.Locked;
        m_Game.Game.Until(() => Skins() is ["LanternRidev"]);
    }

    [Fact]
    public void What_is_bought_here_is_worn_by_one_press()
    {
        m_Services.Backend.Store.Write(data => { m_Services.Backend.Inventory.Grant(data, ClientPlayFabManager.PlayFabId, [new Reward("Crystal", 5000)]); });
        Renew(ClientPlayFabManager.InventoryModule!.Refresh);
        ServedGame.Lobby!.ChangeState(EPBAppState.FashionMenu);
        m_Game.Until(EPBAppState.FashionMenu);
        Turn("Hat");
        Turn("HatTrail");
        m_Game.Press("UnlockButton");
        At(EPBAppState.ShopConfirmationPopUp);
        m_Game.Press("ShopPurchaseButton");
        At(EPBAppState.ShopConfirmationScreenOverlay);
        m_Game.Press("EquipNowButton");
        m_Game.Game.Until(() => Shown<Button>("EquipButton") is { Interactable: false } && App.Boot.Main.TopState is GameAppState);
        Assert.Equal("HatTrail", Hat);
        // Nobody is asked again.
        m_Game.Game.Seconds(1);
        Assert.IsType<GameAppState>(App.Boot.Main.TopState);
    }

    void At(EPBAppState screen) => m_Game.Game.Until(() => screen.Equals(GameAppState.ActiveSubFsm?.TopStateReference) && !UI.Events.RegisterUI.IsLockedUIEvents);

    static string[] Skins() => [.. World.Find("BuddyInventoryCardList")?.GetAll<Toggle>().Select(static card => card.Name) ?? []];

    static T? Shown<T>(string name) where T : Component => World.Scenes.Roots().SelectMany(static root => root.GetAll<T>()).LastOrDefault(part => part.Object.Name == name);

    void Renew(Action<Action?, Action<PlayFabError>?> refresh)
    {
        bool isThere = false;
        refresh(() => isThere = true, null);
        m_Game.Game.Until(() => isThere);
    }

    void Turn(string name)
    {
        Toggle? toggle = null;
        m_Game.Game.Until(() => !UI.Events.RegisterUI.IsLockedUIEvents && (toggle = Shown<Toggle>(name)) is { IsInteractable: true });
        toggle!.IsOn = true;
        m_Game.Game.Seconds(0.5);
    }
}
