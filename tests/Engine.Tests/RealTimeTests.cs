using System.Diagnostics;
using PawBrawl.Engine.Programs;
using PawBrawl.Harness;

namespace PawBrawl.Engine.Tests;

public sealed class RealTimeTests
{
    /// <summary>A minute in a hurry, then some frames at the usual pace.</summary>
    sealed class Hurry : LoopSystem
    {
        protected internal override void BeginFrame()
        {
            World.Loop.IsHurrying = World.Clock.RealTime < 60;
            if (World.Clock.RealTime > 60.1) World.Quit();
        }
    }

    [Fact]
    public void Time_that_went_by_in_a_hurry_is_not_waited_for_afterwards()
    {
        using var game = new TestGame();
        game.Loop.Add(new Hurry());
        var clock = Stopwatch.StartNew();
        RealTime.Run(game.Loop);
        Assert.InRange(clock.Elapsed.TotalSeconds, 0, 30);
    }
}
