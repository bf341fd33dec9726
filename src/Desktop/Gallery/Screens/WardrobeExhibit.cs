using PawBrawl.Data.Creatures;
using PawBrawl.Data.Skins;
using PawBrawl.Engine;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Graphics;
using PawBrawl.Match.Fighters.Skins;

namespace PawBrawl.Desktop.Gallery.Screens;

/// <summary>
/// All that can be worn, side by side: sets from the front and from behind, the pieces of each part of the body, weapons in use,
/// gestures, and the buddies in their other looks.
/// </summary>
public sealed class WardrobeExhibit : Exhibit
{
    const string c_Parts = "Characters/Voduz/", c_Top = "_Top", c_BuddySkins = "BuddySkinInLobby", c_InLobby = "InLobby", c_Page = "Wardrobe-", c_Avatar = "Characters/Voduz/VoduzUI";

    /// <summary>Units between neighbours, and from one row to the one above.</summary>
    const float c_Apart = 1.35f, c_High = 2.15f;
    const int c_Row = 7;

    /// <summary>Of the camera, and of its picture: width by height.</summary>
    const float c_Away = 17, c_Shape = 16 / 9f;

    /// <summary>Whoever strikes needs room to both sides, and some buddies have wings.</summary>
    const float c_WideArms = 1.5f, c_WideWings = 1.2f;

    static readonly string[] s_Gestures = ["Victory", "CheerfulEmote", "SadEmote", "Dance"];

    public override IEnumerable<string> Names =>
        ["Wardrobe", c_Page + "buddies", c_Page + "weapons", c_Page + "gestures", .. Enum.GetValues<EAvatarSkinBodyPart>().Where(static part => part is >= EAvatarSkinBodyPart.Hair and < EAvatarSkinBodyPart.Count).Select(static part => c_Page + part)];

    public override void Show(string name)
    {
        if (name == "Wardrobe") ShowSets();
        else if (name == c_Page + "buddies") ShowBuddies();
        else if (name == c_Page + "weapons") ShowActs([.. ArsenalExhibit.s_Weapons.Select(static weapon => (weapon, weapon + "Attack")), .. ArsenalExhibit.s_Weapons.Select(static weapon => (weapon, ""))], inRow: ArsenalExhibit.s_Weapons.Length);
        else if (name == c_Page + "gestures") ShowActs([.. s_Gestures.Select(static gesture => ("", gesture))], inRow: s_Gestures.Length);
        else ShowPieces(Enum.Parse<EAvatarSkinBodyPart>(name[c_Page.Length..]));
    }

    static void ShowSets()
    {
        Stand.Build(new(0, 8.6f, 11.4f), new(0, 0.3f, -1), 33);
        string[] sets = [.. Items("UpperBody").Select(tunic => tunic["Tunic".Length..])];
        for (int i = 0; i < sets.Length * 2; i++)
        {
            int set = i % sets.Length;
            bool behind = i >= sets.Length;
            var outfit = Outfit(sets[set], set);
            if (behind) Wear(outfit, EAvatarSkinBodyPart.Backpack, "Pack" + sets[set], set);
            else Wear(outfit, set % 2 == 0 ? EAvatarSkinBodyPart.Eyewear : EAvatarSkinBodyPart.Hat, (set % 2 == 0 ? "Glasses" : "Hat") + sets[set], set);
            Put(outfit, (set % 6 - 2.5f) * 1.7f, 0, (behind ? -3.4f : 1.6f) - set / 6 * 2.2f, behind ? 200 : 15);
        }
    }

    /// <summary>In rows above each other, so that nobody stands before another.</summary>
    static void ShowPieces(EAvatarSkinBodyPart part)
    {
        string[] pieces = Items(part.ToString());
        Look(pieces.Length);
        foreach (var (i, piece) in pieces.Index())
        {
            var outfit = Outfit("Sunny", i);
            Wear(outfit, part, piece, i);
            var (x, y) = PlaceOf(i, pieces.Length);
            Put(outfit, x, y, 0, part == EAvatarSkinBodyPart.Backpack ? 205 : 15);
        }
    }

    /// <summary>Who does nothing shows the other look of his weapon.</summary>
    static void ShowActs((string Weapon, string Act)[] acts, int inRow)
    {
        Look(acts.Length, inRow, c_WideArms);
        foreach (var (i, (weapon, act)) in acts.Index())
        {
            var (x, y) = PlaceOf(i, acts.Length, inRow);
            var avatar = Put(Outfit("Sunny", i), x * c_WideArms, y, 0, 0);
            var hand = avatar.Get<WeaponSkin>()!;
            hand.EnableWeapon(weapon.Length > 0);
            hand.DisplayWeapon(weapon, alternativeLook: act.Length == 0);
            if (act.Length > 0) avatar.Add<Encore>(encore => encore.Act = act);
        }
    }

