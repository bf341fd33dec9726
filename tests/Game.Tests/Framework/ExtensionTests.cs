using System.Numerics;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Helpers;

namespace PawBrawl.Game.Tests.Framework;

public sealed class ExtensionTests : IDisposable
{
    readonly ContentGame m_Content = new(("Static/Localization/English.texts", "<Texts><Text id='Hi' text='Hello'/><Text id='Said' text='{0} says {1}'/></Texts>"), ("Static/Localization/French.texts", "<Texts><Text id='Hi' text='Salut'/><Text id='Said' text='{0} dit {1}'/></Texts>"));

    public void Dispose() => m_Content.Dispose();

    [Fact]
    public void Objects_turn_and_move_step_by_step()
    {
        var hunter = new SceneObject("Hunter");
        hunter.SmoothLookAt(new Vector3(5, 0, 0), 30);
        Assert.Equal(30, hunter.LocalAngles.Y, 0.01f);
        hunter.SmoothLookAt(new Vector3(5, 0, 0), 0.2f);
        Assert.Equal(41, hunter.LocalAngles.Y, 0.01f);        // 0.2 radians are 11 whole degrees
        hunter.SmoothLookAt(new Vector3(5, 0, 0), 0.01f);
        Assert.Equal(41, hunter.LocalAngles.Y, 0.01f);
        hunter.SmoothLookAt(new Vector3(0, 7, 0), Vector3.UnitX, 360);
        Assert.True((hunter.Forward - Vector3.UnitY).Length() < 0.001f);
        hunter.MoveTowards(new(3, 4, 0), 2.5f);
        Assert.True((hunter.Position - new Vector3(1.5f, 2, 0)).Length() < 0.001f);
        hunter.MoveTowards(new(3, 4, 0), 10);
        Assert.Equal(new(3, 4, 0), hunter.Position);
    }

    [Fact]
    public void Objects_tell_their_place_in_the_tree()
    {
        var root = new SceneObject("Root");
        var child = new SceneObject("Child", root);
        var leaf = new SceneObject("Leaf", child);
        Assert.Equal(("/Root/Child/Leaf", "Root/Child/Leaf", "Child/Leaf", ""), (leaf.GetPath(), leaf.GetHierarchyAsFormatedString(), leaf.GetHierarchyAsFormatedString(root), leaf.GetHierarchyAsFormatedString(leaf)));
        Assert.Null(leaf.GetBrothers());
        root.SetLayer(5);
        Assert.Equal(5, leaf.Layer);
        leaf.DestroyNow();
        Assert.False(leaf.IsValid("leaf"));
        Assert.Null(((object)leaf).SafeConvert<IDisposable>());
        Assert.EndsWith("leaf is invalid", Assert.Single(m_Content.Game.TakeErrors()));
    }

    [Theory]
    [InlineData("12,0", 12, 12f)]
    [InlineData("1,5", 7, 1.5f)]
    [InlineData(" (3) ", -3, -3f)]
    [InlineData("abc", 7, 7f)]
    public void Numbers_are_read_leniently(string text, int whole, float number)
    {
        Assert.Equal((whole, number), (text.ParseInt(7), text.ParseFloat(7)));
        m_Content.Game.TakeErrors();
    }

