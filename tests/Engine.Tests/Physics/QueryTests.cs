/*
 * Asks the physics world questions with rays, sweeps and overlaps, and checks the answers against
 * shapes whose surfaces are easy to work out. Most tests run no frame between placing things and
 * asking, since answers have to reflect the scene as it is at that moment. Layer masks carry one
 * bit for each layer, so 1 means layer 0 alone.
 */
using System.Numerics;
using PawBrawl.Engine.Physics;

namespace PawBrawl.Engine.Tests.Physics;

public sealed class QueryTests : Yard
{
    static readonly Vector3 s_Down = -Vector3.UnitY;

    [Fact]
    public void A_ray_hits_the_nearest_thing_it_may_hit()
    {
        var floor = Floor();
        var ball = Trigger(new(0, 3, 0), 1);
        ball.Object.Layer = 10;
        // The direction is seven units long, yet the distance comes out as 9 - 4 = 5: it is
        // measured in world units, whatever the direction's length.
        Assert.True(Physics.Ray(new(0, 9, 0), s_Down * 7, 20, c_All, out var hit));
        Assert.Same(ball, hit.Collider);
        Near(5, hit.Distance);
        Near(4, hit.Point.Y);
        Near(1, hit.Normal.Y);

        Assert.True(Physics.Ray(new(0, 9, 0), s_Down, 20, 1, out hit) && hit.Collider == floor);
        Assert.True(Physics.Ray(new(0, 9, 0), s_Down, 20, c_All, out hit, triggers: false) && hit.Collider == floor);
        Assert.True(Physics.Ray(new(0, 9, 0), s_Down, 20, c_All, out hit, except: ball) && hit.Collider == floor);
        Assert.True(Physics.Ray(new(0, 3, 0), s_Down, 20, c_All, out hit) && hit.Collider == floor); // starts inside the ball
        // The ball's top is 5 away, so a reach of 4.9 just misses it. A direction, reach or mask
        // of zero hits nothing and does not throw.
        Assert.False(Physics.Ray(new(0, 9, 0), s_Down, 4.9f, c_All, out _));
        Assert.False(Physics.Ray(new(0, 9, 0), Vector3.Zero, 20, c_All, out _));
        Assert.False(Physics.Ray(new(0, 9, 0), s_Down, 0, c_All, out _));
        Assert.False(Physics.Ray(new(0, 9, 0), s_Down, 20, 0, out _));
        Assert.True(Physics.Line(new(0, 9, 0), new(0, -9, 0), 1));
    }

    [Fact]
    public void Questions_see_what_was_changed_a_moment_ago()
    {
        var parent = new SceneObject("Parent");
        var ball = Trigger(new(0, 3, 0), 1);
        ball.Object.SetParent(parent);
        // Looks straight down at the given x without running a frame, so a stale position, layer,
        // size or state would show at once.
        bool Hit(float x, uint mask = c_All) => Physics.Ray(new(x, 20, 0), s_Down, 30, mask, out _);
        Assert.True(Hit(0));
        parent.Position = new(5, 0, 0);
        Assert.True(!Hit(0) && Hit(5));
        parent.Position = new(9, 0, 0);
        Assert.True(!Hit(5) && Hit(9));
        ball.Object.Layer = 3;
        Assert.True(!Hit(9, 1) && Hit(9, 1 << 3));
        // At x = 9 a radius of 0.5 covers 9.4 but not 9.8. The parent's scale of 3 then makes it
        // 1.5, which reaches 10.4.
        ball.Radius = 0.5f;
        Assert.True(!Hit(9.8f) && Hit(9.4f));
        parent.LocalScale = new(3, 3, 3);
        Assert.True(Hit(10.4f));
        ball.Enabled = false;
        Assert.False(Hit(9));
        ball.Enabled = true;
        Assert.True(Hit(9));
        parent.SetActive(false);
        Assert.False(Hit(9));
    }

    [Fact]
    public void Forms_without_size_are_points()
    {
        var ball = Trigger(new(0, 3, 0), 1);
        Span<Collider> found = new Collider[2];
        // The ball's top is at y = 4, so a point at 3.9 lies inside and one at 4.1 outside.
        Assert.Equal(1, Physics.OverlapSphere(new(0, 3.9f, 0), 0, c_All, found));
        Assert.Equal(1, Physics.OverlapBox(new(0, 3.9f, 0), Vector3.Zero, Quaternion.Identity, c_All, found));
        Assert.Equal(1, Physics.OverlapCapsule(new(0, 3.9f, 0), new(0, 3.9f, 0), 0, c_All, found));
        Assert.Equal(0, Physics.OverlapSphere(new(0, 4.1f, 0), 0, c_All, found));
        Assert.True(Physics.Sweep(new(0, 9, 0), 0, s_Down, 20, c_All, out var hit, triggers: true) && hit.Collider == ball);
    }

