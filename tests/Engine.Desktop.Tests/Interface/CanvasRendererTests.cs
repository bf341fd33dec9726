/*
 * Draws canvases into a real window and compares single points of the finished picture with the
 * colours they should have. The constructor adds the window, the interface, its renderer and last
 * the Eye, which copies the picture once everything is drawn. Tests put up boxes with Box, let
 * frames pass and then ask the Eye.
 */
using System.Numerics;
using PawBrawl.Engine.Desktop.Interface;
using PawBrawl.Engine.Desktop.Rendering;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Icons;
using PawBrawl.Harness;
using Image = PawBrawl.Engine.Interface.Image;

namespace PawBrawl.Engine.Desktop.Tests.Interface;

public sealed class CanvasRendererTests : IDisposable
{
    static readonly Color s_Back = Color.Parse("204080"), s_Front = Color.Parse("E02010");

    readonly TestGame m_Game = new(new GameOptions());
    readonly Canvas m_Canvas;
    readonly Eye m_Eye = new();

    public CanvasRendererTests()
    {
        m_Game.Loop.Add(new GameWindow("Test", (1280, 720)));
        var ui = m_Game.Loop.Add(new UserInterface());
        m_Game.Loop.Add(new CanvasRenderer(ui, new GpuTextures()));
        m_Game.Loop.Add(m_Eye);
        m_Canvas = new SceneObject("Canvas").Add<Canvas>();
        // Covers the whole window, so that wherever nothing else is drawn the back colour is seen.
        Box("Back", new(640, 360), new(1280, 720), s_Back);
    }

    public void Dispose() => m_Game.Dispose();

    [Fact]
    public void What_canvases_hold_is_what_the_screen_shows()
    {
        Box("Plain", new(100, 600), new(100), s_Front);

        var mask = Box("Mask", new(300, 600), new(100), Color.Clear);
        // The box is 100 wide, so this radius makes it a circle: (255, 600) lies 45 from the
        // middle and is seen, (345, 645) about 64 and is cut off.
        mask.Add<Mask>(m => m.Radius = 50);
        Box("Masked", new(0), new(200), s_Front, mask);

        // Two halves of one group: where they overlap, the lower one must not shine through.
        var group = Box("Group", new(500, 600), new(100), s_Back);
        group.Add<CanvasGroup>(g => g.Alpha = 0.5f);
        Box("Faded", new(0), new(60), s_Front, group);

        var turned = Box("Turned", new(700, 600), new(100), s_Front);
        // Turned by 45 degrees, the square reaches about 71 up and sideways. (700, 660) is
        // therefore inside, while the old corner at (745, 645) is not.
        turned.LocalAngles = new(0, 0, 45);

        // One red and one blue pixel; Nearest keeps them from blending, so each half of the box
        // has one pure colour.
        var picture = new Texture(2, 1, [255, 0, 0, 255, 0, 0, 255, 255]) { Filter = ETextureFilter.Nearest };
        var raw = Box("Picture", new(900, 600), new(100), Color.White);
        raw.Get<Image>()!.Sprite = new Sprite("Two", picture);
        m_Game.Frames(3);

        // The group's own box has the back colour, so half of it over the back changes nothing and
        // only the inner box is seen mixed.
        var half = Color.Lerp(s_Back, s_Front, 0.5f);
        (int X, int Y, Color Seen)[] places =
        [
            (20, 20, s_Back), (100, 600, s_Front), (145, 645, s_Front), (155, 600, s_Back),
            (300, 600, s_Front), (345, 645, s_Back), (255, 600, s_Front),
            (500, 600, half), (540, 640, s_Back),
            (700, 660, s_Front), (745, 645, s_Back),
            (880, 600, new(1, 0, 0)), (920, 600, new(0, 0, 1)),
        ];
        foreach (var (x, y, seen) in places) Assert.True(Near(seen, m_Eye.At(x, y)), $"{x},{y} is {m_Eye.At(x, y)} instead of {seen}");
    }

    [Fact]
    public void Icons_stay_while_new_pictures_come()
    {
        var raw = Box("Picture", new(900, 600), new(100), Color.White).Get<Image>()!;
        var icon = Box("Icon", new(500, 300), new(200), Color.White).Get<Image>()!;
        icon.Sprite = new Sprite("Plate", new IconRecipe("#E02010 b50,50,80,80,5;"));
        m_Game.Frames();
        // The plate's red is about 0.88 and that of the ground about 0.13, so this limit tells
        // them apart with room for soft edges.
        bool IsSeen() => m_Eye.At(500, 300).R > 0.7f;
        m_Game.Until(IsSeen);
        for (int i = 0; i < 3; i++)
        {
            // Each new texture makes the renderer take in another picture, and the icon must be
            // there in the very next frame, without waiting.
            raw.Sprite = new Sprite("New", new Texture(1, 1, [255, 255, 255, 255]));
            m_Game.Frames();
            Assert.True(IsSeen());
        }
    }

    /// <summary>
    /// Without a parent, the middle counts from the lower left corner of the canvas, in pixels of
    /// the window; with one, it counts from the parent's middle.
    /// </summary>
    SceneObject Box(string name, Vector2 middle, Vector2 size, Color color, SceneObject? parent = null)
    {
        var o = new SceneObject(name, parent ?? m_Canvas.Object);
        var area = o.Add<Area>();
        if (parent == null) (area.AnchorMin, area.AnchorMax) = (Vector2.Zero, Vector2.Zero);
        (area.SizeDelta, area.AnchoredPosition) = (size, middle);
        o.Add<Image>(i => i.Color = color);
        return o;
    }

    /// <summary>
    /// The three differences together may make up about 15 steps of 255, which leaves room for
    /// rounding. Alpha is not compared.
    /// </summary>
    static bool Near(Color a, Color b) => MathF.Abs(a.R - b.R) + MathF.Abs(a.G - b.G) + MathF.Abs(a.B - b.B) < 0.06f;
}
