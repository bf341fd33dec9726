using System.Numerics;
using System.Runtime.CompilerServices;
using PawBrawl.Match.Stage;

namespace PawBrawl.Game.Tests.Match;

/// <summary>A game stands open for an evening, and a server for weeks: whatever a match leaves behind adds up.</summary>
public sealed class LeftoverTests
{
    [Fact]
    public void Templates_and_listeners_go_with_their_match()
    {
        using var game = new TestGame();
        World.Scenes.SetActive(World.Scenes.Create("Match"));
        var left = Play();
        World.Scenes.Unload("Match");
        game.Frames(2);
        GC.Collect();
        Assert.DoesNotContain(left, static one => one.IsAlive);
    }

    [MethodImpl(MethodImplOptions.NoInlining)]       // nothing of this call may keep them alive
    static WeakReference[] Play()
    {
        SceneObject template = new("Spark"), manager = new("Manager");
        ReusedCopies.Return(template, ReusedCopies.Take(template, Vector3.Zero, Quaternion.Identity));
        Action listener = manager.Destroy;
        RSD.RegisterOnPullSuccess(listener, isRsdObject: false);
        RSD.UnregisterOnPullSuccess(listener);
        return [new(template), new(manager)];
    }
}
