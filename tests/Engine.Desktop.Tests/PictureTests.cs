using System.Numerics;
using PawBrawl.Engine.Desktop.Rendering;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Models.Meshing;
using PawBrawl.Harness;

namespace PawBrawl.Engine.Desktop.Tests;

public sealed class PictureTests
{
    [Fact]
    public void A_camera_draws_what_it_sees_into_a_picture_with_a_clear_ground()
    {
        Assert.SkipUnless(OperatingSystem.IsWindows() || Environment.GetEnvironmentVariable("DISPLAY") is { Length: > 0 }, "There is no display to open a window on.");
        using var game = new TestGame(new GameOptions());
        game.Loop.Add(new GameWindow("Test", (640, 360)));
        game.Loop.Add(new WorldPainter());

        var cube = new MeshDraft();
        foreach (var (x, y) in new[] { (-1, -1), (1, -1), (1, 1), (-1, 1) }) cube.Add(new(x, y, 0), Vector3.UnitZ, new(1, 0.2f, 0.1f));
        cube.Triangle(0, 1, 2);
        cube.Triangle(0, 2, 3);
        var seen = new SceneObject("Seen") { Position = new(0, 1, 0) }.Add<MeshRenderer>(r => r.Mesh = cube.Finish("Square"));
        var target = new TargetTexture(64, 64);
        var camera = new SceneObject("Camera") { Position = new(0, 0, 8) };
        camera.LookAt(Vector3.Zero);
        camera.Add<Camera>(c => (c.Target, c.Clear, c.Background) = (target, EClear.Color, Color.Clear with { A = 0 }));

        Texture? picture = null;
        target.Read(p => picture = p);
        game.Frames(2);
        var above = picture![32, 18]; // the top row comes first
        Assert.True(above.R > 0.8f && above.G < 0.4f && above.A > 0.9f, $"{above}");
        Assert.Equal(0, picture[32, 50].A);
        Assert.Equal(0, picture[2, 2].A);

        seen.Material.SetFloat("_DamageAlpha", 1);
        target.Read(p => picture = p);
        game.Frames(2);
        Assert.True(picture[32, 18].G > 0.9f, "A hit covers the surface with white.");
    }
}
