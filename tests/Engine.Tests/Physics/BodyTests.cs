/*
 * Checks rigid bodies in a simulated world: falling, sleeping, switching off, kinematic movement,
 * fast bodies, friction and joints. The helpers inherited from Yard, such as Floor, Ball and
 * Steps, build a scene and advance it, with 60 steps making a second. Expected places follow from
 * simple mechanics, with tolerances wide enough for the solver.
 */
using System.Numerics;
using PawBrawl.Engine.Physics;

namespace PawBrawl.Engine.Tests.Physics;

public sealed class BodyTests : Yard
{
    [Fact]
    public void A_ball_falls_bounces_and_comes_to_rest()
    {
        Floor();
        var ball = Ball(new(0, 3, 0), 0.25f);
        ball.Get<SphereCollider>()!.Material = new PhysicsMaterial { Bounce = 0.5f };
        ball.AddVelocity(new(2, 0, 0));
        float top = 0;
        // Only heights reached while rising count, otherwise the start at 3 would be the top. Half
        // the speed gives a quarter of the height: the ball drops 2.75, rises about 0.69 and its
        // centre gets to about 0.94.
        Steps(120, () => top = ball.Velocity.Y > 0 ? Math.Max(top, ball.Object.Position.Y) : top);
        Assert.InRange(top, 0.6f, 1.2f);
        Steps(420);
        Assert.True(ball.IsAsleep);
        // At rest the centre lies one radius above the floor.
        Near(0.25f, ball.Object.Position.Y);
        ball.Push(new(0, 4, 0)); // wakes it
        Steps(5);
        Assert.True(ball.Object.Position.Y > 0.4f);
    }

    [Theory]
    [InlineData("layer")]
    [InlineData("matrix")]
    [InlineData("ignored")]
    [InlineData("floor off")]
    [InlineData("floor moved")]
    [InlineData("floor's layer")]
    [InlineData("collider off")]
    public void A_sleeper_falls_when_what_carried_it_is_gone(string how)
    {
        var floor = Floor();
        var ball = Ball(new(0, 0.5f, 0));
        // Set before the ball sleeps, so that in the two layer cases only the change of layer
        // itself can wake it.
        World.Layers.SetTouch(5, 0, false);
        // The ball must be asleep first, as an awake one would fall anyway and prove nothing.
        Game.Until(() => ball.IsAsleep);
        switch (how)
        {
            case "layer": ball.Object.Layer = 5; break;
            case "matrix": World.Layers.SetTouch(0, 0, false); break;
            case "ignored": Physics.Ignore(ball.Get<Collider>()!, floor); break;
            case "floor off": floor.Object.SetActive(false); break;
            case "floor moved": floor.Object.Position = new(0, -50, 0); break;
            case "floor's layer": floor.Object.Layer = 5; break;
            case "collider off": ball.Get<Collider>()!.Enabled = false; break;
        }
        Steps(60);
        // A second of free fall covers almost 5, from 0.5 to about -4.4.
        Assert.True(ball.Object.Position.Y < -3, $"hangs at {ball.Object.Position.Y}");
    }

    [Fact]
    public void Switched_off_it_rests_where_it_is()
    {
        var ball = Ball(new(0, 5, 0));
        Steps(20);
        ball.Enabled = false;
        float height = ball.Object.Position.Y;
        Steps(20);
        Assert.Equal(height, ball.Object.Position.Y);
        Assert.True(Physics.Ray(new(0, 9, 0), -Vector3.UnitY, 20, c_All, out _)); // still there for others
        ball.Enabled = true;
        Steps(20);
        // From rest, a third of a second of falling covers about 0.5. Had the ball kept its
        // earlier speed, it would have dropped about three times as far.
        Near(height - 0.5f, ball.Object.Position.Y, 0.1f);
    }

    [Fact]
    public void Kinematic_it_obeys_its_placement_and_keeps_its_velocity_for_later()
    {
        var ball = Ball(new(0, 5, 0));
        ball.Velocity = new(3, 0, 0);
        ball.IsKinematic = true;
        Steps(10);
        Assert.Equal(new Vector3(0, 5, 0), ball.Object.Position);
        Assert.Equal(new Vector3(3, 0, 0), ball.Velocity);
        // Has no effect on a kinematic body, as the last check shows.
        ball.AddVelocity(new(9, 9, 9));
        ball.Object.Position = new(1, 5, 0);
        Steps(1);
        Assert.Equal(new Vector3(1, 5, 0), ball.Object.Position);
        ball.IsKinematic = false;
        Steps(10);
        // The kept velocity of 3 moves it 3 * 10 / 60 = 0.5 on from 1. With the 9 added it would
        // be at 3.
        Near(1.5f, ball.Object.Position.X);
    }

    [Fact]
    public void A_place_that_is_no_number_harms_only_who_has_it()
    {
        Floor();
        var (lost, ball) = (Ball(new(5, 3, 0)), Ball(new(0, 3, 0)));
        Steps(1);
        // A bad position is accepted here and logged as an error later on, whereas a bad velocity
        // is refused at once.
        lost.Object.Position = new(float.NaN, 0, 0);
        Assert.Throws<ArithmeticException>(() => lost.Velocity = new(0, float.PositiveInfinity, 0));
        Steps(90);
        Assert.Contains(Game.TakeErrors(), e => e.StartsWith("RigidBody on Ball"));
        // The other ball must land as if nothing had happened, and rays must still hit.
        Near(0.5f, ball.Object.Position.Y);
        Assert.True(Physics.Ray(new(0, 9, 0), -Vector3.UnitY, 20, c_All, out _));
    }

