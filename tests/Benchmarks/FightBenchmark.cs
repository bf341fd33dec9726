using System.Diagnostics;
using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Engine;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Programs;
using PawBrawl.Framework.Objects;
using PawBrawl.Framework.Sheets;
using PawBrawl.Harness;
using PawBrawl.Match.Arena;
using PawBrawl.Match.Networked;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Skills;
using PawBrawl.Match.Sparring;
using PawBrawl.Netplay;

namespace PawBrawl.Benchmarks;

/// <summary>The server's share of a fight in an arena: avatars and creatures that walk, find their way and strike.</summary>
public sealed class FightBenchmark : Benchmark
{
    const int c_Avatars = 6, c_WarmUp = 20, c_Seconds = 30, c_Rate = 60;

    static readonly EBuddy[] s_Species = [EBuddy.Reduruza, EBuddy.Vuzizo, EBuddy.Ravozu];

    /// <summary>Where nobody comes by.</summary>
    static readonly Vector3 s_Loose = new(0, 0, 24);

    readonly Random m_Random = new(5);
    readonly List<BuddyNetworker> m_Buddies = [];

    public override IEnumerable<Figure> Measure() =>
    [
        .. Fight("fight, 6 avatars and 6 buddies", 6, 0, 0.3, 512),
        .. new FightBenchmark().Fight("the same with 60 loose crystals", 6, 60, 0.3, 512),
        .. new FightBenchmark().Fight("fight, 6 avatars and 24 buddies", 24, 0, null, null),
    ];

    IEnumerable<Figure> Fight(string name, int buddies, int crystals, double? milliseconds, double? bytes)
    {
        using var game = new TestGame(new GameOptions { Headless = true, ContentFolder = ProgramOptions.FindContent() });
        World.Scenes.Source = game.Loop.Add(new Assets(World.Options.ContentFolder, new ContentTypes(typeof(World).Assembly, typeof(TQObject).Assembly)));
        RSD.SetRSDPath(SparringMatch.c_Sheets);
        World.Scenes.Load("LD02");
        game.Frames(3);
        var start = SparringMatch.Start(new StartArguments(EGameMode.Single, "benchmark"));
        game.Until(() => start.IsCompleted);
        var match = start.Result!;
        for (int i = 0; i < c_Avatars; i++) match.AddPartner(i % 2 == 0 ? EPawBrawlTeam.Red : EPawBrawlTeam.Blue, Place());
        game.Seconds(1);
        for (int i = 0; i < buddies; i++) m_Buddies.Add(match.AddBuddy(s_Species[i % s_Species.Length], VoduzNetworker.Players[i % c_Avatars], Place()));
        PickupManager.SetPickupDespawn(noDespawn: true);
        for (int i = 0; i < crystals; i++) PickupManager.DropItem(EPickup.Crystal, s_Loose);

        var times = new List<double>();
        long allocated = 0, collections = 0;
        for (int tick = 0; tick < (c_WarmUp + c_Seconds) * c_Rate; tick++)
        {
            if (tick == c_WarmUp * c_Rate) (allocated, collections) = (GC.GetTotalAllocatedBytes(), GC.CollectionCount(0));
            Drive(tick);
            long before = Stopwatch.GetTimestamp();
            game.Frames();
            if (tick >= c_WarmUp * c_Rate) times.Add(Stopwatch.GetElapsedTime(before).TotalMilliseconds);
        }
        allocated = GC.GetTotalAllocatedBytes() - allocated;
        collections = GC.CollectionCount(0) - collections;
        times.Sort();
        yield return new($"{name}: server, a tick", times[times.Count / 2], "ms", milliseconds);
        yield return new($"{name}: allocated a tick", allocated / (double)times.Count, "B", bytes);
        yield return new($"{name}: collections in {c_Seconds} s", collections, "");
    }

    /// <summary>Each creature goes to a new place every second or two, and strikes on the way.</summary>
    void Drive(int tick)
    {
        for (int i = 0; i < m_Buddies.Count; i++)
        {
            if ((tick + i * 7) % 90 != 0 || m_Buddies[i] is not { IsLateSpawned: true, Killed: false } buddy) continue;
            buddy.BuddyManager.IA!.Move.FollowP0(Place());
            SkillSystemManager.ActionAttack(buddy, VoduzNetworker.Players[m_Random.Next(c_Avatars)], EDamageSource.Buddy1AutoAttack);
        }
    }

    Vector3 Place() => new((m_Random.NextSingle() - 0.5f) * 16, 0.5f, (m_Random.NextSingle() - 0.5f) * 16);
}
