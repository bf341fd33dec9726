using System.Diagnostics;
using PawBrawl.Engine;
using PawBrawl.Engine.Programs;
using PawBrawl.Framework.Sheets;
using PawBrawl.Harness;
using PawBrawl.Match.Sparring;
using PawBrawl.Netplay;

namespace PawBrawl.Benchmarks.Fights;

/// <summary>A server's share of a fight in an arena, tick by tick.</summary>
public abstract class ArenaBenchmark : Benchmark
{
    protected const int c_Rate = 60;

    /// <summary>Of each tick since the last warm-up.</summary>
    protected readonly List<double> m_Milliseconds = [], m_Bytes = [];

    protected static TestGame Open(out SparringMatch match)
    {
        var game = new TestGame(new GameOptions { Headless = true, ContentFolder = ProgramOptions.FindContent() });
        game.AddContent();
        RSD.SetRSDPath(SparringMatch.c_Sheets);
        World.Scenes.Load("LD02");
        game.Frames(3);
        var start = SparringMatch.Start(new StartArguments(EGameMode.Single, "benchmark"));
        game.Until(() => start.IsCompleted);
        match = start.Result!;
        return game;
    }

    /// <param name="before">What happens in the fight, by the tick's number; not measured.</param>
    /// <returns>Collections of memory while it was measured.</returns>
    protected int Run(TestGame game, int warmUp, int seconds, Action<int> before)
    {
        WarmUp(() => Run(game, warmUp, before));
        m_Milliseconds.Clear();
        m_Bytes.Clear();
        int collections = GC.CollectionCount(0);
        Run(game, seconds, before);
        collections = GC.CollectionCount(0) - collections;
        m_Milliseconds.Sort();
        m_Bytes.Sort();
        return collections;
    }

    void Run(TestGame game, int seconds, Action<int> before)
    {
        for (int tick = 0; tick < seconds * c_Rate; tick++)
        {
            before(tick);
            long start = Stopwatch.GetTimestamp(), allocated = GC.GetAllocatedBytesForCurrentThread();
            game.Frames();
            m_Milliseconds.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            m_Bytes.Add(GC.GetAllocatedBytesForCurrentThread() - allocated);
        }
    }
}
