using System.Numerics;
using PawBrawl.Data.Items;
using PawBrawl.Data.Loadouts;
using PawBrawl.Engine.Graphics;
using PawBrawl.Match.Fighters.Skins;
using PawBrawl.Match.Networked;
using PawBrawl.Match.Rules;

namespace PawBrawl.Game.Tests.Match;

public sealed class OutfitTests
{
    [Fact]
    public void An_avatar_dressed_anew_keeps_its_teams_colour_and_no_hair_comes_through_the_hat()
    {
        using var arena = new ArenaGame(headless: false);
        arena.See();
        var avatar = arena.AddPlayer(Vector3.Zero);
        var outfit = new AvatarSkinConfigData();
        foreach (var (part, item) in new[] { (EAvatarSkinBodyPart.Hair, "HairBuns"), (EAvatarSkinBodyPart.Hat, "HatSunny"), (EAvatarSkinBodyPart.UpperBody, "TunicFrost") })
            outfit.SetSkinItem(new(part, item), updateSkin: false);
        avatar.Object.GetBelow<AvatarSkin>()!.SetSkinAndLoadAssets(outfit);
        var parts = avatar.Object.Find("BodyParts")!;
        arena.Until(() => parts.GetAll<MeshRenderer>().Select(piece => Path.GetFileName(piece.Model)).Order().SequenceEqual(["HairBuns", "HatSunny", "TunicFrost"]));
        var colour = PawBrawlHelper.GetTeamSkin(EPawBrawlTeam.Red)!;
        Assert.All(parts.GetAll<MeshRenderer>(), piece => Assert.Contains(colour, piece.SharedMaterials));
    }
}