    /// <summary>Each in a body of its species, as in a match.</summary>
    static void ShowBuddies()
    {
        string[] skins = [.. Directory.EnumerateFiles(Path.Combine(World.Options.ContentFolder, c_BuddySkins)).Select(file => Path.GetFileNameWithoutExtension(file)[..^c_InLobby.Length])
            .Where(skin => !Enum.TryParse<EBuddy>(skin, out _)).Order()];
        Look(skins.Length, c_Row, c_WideWings);
        for (int i = 0; i < skins.Length; i++)
        {
            string species = Enum.GetNames<EBuddy>().First(skins[i].EndsWith);
            var buddy = World.Assets.Load<SceneObject>($"Characters/{species}/{species}")!.Copy();
            var (x, y) = PlaceOf(i, skins.Length);
            (buddy.Position, buddy.LocalAngles) = (new(x * c_WideWings, y, 0), new(0, 15, 0));
            buddy.Add<BuddyAvatarSkin>().LoadSkin(skins[i]);
        }
    }

    static void Look(int count, int inRow = c_Row, float wide = 1)
    {
        int rows = (count + inRow - 1) / inRow;
        float width = (Math.Min(count, inRow) + 0.7f) * c_Apart * wide, height = MathF.Max(rows * c_High + 0.5f, width / c_Shape);
        Stand.Build(new(0, rows * c_High / 2 + 0.4f, c_Away), new(0, rows * c_High / 2 - 0.1f, 0), 2 * MathF.Atan(height / 2 / c_Away) * Angles.ToDegrees);
    }

    static (float X, float Y) PlaceOf(int index, int count, int inRow = c_Row)
    {
        int row = index / inRow, here = Math.Min(inRow, count - row * inRow);
        return ((index % inRow - (here - 1) / 2f) * c_Apart, row * c_High);
    }

    static AvatarSkinConfigData Outfit(string set, int look)
    {
        var outfit = new AvatarSkinConfigData();
        Wear(outfit, EAvatarSkinBodyPart.Eyes, null, look);
        Wear(outfit, EAvatarSkinBodyPart.Skin, null, look);
        Wear(outfit, EAvatarSkinBodyPart.Hair, Of("Hair"), look);
        Wear(outfit, EAvatarSkinBodyPart.Head, Of("Head"), look);
        Wear(outfit, EAvatarSkinBodyPart.UpperBody, "Tunic" + set, look);
        Wear(outfit, EAvatarSkinBodyPart.LowerBody, "Trousers" + set, look);
        Wear(outfit, EAvatarSkinBodyPart.Gloves, "Gloves" + set, look);
        Wear(outfit, EAvatarSkinBodyPart.Shoes, "Boots" + set, look);
        return outfit;

        string Of(string folder) => Items(folder) is var items ? items[look % items.Length] : "";
    }

    static void Wear(AvatarSkinConfigData outfit, EAvatarSkinBodyPart part, string? item, int look) =>
        outfit.SetSkinItem(new(part, item, SkinColors.GetColors(part) is { } colors ? colors[(look * 5 + (int)part) % colors.Count] : null), updateSkin: false);

    static SceneObject Put(AvatarSkinConfigData outfit, float x, float y, float z, float turn)
    {
        var avatar = World.Assets.Load<SceneObject>(c_Avatar)!.Copy();
        (avatar.Position, avatar.LocalAngles) = (new(x, y, z), new(0, turn, 0));
        avatar.Get<AvatarSkin>()!.SetSkinAndLoadAssets(outfit);
        return avatar;
    }

    static string[] Items(string folder) => [.. Visuals.Current.Models.Find(c_Parts + folder).Select(model => Path.GetFileName(model)).Where(model => !model.EndsWith(c_Top))];
}

/// <summary>Does the same again and again.</summary>
sealed class Encore : Component
{
    const float c_Every = 2.8f;

    float m_Rested = c_Every - 0.6f;

    public string Act { get; set; } = "";

    protected override void OnUpdate()
    {
        m_Rested += World.Clock.Delta;
        if (m_Rested < c_Every) return;
        m_Rested = 0;
        Get<Animator>()?.SetTrigger(Act);
    }
}
