using System.Numerics;
using PawBrawl.Engine;
using PawBrawl.Match.Looks;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Skills;
using PawBrawl.Match.Skills.Pickups;
using PawBrawl.Match.Sparring;
using PawBrawl.Match.Units;
using PawBrawl.Netplay;

namespace PawBrawl.Desktop.Gallery.Places;

/// <summary>
/// The arena's things, to be played: "Mining" between a deposit and what it spills, "BigMining" at the rich one in the middle,
/// "PowerUps" among all there is to collect, "SpecialUnits" beside what skills put into the arena, "Hiding" between two bushes, a friend in one and a rival in the other, "Sprays" with all pictures on the ground.
/// </summary>
public sealed class ArenaExhibit : Exhibit
{
    static readonly string[] s_Sprays = ["SprayPaw", "SprayCrystal", "SprayMagnificentCrusher", "SprayFlameFox", "SprayCrown"];

    public override IEnumerable<string> Names => ["Mining", "BigMining", "PowerUps", "SpecialUnits", "Hiding", "Sprays"];

    public override void Show(string name)
    {
        PlayedStage.Open("LD02");
        _ = Play(name);
    }

    static async Task Play(string name)
    {
        if (await SparringMatch.Start(new StartArguments(EGameMode.Single, "gallery")) is not { } match) return;
        var start = name switch { "Mining" => new(1.8f, 0, 18.2f), "BigMining" => new(2.6f, 0, 0.5f), "Hiding" => new(0, 0, 12), _ => new Vector3(-4, 0, 8) };
        var avatar = match.AddPlayer(match.Runner.LocalPlayer, EPawBrawlTeam.Blue, start);
        PlayedStage.Follow(avatar);
        if (name == "PowerUps") LayOut(start);
        if (name == "SpecialUnits") Summon(avatar, start);
        if (name == "Hiding") AddOthers(match);
        if (name == "Sprays") Paint(start);
        Log.Info("Gallery: the fight is on");
    }

    static void LayOut(Vector3 around)
    {
        for (var kind = EPickup.AttackBoost; kind < EPickup.Count; kind++)
            PickupManager.DropItem(kind, around + new Vector3(-5 + 1.5f * (int)kind, 0, -3.2f), bouncePower: 0, dispatcherItem: true);
        PickupManager.CreateCrystalDrop(around + new Vector3(5, 0, 2), 75);
    }

    /// <summary>They belong to a rival, so that they can be struck.</summary>
    static void Summon(VoduzNetworker avatar, Vector3 around)
    {
        for (var kind = ESpecialUnit.RidazovBarrier; kind < ESpecialUnit.Count; kind++)
            UnitSpecialManager.SpawnUnit(null, kind, around + new Vector3(-5 + 4 * (int)kind, 0, 3), avatar);
    }

    static void AddOthers(SparringMatch match)
    {
        foreach (var (team, place) in new[] { (EPawBrawlTeam.Blue, new Vector3(-5.2f, 0, 13.9f)), (EPawBrawlTeam.Red, new(5.8f, 0, 13.6f)) })
            match.AddPartner(team, place).Get<SparringPartner>()!.IsPeaceful = true;
    }

    static void Paint(Vector3 around)
    {
        for (int i = 0; i < s_Sprays.Length; i++)
            new SceneObject("Painter") { Position = around + new Vector3(-5 + 2.5f * i, 0, 3) }.Add<SprayPainter>().PaintASpray(s_Sprays[i]);
    }
}
