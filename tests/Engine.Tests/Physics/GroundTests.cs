using System.Numerics;
using PawBrawl.Engine.Physics;

namespace PawBrawl.Engine.Tests.Physics;

/// <summary>
/// Seen from above: a floor, a wall across it with a gap at z = 8, a low and a high platform, a ramp up to the high one, a
/// pool, and a rock that nobody reaches.
/// </summary>
public sealed class GroundTests : Yard
{
    readonly WalkableArea m_Area;

    public GroundTests()
    {
        World.Layers.Name(7, "Wall");
        World.Layers.Name(4, "Water");
        Box(new(0, -0.5f, 0), new(40, 1, 40));
        Box(new(0, 1, -3), new(1, 2, 20)).Object.Layer = 7;      // wall from z -13 to 7
        Box(new(0, 1, 15), new(1, 2, 10)).Object.Layer = 7;      // and on from z 10
        Box(new(10, 0.15f, 10), new(4, 0.3f, 4));                // a step
        Box(new(10, 1, -10), new(6, 2, 6));                      // a platform, 2 high
        Box(Vector3.Transform(new Vector3(0, -0.25f, 0), Angles.ToRotation(30, 0, 0)) + new Vector3(10, 1, -5.27f), new(4, 0.5f, 4), 0)
            .Object.LocalAngles = new(30, 0, 0);
        Box(new(-12, 2, -12), new(4, 4, 4));                     // a rock
        var water = Box(new(-12, 1, 12), new(6, 1, 6));          // up to 1.5 high
        (water.IsTrigger, water.Object.Layer) = (true, 4);
        Ball(new(5, 0.5f, 12)); // has a body, so it is no part of the ground
        m_Area = new SceneObject("Area").Add<WalkableArea>(a => (a.Size, a.Obstacles, a.Water) = (new(40, 20, 40), ["Wall"], ["Water"]));
        Steps(1);
    }

    [Theory]
    [InlineData(-5, 0, 5, 0, true, 2)]         // through the gap in the wall
    [InlineData(5, 0, 5, 15, true, 1)]         // straight on, past the ball
    [InlineData(5, 5, 10, 10, true, 1)]        // onto the step
    [InlineData(5, -10, 10, -10, true, 2)]     // round to the ramp and up
    [InlineData(-5, 0, -12, -12, false, 0)]    // onto the rock
    [InlineData(-5, 0, 60, 0, false, 0)]       // out of the world
    public void Ways_lead_round_what_stands_in_between(float x, float z, float toX, float toZ, bool found, int corners)
    {
        var path = new GroundPath();
        float Height(float x, float z) => Physics.Ray(new(x, 9, z), -Vector3.UnitY, 20, 1, out var hit) ? hit.Point.Y : 0;
        m_Area.Search(path, new(x, Height(x, z), z), new(toX, Height(toX, toZ), toZ));
        Assert.Equal(EPathState.Searching, path.State);
        Steps(1);
        Assert.Equal(found ? EPathState.Found : EPathState.Failed, path.State);
        Assert.InRange(path.Corners.Count, corners, corners + 2);
        if (found) Near(0, Vector3.Distance(path.Corners[^1], new(toX, Height(toX, toZ), toZ)), 0.05f);
        Assert.Equal(found, m_Area.SearchNow(path, new(x, Height(x, z), z), new(toX, Height(toX, toZ), toZ)));
    }

    [Fact]
    public void Who_waits_for_a_way_in_an_area_that_goes_can_ask_the_next_one()
    {
        var path = new GroundPath();
        m_Area.Search(path, new(5, 0, 0), new(5, 0, 15));
        m_Area.Object.Destroy();
        Assert.Equal(EPathState.Failed, path.State);
        new SceneObject("Next").Add<WalkableArea>(a => a.Size = new(40, 20, 40)).Search(path, new(5, 0, 0), new(5, 0, 15));
        Steps(2);
        Assert.Equal(EPathState.Found, path.State);
    }

    [Fact]
    public void The_nearest_place_is_found_within_reach_only()
    {
        Assert.True(m_Area.Nearest(new(0, 0, 0), 3, out var beside));
        Assert.InRange(MathF.Abs(beside.X), 1, 1.6f);
        Assert.False(m_Area.Nearest(new(0, 0, 0), 0.9f, out _));
        Assert.False(m_Area.Nearest(new(5, 9, 5), 3, out _)); // high above
        Assert.True(m_Area.Nearest(new(-12, 1, 12), 1, out var afloat));
        Near(0.9f, afloat.Y);
    }

    [Fact]
    public void Straight_lines_stop_at_walls_and_edges()
    {
        Assert.True(m_Area.IsClear(new(5, 0, 0), new(5, 0, 15)));
        Assert.False(m_Area.IsClear(new(5, 0, 0), new(-5, 0, 0)));
        Assert.False(m_Area.IsClear(new(10, 2, -10), new(15, 0, -10))); // down the platform's side
    }
}
