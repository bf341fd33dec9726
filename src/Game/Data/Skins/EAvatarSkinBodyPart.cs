namespace PawBrawl.Data.Skins;

/// <summary>Where a piece of the avatar sits.</summary>
public enum EAvatarSkinBodyPart
{
    None, Eyes, Skin, Hair, Head, UpperBody, LowerBody, Gloves, Shoes, Hat, Eyewear, Mouthwear, Backpack, Count,
}