    [Fact]
    public void Overlaps_fill_the_buffer_oldest_first_and_no_further()
    {
        for (int i = 0; i < 6; i++) Trigger(new(i, 0, 0), 0.6f).Object.Name = $"{i}";
        var found = new Collider[3];
        // The balls at 0 and 1 are 0.5 away, less than the radii's sum of 0.9, and the one at 2 is
        // 1.5 away.
        Assert.Equal(2, Physics.OverlapSphere(new(0.5f, 0, 0), 0.3f, c_All, found));
        // This box meets all six, but the count returned stops at the buffer's length of three,
        // and the oldest are the ones kept.
        Assert.Equal(3, Physics.OverlapBox(Vector3.Zero, new(99, 1, 1), Quaternion.Identity, c_All, found));
        Assert.Equal(["0", "1", "2"], found.Select(f => f.Name));
        Assert.Equal(3, Physics.OverlapCapsule(new(3, 0, 0), new(5, 0, 0), 0.1f, c_All, found));
        Assert.Equal(["3", "4", "5"], found.Select(f => f.Name));
        Assert.Equal(0, Physics.OverlapSphere(Vector3.Zero, 9, c_All, found, triggers: false));
        Assert.Equal(0, Physics.OverlapSphere(Vector3.Zero, 9, 0, found));
    }

    [Fact]
    public void A_sweep_meets_what_a_ray_would_pass_and_what_it_touches_already()
    {
        var wall = Box(new(5, 0, 0), Vector3.One);
        Assert.False(Physics.Ray(new(0, 0.8f, 0), Vector3.UnitX, 20, c_All, out _));
        Assert.True(Physics.Sweep(new(0, 0.8f, 0), 0.5f, Vector3.UnitX, 20, c_All, out var hit));
        // The sphere meets the wall's upper edge at (4.5, 0.5). Its centre is 0.3 higher, so it is
        // sqrt(0.25 - 0.09) = 0.4 short of the edge in x, at 4.1.
        Near(4.1f, hit.Distance);
        Near(0.5f, hit.Point.Y);
        Assert.True(hit.Normal.X < 0 && hit.Normal.Y > 0);
        Assert.True(Physics.Sweep(new(4.2f, 0, 0), 0.5f, Vector3.UnitX, 20, c_All, out hit));
        // A sphere that overlaps at its start reports distance 0 and a normal against the
        // direction of the sweep, as there is no first point of contact to take it from.
        Assert.Equal((wall, 0, -Vector3.UnitX), ((BoxCollider)hit.Collider, hit.Distance, hit.Normal));
        Assert.False(Physics.Sweep(new(4.2f, 0, 0), 0.5f, Vector3.UnitX, 20, c_All, out _, except: wall));
    }

    [Fact]
    public void No_ray_falls_between_the_triangles_of_a_flat_mesh()
    {
        var points = new List<Vector3>();
        var triangles = new List<int>();
        for (int z = 0; z <= 10; z++)
            for (int x = 0; x <= 10; x++) points.Add(new(x, 0, z));
        for (int z = 0; z < 10; z++)
            for (int x = 0; x < 10; x++)
            {
                // Rows hold 11 points, so i + 11 is the neighbour in z. This order of corners
                // makes the triangles face up, and rays from below pass through them.
                int i = z * 11 + x;
                triangles.AddRange([i, i + 11, i + 1, i + 1, i + 11, i + 12]);
            }
        var ground = new SceneObject("Ground").Add<MeshCollider>(m => (m.Points, m.Triangles) = (points, triangles));
        // Half steps put each ray on a corner, an edge or a diagonal, where two or more triangles
        // meet and a gap would show.
        for (float z = 0.5f; z < 10; z += 0.5f)
            for (float x = 0.5f; x < 10; x += 0.5f)
                Assert.True(Physics.Ray(new(x, 5, z), s_Down, 9, c_All, out var hit) && hit.Collider == ground && hit.Normal.Y > 0.99f, $"{x} {z}");
        Assert.False(Physics.Ray(new(3, -5, 3), Vector3.UnitY, 9, c_All, out _)); // from behind
        Assert.Equal(1, Physics.OverlapSphere(new(3, 0, 3), 1, c_All, new Collider[9]));
    }

    [Fact]
    public void Questions_allocate_nothing()
    {
        Floor();
        Trigger(new(0, 1, 0), 1);
        var found = new Collider[9];
        void Ask()
        {
            Physics.Ray(new(0, 9, 0), s_Down, 20, c_All, out _);
            Physics.Sweep(new(0, 9, 0), 0.5f, s_Down, 20, c_All, out _);
            Physics.OverlapSphere(Vector3.Zero, 2, c_All, found);
        }
        // A few rounds go first, so that what is allocated only on first use is not counted.
        for (int i = 0; i < 5; i++) Ask();
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 50; i++) Ask();
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }
}
