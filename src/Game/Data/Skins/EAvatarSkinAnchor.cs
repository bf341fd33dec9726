namespace PawBrawl.Data.Skins;

/// <summary>What a piece of the avatar hangs on.</summary>
public enum EAvatarSkinAnchor
{
    None, Skinned, Head, Count,
}
