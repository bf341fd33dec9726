/*
 * Checks how a CharacterBody copes with steps, slopes, walls, other characters and water. The
 * tests build the ground with Yard's helpers, place a capsule by its feet and drive it through
 * Steps, whose callback sets the velocity ahead of a frame. Sixty frames make one second, so a
 * speed of 4 over 60 steps means 4 units of way. The end positions are then compared with the
 * geometry.
 */
using System.Numerics;
using PawBrawl.Engine.Physics;

namespace PawBrawl.Engine.Tests.Physics;

public sealed class CharacterTests : Yard
{
    [Theory]
    [InlineData(0.3f, 3, true)]
    [InlineData(0.3f, 8, true)]
    [InlineData(0.34f, 3, false)]
    [InlineData(0.34f, 8, false)]
    public void Steps_are_taken_up_to_their_height(float height, float speed, bool passes)
    {
        Floor();
        // The top lies at the given height and the box spans x 3 to 9. In two seconds speed 3
        // leads to x = 6, on top of it, and speed 8 to x = 16, past it and down on the floor
        // again. A blocked walker stops near 2.5, the face less its radius.
        Box(new(6, height - 5, 0), new(6, 10, 20));
        var walker = Walker(Vector3.Zero);
        Steps(120, () => walker.Velocity = new(speed, walker.Velocity.Y, 0));
        if (passes) Near(speed > 5 ? 0 : height, walker.Object.Position.Y);
        else Assert.InRange(walker.Object.Position.X, 2.4f, 2.9f);
    }

    [Theory]
    [InlineData(20, true)]
    [InlineData(48, true)]
    [InlineData(55, false)]
    public void It_stands_and_climbs_on_slopes_that_are_not_too_steep(float degrees, bool holds)
    {
        Slope(degrees);
        float rise = MathF.Tan(degrees * Angles.ToRadians);
        // At x = 1 the slope's surface is as high as the tangent of its angle, so the feet start
        // on it.
        var walker = Walker(new(1, rise, 0));
        Steps(30);
        var before = walker.Object.Position;
        Steps(300);
        if (!holds)
        {
            Assert.True(walker.Object.Position.Y < before.Y - 1);
            return;
        }
        Assert.True(walker.IsGrounded);
        Assert.Equal(before.X, walker.Object.Position.X, 4);
        Steps(60, () => walker.Velocity = new(4, 0, 0));
        Near(before.X + 4, walker.Object.Position.X, 0.1f);
        Near(walker.Object.Position.X * rise, walker.Object.Position.Y, 0.15f);
    }

    [Fact]
    public void Jumps_reach_their_height_and_falls_end_on_the_feet()
    {
        Floor();
        var walker = Walker(Vector3.Zero);
        Steps(10);
        float top = 0, lowest = 0;
        // A jump of height h needs the speed sqrt(2gh), here about 6.3 for 2 units. It lasts some
        // 77 steps, so 90 see the landing too.
        walker.AddVelocity(new(0, MathF.Sqrt(2 * 9.81f * 2), 0));
        Steps(90, () => top = Math.Max(top, walker.Object.Position.Y));
        Near(2, top, 0.1f);
        Assert.True(walker.IsGrounded);
        walker.Object.Position = new(0, 20, 0);
        // The fall from 20 takes about 121 steps and ends at some 0.33 units a step. The lowest
        // point shows whether the feet sank into the floor even for one frame.
        Steps(180, () => lowest = Math.Min(lowest, walker.Object.Position.Y));
        Near(0, lowest, 0.001f);
        Near(0, walker.Object.Position.Y, 0.001f);
    }

    [Fact]
    public void A_wall_stops_it_and_pushes_slide_along()
    {
        Floor();
        Box(new(5, 2, 0), new(1, 4, 40));
        var walker = Walker(Vector3.Zero);
        // The wall's face is at x = 4.5, so the centre stops at 4, while z still gains its full 2
        // * 3 = 6.
        Steps(180, () => walker.Velocity = new(6, 0, 2));
        Near(4, walker.Object.Position.X, 0.05f);
        Near(6, walker.Object.Position.Z, 0.4f);
        Near(0, walker.Object.Position.Y, 0.01f);
    }

    [Fact]
    public void It_keeps_its_facing_and_carries_what_hangs_on_it()
    {
        Floor();
        var walker = Walker(Vector3.Zero);
        var lamp = Trigger(new(0, 1, 1), 0.3f);
        lamp.Object.SetParent(walker.Object);
        walker.Object.LocalAngles = new(0, 90, 0);
        // The quarter turn brings the lamp from (0, 1, 1) to (1, 1, 0), and the walk adds 3 to z,
        // which is where the ray looks for it.
        Steps(60, () => walker.Velocity = new(0, 0, 3));
        Near(90, walker.Object.LocalAngles.Y);
        Assert.True(Physics.Ray(new(1, 9, 3), -Vector3.UnitY, 20, c_All, out var hit) && hit.Collider == lamp);
    }

    [Fact]
    public void Characters_never_stand_on_each_other_and_pass_when_told_so()
    {
        Floor();
        var (low, high) = (Walker(Vector3.Zero), Walker(new(0.2f, 4, 0)));
        Steps(200);
        Near(0, low.Object.Position.Y);
        Near(0, high.Object.Position.Y);
        Physics.Ignore(low.Get<Collider>()!, high.Get<Collider>()!);
        low.Object.Position = new(-3, 0, 0);
        high.Object.Position = new(3, 0, 0);
        // Low ends at x = 3, right where high stands. Without the ignored pair it would be stopped
        // or push high away.
        Steps(60, () => (low.Velocity, high.Velocity) = (new(6, 0, 0), Vector3.Zero));
        Near(3, low.Object.Position.X, 0.1f);
        Near(3, high.Object.Position.X, 0.01f);
    }

    [Fact]
    public void It_is_noticed_from_head_to_feet()
    {
        Floor();
        var walker = Walker(Vector3.Zero);
        var collider = walker.Get<Collider>()!;
        var pad = Box(new(3, 0.05f, 0), new(1, 0.1f, 1));
        pad.IsTrigger = true;
        var feeler = pad.Object.Add<Feeler>();
        // The walk ends at x = 2.5 with the capsule still over the pad, so there is an enter and
        // no exit.
        Steps(50, () => walker.Velocity = new(3, 0, 0));
        Assert.Equal(["+Walker"], feeler.Felt);
        Near(0, collider.Bounds.Min.Y);
        Near(1.6f, collider.Bounds.Max.Y);
        var feet = walker.Object.Position;
        Assert.True(Physics.Ray(feet + new Vector3(5, 0.1f, 0), -Vector3.UnitX, 9, c_All, out var hit, triggers: false) && hit.Collider == collider);
        Assert.Equal(1, Physics.OverlapSphere(feet + new Vector3(0, 0.2f, 0), 0.1f, c_All, new Collider[4], triggers: false));
    }

    [Fact]
    public void It_floats_without_bobbing()
    {
        var swimmer = Walker(new(0, -3, 0));
        swimmer.Walks = false;
        float top = -9;
        // The feet should come to rest 0.8 below the surface, and the highest point shows that
        // they did not shoot past it on the way up.
        Steps(300, () =>
        {
            swimmer.Float(surface: 0, draught: 0.8f);
            top = Math.Max(top, swimmer.Object.Position.Y);
        });
        Near(-0.8f, swimmer.Object.Position.Y, 0.01f);
        Near(-0.8f, top, 0.1f);
    }
}
