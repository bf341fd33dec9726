using PawBrawl.App.Scenes;
using PawBrawl.Data.Skins;
using PawBrawl.Match.Fighters.Skins;
using PawBrawl.Match.Looks;
using PawBrawl.Match.Photos;
using PawBrawl.Match.Stage;
using PawBrawl.Menus.Party;
using PawBrawl.Online.Loadouts;
using PawBrawl.UI.Effects;

namespace PawBrawl.Menus.Lobby;

/// <summary>The player's avatar and team on their stone.</summary>
public sealed partial class MainMenuLobbyMenuState
{
    const string c_PlatformNamePath = "MainMenuLobbyPlatformMesh";
    const float c_DissolveTime = 1;

    LobbyPlatform? m_Platform;
    bool m_LendsPlatform;

    /// <summary>The platform while the search for a match shows it. Only the hub takes it back; before any other screen <see cref="RemoveLent"/> is to be called.</summary>
    internal static LobbyPlatform? Lent { get; private set; }

    internal static void RemoveLent()
    {
        Lent.Live()?.Object.Destroy();
        Lent = null;
    }

    /// <summary>Not on the way into a party, where others stand.</summary>
    void PlaceCharacters()
    {
        if (FusionPartyManager.IsActive && !PBMainLobbyPlayAppState.SkipToPartyHandled || GameManager.Instance is not LobbySceneManager) return;
        if (TakeBack()) return;
        if (PawBrawlRessourcesHelper.LoadVoduzAvatarUI() is not { } template || (m_Platform = PawBrawlRessourcesHelper.GeneratePlatform(c_PlatformNamePath)) == null) return;
        if (m_Platform.InstantiateAvatarMesh(template.Object) is { } avatar) Dress(avatar);
        m_Platform.InstantiateBuddiesMesh(BuddiesGameTeamDataManager.Instance.BuddiesTeam?.BuddiesSlot);
    }

    void Dress(SceneObject avatar)
    {
        var fashion = FashionGameDataManager.Instance;
        var look = avatar.GetBelow<AvatarSkin>();
        if (look.IsValid("AvatarSkin") && fashion.GetAvatarSkin() is { } skin) look!.SetSkinAndLoadAssets(skin, _ =>
        {
            if (avatar == null) return;
            ShowPortrait(skin);
            DissolveEffect.Play(avatar, c_DissolveTime);
        });
        var weapon = avatar.GetBelow<WeaponSkin>();
        if (!weapon.IsValid("MainMenuLobbyMenuState.FindComponents.WeaponSkin") || fashion.GetCurrentWeapon() is not { Length: > 0 } id) return;
        weapon!.DisplayWeapon(id, alternativeLook: false);
        weapon.EnableWeapon(true);
    }

    /// <summary>The player comes back from a search without a match.</summary>
    bool TakeBack()
    {
        (m_Platform, Lent) = (Lent.Live(), null);
        if (m_Platform == null) return false;
        m_Platform.Aside = 0;
        if (FashionGameDataManager.Instance.GetAvatarSkin() is { } skin) ShowPortrait(skin);
        return true;
    }

    void ShowPortrait(AvatarSkinConfigData skin) => PhotoBooth.CreateAvatarPhotoBooth(skin, photo => m_BannerRenderer?.SetAvatarImage(photo));

    void RemovePlatform()
    {
        if (m_LendsPlatform) Lent = m_Platform;
        else m_Platform.Live()?.Object.Destroy();
        (m_Platform, m_LendsPlatform) = (null, false);
    }
}
