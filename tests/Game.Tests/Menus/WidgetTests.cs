using PawBrawl.App.Cameras;
using PawBrawl.App.MetaGames;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Friends;
using PawBrawl.Menus.Shop.Essential;
using PawBrawl.Online.MetaGames;
using PawBrawl.UI.Effects;
using PawBrawl.UI.Layout;

namespace PawBrawl.Game.Tests.Menus;

/// <summary>The lobby's small controls.</summary>
public sealed class WidgetTests : IDisposable
{
    readonly TestGame m_Game = new();

    public WidgetTests() => m_Game.Loop.Add(new UserInterface());
    public void Dispose() => m_Game.Dispose();

    [Theory]
    [InlineData(5, 0, 5, RoundOffMode.None, "0.5 0 0 0 0", 0.5f)]
    [InlineData(5, 5, 5, RoundOffMode.None, "1 1 1 1 1", 0.5f)]
    [InlineData(6, 3.3f, 6, RoundOffMode.HalfInteger, "1 1 1 0.5 0 0", 0.5f)]
    [InlineData(5, 3, 5, RoundOffMode.Integer, "1 1 1 0 0", 0)]
    public void Stars_fill_one_after_the_other(int bars, float value, float maximum, RoundOffMode mode, string filled, float offset)
    {
        var row = new SceneObject("Stars");
        for (int i = 0; i < bars; i++) new SceneObject("Filler", new SceneObject($"Star{i}", row)).Add<Image>();
        var stars = row.Add<SliderMultipleSpriteFiller>(s => s.OffsetBar = offset);
        stars.SetValue(value, 0, maximum, mode);
        Assert.Equal(filled, string.Join(' ', row.Children.Select(star => star.Find("Filler")!.Get<Image>()!.FillAmount)));
    }

    [Fact]
    public void Whatever_reaches_into_the_picture_is_on_screen()
    {
        var eye = new SceneObject("Eye").Add<Camera>();
        var heard = new List<string>();
        // Without a mesh it counts as a ball of radius 1.
        var ball = new SceneObject("Ball").Add<MeshRenderer>();
        var listener = ball.Object.Add<VisibleListener>();
        listener.OnScreenEnter += () => heard.Add("in");
        listener.OnScreenExit += () => heard.Add("out");
        float edge = 10 * MathF.Tan(eye.FieldOfView / 2 * MathF.PI / 180);
        foreach (float beyond in new[] { 0.8f, 3, 0.8f, -edge })
        {
            ball.Object.Position = eye.Object.Forward * 10 + eye.Object.Up * (edge + beyond);
            m_Game.Frames(2);
        }
        ball.Object.Layer = 7;
        eye.CullingMask = 1;
        m_Game.Frames(2);
        Assert.Equal(["in", "out", "in", "out"], heard);
    }

    [Fact]
    public void Siblings_share_the_room_that_is_left()
    {
        var parent = new SceneObject("Parent", new SceneObject("Canvas").Add<Canvas>().Object);
        parent.GetOrAdd<Area>().SizeDelta = new(900, 100);
        Area[] parts = [Part("Free1", true), Part("Fixed", false), Part("Free2", true)];
        m_Game.Frames(4);
        Assert.Equal([300, 300, 300], parts.Select(static part => part.Width));

        Area Part(string name, bool isFree)
        {
            var o = new SceneObject(name, parent);
            o.GetOrAdd<Area>().SizeDelta = new(300, 100);
            o.Add<UIFlexSize>(size => (size.Width, size.UseFreeSpaceAsWidth) = (isFree, isFree));
            return o.Get<Area>()!;
        }
    }

    [Fact]
    public void The_sort_button_goes_round_and_never_shows_the_count()
    {
        var o = new SceneObject("SortButton");
        o.Add<Button>();
        new SceneObject("LabelButton", o).Add<Text>();
        var heard = new List<EPlayerProfileCategory>();
        o.Add<PlayerSortButton>().OnEnumChanged += heard.Add;
        for (int i = 0; i < 6; i++) o.Get<Button>()!.Click();
        Assert.Equal([EPlayerProfileCategory.TarvoUserName, EPlayerProfileCategory.PlayFabDisplayName, EPlayerProfileCategory.RankPoints, EPlayerProfileCategory.LastSeenAt, EPlayerProfileCategory.Level, EPlayerProfileCategory.TarvoUserName], heard);
        m_Game.TakeErrors();
    }

    [Theory]
    [InlineData(4, "4/5", true)]
    [InlineData(5, "5/5", false)]
    public void Goods_are_changed_five_times_at_most(int count, string label, bool mayGoOn)
    {
        var title = new SceneObject("ShopSectionTitle");
        var button = new SceneObject("ShopRefreshButton", title).Add<Button>();
        new SceneObject("RefreshCountLabel", button.Object).Add<Text>();
        title.Add<ShopTitleHandler>().UpdateRefreshCount(count);
        Assert.Equal((label, mayGoOn), (title.Find("RefreshCountLabel")!.Get<Text>()!.Value, button.Interactable));
    }

    [Fact]
    public void A_period_counts_down_on_the_side_games_clock_and_ends_once()
    {
        int ends = 0;
        var o = new SceneObject("Season");
        new SceneObject("TextCountdown", o).Add<Text>();
        var countdown = o.Add<Countdown>();
        countdown.OnProgressDone = () => ends++;
        countdown.SetGetTimeLeftMethod(static (left, _) => left == 0 ? "Ended" : $"{Math.Ceiling(left / 60)} Min");
        countdown.SetStatus(MGDate.Now, MGDate.Now.AddSeconds(90));
        Assert.Equal("2 Min", o.Find("TextCountdown")!.Get<Text>()!.Value);
        MGDate.SetSpeedFactor(100);
        m_Game.Until(() => ends > 0);
        m_Game.Seconds(0.1);
        Assert.Equal(1, ends);
        Assert.Equal("Ended", o.Find("TextCountdown")!.Get<Text>()!.Value);
    }
}
