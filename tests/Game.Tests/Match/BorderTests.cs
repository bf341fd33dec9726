using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Match.Control;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Skills.Pickups;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Summoning;
using PawBrawl.Match.Units;

namespace PawBrawl.Game.Tests.Match;

public sealed class BorderTests
{
    [Theory]
    [InlineData("LD02")]
    [InlineData("LD04")]
    public void The_shore_stops_who_walks_or_rolls_but_no_shot_and_nobody_can_be_called_into_the_sea(string map)
    {
        using var arena = new ArenaGame(map);
        var player = arena.AddPlayer(new(4, 0, -30));
        player.Weapon = "TennisBall";
        PlayerControls.Move = new(0, -1);
        arena.Seconds(1);
        PlayerControls.Move = Vector2.Zero;
        var shore = player.Object.Position;
        Assert.InRange(shore.Z, -32.1f, -30.8f);
        Assert.False(BuddyInvoker.InvocationIsValide(player, shore with { Z = -35 }));
        Assert.True(BuddyInvoker.InvocationIsValide(player, shore with { Z = -25 }));
        Assert.True(BuddyInvoker.DetectObstaclesOnSpawnPosition(shore) is { Z: > -32.1f });

        PlayerControls.Aim(new(0, -1));
        PlayerControls.Attack();
        arena.Until(static () => Shot != null, 1);
        float farthest = 0;
        for (; Shot is { } shot; arena.Frames()) farthest = Math.Min(farthest, shot.Object.Position.Z);
        Assert.InRange(farthest, -41, -38);

        player.RPC_Teleport(new(4, 0, -24));
        player.SetBuddyTeams(new() { [EUnitType.Buddy1] = new(nameof(EBuddy.Zuririr)) });
        PlayerControls.AskBuddy(EUnitType.Buddy1, EBuddyInvokerInput.Invocation, new(4, 0, -28));
        arena.Until(static () => BuddyNetworker.Buddies is [{ IsEntrySkillState: false }], 3);
        Assert.InRange(BuddyNetworker.Buddies[0].Object.Position.Z, -32.1f, -30.5f); // it rolls on from where it is called

        player.Ultimate = "MeateorCreator";
        arena.Frames(2);
        player.FillUtimate();
        // A changed program may say it as a direction, or point high above the sea. It costs nothing.
        player.RPC_InputUltimateDrop(new(4, 0, -33));
        player.RPC_InputUltimateDirection(new(4, 40, -33));
        arena.Seconds(1.5);
        Assert.True(player.UltimateCharge >= player.UltimateChargeCost);
        player.RPC_InputUltimateDrop(new(4, 0, -31.5f));
        arena.Until(static () => TQNetworker.GetInstances<ItemNetworker>().Any(), 4);
        arena.Seconds(2);
        Assert.All(TQNetworker.GetInstances<ItemNetworker>(), static item => Assert.True(item.Object.Position.Length() < 32.5f));
    }

    [Theory]
    [InlineData("LD02")]
    [InlineData("LD04")]
    public void Wherever_a_buddy_may_be_called_there_is_ground_for_it(string map)
    {
        using var arena = new ArenaGame(map);
        var player = arena.AddPlayer(Vector3.Zero);
        var refused = new List<Vector3>();
        for (float x = -30; x <= 30; x += 1.5f)
            for (float z = -30; z <= 30; z += 1.5f)
            {
                var place = new Vector3(x, 0, z);
                player.Object.Position = place * Math.Max(0, 1 - 2 / Math.Max(place.Length(), 0.1f));
                if (BuddyInvoker.InvocationIsValide(player, place) && BuddyInvoker.DetectObstaclesOnSpawnPosition(place) == null) refused.Add(place);
            }
        Assert.Empty(refused);
    }

    [Fact]
    public void Whoever_calls_a_buddy_with_his_back_to_the_wall_gets_it_on_his_side()
    {
        using var arena = new ArenaGame("LD02");
        var player = arena.AddPlayer(new(31.4f, 0, 0));
        Assert.True(BuddyInvoker.DetectObstaclesOnSpawnPosition(player.Object.Position) is { } place && place.Length() < 32, "behind the wall");
        Assert.False(BuddyInvoker.InvocationIsValide(player, new(33.5f, 0, 0)));
    }

    [Fact]
    public void Shots_fly_over_a_pond_and_creatures_walk_around_it()
    {
        using var arena = new ArenaGame("LD04");
        var player = arena.AddPlayer(new(3.9f, 0, 7.2f));
        player.Weapon = "TennisBall";
        var enemy = arena.AddEnemy(new(3.9f, 0, 12.4f));
        Assert.False(BuddyInvoker.InvocationIsValide(player, new(3.93f, 0, 9.74f)));
        var buddy = arena.Match.AddBuddy(EBuddy.Vuzizo, player, new(3.9f, 0, 7));
        arena.Until(() => enemy.Life < 100, 8);
        buddy.Despawn();
        float life = enemy.Life;
        arena.Until(() => player.AutoAttackTarget == enemy, 1);
        PlayerControls.Attack();
        arena.Until(() => enemy.Life < life, 2);
    }

    static SSProjectile? Shot => World.Scenes.Active.Objects.Where(static o => o.Active).Select(static o => o.Get<SSProjectile>()).OfType<SSProjectile>().FirstOrDefault();
}
