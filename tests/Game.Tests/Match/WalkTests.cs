/*
 * Sends avatars and creatures over a prepared course and judges them by the positions they pass
 * through. Walk steers the player's avatar through the shared PlayerControls.Move and records
 * where it is until a condition holds, and Creature loads and places a companion or wild animal.
 * Time passes in the arena's Until and Frames, so nothing moves between those calls.
 */
using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Physics;
using PawBrawl.Match.Bodies;
using PawBrawl.Match.Control;
using PawBrawl.Match.Sparring;
using PawBrawl.Match.Units;
using PawBrawl.Match.Walking;

namespace PawBrawl.Game.Tests.Match;

/// <summary>Over the gallery's course: a slope, steps, water, a wall with a gate.</summary>
public sealed class WalkTests : IDisposable
{
    readonly ArenaGame m_Arena = new("Course");

    public void Dispose() => m_Arena.Dispose();

    [Fact]
    public void Up_the_steps_and_down_the_slope_without_a_hop()
    {
        var avatar = m_Arena.AddPlayer(new Vector3(6, 0, 8));
        var positions = Walk(avatar, new Vector2(-1, 0), static at => at.X < -6);
        // Comparing to one decimal leaves room for small differences in height; the top of the
        // course is at 1.2.
        Assert.Equal(1.2f, positions.Max(p => p.Y), 1);
        Assert.Equal(0, positions[^1].Y, 1);
        // Just rises are limited, to 0.3 between two recorded positions; a hop would show as a
        // larger one.
        Assert.DoesNotContain(Steps(positions), s => s.Y > 0.3f);
    }

    [Fact]
    public void Swims_through_water_and_climbs_out()
    {
        var avatar = m_Arena.AddPlayer(new Vector3(5, 0, 0));
        var positions = Walk(avatar, new Vector2(-1, 0), static at => at.X < -4);
        Assert.Contains(positions, p => p.Y < -0.3f);
        Assert.Equal(0, positions[^1].Y, 1);
    }

    [Fact]
    public void A_companion_follows_around_the_wall()
    {
        var avatar = m_Arena.AddPlayer(new Vector3(5, 0, -9));
        var companion = Creature(EBuddy.Vuzizo, new Vector3(-6, 0, -9));
        companion.FollowSomething(avatar.VoduzManager.AWPosition!);
        m_Arena.Until(() => Vector3.Distance(companion.Object.Position, avatar.Object.Position) < 3, 30);
        // The companion started at x -6, so an x above 1 means it has come across to the avatar's
        // side.
        Assert.True(companion.Object.Position.X > 1);
    }

    [Fact]
    public void A_creature_also_comes_round_what_it_sees_over()
    {
        // The kerb reaches from the ground to 0.6 high and from z 3.2 to 5.8. It lies across the
        // straight way along z 4.5 from the creature at x -5.5 to its goal at x -10.
        new SceneObject("Kerb") { Position = new(-7.7f, 0.3f, 4.5f), Layer = World.Layers.Find("NotReachable") }.Add<BoxCollider>(static b => b.Size = new(0.4f, 0.6f, 2.6f));
        // The area is replaced after the kerb has been placed, and the new one names the kerb's
        // layer as an obstacle.
        WalkableArea.Current!.Object.Destroy();
        new SceneObject("With it").Add<WalkableArea>(static a => (a.Size, a.Obstacles) = (new(24, 10, 24), ["NotReachable"]));
        var creature = Creature(EBuddy.Vuzizo, new Vector3(-5.5f, 0, 4.5f));
        m_Arena.Frames(3);
        creature.IA!.Move.FollowP0(new Vector3(-10, 0, 4.5f));
        // This wait is the test's whole check: x below -9 lies beyond the kerb, whose far side is
        // at -7.9.
        m_Arena.Until(() => creature.Object.Position.X < -9);
    }

    [Fact]
    public void The_only_place_beside_somebody_is_free_again_when_a_follower_goes()
    {
        var avatar = m_Arena.AddPlayer(new Vector3(5, 0, -9));
        // With a single place, the second follower depends on the first one's being given back.
        var slots = new SceneObject("Slots", avatar.Object).Add<AWPosition>(s => s.AroundPositionCount = 1);
        var first = Creature(EBuddy.Vuzizo, new Vector3(2, 0, -9));
        first.FollowSomething(slots);
        m_Arena.Frames(3);
        // Three frames have passed, time for the first follower to take the place before it is
        // destroyed.
        first.Object.Destroy();
        var second = Creature(EBuddy.Vuzizo, new Vector3(-2, 0, -9));
        second.FollowSomething(slots);
        Walk(avatar, new Vector2(0, -1), static at => at.Z < -10);
        // Walk leaves the stick where it was, so without this the avatar would keep walking away
        // from the follower.
        PlayerControls.Move = Vector2.Zero;
        m_Arena.Until(() => Vector3.Distance(second.Object.Position, avatar.Object.Position) < 2.5f, 10);
    }

    [Fact]
    public void A_wild_creature_roams_its_territory()
    {
        var creature = Creature(EBuddy.Reduruza, new Vector3(-7, 0, 5));
        creature.Wild = true;
        float way = 0;
        var last = creature.Object.Position;
        for (int i = 0; i < 300; i++)
        {
            m_Arena.Frames(6);
            // Adds up the way in 300 pieces of 6 frames instead of measuring from the start, so a
            // creature that roams and comes back still counts.
            way += Vector3.Distance(last, creature.Object.Position);
            last = creature.Object.Position;
        }
        Assert.True(way > 5);
    }

    /// <summary>
    /// The way's X and Y move the avatar along the world's X and Z. The last position in the list
    /// is the first for which isThere was true, and Move stays set after the return.
    /// </summary>
    List<Vector3> Walk(VoduzNetworker avatar, Vector2 way, Func<Vector3, bool> isThere)
    {
        List<Vector3> positions = [];
        PlayerControls.Move = way;
        m_Arena.Until(() =>
        {
            positions.Add(avatar.Object.Position);
            return isThere(avatar.Object.Position);
        });
        return positions;
    }

    /// <summary>
    /// Pairs each position with the next one, so n positions give n - 1 differences, and a single
    /// position gives none.
    /// </summary>
    static IEnumerable<Vector3> Steps(List<Vector3> positions) => positions.Zip(positions.Skip(1), (a, b) => b - a);

    BuddyManager Creature(EBuddy species, Vector3 position)
    {
        var loaded = SparringMatch.LoadPackages(EBundle.ActionWorld);
        // The packages load while frames run, and the template is asked for once that has ended.
        // Each call places a fresh copy of it.
        m_Arena.Until(() => loaded.IsCompleted);
        return World.Get<Assets>().Load<SceneObject>($"Buddies/{species}/{species}")!.Copy(position, Quaternion.Identity).Get<BuddyManager>()!;
    }
}
