/*
 * Lets wild creatures react to a player, to his capture net and to the ground they are spawned on.
 * Tests create a creature through a spawner, steer the player or change his net, then run the
 * arena until the creature's state or position shows the reaction. Surroundings such as the lake
 * must stand before a spawner is asked, because the ground decides what it yields.
 */
using System.Numerics;
using PawBrawl.Data.Collection;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Engine.Physics;
using PawBrawl.Match.Control;
using PawBrawl.Match.Fighters;
using PawBrawl.Modes.ActionWorld.Wild;

namespace PawBrawl.Game.Tests.Modes;

/// <summary>Wild creatures and the player on a flat floor.</summary>
public sealed class WildBuddyTests : AvatarOutThere
{
    [Theory]
    [InlineData(1f, EBuddyState.Flee)]
    [InlineData(0.5f, EBuddyState.Patrol)]
    public void Who_runs_frightens_a_creature_and_who_walks_gets_close(float speed, EBuddyState state)
    {
        m_Avatar.CaptureNet!.ChangeNetEquipped(new CaptureNetData(ENetType.Gold));
        var creature = Spawn(new(9, 0, 0), age: 4);
        var seen = new HashSet<object?>();
        m_Arena.Until(() =>
        {
            // The direction is taken anew in each frame because the creature moves; speed 0.5
            // gives a half-length input.
            PlayerControls.Move = (creature.Object.Position - m_Avatar.Object.Position).XZ().NormalizedSafe() * speed;
            seen.Add(creature.State);
            // The walker ends this by coming closer than 2, the runner by setting off the flight.
            return creature.State is EBuddyState.Flee || Vector3.Distance(creature.Object.Position, m_Avatar.Object.Position) < 2;
        }, 30);
        Assert.Equal(state, creature.State);
        // Notice passes before the flight, so the final state can't show it; only the set gathered
        // over the frames can.
        Assert.Equal(speed == 1, seen.Contains(EBuddyState.Notice));
        if (speed < 1) return;
        float before = Vector3.Distance(creature.Object.Position, m_Avatar.Object.Position);
        PlayerControls.Move = Vector2.Zero;
        m_Arena.Until(() => creature.State is EBuddyState.Patrol);
        // The player stands still by now, so the gain of more than 3 is the creature's own doing.
        Assert.True(Vector3.Distance(creature.Object.Position, m_Avatar.Object.Position) > before + 3);
    }

    [Fact]
    public void Who_comes_with_too_weak_a_net_makes_it_angry_until_he_has_a_better_one()
    {
        var creature = Spawn(new(3, 0, 0), age: 5);
        m_Arena.Until(() => creature.State is EBuddyState.Angry);
        Assert.True(creature.Buddy.Animator!.GetBool("Angry"));
        m_Avatar.CaptureNet!.ChangeNetEquipped(new CaptureNetData(ENetType.Gold));
        m_Arena.Until(() => creature.State is EBuddyState.Patrol);
        Assert.False(creature.Buddy.Animator.GetBool("Angry"));
        // Going back to the weaker net shows that the net is judged again after the creature has
        // calmed down.
        m_Avatar.CaptureNet.ChangeNetEquipped(new CaptureNetData(ENetType.Base));
        m_Arena.Until(() => creature.State is EBuddyState.Angry);
    }

    [Fact]
    public void A_creature_keeps_still_for_the_capture_and_lives_on_after_it()
    {
        var creature = Spawn(new(3, 0, 0), age: 1);
        m_Arena.Seconds(0.5);
        VoduzManager.FireCapture(creature.Buddy);
        m_Arena.Frames(3);
        // Default is the state in which it keeps still; the end of the capture has to bring it
        // back to Patrol.
        Assert.Equal(EBuddyState.Default, creature.State);
        VoduzManager.FireCaptureEnd();
        m_Arena.Frames(3);
        Assert.Equal(EBuddyState.Patrol, creature.State);
    }

