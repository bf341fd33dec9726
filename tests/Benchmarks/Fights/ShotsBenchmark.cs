using System.Numerics;
using PawBrawl.Engine;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;

namespace PawBrawl.Benchmarks.Fights;

/// <summary>The server's share of six avatars who shoot at each other all the time and let an ultimate go every few seconds.</summary>
public sealed class ShotsBenchmark : ArenaBenchmark
{
    const int c_WarmUp = 4, c_Seconds = 30, c_EveryTicks = 97;

    static readonly string[] s_Weapons = ["TennisBall", "BasketBall", "Boomrang", "RubberArrows", "Hammer", "TennisBall"];
    static readonly string[] s_Ultimates = ["Aegis", "TotemOfBlessing", "MeateorCreator", "CounterStrike", "SecondWind", "TotemOfBlessing"];

    public override IEnumerable<Figure> Measure()
    {
        using var game = Open(out var match);
        for (int i = 0; i < s_Weapons.Length; i++)
        {
            var way = Vector3.Transform(new(3, 0, 0), Angles.ToRotation(0, 60 * i, 0));
            match.AddPartner(i % 2 == 0 ? EPawBrawlTeam.Red : EPawBrawlTeam.Blue, way with { Y = 0.5f }, s_Weapons[i]).Ultimate = s_Ultimates[i];
        }
        game.Seconds(1);

        Run(game, c_WarmUp, c_Seconds, static tick =>
        {
            if (tick % c_EveryTicks == 0) LetGo(VoduzNetworker.Players[tick / c_EveryTicks % s_Weapons.Length]);
        });
        yield return new("six avatars with shots and spells: server, a tick", m_Milliseconds[m_Milliseconds.Count / 2], "ms", 0.3);
        yield return new("six avatars with shots and spells: allocated, usual tick", m_Bytes[m_Bytes.Count / 2], "B", 512);
        yield return new("six avatars with shots and spells: allocated, on average", m_Bytes.Average(), "B");
    }

    static void LetGo(VoduzNetworker avatar)
    {
        avatar.FillUtimate();
        avatar.VoduzController!.VoduzAction(EButtonInput.Ultimate, EVoduzActionInput.Ultimate);
    }
}
