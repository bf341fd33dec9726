using PawBrawl.Data.Skins;

namespace PawBrawl.Match.Seats;

/// <summary>What an avatar wears in one place, as the host tells it to everybody.</summary>
/// <param name="SkinItemID">Empty for eyes and skin.</param>
/// <param name="IsColorNull">It has the colours that it was made with.</param>
public readonly record struct SkinDataNetworked(string SkinItemID, Color Color, EAvatarSkinBodyPart BodyPart, bool IsColorNull)
{
    const char c_BeforeColor = '|';

    public SkinDataNetworked(SkinData piece) : this(piece.SkinItemID, piece.Color ?? default, piece.BodyPart, piece.Color == null) { }

    /// <param name="text">As <see cref="ToString"/> writes it. A colour that makes no sense is none.</param>
    public static SkinDataNetworked Parse(EAvatarSkinBodyPart part, string text)
    {
        int end = text.IndexOf(c_BeforeColor);
        return end >= 0 && Color.TryParse(text.AsSpan(end + 1), out var color) ? new(text[..end], color, part, false) : new(end < 0 ? text : text[..end], default, part, true);
    }

    public SkinData ToSkinData() => new(BodyPart, SkinItemID, IsColorNull ? null : Color);
    public override string ToString() => IsColorNull ? SkinItemID : $"{SkinItemID}{c_BeforeColor}{Color}";
}