    [Fact]
    public void Small_helpers_hold_at_their_edges()
    {
        Assert.Equal(("3.14", "3.0", "2.5"), ("3.14159".LimitDecimalPrecision('.', 2), "3.14159".LimitDecimalPrecision('.', 0), "2.5".LimitDecimalPrecision('.', 3)));
        Assert.Equal(("ab..ij", "abc", "aXc"), ("abcdefghij".Shorten(5), "abc".Shorten(5), "abc".ReplaceAt(1, 'X')));
        Assert.True("a?c".Matches("abc", '?') && !"".Matches("", '?'));
        Assert.Equal((123, 2, 500000000, 1.23f, 123f), (1.2345f.ToInt(2), 2.5f.ToInt(0), 0.5f.ToInt(9), 123.ToFloat(2), 123.ToFloat(-1)));
        Assert.All(Enumerable.Range(-2000, 4000), static n => Assert.Equal(n, n.ToFloat(2).ToInt(2)));
        Assert.Equal((255, 0, 32767), (300.ToByte(), (-5).ToByte(), 40000.ToShort()));
        Assert.True(!5f.IsBetween(5, 10, true) && 5f.IsBetween(5, 10, false, true) && 10f.IsBetween(5, 10));
        var list = new List<int> { 1, 3, 5 };
        foreach (int item in new[] { 4, 0, 5 }) list.AddSorted(item);
        Assert.Equal([0, 1, 3, 4, 5, 5], list);
        Assert.Equal((0, 5), (list.Dequeue(), list.Pop()));
        Assert.Equal(0, 0.0.ToDateTimeFromSeconds().TotalSeconds());
        var table = new DynamicTable { ["a"] = 1, ["b"] = 2, ["t"] = new DynamicTable { ["x"] = 1 } };
        Assert.Equal(["b", "x", "t"], table.CheckDiff(new DynamicTable { ["a"] = 1, ["b"] = 3, ["c"] = 4 }).Select(e => e.Key));
        Assert.Equal("b", table.GetKey(2));
    }

    [Theory]
    [InlineData(EColorBlendMode.Multiply, 100, 128, 50)]
    [InlineData(EColorBlendMode.Screen, 100, 128, 178)]
    [InlineData(EColorBlendMode.LinearDodge, 200, 100, 255)]
    [InlineData(EColorBlendMode.Divide, 100, 0, 0)]
    [InlineData(EColorBlendMode.Difference, 100, 128, 28)]
    [InlineData(EColorBlendMode.LinearBurn, 200, 100, 45)]
    [InlineData(EColorBlendMode.Overlay, 51, 255, 102)]
    [InlineData((EColorBlendMode)99, 100, 128, 100)]
    public void Colours_blend_by_their_mode(EColorBlendMode mode, byte color, byte over, byte result) =>
        Assert.Equal(new Color32(result, result, result, 77), new Color32(color, color, color, 77).Blend(new Color32(over, over, over, 5), mode, false));

    [Fact]
    public void Colours_have_numbers_and_texts()
    {
        Assert.Equal(("#FF0000FF", "^CFF0000FF", unchecked((int)0xFF0000FF)), (new Color(1, 0, 0).ToTextMeshPro(), new Color(1, 0, 0).ToTk2d(), new Color(1, 0, 0).ToInt()));
        Assert.Equal(new Color32(1, 2, 3, 4), 0x01020304.ToColor32());
        Assert.Equal((255, 0), ((255 * 255).FastDivideBy255(), 0.FastDivideBy255()));
        Assert.Equal(0.5f, new Color(0, 2, 0).AdjustLit(0.1f, 0.5f).G, 0.001f);
    }

    [Fact]
    public void Texts_on_the_screen_follow_the_language()
    {
        var ui = World.Loop.Add(new UserInterface());
        new SceneObject("Core").Add<UIWrapperInitializer>();
        var canvas = new SceneObject("Canvas");
        canvas.Add<Canvas>();
        Text Show<T>(string value) where T : Component, new()
        {
            var o = new SceneObject(value, canvas);
            var text = o.Add<Text>(t => t.Value = value);
            o.Add<T>();
            return text;
        }
        Localization.LoadLanguage("English");
        var follows = Show<TextLocalizer_TMP>("Hi");
        var once = Show<TextLocalizer>("Hi");
        var written = new SceneObject("Written", canvas).Add<Text>(static t => t.Value = Localization.GetLocalizedText("Said", Localization.GetLocalizedText("Hi"), "Hello"));
        Assert.Equal(("Hello", "Hello", "Hello", "Hello says Hello"), (follows.Value, once.Value, ui.FindText("Hi"), written.Value));
        Localization.LoadLanguage("French");
        Assert.Equal(("Salut", "Salut", "Salut", "Salut dit Hello"), (follows.Value, once.Value, ui.FindText("Hi"), written.Value));
        Localization.LoadLanguage("English");
        Assert.Equal("Hello says Hello", written.Value);
        Assert.False(UIWrapper.IsPointerOverGameObject!() || UIWrapper.CurrentEventSystemIsNull!());
    }
}
