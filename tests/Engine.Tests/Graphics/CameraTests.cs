/*
 * Checks cameras without looking at pictures: how points map to the screen and back, how texture
 * reads are answered, and how a CameraBrain follows virtual cameras. Most tests put a brain on one
 * object and VirtualCameras on others, let the game run frames, and compare positions or projected
 * points through Near. The brain moves only as frames run, so a change of priority or target shows
 * after the next one.
 */
using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Graphics.Cameras;
using PawBrawl.Harness;

namespace PawBrawl.Engine.Tests.Graphics;

public sealed class CameraTests : IDisposable
{
    readonly TestGame m_Game = new();

    public void Dispose() => m_Game.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Points_go_to_the_screen_and_back(bool orthographic)
    {
        var camera = new SceneObject("Camera") { Position = new(3, 8, 10) }.Add<Camera>(c => c.Orthographic = orthographic);
        camera.Object.LookAt(new(0, 1, -2));
        var ahead = camera.WorldToViewport(new(0, 1, -2));
        // The looked-at point lies in the middle, and Z is its distance from the camera, not a
        // depth from 0 to 1.
        Near(new(0.5f, 0.5f, (new Vector3(3, 8, 10) - new Vector3(0, 1, -2)).Length()), ahead);

        var place = new Vector3(1.5f, 0.5f, -1);
        var screen = camera.WorldToScreen(place);
        Assert.True(screen.X > 640 && screen.Z > 0); // the viewer's right, origin at the bottom left
        Near(place, camera.ScreenToWorld(screen));
        var (origin, direction) = camera.ScreenToRay(new(screen.X, screen.Y));
        // The cross product is zero when the place lies on the ray.
        Assert.True(Vector3.Cross(place - origin, direction).Length() < 0.01f);

        // This point is (3, 7, 12) from the camera, exactly opposite the looked-at point, so it
        // lies behind and has a negative Z.
        Assert.True(camera.WorldToViewport(new(6, 15, 22)).Z < 0);
        Assert.True(camera.CanSee(place, 0.1f) && !camera.CanSee(new(6, 15, 22), 1));
    }

    [Fact]
    public void Each_picture_asked_for_comes_once_though_others_fail_or_ask_for_more()
    {
        var target = new TargetTexture(4, 4);
        int came = 0;
        target.Read(_ => throw new InvalidOperationException("on purpose"));
        // The first answer asks again from within, so two are expected. The read before it throws,
        // which must cost one error and not the answers after it.
        target.Read(_ => { came++; target.Read(_ => came++); });
        m_Game.Frames(3);
        Assert.Equal(2, came);
        Assert.Single(m_Game.TakeErrors());
    }

    [Fact]
    public void The_last_raised_of_the_highest_is_live_and_blends_in()
    {
        var brain = new SceneObject("Game camera").Add<CameraBrain>(b => b.BlendTime = 1);
        var (a, b) = (Shot("A", 0), Shot("B", 10));
        m_Game.Frames();
        Near(Vector3.Zero, brain.Object.Position - b.Object.Position); // the first one cuts

        a.Priority = 100;
        m_Game.Seconds(0.5);
        // Half of the one-second blend has passed on the way from 10 to 0, so the camera is near
        // 5.
        Assert.InRange(brain.Object.Position.X, 3, 7);
        m_Game.Seconds(0.6);
        Near(a.Object.Position, brain.Object.Position);

        // Both now have priority 100, and B wins because it was raised last.
        b.Priority = 100;
        brain.Enabled = false;
        brain.Enabled = true;
        m_Game.Frames();
        Near(b.Object.Position, brain.Object.Position); // switched off and on: no blend

        static VirtualCamera Shot(string name, float x) => new SceneObject(name) { Position = new(x, 0, 0) }.Add<VirtualCamera>();
    }

    [Fact]
    public void Framing_holds_the_target_at_its_place_in_the_picture_and_catches_up()
    {
        var camera = new SceneObject("Game camera").Add<CameraBrain>().Get<Camera>()!;
        var target = new SceneObject("Target") { Position = new(4, 0, 4) };
        var shot = new SceneObject("Shot") { LocalAngles = new(40, 180, 0) };
        shot.Add<CameraFraming>(f => (f.ScreenX, f.ScreenY, f.CameraDistance) = (0.25f, 0.6f, 12));
        shot.Add<VirtualCamera>(c => c.Follow = target);
        m_Game.Frames();
        // ScreenY counts from the top and the viewport from the bottom, so 0.6 becomes 0.4. The
        // third number is the camera's distance.
        Near(new(0.25f, 0.4f, 12), camera.WorldToViewport(target.Position));

        target.Position += new Vector3(5, 0, 0);
        m_Game.Frames();
        // One frame after the jump the camera must still lag behind; two seconds later it has
        // caught up.
        Assert.True((camera.WorldToViewport(target.Position) - new Vector3(0.25f, 0.4f, 12)).Length() > 0.2f);
        m_Game.Seconds(2);
        Near(new(0.25f, 0.4f, 12), camera.WorldToViewport(target.Position), 0.02f);
    }

    [Theory]
    [InlineData(2560, 1080, 1)] // the interface keeps its size
    [InlineData(960, 1080, 0.5)]
    public void A_picture_shrinks_with_the_interface_of_narrow_windows(int width, int height, float size)
    {
        var camera = new SceneObject("Game camera").Add<CameraBrain>().Get<Camera>()!;
        new SceneObject("Shot").Add<VirtualCamera>(c => c.KeepsWidth = true);
        Visuals.Current.ScreenSize = new(width, height);
        m_Game.Frames();
        // The picture's size goes with one over the tangent of half the field of view, measured
        // against 30 degrees. For the narrow window that tangent has to double to give 0.5.
        float whole = MathF.Tan(30 * Angles.ToRadians / 2);
        Assert.Equal(size, whole / MathF.Tan(camera.FieldOfView * Angles.ToRadians / 2), 0.01f);
    }

    [Fact]
    public void A_shake_moves_the_view_and_dies_away()
    {
        var brain = new SceneObject("Game camera").Add<CameraBrain>();
        var impulse = brain.Object.Add<ImpulseSource>();
        new SceneObject("Shot").Add<VirtualCamera>();
        m_Game.Frames();
        impulse.Generate(2);
        m_Game.Frames(3);
        // The brain would rest at zero, so its distance from there is the shake itself.
        Assert.True(brain.Object.Position.Length() > 0.01f);
        m_Game.Seconds(2);
        Near(Vector3.Zero, brain.Object.Position, 0.001f);
    }

    /// <summary>
    /// Compares by distance, not by each number; the distance has to stay below the limit, so NaN
    /// fails too.
    /// </summary>
    static void Near(Vector3 expected, Vector3 actual, float by = 0.002f) =>
        Assert.True((expected - actual).Length() < by, $"{expected} but was {actual}");
}
