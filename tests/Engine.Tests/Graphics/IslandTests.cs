/*
 * Checks the ground of an island from two sides: IslandShape answers for single points, and
 * IslandParts builds the meshes of ground and grass. Shore is negative on land and positive over
 * water, and Path is negative on a trail.
 */
using System.Numerics;
using PawBrawl.Engine.Graphics.Islands;

namespace PawBrawl.Engine.Tests.Graphics;

public sealed class IslandTests
{
    [Fact]
    public void An_island_is_flat_where_it_is_played_on_and_shows_its_trails()
    {
        var island = new Island { Radius = 33, Trails = [new() { Points = [new(-10, 0), new(10, 0)], Width = 2 }], Ponds = [new() { At = new(0, 20), Radius = 3 }] };
        var shape = new IslandShape(island);
        for (int degree = 0; degree < 360; degree += 3)
        {
            var (sin, cos) = MathF.SinCos(degree * Angles.ToRadians);
            Assert.True(shape.Shore(cos * 32, sin * 32) < 0 && MathF.Abs(shape.Height(cos * 31, sin * 31)) < 0.1f, $"at {degree} degrees");
            Assert.True(shape.Shore(cos * 36, sin * 36) > 0);
        }
        Assert.True(shape.Path(0, 0) < 0 && shape.Path(0, 6) > 0);
        // The pond lies well inside the radius of 33, yet its middle counts as water.
        Assert.True(shape.Shore(0, 20) > 0 && shape.Height(0, 20) < IslandShape.c_WaterLevel);
    }

    [Fact]
    public void A_hill_goes_on_towards_who_looks_at_it_from_far_off()
    {
        var island = new Island { Radius = 10, Sea = 3, Front = 18 };
        var shape = new IslandShape(island);
        // Front draws the disc out along positive z, so land ends near 10 + 18 = 28. The point (9,
        // -9) is 12.7 from the middle and has no such help behind.
        Assert.True(shape.Shore(0, 27) < 0 && shape.Shore(9, 18) < 0 && shape.Shore(9, -9) > 0 && shape.Shore(0, 31) > 0);
        // The ground has no holes and lies nowhere twice: a disc, and what is between its halves.
        double covered = new IslandParts(island, []).Ground.Sum(static sector => sector.Indices.Chunk(3).Sum(t =>
        {
            var (a, b, c) = (sector.Positions[t[0]], sector.Positions[t[1]], sector.Positions[t[2]]);
            // Half the upright part of the cross product is the triangle's area seen from above,
            // so slopes add nothing.
            return Math.Abs(Vector3.Cross(b - a, c - a).Y) / 2;
        }));
        double rim = shape.Rim + 0.4, whole = Math.PI * rim * rim + 2 * rim * island.Front;
        Assert.InRange(covered, 0.98 * whole, 1.02 * whole);
    }

    [Fact]
    public void Nothing_grows_where_something_stands_or_one_walks()
    {
        var stone = new Footprint(new(3, 3), 1.5f);
        var island = new Island { Radius = 8, Sea = 2, Clearings = [new() { Radius = 2 }] };
        var parts = new IslandParts(island, [stone]);
        var blades = parts.Grass.SelectMany(patch => patch.Positions).Select(p => new Vector2(p.X, p.Z)).ToList();
        // Without enough blades the next check would pass on an empty list.
        Assert.True(blades.Count > 500);
        Assert.DoesNotContain(blades, b => (b - stone.At).Length() < 0.6f || b.Length() < 1 || b.Length() > 9);
    }
}
