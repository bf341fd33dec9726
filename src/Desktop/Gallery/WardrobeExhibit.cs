using PawBrawl.Data.Creatures;
using PawBrawl.Data.Items;
using PawBrawl.Engine;
using PawBrawl.Engine.Graphics;
using PawBrawl.Match.Fighters.Skins;

namespace PawBrawl.Desktop.Gallery;

/// <summary>The avatar in every set of clothes, from the front and from behind, and the buddies in their other looks.</summary>
public sealed class WardrobeExhibit : Exhibit
{
    const string c_Parts = "Characters/Voduz/", c_Top = "_Top", c_BuddySkins = "BuddySkinInLobby", c_InLobby = "InLobby";

    public override IEnumerable<string> Names => ["Wardrobe", "Wardrobe-buddies"];

    public override void Show(string name)
    {
        Stand.Build(new(0, 8.6f, 11.4f), new(0, 0.3f, -1), 33);
        if (name == "Wardrobe") ShowAvatars();
        else ShowBuddies();
    }

    static void ShowAvatars()
    {
        string[] sets = [.. Items("UpperBody").Select(tunic => tunic["Tunic".Length..])];
        for (int i = 0; i < sets.Length * 2; i++)
        {
            int set = i % sets.Length;
            bool behind = i >= sets.Length;
            var outfit = new AvatarSkinConfigData();
            Wear(EAvatarSkinBodyPart.Eyes, null);
            Wear(EAvatarSkinBodyPart.Skin, null);
            Wear(EAvatarSkinBodyPart.Hair, Of("Hair"));
            Wear(EAvatarSkinBodyPart.Head, Of("Head"));
            Wear(EAvatarSkinBodyPart.UpperBody, "Tunic" + sets[set]);
            Wear(EAvatarSkinBodyPart.LowerBody, "Trousers" + sets[set]);
            Wear(EAvatarSkinBodyPart.Gloves, "Gloves" + sets[set]);
            Wear(EAvatarSkinBodyPart.Shoes, "Boots" + sets[set]);
            if (behind) Wear(EAvatarSkinBodyPart.Backpack, "Pack" + sets[set]);
            else Wear(set % 2 == 0 ? EAvatarSkinBodyPart.Eyewear : EAvatarSkinBodyPart.Hat, (set % 2 == 0 ? "Glasses" : "Hat") + sets[set]);

            var avatar = World.Assets.Load<SceneObject>("Characters/Voduz/VoduzUI")!.Copy();
            (avatar.Position, avatar.LocalAngles) = (new((set % 6 - 2.5f) * 1.7f, 0, (behind ? -3.4f : 1.6f) - set / 6 * 2.2f), new(0, behind ? 200 : 15, 0));
            avatar.Get<AvatarSkin>()!.SetSkinAndLoadAssets(outfit);

            string Of(string folder) => Items(folder) is var items ? items[set % items.Length] : "";
            void Wear(EAvatarSkinBodyPart part, string? item) => outfit.SetSkinItem(new(part, item, SkinColors.GetColors(part) is { } colors ? colors[(set * 5 + (int)part) % colors.Count] : null), updateSkin: false);
        }
    }

    /// <summary>Each in a body of its species, as in a match.</summary>
    static void ShowBuddies()
    {
        string[] skins = [.. Directory.EnumerateFiles(Path.Combine(World.Options.ContentFolder, c_BuddySkins)).Select(file => Path.GetFileNameWithoutExtension(file)[..^c_InLobby.Length])
            .Where(skin => !Enum.TryParse<EBuddy>(skin, out _)).Order()];
        for (int i = 0; i < skins.Length; i++)
        {
            string species = Enum.GetNames<EBuddy>().First(skins[i].EndsWith);
            var buddy = World.Assets.Load<SceneObject>($"Characters/{species}/{species}")!.Copy();
            (buddy.Position, buddy.LocalAngles) = (new((i % 6 - 2.5f) * 1.7f, 0, 1.6f - i / 6 * 2.8f), new(0, 15, 0));
            buddy.Add<BuddyAvatarSkin>().LoadSkin(skins[i]);
        }
    }

    static string[] Items(string folder) => [.. Visuals.Current.Models.Find(c_Parts + folder).Select(model => Path.GetFileName(model)).Where(model => !model.EndsWith(c_Top))];
}
