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

    /// <summary>Whoever rests still asks again after a second, and gives up after ten. A night in which the machine slept is none of them.</summary>
    [Fact]
    public void Real_time_goes_on_at_its_pace_while_a_game_rests()
    {
        using var game = new TestGame();
        game.Loop.IsResting = true;
        foreach (double frame in new[] { 1.0, 1, 8 * 3600 }) game.Loop.Frame(frame);
        Assert.Equal((4, 0), (World.Clock.RealTime, World.Clock.Time));
        game.Loop.IsResting = false;
        game.Loop.Frame(1);
        Assert.Equal((4.25, 0.25), (World.Clock.RealTime, World.Clock.Time));
    }
}
