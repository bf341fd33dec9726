using PawBrawl.Match.Fighters.Skins;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Looks;

/// <summary>Dresses an avatar as its seat says; outside of a match by chance, but the same on every program.</summary>
[AbilityOf<VoduzNetworker>(EAbilityPlace.Screen)]
sealed class AvatarClothes : TQObject
{
    public AvatarClothes(VoduzNetworker avatar)
    {
        if (avatar.Object.GetBelow<AvatarSkin>() is not { } skin) return;
        if (avatar.Seat?.SkinConfigData is { } config) skin.SetSkinAndLoadAssets(config);
        else skin.GenerateRandomSkin(seed: avatar.PlayerSeed);
    }
}
