using PawBrawl.Match.Fighters.Skins;
using PawBrawl.Match.Looks;
using PawBrawl.Match.Stage;
using PawBrawl.Online.Loadouts;

namespace PawBrawl.Match.Photos;

/// <summary>The player's own avatar in menus, in what he has put on.</summary>
public static class LobbyAvatar
{
    /// <summary>Stands where the area shows its models; it is yet to be let appear.</summary>
    /// <param name="updateSkin">Dresses it too.</param>
    /// <param name="onLoadedSkin">It can be seen in its clothes, if all of them are there.</param>
    public static void AttachVoduzModel(ScreenUIToWorld target, bool updateSkin, Action<bool>? onLoadedSkin = null)
    {
        if (PawBrawlRessourcesHelper.LoadVoduzAvatarUI() is not { } template)
        {
            TQLog.Info("AttachVoduzModel() Error - LoadVoduzAvatarUI is null");
            return;
        }
        target.CreateGameObject(template.Object, addDissolveEffect: true);
        if (updateSkin) UpdateAvatarSkins(target, onLoadedSkin);
    }

    public static void UpdateAvatarSkins(ScreenUIToWorld target, Action<bool>? onLoadedSkin = null)
    {
        var (model, loadout) = (target.GameObjectRoot.Live(), FashionGameDataManager.Instance.FashionData);
        var skin = model.Live()?.GetBelow<AvatarSkin>();
        if (loadout?.AvatarSkin is { } look && skin.IsValid("MainLobbyHelper.UpdateAvatarSkins.Skin")) skin!.SetSkinAndLoadAssets(look, isWhole =>
        {
            if (target != null) target.GameObjectRoot.Live()?.SetActive(true);
            onLoadedSkin?.Invoke(isWhole);
        });
        var weapon = model.Live()?.GetBelow<WeaponSkin>();
        if (weapon.IsValid("MainLobbyHelper.UpdateAvatarSkins.WeaponSkin") && loadout?.Equipment is { } equipment) weapon!.DisplayWeapon(equipment.IDWeapon, alternativeLook: false);
    }
}
