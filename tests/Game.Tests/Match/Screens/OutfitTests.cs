/*
 * Checks that clothes, stance, buddy skins and portraits on the models follow what was chosen.
 * Pieces are loaded while the game runs, so the tests change the outfit, weapon or team and then
 * wait with Until for the model to show it. What needs no loading is checked straight after the
 * change, without a frame between.
 */
using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Loadouts;
using PawBrawl.Data.Skins;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Fighters.Skins;
using PawBrawl.Match.Photos;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Summoning;
using PawBrawl.Match.Units;

namespace PawBrawl.Game.Tests.Match.Screens;

/// <summary>What avatars and buddies wear is seen on them, and follows each change.</summary>
public sealed class OutfitTests : IDisposable
{
    readonly ArenaGame m_Arena = new(headless: false);

    public OutfitTests() => m_Arena.See();
    public void Dispose() => m_Arena.Dispose();

    [Fact]
    public void An_avatar_dressed_anew_keeps_its_teams_colour_and_no_hair_comes_through_the_hat()
    {
        var avatar = m_Arena.AddPlayer(Vector3.Zero);
        var outfit = new AvatarSkinConfigData();
        // The pieces are only gathered here, with updateSkin off, and put on together by
        // SetSkinAndLoadAssets.
        foreach (var (part, item) in new[] { (EAvatarSkinBodyPart.Hair, "HairBuns"), (EAvatarSkinBodyPart.Hat, "HatSunny"), (EAvatarSkinBodyPart.UpperBody, "TunicFrost") })
            outfit.SetSkinItem(new(part, item), updateSkin: false);
        var skin = avatar.Object.GetBelow<AvatarSkin>()!;
        skin.SetSkinAndLoadAssets(outfit);
        var parts = avatar.Object.Find("BodyParts")!;
        // HairBuns has a second model, HairBuns_Top, which must be missing from this list as long
        // as the hat is worn.
        m_Arena.Until(() => Worn() == "HairBuns HatSunny TunicFrost");
        // Kept to tell by identity whether the tunic is left alone when only the hair changes, and
        // rebuilt on ForceReload.
        var tunic = parts.Find("TunicFrost");

        outfit.RemoveBodyPart(EAvatarSkinBodyPart.Hat);
        Assert.Equal("HairBuns HairBuns_Top TunicFrost", Worn());
        outfit.SetSkinItem(new(EAvatarSkinBodyPart.Hair, "HairWave"), updateSkin: true);
        // The colour is set while the new hair is still on its way, and the check below wants it
        // on the piece that arrives.
        outfit.SetColor(EAvatarSkinBodyPart.Hair, new Color(0, 1, 0));
        Assert.StartsWith("Hair", Worn()); // nothing comes off before the new piece can be seen
        m_Arena.Until(() => Worn() == "HairWave HairWave_Top TunicFrost");
        Assert.Same(tunic, parts.Find("TunicFrost"));
        Assert.Equal(new Color(0, 1, 0), parts.Find("HairWave")!.Get<MeshRenderer>()!.SharedMaterials[0].GetColor("_BaseColor"));
        skin.ForceReload();
        Assert.NotSame(tunic, parts.Find("TunicFrost"));
        var colour = PawBrawlHelper.GetTeamSkin(EPawBrawlTeam.Red)!;
        // By now every piece has been built anew by ForceReload, so this also shows that the
        // team's material is put on again each time.
        Assert.All(parts.GetAll<MeshRenderer>(), piece => Assert.Contains(colour, piece.SharedMaterials));

        // An effect that gives the piece materials of its own must not keep the next colour from being seen.
        Assert.NotEmpty(parts.Find("HairWave")!.Get<MeshRenderer>()!.Materials);
        outfit.SetColor(EAvatarSkinBodyPart.Hair, new Color(0, 0, 1));
        Assert.Equal(new Color(0, 0, 1), parts.Find("HairWave")!.Get<MeshRenderer>()!.SharedMaterials[0].GetColor("_BaseColor"));

        // Lists each renderer's model by file name, sorted, so the order in which pieces finish
        // loading does not matter.
        string Worn() => string.Join(' ', parts.GetAll<MeshRenderer>().Select(piece => Path.GetFileName(piece.Model)).Order());
    }

    [Fact]
    public void An_avatar_stands_as_its_weapon_wants_it()
    {
        var avatar = m_Arena.AddPlayer(Vector3.Zero);
        // The second weapon is given to the same avatar, so the stance must also change on one
        // already standing. The wait itself is the check.
        foreach (string weapon in new[] { "RubberArrows", "Hammer" })
        {
            avatar.Weapon = weapon;
            m_Arena.Until(() => avatar.Object.GetBelow<Animator>()!.Controller!.Address.EndsWith("_" + weapon));
        }
    }

    [Fact]
    public void A_summoned_buddy_wears_its_skin()
    {
        var avatar = m_Arena.AddPlayer(Vector3.Zero);
        avatar.SetBuddyTeams(new() { [EUnitType.Buddy1] = new BuddySlot("Reduruza", "ElectricReduruza") });
        avatar.BuddyInvokers[EUnitType.Buddy1].FireInput(EBuddyInvokerInput.Invocation, avatar.BuddyTeam[EUnitType.Buddy1], new Vector3(0, 0, 3));
        // The slash makes the whole file name count; without it any model whose name merely ends
        // this way would pass.
        m_Arena.Until(() => BuddyNetworker.Buddies.Any(static buddy => buddy.Object.Find("Model")!.GetBelow<MeshRenderer>()!.Model.EndsWith("/ElectricReduruza")));
    }

    [Fact]
    public void A_portrait_whose_photo_was_given_up_is_taken_again()
    {
        Sprite? portrait = null;
        AvatarPortraits.Ask(null, m_Arena.AddPlayer(Vector3.Zero), photo => portrait = photo);
        m_Arena.Frames(2);
        // Throws away the waiting request before any photo was delivered, so the portrait can
        // arrive only if it is asked for again.
        PhotoBooth.ClearAndInterruptPhotoBoothQueue();
        // The answer is given inside the condition because the renewed request may turn up in any
        // later frame; each pass serves what is waiting then.
        m_Arena.Until(() =>
        {
            Visuals.Current.Answer(static _ => new Texture(1, 1));
            return portrait != null;
        });
    }
}
