/*
 * Checks that touches are reported in pairs: what enters a trigger also leaves it, however it
 * goes. The constructor sets up a trigger zone of radius 2 at the origin and a weightless ball at
 * x = 9, outside it, each with a Feeler that writes down its events. Tests change the scene, run a
 * few steps and compare the whole lists, so a missing, doubled or misordered event fails.
 */
using System.Numerics;
using PawBrawl.Engine.Physics;

namespace PawBrawl.Engine.Tests.Physics;

public sealed class TouchTests : Yard
{
    readonly Feeler m_Zone;
    readonly Collider m_ZoneCollider;
    readonly RigidBody m_Guest;
    readonly Feeler m_GuestFeeler;

    public TouchTests()
    {
        m_ZoneCollider = Trigger(Vector3.Zero, 2);
        m_Zone = m_ZoneCollider.Object.Add<Feeler>();
        m_Guest = Ball(new(9, 0, 0));
        // Without gravity the ball stays where a test puts it, as there is no floor here.
        m_Guest.UsesGravity = false;
        m_GuestFeeler = m_Guest.Object.Add<Feeler>();
    }

    [Theory]
    [InlineData("moved away")]
    [InlineData("collider off")]
    [InlineData("object off")]
    [InlineData("destroyed")]
    [InlineData("destroyed at once")]
    [InlineData("grown and shrunk")]
    [InlineData("layers parted")]
    [InlineData("ignored")]
    [InlineData("zone off")]
    public void Every_enter_has_its_exit(string how)
    {
        m_Guest.Object.Position = Vector3.Zero;
        Steps(3);
        Assert.Equal(["+Ball"], m_Zone.Felt);
        Assert.Equal(["+Trigger"], m_GuestFeeler.Felt);
        var ball = m_Guest.Get<SphereCollider>()!;
        switch (how)
        {
            case "moved away": m_Guest.Object.Position = new(500, 0, 0); break;
            case "collider off": ball.Enabled = false; break;
            case "object off": m_Guest.Object.SetActive(false); break;
            case "destroyed": m_Guest.Object.Destroy(); break;
            case "destroyed at once": m_Guest.Object.DestroyNow(); break;
            // The zone shrinks to almost nothing while the ball, moved to x = 1, reaches only down
            // to 0.5, so both changes together part them.
            case "grown and shrunk": ((SphereCollider)m_ZoneCollider).Radius = 0.01f; m_Guest.Object.Position = new(1, 0, 0); break;
            case "layers parted": World.Layers.SetTouch(0, 0, false); break;
            case "ignored": Physics.Ignore(ball, m_ZoneCollider); break;
            case "zone off": m_ZoneCollider.Object.SetActive(false); break;
        }
        Steps(2);
        // There must be exactly one exit, and it still has to carry the ball's name after the ball
        // was destroyed.
        Assert.Equal(["+Ball", "-Ball"], m_Zone.Felt);
    }

    [Fact]
    public void Things_without_a_body_do_not_notice_each_other()
    {
        Box(Vector3.Zero, Vector3.One).Object.Name = "Stone";
        Steps(2);
        Assert.Empty(m_Zone.Felt);
        // Two colliders without bodies stay silent even when they overlap. A kinematic body is
        // enough to be noticed.
        m_Guest.IsKinematic = true;
        m_Guest.Object.Position = Vector3.Zero;
        Steps(2);
        Assert.Equal(["+Ball"], m_Zone.Felt);
    }

    [Fact]
    public void A_detector_below_a_body_tells_the_body_too_and_meets_other_triggers()
    {
        var detector = Trigger(new(9, 0, 0), 0.5f);
        detector.Object.Name = "Detector";
        detector.Object.SetParent(m_Guest.Object);
        // The ball reaches down to 2.3, outside the zone's radius of 2. The detector's radius
        // grows to 1.5 and reaches 1.3.
        m_Guest.Object.Position = new(2.8f, 0, 0); // the ball is outside, the detector scaled into the zone
        detector.Object.LocalScale = new(3, 3, 3);
        Steps(2);
        Assert.Equal(["+Detector"], m_Zone.Felt);
        Assert.Equal(["+Trigger"], m_GuestFeeler.Felt);
    }

    [Fact]
    public void What_a_hook_switches_off_is_told_no_enter()
    {
        m_Zone.Object.Add<Closer>();
        // The second zone overlaps the ball in the same step, but the first one's hook has
        // switched the ball off before its turn comes.
        var second = Trigger(Vector3.Zero, 2).Object.Add<Feeler>();
        m_Guest.Object.Position = Vector3.Zero;
        Steps(3);
        Assert.Equal(["+Ball", "-Ball"], m_Zone.Felt);
        Assert.Empty(second.Felt);
    }

    [Fact]
    public void Contacts_begin_and_end()
    {
        var floor = Floor();
        floor.Object.Name = "Floor";
        var feeler = floor.Object.Add<Feeler>();
        m_Guest.UsesGravity = true;
        // The ball starts 0.1 above the floor and, at x = 20, far from the zone, so only contacts
        // are written down.
        m_Guest.Object.Position = new(20, 0.6f, 0);
        Steps(60);
        Assert.Equal(["hit Floor"], m_GuestFeeler.Felt);
        m_Guest.AddVelocity(new(0, 5, 0));
        // Ten steps end while the ball is still rising, so no second hit can follow.
        Steps(10);
        Assert.Equal(["hit Floor", "left Floor"], m_GuestFeeler.Felt);
        Assert.Equal(["hit Ball", "left Ball"], feeler.Felt);
    }
}

/// <summary>Switches whatever comes in off.</summary>
public sealed class Closer : Component
{
    protected override void OnTriggerEnter(Collider other) => other.Object.SetActive(false);
}
