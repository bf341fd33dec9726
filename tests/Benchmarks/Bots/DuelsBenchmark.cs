using System.Numerics;
using PawBrawl.Engine;
using PawBrawl.Engine.Physics;
using PawBrawl.Engine.Programs;
using PawBrawl.Framework.Sheets;
using PawBrawl.Harness;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Sparring;
using PawBrawl.Netplay;

namespace PawBrawl.Benchmarks.Bots;

/// <summary>How long fights last, against the page on the game's design: each weapon on one who stands still, and against each other.</summary>
public sealed class DuelsBenchmark : Benchmark
{
    const int c_Rounds = 4, c_Longest = 40;
    const float c_Apart = 30, c_Start = 5;

    static readonly string[] s_Weapons = ["Hammer", "TennisBall", "BasketBall", "Boomrang", "RubberArrows"];

    sealed class Duel
    {
        public required string Left, Right;
        public double Began = -1, Ended = -1;
        public bool LeftWon;
        public double Seconds => Ended - Began;
    }

    public override IEnumerable<Figure> Measure()
    {
        foreach (var duel in Fight([.. s_Weapons.Select(w => new Duel { Left = w, Right = s_Weapons[0] })], isPeaceful: true, 0))
            yield return new($"{duel.Left} on one who stands still", duel.Seconds, "s", 7.2);

        var duels = new List<Duel>();
        for (int round = 0; round < c_Rounds; round++)
            duels.AddRange(Fight([.. from left in s_Weapons from right in s_Weapons where left != right select new Duel { Left = left, Right = right }], isPeaceful: false, round));
        var ended = duels.Where(d => d.Ended >= 0).OrderBy(d => d.Seconds).ToList();
        yield return new("duels that end", 100.0 * ended.Count / duels.Count, "%");
        yield return new("duel from the first hit on, a quarter is shorter than", ended[ended.Count / 4].Seconds, "s");
        yield return new("duel from the first hit on, half", ended[ended.Count / 2].Seconds, "s", 8);
        yield return new("duel from the first hit on, three quarters", ended[ended.Count * 3 / 4].Seconds, "s");
        foreach (string weapon in s_Weapons)
        {
            var own = ended.Where(d => d.Left == weapon || d.Right == weapon).ToList();
            yield return new($"{weapon} wins", 100.0 * own.Count(d => d.LeftWon == (d.Left == weapon)) / own.Count, "%");
        }
    }

    static List<Duel> Fight(List<Duel> duels, bool isPeaceful, int round)
    {
        using var game = new TestGame(new GameOptions { Headless = true, ContentFolder = ProgramOptions.FindContent() });
        game.AddContent();
        RSD.SetRSDPath(SparringMatch.c_Sheets);
        new SceneObject("Floor") { Position = new(0, -1, 0) }.Add<BoxCollider>(static b => b.Size = new(400, 2, 400));
        var start = SparringMatch.Start(new StartArguments(EGameMode.Single, "duels"));
        game.Until(() => start.IsCompleted);
        int side = (int)MathF.Ceiling(MathF.Sqrt(duels.Count));
        for (int i = 0; i < duels.Count; i++)
        {
            var place = new Vector3((i % side - side / 2) * c_Apart, 0, (i / side - side / 2) * c_Apart);
            var way = Vector3.Transform(Vector3.UnitX, Angles.ToRotation(0, 37 * (i + 5 * round), 0)) * c_Start;
            Begin(start.Result!, duels[i], place, way, isPeaceful);
        }
        for (int i = 0; i < c_Longest && duels.Exists(d => d.Ended < 0); i++) game.Seconds(1);
        return duels;
    }

    static void Begin(SparringMatch match, Duel duel, Vector3 place, Vector3 way, bool isPeaceful)
    {
        var left = match.AddPartner(EPawBrawlTeam.Red, place - way, duel.Left);
        var right = match.AddPartner(EPawBrawlTeam.Blue, place + way, duel.Right);
        right.Get<SparringPartner>()!.IsPeaceful = isPeaceful;
        foreach (var (who, leftWins) in new[] { (left, false), (right, true) })
        {
            who.OnDamaged += (_, _, _) => duel.Began = duel.Began < 0 ? World.Clock.Time : duel.Began;
            who.OnKilled += () =>
            {
                if (duel.Ended < 0) (duel.Ended, duel.LeftWon) = (World.Clock.Time, leftWins);
            };
        }
    }
}
