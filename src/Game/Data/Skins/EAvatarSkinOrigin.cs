namespace PawBrawl.Data.Skins;

/// <summary>How players come by a piece of the avatar.</summary>
public enum EAvatarSkinOrigin
{
    None, Base, Store, Pass, Count,
}
