/*
 * Checks sizes, margins, scrolling and sorting of rectangles below one canvas. Add makes an area
 * of a given size under the canvas or another parent, and the tests put the component in question
 * on it. Layout is partly worked out in frames, so several tests run some before they measure or
 * act.
 */
using System.Numerics;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Layout;
using PawBrawl.UI.Layout;

namespace PawBrawl.Game.Tests.UI;

/// <summary>Rectangles that fit themselves to the screen, their parent or their contents.</summary>
public sealed class FittingTests : IDisposable
{
    readonly TestGame m_Game = new();
    readonly UserInterface m_Interface;
    readonly SceneObject m_Canvas = new("Canvas");

    public FittingTests()
    {
        m_Interface = m_Game.Loop.Add(new UserInterface());
        m_Canvas.Add<Canvas>();
    }

    public void Dispose() => m_Game.Dispose();

    Area Add(string name, Vector2 size, SceneObject? parent = null)
    {
        var area = new SceneObject(name, parent ?? m_Canvas).Add<Area>();
        area.SizeDelta = size;
        return area;
    }

    /// <summary>
    /// The area starts at 400 by 100 in a frame of 600 by 150. Width 400 at ratio 2 would ask for a
    /// height of 200, more than the frame has, and 130 is the frame's 150 less the offset of 10 on
    /// both sides. With ratio 1, fitting takes the frame's smaller side and enveloping the larger.
    /// </summary>
    [Theory]
    [InlineData(AspectMode.WidthControlsHeight, 2, 10, 400, 130)]
    [InlineData(AspectMode.HeightControlsWidth, 2, 0, 200, 100)]
    [InlineData(AspectMode.FitInParent, 1, 0, 150, 150)]
    [InlineData(AspectMode.EnvelopeParent, 1, 0, 600, 600)]
    public void A_ratio_is_kept_within_the_parent(AspectMode mode, float ratio, float offset, float width, float height)
    {
        var area = Add("Picture", new(400, 100), Add("Frame", new(600, 150)).Object);
        area.Object.Add<CustomAspectRatioFitter>(f => (f.aspectMode, f.aspectRatio, f.Offset) = (mode, ratio, offset));
        Assert.Equal((width, height), (area.Width, area.Height));
    }

    [Fact]
    public void A_margin_gives_up_what_the_device_hides_already()
    {
        m_Interface.ScreenSize = new(3840, 2160);
        // Hides 90 of 2160 pixels at the top and at the bottom, so the panel's anchors move in by
        // 90 / 2160 at each end.
        m_Interface.HiddenEdges = new(0, 90, 0, 90);
        var panel = Add("Panel", Vector2.Zero);
        var margin = Add("Margin", Vector2.Zero, panel.Object);
        (margin.AnchorMin, margin.AnchorMax, margin.OffsetMin, margin.OffsetMax) = (Vector2.Zero, Vector2.One, new(0, 60), new(0, -20));
        panel.Object.Add<SafeAreaUI>();
        m_Game.Frames(2);
        Assert.Equal((90f / 2160, 1 - 90f / 2160), (panel.AnchorMin.Y, panel.AnchorMax.Y));
        // The lower margin shrinks from 60 to 30. The upper one was only 20, less than what is
        // taken away, and stops at 0 instead of turning negative. The lower value is compared with
        // a tolerance because it comes from scaled floats.
        Assert.Equal((30f, 0f), (margin.OffsetMin.Y, margin.OffsetMax.Y), (a, b) => Math.Abs(a.Item1 - b.Item1) < 0.01f && a.Item2 == b.Item2);
    }

    [Fact]
    public void Lists_scroll_only_as_far_as_an_item_needs()
    {
        var view = Add("List", new(200, 300));
        view.Object.Add<ScrollView>();
        var content = Add("Content", new(200, 1000), view.Object);
        // The content's height is 20 items of 49 plus 10 of padding at both ends, exactly 1000.
        content.Object.Add<Column>(c => c.Padding = new(0, 10, 0, 10));
        var items = Enumerable.Range(0, 20).Select(i => Add("Item" + i, new(200, 49), content.Object)).ToArray();
        m_Game.Frames(3);
        var list = view.Object.Get<ScrollView>()!;
        var before = content.AnchoredPosition;
        // Item 2 ends at 10 + 3 * 49 = 157, well within the view's 300, so the list must not move.
        list.SnapTo(items[2]);
        Assert.Equal(before, content.AnchoredPosition);

        bool isThere = false;
        // Item 10 ends at 10 + 11 * 49 = 549, below the view. This snap takes time, so the
        // callback tells when the position may be measured.
        list.SnapTo(items[10], 1000, () => isThere = true);
        m_Game.Until(() => isThere);
        float bottom = items[10].WorldRect().Y - view.WorldRect().Y;
        // World sizes contain the canvas scale, which is divided out. The item stops 10 above the
        // view's lower edge, as much as the padding.
        Assert.Equal(10, bottom / view.Object.Scale.Y, 1);
    }

    [Fact]
    public void An_order_relative_to_the_canvas_around_stays_the_same_when_it_is_set_again()
    {
        var shop = Add("Shop", new(100, 100));
        CanvasUtility.SetSortingOrder(shop.Object, ECanvasSortingLayer.Shop, 10);
        var part = Add("Part", new(10, 10), shop.Object);
        // Sets the value by its setting name, looked up on ChangeSortingLayer. Single makes the
        // test fail if that name is missing or doubled.
        var sorting = part.Object.Add<ChangeUISortingOrder>(s => Engine.Content.Setting.Of(typeof(ChangeSortingLayer)).Single(x => x.Name == "RelativeSortingOrder").Set(s, 3));
        m_Game.Frames(2);
        // Applies the order again after the frames. It must still be the shop's 10 plus 3, not 3
        // more on top of 13.
        sorting.ApplySortingLayer();
        var canvas = part.Object.Get<Canvas>()!;
        Assert.Equal(((int)ECanvasSortingLayer.Shop, 13), (canvas.Layer, canvas.Order));
    }
}