    [Fact]
    public void Who_lives_where_depends_on_the_ground()
    {
        AddLake();
        // Its top lies at 25.5, far above the spawner placed at height 0 under the same spot.
        new SceneObject("Hill") { Position = new(-20, 25, 0) }.Add<BoxCollider>(static box => box.Size = new(10, 1, 10));
        new SceneObject("Door") { Position = new(0, 0, 20), Layer = World.Layers.Find("NoBuddies") }.Add<SphereCollider>(static ball => (ball.Radius, ball.IsTrigger) = (3, true));
        // A seam between two of its pieces is ground, too.
        foreach (int side in (ReadOnlySpan<int>)[-1, 1]) new SceneObject("Ground") { Position = new(5.01f * side, 0, 500), Layer = World.Layers.Find("Ground") }.Add<BoxCollider>(static box => box.Size = new(10, 1, 10));
        m_Arena.Frames(2);
        // The places are, in order, the lake, the hill, the open floor, the seam and the door. The
        // seam's pieces are 10 wide with centres at -5.01 and 5.01, which leaves a gap of 0.02
        // right where the spawner stands. The door's trigger lets nobody spawn, hence null.
        Assert.Equal([EBuddy.Duzod, EBuddy.Glidekin, EBuddy.Fluffkin, EBuddy.Fluffkin, null], new Vector3[] { new(20, 0, 0), new(-20, 0, 0), new(0, 0, -20), new(0, 0, 500), new(0, 0, 20) }.Select(static place =>
        {
            var spawner = new SceneObject("Spawner") { Position = place }.Add<WildBuddySpawner>();
            // Each pool holds a single species, so the species that comes back tells which pool
            // the ground selected.
            spawner.SetBuddyPools([new(EBuddy.Fluffkin, 1)], [new(EBuddy.Duzod, 1)], [new(EBuddy.Glidekin, 1)]);
            return spawner.SpawnBuddy()?.BuddyType;
        }));
    }

    [Fact]
    public void Where_somebody_was_caught_another_one_comes_while_the_player_is_away()
    {
        var caught = Spawn(new(9, 0, 0), age: 1);
        // Spawn hands back only the creature, so its spawner is looked up by name.
        var spawner = World.Scenes.Find("Spawner")!.Get<WildBuddySpawner>()!;
        caught.Object.Destroy();
        m_Arena.Seconds(45);
        // With the player still about 9 away, 45 seconds bring no successor. The comparison uses
        // ==, so an equality operator of the type would count, which Assert.Null would pass over.
        Assert.True(spawner.Spawned == null);
        // This puts 24 units between him and the spawner at x = 9.
        m_Avatar.Object.Position = new(-15, 0, 0);
        m_Arena.Until(() => spawner.Spawned != null);
    }

    [Theory]
    [InlineData(EBuddy.Duzod)]
    [InlineData(EBuddy.Verovo)]
    public void Swimmers_go_about_in_their_lake(EBuddy species)
    {
        AddLake();
        m_Arena.Frames(2);
        var swimmer = Spawn(new(20, 0, 0), age: 2, species).Buddy;
        // Swimming alone would also hold for one that stays put, so it must get 1.5 away from the
        // middle as well; the lake reaches 5 to each side.
        m_Arena.Until(() => swimmer.Navigator.IsSwimming && Vector3.Distance(swimmer.Object.Position, new(20, 0, 0)) > 1.5f, 30);
    }

    /// <summary>
    /// The water spans x from 15 to 25 and y from 0.4 to 0.6; as a trigger it is detected without
    /// blocking bodies.
    /// </summary>
    static void AddLake() =>
        new SceneObject("Lake") { Position = new(20, 0.5f, 0), Layer = World.Layers.Find("Swimable") }.Add<BoxCollider>(static box => (box.Size, box.IsTrigger) = (new(10, 0.2f, 10), true));

    /// <summary>
    /// The species is named outright, so this spawner needs no pools. Two frames run before the
    /// creature is returned, so callers get one that has already been updated.
    /// </summary>
    WildBuddy Spawn(Vector3 place, int age, EBuddy species = EBuddy.Fluffkin)
    {
        var creature = new SceneObject("Spawner") { Position = place }.Add<WildBuddySpawner>().SpawnBuddy(species, age)!.Get<WildBuddy>()!;
        m_Arena.Frames(2);
        return creature;
    }
}
