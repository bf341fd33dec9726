/*
 * Checks a side panel, an item photograph, a swipe area and a progress bar as they behave on a
 * 1280 by 720 canvas. The constructor adds the input and interface loops and the canvas; Add
 * copies a template under that canvas, while the simpler widgets are put together by hand. A test
 * then changes the widget, lets frames pass where a change takes time, and reads anchors, colours
 * or sprites.
 */
using System.Numerics;
using PawBrawl.App.MetaGames.Widgets;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Modes.Overworld.Adventure;
using PawBrawl.UI.Looks;

namespace PawBrawl.Game.Tests.App;

/// <summary>Panels and bars of the side games, as their templates have them.</summary>
public sealed class MetaGameWidgetTests : IDisposable
{
    readonly ContentGame m_Content = new();
    readonly InputDevices m_Input;
    readonly SceneObject m_Canvas;

    public MetaGameWidgetTests()
    {
        m_Input = m_Content.Game.Loop.Add(new InputDevices());
        m_Content.Game.Loop.Add(new UserInterface()).ScreenSize = new(1280, 720);
        m_Canvas = new SceneObject("Canvas").Add<Canvas>().Object;
    }

    public void Dispose() => m_Content.Dispose();

    T Add<T>(string template) where T : class => World.Assets.Load<SceneObject>(template)!.Copy(m_Canvas).Get<T>()!;

    [Fact]
    public void A_side_panel_slides_out_to_its_edge_and_takes_the_darkness_along()
    {
        var panel = Add<MGSider>("PB_MetaGames/Prefabs/SidePanel");
        int closed = 0;
        panel.OnClosed = () => closed++;
        var (place, dark) = (panel.Object.Find("SiderContainer")!.Get<Area>()!, panel.Object.Find("BlackBackground")!.Get<Image>()!);
        // Read before anything moves, since opening must bring back exactly the darkness of the
        // template.
        float darkness = dark.Color.A;
        panel.Open = true;
        panel.Object.Find("BackContainer")!.Get<Button>()!.Click();
        m_Content.Game.Frames(3);
        // After three frames the panel is still on its way, which shows that it slides and does
        // not jump.
        Assert.InRange(place.AnchorMin.X, 0.1f, 0.9f);
        m_Content.Game.Seconds(1);
        // Anchors of 1 and 2 put the panel one full width past the right edge.
        Assert.Equal((1, 1f, 2f, 0f), (closed, place.AnchorMin.X, place.AnchorMax.X, dark.Color.A));
        panel.SetOpen(true, noTransition: true);
        // No frame has run since the call, so without a transition the end state is there at once.
        Assert.Equal((0f, darkness), (place.AnchorMin.X, dark.Color.A));
    }

    /// <summary>Shops and wardrobes show one thing after another on the same card, and photographs take their time.</summary>
    [Fact]
    public void A_picture_is_seen_again_when_its_photograph_is_given_up()
    {
        var image = new SceneObject("Card", m_Canvas).Add<Image>();
        var photo = image.Object.Add<ItemPhoto>(photo => photo.Models = "Characters/Ridev/Ridev");
        m_Content.Game.Frames(2);
        Assert.Equal(Color.Clear, image.Color);
        // Removing the component has to undo the clear colour it gave the image, or the card would
        // stay invisible.
        photo.DestroyNow();
        Assert.Equal(Color.White, image.Color);
    }

    /// <summary>
    /// On a width of 1280, a way of 900 counts in both directions and one of 700 does not. The last
    /// case goes the full 900 with both sides switched off.
    /// </summary>
    [Theory]
    [InlineData(200, 1100, true, "right")]
    [InlineData(1100, 200, true, "left")]
    [InlineData(200, 900, true, "")]
    [InlineData(200, 1100, false, "")]
    public void A_swipe_counts_when_it_crosses_most_of_the_screen(float from, float to, bool isActive, string heard)
    {
        var sheet = new SceneObject("Sheet", m_Canvas);
        // Stretched over the whole canvas, so the pointer is on the sheet at every step.
        sheet.Add<Area>(a => (a.AnchorMin, a.AnchorMax, a.SizeDelta) = (Vector2.Zero, Vector2.One, Vector2.Zero));
        sheet.Add<Image>();
        string told = "";
        var swiper = sheet.Add<global::MetaGames.Garden.Swiper>(s => (s.OnSwipeLeft, s.OnSwipeRight) = (() => told += "left", () => told += "right"));
        swiper.SetActiveSwipeSide(isActive, isActive);
        // Hover, press, halfway, end, release. The place is told before the button, so the press
        // happens at the start and the release at the end.
        foreach (var (x, isDown) in new[] { (from, false), (from, true), ((from + to) / 2, true), (to, true), (to, false) })
        {
            m_Input.TellMouse(new(x, 300));
            m_Input.Tell(EKey.Mouse0, isDown);
            m_Content.Game.Frames(2);
        }
        Assert.Equal(heard, told);
    }

    [Theory]
    [InlineData(1, 0, 0)]
    [InlineData(7, 2, 2)]
    [InlineData(56, 22, 22)]
    public void The_road_in_small_has_a_node_for_two_tiles(int tile, int cleared, int at)
    {
        var bar = Add<VivuvevIvovaruvaProgressBar>("PB_VivuvevIvovaruva/Hud/ProgressBar");
        var mark = bar.Object.Find("ProgressIndicator")!.Get<Area>()!;
        // The template decides where the mark begins, so distances are measured from here, 22 to a
        // node.
        float start = mark.AnchoredPosition.X;
        bar.InitProgressNode(tile);
        Assert.Equal(start + 22 * at, mark.AnchoredPosition.X);
        // The node the mark stands on counts as done too, except on the first tile: tile 7 gives 2
        // + 1 = 3, tile 1 gives 0.
        Assert.Equal(cleared + (tile > 1 ? 1 : 0), bar.Object.GetAll<VivuvevIvovaruvaProgressNode>().Count(node => node.Object.Find("NodeImg")!.Get<Image>()!.Sprite!.Name == "NodeDone"));
        // Clearing a tile leaves the mark alone; only the Current status below moves it, to node
        // 23.
        bar.SetProgressNodeStatus(9, EProgressStatus.Cleared);
        Assert.Equal(start + 22 * at, mark.AnchoredPosition.X);
        bar.SetProgressNodeStatus(60, EProgressStatus.Current);
        Assert.Equal(start + 22 * 23, mark.AnchoredPosition.X);
    }
}
