/*
 * Loads an arena without a window, collects its marked spots by the beginnings of their names, and
 * searches a ground path from each start to each goal. A path must exist, end near its goal and
 * not be much longer than the straight line.
 */
using PawBrawl.Engine;
using PawBrawl.Engine.Physics;
using PawBrawl.Engine.Programs;
using PawBrawl.Harness;

namespace PawBrawl.EndToEnd;

/// <summary>The arenas as the rules of a match need them, without a window as on a server.</summary>
public sealed class ArenaTests
{
    [Theory]
    [InlineData("LD02")]
    [InlineData("LD04")]
    public void Every_deposit_and_pick_up_can_be_walked_to_from_every_start(string arena)
    {
        using var game = new TestGame(new GameOptions { Headless = true, ContentFolder = ProgramOptions.FindContent() });
        game.AddContent();
        World.Scenes.Load(arena);
        game.Until(() => World.Find("Spots") != null);
        game.Frames(2);

        var spots = World.Find("Spots")!.Children;
        var (starts, goals) = (Named("Start", "Respawn"), Named("BigDeposit", "Deposit", "Pickup", "Bush"));
        // The 7 counts both kinds of deposit, since "Deposit" alone does not match names that
        // begin with "BigDeposit". With 16 starts and 25 goals, 400 paths are searched in each
        // arena.
        Assert.Equal((16, 7, 6, 12), (starts.Count, Named("BigDeposit", "Deposit").Count, Named("Pickup").Count, Named("Bush").Count));
        Assert.All(starts.Concat(goals), spot => Assert.InRange(spot.Position.Length(), 0, 32));

        var area = WalkableArea.Current!;
        var way = new GroundPath();
        foreach (var start in starts)
            foreach (var goal in goals)
            {
                Assert.True(area.SearchNow(way, start.Position, goal.Position), $"no way from {start.Name} to {goal.Name}");
                float length = 0;
                var at = start.Position;
                foreach (var corner in way.Corners) (length, at) = (length + (corner - at).Length(), corner);
                // For a goal 20 away, the path may be up to 1.35 * 20 + 4 = 31 long; the added 4
                // gives short ways room for a corner.
                Assert.True((at - goal.Position).Length() < 1.5f && length < 1.35f * (goal.Position - start.Position).Length() + 4, $"a detour of {length} from {start.Name} to {goal.Name}");
            }

        List<SceneObject> Named(params string[] beginnings) => [.. spots.Where(s => beginnings.Any(b => s.Name.StartsWith(b)))];
    }
}
