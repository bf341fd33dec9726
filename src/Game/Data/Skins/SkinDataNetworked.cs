namespace PawBrawl.Data.Skins;

/// <summary>What is worn in one place, or the colour of that place, as a match sends it.</summary>
public readonly record struct SkinDataNetworked(EAvatarSkinBodyPart BodyPart, string SkinItemID, Color? Color)
{
    const char c_BeforeColor = '|';

    public SkinDataNetworked(SkinData data) : this(data.BodyPart, data.SkinItemID, data.Color) { }

    /// <summary>It has the colours that it was made with.</summary>
    public bool IsColorNull => Color == null;

    /// <summary>A colour that cannot be read counts as none.</summary>
    public static SkinDataNetworked Read(EAvatarSkinBodyPart part, string text)
    {
        int end = text.IndexOf(c_BeforeColor);
        return end < 0 ? new(part, text, null) : new(part, text[..end], Engine.Color.TryParse(text.AsSpan(end + 1), out var color) ? color : null);
    }

    /// <summary>For the wire; the place is sent beside it.</summary>
    public override string ToString() => IsColorNull ? SkinItemID : $"{SkinItemID}{c_BeforeColor}{Color}";
}