    [Fact]
    public void What_is_seen_moves_evenly_at_any_frame_rate()
    {
        var ball = Ball(Vector3.Zero);
        (ball.UsesGravity, ball.Damping, ball.Velocity) = (false, 0, new(6, 0, 0));
        var seen = new SceneObject("Seen", ball.Object) { LocalPosition = new(0, 1, 0) };
        // Glide sits on a child, so what is seen can move between steps while the body itself
        // stays where the physics put it.
        seen.Add<Glide>();
        // A few frames to get going, before the distances are measured.
        for (int i = 0; i < 10; i++) Game.Loop.Frame(1 / 144.0);
        for (int i = 0; i < 100; i++)
        {
            float before = seen.Position.X;
            Game.Loop.Frame(1 / 144.0);
            // At 144 frames and 60 steps a second many frames have no step, yet each one must show
            // 6 / 144 of movement.
            Near(6 / 144f, seen.Position.X - before, 0.0002f);
        }
        ball.Object.Position = new(50, 0, 0);
        Game.Loop.Frame(1 / 144.0);
        // A jump by hand is shown at once and not glided over.
        Near(50, seen.Position.X, 0.2f);
    }

    [Theory]
    [InlineData(false, 62)]
    [InlineData(true, 0)]
    public void Fast_bodies_do_not_pass_thin_walls(bool isFast, int atLeast)
    {
        Box(new(5, 0, 0), new(0.2f, 200, 200));
        // Each ball starts 0.01 further back, so they meet the wall at different points of a step.
        // Rows 2 apart keep them from touching one another.
        var balls = Enumerable.Range(0, 100).Select(i => Ball(new(i * -0.01f, i % 10 * 2, i / 10 * 2), 0.1f)).ToList();
        // At 30 a second a ball moves 0.5 per step, more than the wall's 0.2 and the ball's width
        // of 0.2 together, so it can skip the wall.
        foreach (var ball in balls) (ball.IsFast, ball.UsesGravity, ball.Velocity) = (isFast, false, new(30, 0, 0));
        Steps(30);
        int through = balls.Count(b => b.Object.Position.X > 5);
        if (isFast) Assert.Equal(0, through);
        else Assert.InRange(through, atLeast / 2, 100); // else the test would prove nothing
    }

    [Fact]
    public void Friction_can_change_under_a_resting_body()
    {
        Slope(20);
        // The offset of 0.5 is turned with the slope, so the crate's lower face lies on the
        // surface from the start.
        var crate = new SceneObject("Crate") { Position = Vector3.Transform(new Vector3(0, 0.5f, 0), Angles.ToRotation(0, 0, 20)), LocalAngles = new(0, 0, 20) };
        var box = crate.Add<BoxCollider>();
        crate.Add<RigidBody>();
        float rest = crate.Position.X;
        Steps(60);
        Near(rest, crate.Position.X);
        // Changed while the crate lies still, so the new friction must take effect on a contact
        // that already exists.
        box.Material = new PhysicsMaterial { Friction = 0 };
        Steps(60);
        // A slope turned by +20 degrees about Z rises towards +X, so sliding down lowers X.
        Assert.True(crate.Position.X < rest - 0.5f, $"slid to {crate.Position.X}");
    }

    [Fact]
    public void A_ragdoll_holds_together_and_comes_to_rest()
    {
        Floor();
        var trunk = Limb("Trunk", null, new(0, 3, 0), 0.7f);
        foreach (var (name, at, axis) in new[] { ("ArmL", new Vector3(0.4f, 0.2f, 0), Vector3.UnitX), ("ArmR", new(-0.4f, 0.2f, 0), -Vector3.UnitX), ("LegL", new(0.15f, -0.5f, 0), -Vector3.UnitY), ("LegR", new(-0.15f, -0.5f, 0), -Vector3.UnitY) })
        {
            // The limb's centre lies 0.25 out from the shoulder, half its height of 0.5. The
            // joint's anchor goes the same way back and so falls on the shoulder.
            var limb = Limb(name, trunk, at + axis * 0.25f, 0.5f);
            limb.Add<Joint>(j => (j.Anchor, j.Axis) = (-axis * 0.25f, axis));
        }
        trunk.Get<RigidBody>()!.AddVelocity(new(4, 2, 0));
        Steps(480);
        foreach (var limb in trunk.Children)
        {
            var joint = limb.Get<Joint>()!;
            // The same four places as in the list above; the two must be changed together.
            var shoulder = limb.Name switch { "ArmL" => new Vector3(0.4f, 0.2f, 0), "ArmR" => new(-0.4f, 0.2f, 0), "LegL" => new(0.15f, -0.5f, 0), _ => new(-0.15f, -0.5f, 0) };
            // Measures how far the joint has come apart: the anchor seen from the limb against the
            // shoulder seen from the trunk.
            Near(0, Vector3.Distance(limb.ToWorld(joint.Anchor), trunk.ToWorld(shoulder)), 0.06f);
            Assert.InRange(limb.Position.Y, 0, 1.2f);
        }
        Assert.True(trunk.Get<RigidBody>()!.Velocity.Length() < 0.1f);

        static SceneObject Limb(string name, SceneObject? parent, Vector3 at, float height)
        {
            var limb = new SceneObject(name, parent) { LocalPosition = at };
            limb.Add<CapsuleCollider>(c => (c.Radius, c.Height) = (0.12f, height));
            limb.Add<RigidBody>(b => (b.Damping, b.Mass) = (0.01f, 1));
            return limb;
        }
    }
}
