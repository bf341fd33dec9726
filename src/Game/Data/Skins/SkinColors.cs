namespace PawBrawl.Data.Skins;

/// <summary>The colours that players can choose from. Only hair, eyes and skin have some.</summary>
public static class SkinColors
{
    const int c_DefaultSkin = 2;

    static readonly Color[] s_Hair =
        [.. new[] { "DC551C", "2B2B2B", "844F29", "AE1D1F", "DEBD21", "F8EAC5", "939290", "D97CE1", "FB6481", "136CB0", "1CBFC9", "189758" }.Select(static text => Color.Parse(text))];
    static readonly Color[] s_Skin = [.. new[] { "E9CED7", "F7D6C2", "F5C4AA", "C79070", "9D6656", "6E4239" }.Select(static text => Color.Parse(text))];

    public static IReadOnlyList<Color>? GetColors(EAvatarSkinBodyPart bodyPart) => bodyPart switch
    {
        EAvatarSkinBodyPart.Hair or EAvatarSkinBodyPart.Eyes => s_Hair,
        EAvatarSkinBodyPart.Skin => s_Skin,
        _ => null,
    };

    /// <summary>None for a part that has no colours.</summary>
    public static Color? GetNearest(EAvatarSkinBodyPart bodyPart, Color color) =>
        GetColors(bodyPart) is { } colors ? colors.MinBy(offered => MathF.Abs(offered.R - color.R) + MathF.Abs(offered.G - color.G) + MathF.Abs(offered.B - color.B)) : null;

    public static Color? GetDefaultColor(EAvatarSkinBodyPart bodyPart) => GetColors(bodyPart)?[bodyPart == EAvatarSkinBodyPart.Skin ? c_DefaultSkin : 0];

    /// <param name="random">None draws from the game's own chance.</param>
    public static Color? GetRandomColor(EAvatarSkinBodyPart bodyPart, Random? random = null) =>
        GetColors(bodyPart) is { } colors ? colors[random?.Next(colors.Count) ?? Lehmer.Range(0, colors.Count)] : null;
}
