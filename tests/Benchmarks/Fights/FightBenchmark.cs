using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Skills.Pickups;
using PawBrawl.Match.Units;

namespace PawBrawl.Benchmarks.Fights;

/// <summary>The server's share of a fight in an arena: avatars with all weapons, and buddies that fight by their own orders.</summary>
public sealed class FightBenchmark : ArenaBenchmark
{
    const int c_Avatars = 6, c_WarmUp = 2, c_Seconds = 30, c_Tough = 500;

    static readonly string[] s_Weapons = ["Hammer", "TennisBall", "BasketBall", "Boomrang", "RubberArrows"];

    /// <summary>Where nobody comes by.</summary>
    static readonly Vector3 s_Loose = new(0, 0, 24);

    readonly Random m_Random = new(5);

    public override IEnumerable<Figure> Measure() =>
    [
        .. Fight("fight, 6 avatars and 6 buddies", 6, 0, 0.3, 512),
        .. new FightBenchmark().Fight("fight, 6 avatars, 6 buddies and 60 loose crystals", 6, 60, 0.3, 512),
        .. new FightBenchmark().Fight("fight, 6 avatars and 18 buddies", 18, 0, 0.3, 512),
    ];

    IEnumerable<Figure> Fight(string name, int buddies, int crystals, double? milliseconds, double? bytes)
    {
        using var game = Open(out var match);
        for (int i = 0; i < c_Avatars; i++) match.AddPartner(i % 2 == 0 ? EPawBrawlTeam.Red : EPawBrawlTeam.Blue, Place(), s_Weapons[i % s_Weapons.Length]);
        game.Seconds(1);
        for (int i = 0; i < buddies; i++) match.AddBuddy((EBuddy)(i % (int)EBuddy.Count), VoduzNetworker.Players[i % c_Avatars], Place()).LifeMax = c_Tough;
        PickupManager.SetPickupDespawn(noDespawn: true);
        for (int i = 0; i < crystals; i++) PickupManager.DropItem(EPickup.Crystal, s_Loose);

        int collections = Run(game, c_WarmUp, c_Seconds, static tick =>
        {
            if (tick % c_Rate != 0) return;
            foreach (var unit in UnitNetworker.Units) unit.Life = unit.LifeMax; // nobody leaves the fight
        });
        yield return new($"{name}: server, a tick", m_Milliseconds[m_Milliseconds.Count / 2], "ms", milliseconds);
        yield return new($"{name}: allocated in a quiet tick, as a quarter are", m_Bytes[m_Bytes.Count / 4], "B", bytes);
        yield return new($"{name}: collections in {c_Seconds} s", collections, "");
    }

    Vector3 Place() => new((m_Random.NextSingle() - 0.5f) * 16, 0.5f, (m_Random.NextSingle() - 0.5f) * 16);
}
