namespace PawBrawl.Data.Skins;

/// <summary>Whom a piece of the avatar suits.</summary>
public enum EAvatarSkinGender
{
    Neutral, Male, Female, Count,
}
