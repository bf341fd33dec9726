/*
 * Checks what the world painter puts on a graphics card by reading pictures back from it. Some
 * tests let a camera draw into a small target texture, which hands its picture to a callback some
 * frames later; Show sets up such a scene with one textured mesh. The last test compares whole
 * window pictures byte by byte, taken by an Eye in two separate games. All of them need a display
 * and are skipped without one.
 */
using System.Numerics;
using PawBrawl.Engine.Desktop.Interface;
using PawBrawl.Engine.Desktop.Rendering;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Graphics.Effects;
using PawBrawl.Engine.Graphics.Islands;
using PawBrawl.Engine.Graphics.Pictures;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Models.Meshing;
using PawBrawl.Harness;

namespace PawBrawl.Engine.Desktop.Tests;

public sealed class PictureTests
{
    /// <summary>
    /// Windows is taken to have a display; elsewhere the variable has to name one.
    /// </summary>
    static bool HasDisplay => OperatingSystem.IsWindows() || Environment.GetEnvironmentVariable("DISPLAY") is { Length: > 0 };

    [Fact]
    public void A_camera_draws_what_it_sees_into_a_picture_with_a_clear_ground()
    {
        Assert.SkipUnless(HasDisplay, "There is no display to open a window on.");
        using var game = new TestGame(new GameOptions());
        game.Loop.Add(new GameWindow("Test", (640, 360)));
        game.Loop.Add(new WorldPainter());

        var cube = new MeshDraft();
        foreach (var (x, y) in new[] { (-1, -1), (1, -1), (1, 1), (-1, 1) }) cube.Add(new(x, y, 0), Vector3.UnitZ, new(1, 0.2f, 0.1f));
        // The two triangles share the diagonal from corner 0 to corner 2 and together make up the
        // square.
        cube.Triangle(0, 1, 2);
        cube.Triangle(0, 2, 3);
        // The square is two high and stands around y = 1, so it fills only the space above the
        // point the camera looks at. A picture turned upside down would therefore be noticed.
        var seen = new SceneObject("Seen") { Position = new(0, 1, 0) }.Add<MeshRenderer>(r => r.Mesh = cube.Finish("Square"));
        var target = new TargetTexture(64, 64);
        var camera = new SceneObject("Camera") { Position = new(0, 0, 8) };
        camera.LookAt(Vector3.Zero);
        // The ground gets an alpha of 0, which is what the two empty places are tested for below.
        camera.Add<Camera>(c => (c.Target, c.Clear, c.Background) = (target, EClear.Color, Color.Clear with { A = 0 }));

        Texture? picture = null;
        // Only leaves a request; the picture comes while the frames below are drawn.
        target.Read(p => picture = p);
        game.Frames(2);
        var above = picture![32, 18]; // the top row comes first
        Assert.True(above.R > 0.8f && above.G < 0.4f && above.A > 0.9f, $"{above}");
        Assert.Equal(0, picture[32, 50].A);
        Assert.Equal(0, picture[2, 2].A);

        seen.Material.SetFloat("_DamageAlpha", 1);
        // Asked again after the change, since the picture in hand still shows the surface without
        // the hit.
        target.Read(p => picture = p);
        game.Frames(2);
        Assert.True(picture[32, 18].G > 0.9f, "A hit covers the surface with white.");
    }

    [Fact]
    public void The_last_of_very_many_triangles_is_drawn_too()
    {
        Assert.SkipUnless(HasDisplay, "There is no display to open a window on.");
        using var game = new TestGame(new GameOptions());
        // 40,000 triangles without any area, all three corners being vertex 0, come before the one
        // that can be seen. Its indices stand at 120,000 and beyond, more than 16 bits can count,
        // so a cut or overflowing count would lose it.
        Assert.Equal(Color.White, Show(game, new Texture(1, 1, [255, 255, 255, 255]), [.. new int[3 * 40_000], 0, 2, 1])());
    }

    [Fact]
    public void A_picture_that_is_shown_can_begin_to_repeat()
    {
        Assert.SkipUnless(HasDisplay, "There is no display to open a window on.");
        using var game = new TestGame(new GameOptions());
        // Black on the left, white on the right. The place read is 1.25: held at the edge it gives
        // white, repeated it becomes 0.25 and gives black.
        var stripes = new Texture(2, 1, [0, 0, 0, 255, 255, 255, 255, 255]);
        var middle = Show(game, stripes, [0, 2, 1]);
        Assert.Equal(Color.White, middle());
        // The picture has already been drawn once, so the change must reach a texture that is on
        // the card by now.
        stripes.Wrap = ETextureWrap.Repeat;
        Assert.Equal(Color.Black, middle());
    }

