/*
 * Checks where areas end up: by anchor and inset, in a column, after their object was moved or
 * given another parent, and when a handler of SizeChanged fails. Rectangles are counted from the
 * lower left corner with y going up. A column is laid out anew when a frame runs or LayoutNow is
 * called, while moves and new parents show at once.
 */
using System.Numerics;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Layout;

namespace PawBrawl.Engine.Tests.Interface;

public sealed class LayoutTests : IDisposable
{
    readonly Screen m_Screen = new();

    public void Dispose() => m_Screen.Dispose();

    [Theory]
    [InlineData(EAnchor.Fill, 0f, 0f, 10, 30, 160, 50)]
    [InlineData(EAnchor.TopLeft, 50f, 20f, 10, 60, 50, 20)]
    [InlineData(EAnchor.BottomRight, 50f, 20f, 120, 30, 50, 20)]
    [InlineData(EAnchor.Top, 0f, 20f, 10, 60, 160, 20)]
    [InlineData(EAnchor.Left, 50f, 0f, 10, 30, 50, 50)]
    public void Short_words_of_files_place_an_area(EAnchor at, float width, float height, float x, float y, float w, float h)
    {
        var parent = m_Screen.Box("Parent", 0, 0, 200, 100);
        var area = new SceneObject("Area", parent).Add<Area>();
        // Left 10 and right 30 leave 160 of the 200; top 20 and bottom 30 leave 50 of the 100.
        area.Inset = new(10, 20, 30, 30);
        // Zero stands for a size that is not given, where the anchor stretches the area between
        // its insets.
        if (width > 0) area.GivenWidth = width;
        if (height > 0) area.GivenHeight = height;
        area.At = at;
        Assert.Equal(new Rect(x, y, w, h), area.WorldRect());
    }

    [Fact]
    public void A_column_follows_its_contents_and_shares_what_is_left()
    {
        var column = m_Screen.Box("Column", 0, 0, 200, 300);
        column.Add<Column>(c => (c.Gap, c.Padding) = (10, new(5, 5, 5, 5)));
        var a = Item("A", new(50, 40), column);
        var b = Item("B", new(50, 40), column);
        var c = Item("C", new(50, 40), column);
        // Padding, two gaps and three items take 10 + 20 + 120 of the 300, and the 150 left over
        // go to B, which becomes 190 high. A is at the top, at 300 - 5 - 40 = 255.
        b.Grow = 1;
        m_Screen.Game.Frames();
        Assert.Equal([new Rect(5, 255, 50, 40), new Rect(5, 55, 50, 190), new Rect(5, 5, 50, 40)], new[] { a, b, c }.Select(i => i.WorldRect()));
        a.Object.SetActive(false);
        // Switching A off does not change B before the next layout. Then one gap and C are left:
        // 300 - 10 - 10 - 40 = 240.
        Assert.Equal(190, b.Height);
        b.LayoutNow();
        Assert.Equal(240, b.Height);

        b.Grow = 0;
        // Now the column takes its height from its contents: B, C, a gap and the padding make 100.
        // Without C only 40 + 10 remain.
        column.Get<Area>()!.Natural = ENatural.Height;
        m_Screen.Game.Frames();
        Assert.Equal(100, column.Get<Area>()!.Height);
        c.Object.SetParent(m_Screen.Canvas.Object);
        m_Screen.Game.Frames();
        Assert.Equal(50, column.Get<Area>()!.Height);
    }

    [Fact]
    public void An_area_moved_by_hand_keeps_in_step_with_its_object()
    {
        var parent = m_Screen.Box("Parent", 100, 100, 200, 100);
        var area = m_Screen.Box("Area", 10, 10, 20, 20, parent).Get<Area>()!;
        // The object is moved in the world, and the anchored position has to follow.
        area.Object.Position += new Vector3(5, 0, 0);
        Assert.Equal(new Vector2(15, 10), area.AnchoredPosition);
        // By default the place in the world is kept, so the numbers change: 100 + 15 and 100 + 10.
        area.Object.SetParent(m_Screen.Canvas.Object);
        Assert.Equal(new Vector2(115, 110), area.AnchoredPosition);
        // Here the numbers are kept and the place changes instead, to 100 + 115 and 100 + 110.
        area.Object.SetParent(parent, keepWorld: false);
        Assert.Equal(new Vector2(115, 110), area.AnchoredPosition);
        Assert.Equal(new Rect(215, 210, 20, 20), area.WorldRect());
    }

    [Fact]
    public void One_who_fails_or_adds_to_the_tree_on_a_new_size_keeps_nobody_from_theirs()
    {
        var parent = m_Screen.Box("Parent", 0, 0, 100, 100);
        var children = new[] { "A", "B" }.Select(name => new SceneObject(name, parent).Add<Area>()).ToArray();
        foreach (var child in children) (child.At, child.Inset) = (EAnchor.Fill, Vector4.Zero);
        // The handler adds a child to the very parent whose children are being told of their size,
        // and then throws. B comes after it and must still become 200 wide, with the exception
        // logged once.
        children[0].SizeChanged += () =>
        {
            _ = new SceneObject("New", parent);
            throw new InvalidOperationException("on purpose");
        };
        parent.Get<Area>()!.SizeDelta = new(200, 100);
        Assert.Equal([200, 200], children.Select(c => c.Width));
        Assert.Single(m_Screen.Game.TakeErrors());
    }

    Area Item(string name, Vector2 size, SceneObject parent)
    {
        var area = new SceneObject(name, parent).Add<Area>();
        area.SizeDelta = size;
        return area;
    }
}
