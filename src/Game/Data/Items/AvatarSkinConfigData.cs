using PawBrawl.Engine.Graphics;

namespace PawBrawl.Data.Items;

/// <summary>All that makes an avatar look like itself.</summary>
public sealed class AvatarSkinConfigData
{
    const string c_Pieces = "Characters/Voduz/", c_HairTop = "_Top";
    const int c_OneInWears = 2;

    static string[] EyeColors => ["2B2B2B", "844F29", "136CB0", "189758", "6D4DC4"];
    static string[] SkinColors => ["E9CED7", "F5C4AA", "C79070", "6E4239"];
    static string[] HairColors => ["DC551C", "2B2B2B", "844F29", "DEBD21", "D97CE1", "136CB0", "F8EAC5", "189758"];

    public Dictionary<EAvatarSkinBodyPart, SkinData> SkinItems { get; } = [];

    /// <summary>How everybody looks who has not chosen.</summary>
    public static AvatarSkinConfigData GenerateDefaultSkin() => GenerateRandomSkin("Default");

    /// <param name="seed">The same words give the same looks.</param>
    public static AvatarSkinConfigData GenerateRandomSkin(string? seed = null)
    {
        var random = new Random(seed?.Aggregate(17, (hash, letter) => unchecked(hash * 31 + letter)) ?? Lehmer.IntValue);
        var config = new AvatarSkinConfigData();
        for (var part = EAvatarSkinBodyPart.None + 1; part < EAvatarSkinBodyPart.Count; part++)
        {
            string? item = PieceFor(part, random);
            Color? color = part switch
            {
                EAvatarSkinBodyPart.Eyes => Pick(EyeColors), EAvatarSkinBodyPart.Skin => Pick(SkinColors), EAvatarSkinBodyPart.Hair => Pick(HairColors), _ => null,
            };
            if (item != null || color != null) config.SkinItems[part] = new(part, item, color);
        }
        return config;

        Color Pick(string[] colors) => Color.Parse(colors[random.Next(colors.Length)]);
    }

    /// <summary>Hats, glasses and the like are not for everybody.</summary>
    static string? PieceFor(EAvatarSkinBodyPart part, Random random)
    {
        if (part is EAvatarSkinBodyPart.Eyes or EAvatarSkinBodyPart.Skin || part >= EAvatarSkinBodyPart.Hat && random.Next(c_OneInWears) > 0) return null;
        var pieces = Visuals.Current.Models.Find(c_Pieces + part).Select(model => Path.GetFileName(model)!).Where(name => !name.EndsWith(c_HairTop)).Order().ToArray();
        return pieces.Length > 0 ? pieces[random.Next(pieces.Length)] : null;
    }
}