    /// <summary>Triangles in front of a camera, with a place on them that lies right of the picture.</summary>
    /// <returns>Draws and gives the colour in the middle.</returns>
    static Func<Color> Show(TestGame game, Texture picture, int[] triangles)
    {
        game.Loop.Add(new GameWindow("Test", (64, 64)));
        game.Loop.Add(new WorldPainter());
        // All three corners have the same place in the picture, so the whole triangle has one
        // colour and the exact point that is read does not matter.
        var mesh = new PictureMesh { Vertices = [new(-1, -1, 0), new(1, -1, 0), new(0, 1, 0)], Triangles = triangles, Uv = [.. Enumerable.Repeat(new Vector2(1.25f, .5f), 3)] };
        mesh.RecalculateBounds();
        new SceneObject("Seen").Add<PictureRenderer>(r => r.SharedMesh = mesh).Material.SetTexture("_MainTex", picture);
        var target = new TargetTexture(64, 64);
        var camera = new SceneObject("Camera") { Position = new(0, 0, 2) };
        camera.LookAt(Vector3.Zero);
        camera.Add<Camera>(c => (c.Target, c.Clear) = (target, EClear.Color));
        return () =>
        {
            // Starts empty at each call, so the wait below ends only with a picture drawn after
            // it, and not with an earlier one.
            Texture? seen = null;
            target.Read(p => seen = p);
            game.Until(() => seen != null);
            return seen![32, 32];
        };
    }

    /// <summary>What new memory of a card holds is chance; whoever sees it has found something that was never drawn.</summary>
    [Fact]
    public void Pictures_do_not_depend_on_what_new_memory_holds()
    {
        Assert.SkipUnless(HasDisplay, "There is no display to open a window on.");
        // Two complete games one after the other, alike but for the switch; a difference in any
        // byte means that unwritten memory was seen.
        var (plain, painted) = (Pictures(false), Pictures(true));
        Assert.Equal(plain.First, painted.First);
        Assert.Equal(plain.Last, painted.Last);
    }

    /// <summary>The first picture, before there is a camera, and one of everything.</summary>
    static (byte[] First, byte[] Last) Pictures(bool showsUnwritten)
    {
        using var game = new TestGame(new GameOptions());
        // Set before the window and the painter are made, so that it holds for their first
        // textures too.
        GpuTextures.ShowsUnwritten = showsUnwritten;
        // Time stands still, or moving things would differ between the two games for reasons that
        // have nothing to do with memory.
        game.Loop.Clock.TimeScale = 0;
        game.Loop.Add(new GameWindow("Test", (320, 180)));
        var painter = game.Loop.Add(new WorldPainter());
        var ui = game.Loop.Add(new UserInterface());
        game.Loop.Add(new CanvasRenderer(ui, painter.Textures));
        // Added last, because it copies what has been drawn up to its turn.
        var eye = game.Loop.Add(new Eye());
        game.Frames(1);
        // The Eye makes a new array for each frame, so this one keeps the first picture while
        // later frames are drawn.
        var first = eye.Pixels;

        new SceneObject("Island").Add<Island>(i => (i.Radius, i.Ponds) = (6, [new() { At = new(2, 2) }]));
        new SceneObject("Effect") { Position = new(0, 1, 0) }.Add<Sigil>(s => s.Color = new(1, 0.5f, 0));
        var camera = new SceneObject("Camera") { Position = new(0, 6, 14) };
        camera.LookAt(Vector3.Zero);
        camera.Add<Camera>();
        var canvas = new SceneObject("Canvas").Add<Canvas>();
        var words = new SceneObject("Words", canvas.Object);
        words.Add<Area>(a => a.SizeDelta = new(300, 60));
        words.Add<CanvasGroup>(g => g.Alpha = 0.8f);
        words.Add<Text>(t => (t.Value, t.FontSize) = ("Holy tufts", 40));
        game.Frames(2);
        // Parts of the world and letters of the atlas may come frames later. Comparing before they
        // are there would compare how fast the games were.
        game.Until(() => !painter.IsIncomplete && ui.Atlas.Waiting == 0, 30);
        // What came last still has to be drawn and copied by the Eye.
        game.Frames(2);
        return (first, eye.Pixels);
    }
}
