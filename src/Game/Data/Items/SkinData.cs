namespace PawBrawl.Data.Items;

/// <summary>What an avatar wears in one place, or the colour of that place.</summary>
/// <param name="SkinItem">The piece's friendly id; none for eyes and skin, which only have a colour.</param>
public sealed record SkinData(EAvatarSkinBodyPart BodyPart, string? SkinItem, Color? Color = null);
