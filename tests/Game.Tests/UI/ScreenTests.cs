/*
 * Runs faders, loading screens and film players with the game's real content. The constructor
 * loads that content and registers a canvas as the root where full-screen things look for their
 * place. m_Heard collects callbacks, and its order matters as much as its entries. Faders and the
 * loading screen are reached through static members, so the tests first put one in place and then
 * talk to it as any caller would.
 */
using PawBrawl.Backend.Requests;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Programs;
using PawBrawl.Menus.Wardrobe;
using PawBrawl.Services.Screens;
using PawBrawl.UI.Films;

namespace PawBrawl.Game.Tests.UI;

/// <summary>What covers the whole screen, with its real templates.</summary>
public sealed class ScreenTests : IDisposable
{
    readonly TestGame m_Game = new(new GameOptions { Headless = true, ContentFolder = ProgramOptions.FindContent() });
    readonly SceneObject m_Canvas;
    readonly List<string> m_Heard = [];

    public ScreenTests()
    {
        m_Game.AddContent();
        m_Game.Loop.Add(new UserInterface());
        m_Canvas = new SceneObject("Canvas");
        m_Canvas.Add<Canvas>();
        Finder.AddRoot(ERoot.Canvas, m_Canvas);
    }

    public void Dispose() => m_Game.Dispose();

    [Fact]
    public void Black_comes_and_goes_and_every_request_is_answered_once()
    {
        // No fader exists yet, so the request is answered at once instead of waiting for one.
        BlackFader.FadeIn(() => m_Heard.Add("without a screen"));
        new SceneObject("Fader").Add<BlackFader>();
        // The fader was made without a parent and moves below the canvas by itself. Until it is
        // found there, requests would not reach it.
        m_Game.Until(() => m_Canvas.Find("Fader") != null);
        // Fades must go on while the game's time stands still.
        World.Clock.TimeScale = 0;
        BlackFader.FadeIn(() => { m_Heard.Add("black"); BlackFader.FadeOut(() => m_Heard.Add("clear")); });
        // Asked while the fade to black is running, so it waits its turn. The fade out asked for
        // inside the first callback comes later still, which is why "after black" is heard before
        // "clear".
        BlackFader.FadeOut(() => m_Heard.Add("after black"));
        m_Game.Seconds(0.6);
        Assert.Equal(["without a screen", "black"], m_Heard);
        Assert.True(BlackFader.IsFading && m_Canvas.Find("BlackFader")!.Active);
        m_Game.Seconds(0.6);
        Assert.Equal(["without a screen", "black", "after black", "clear"], m_Heard);
        Assert.False(BlackFader.IsFading || m_Canvas.Find("BlackFader")!.Active);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_fader_that_goes_away_keeps_nobody_waiting(bool destroyed)
    {
        var fader = new SceneObject("Fader");
        fader.Add<BlackFader>();
        m_Game.Until(() => m_Canvas.Find("Fader") != null);
        BlackFader.FadeIn(() => { m_Heard.Add("black"); BlackFader.FadeOut(() => m_Heard.Add("clear")); });
        m_Game.Frames(5);
        // Either way the waiting callback is called during this line, and so is the one it asks
        // for in turn. No frame is run before the check.
        if (destroyed) fader.Destroy(); else fader.SetActive(false);
        Assert.Equal(["black", "clear"], m_Heard);
        Assert.False(BlackFader.IsFading);
    }

    [Fact]
    public void Another_look_covers_the_screen_as_well_and_goes_even_if_a_listener_fails()
    {
        World.Assets.Load<SceneObject>("UI/Common/PBLoadingScreen")!.Copy(m_Canvas);
        var screen = LoadingScreen.Instance;
        screen.Show("Refreshing the inventory");
        var message = screen.Object.Find("MainTitleLoadingScreen")!.Find("LoadingCustomTextArea")!;
        screen.Show(); // somebody else waits too, for nothing worth a word
        // Showing it again without a text must not take away the message that the first caller
        // gave.
        Assert.True(message.Active);
        screen.Hide(forceClose: true);
        screen.ShowWithProgressBar();
        // Closing by force ended the earlier showing, so its message may not turn up in the next
        // one.
        Assert.False(message.Active);
        screen.Hide();
        screen.Show();
        m_Game.Seconds(0.5);
        screen.Show(look: ELoadingScreen.Tiling);
        Assert.True(screen.IsLoading);
        // Closes the screen in its other look. The failing callback is recorded as one error and
        // must not leave the screen standing.
        screen.Hide(forceClose: true, () => throw new InvalidOperationException("on purpose"));
        m_Game.Seconds(1);
        Assert.False(screen.IsLoading);
        Assert.Single(m_Game.TakeErrors());
    }

    [Fact]
    public void The_loading_screen_stays_until_all_who_showed_it_have_hidden_it()
    {
        World.Assets.Load<SceneObject>("UI/Common/PBLoadingScreen")!.Copy(m_Canvas);
        var screen = LoadingScreen.Instance;
        screen.ShowWithProgressBar();
        m_Game.Seconds(0.5);
        screen.Hide();
        // Looks at each of the next 30 frames, as a screen that flashes up again for a moment
        // would be missed by one check at the end.
        for (int i = 0; i < 30; i++)
        {
            Assert.False(screen.IsLoading);
            m_Game.Frames(1);
        }
        m_Game.Seconds(1);
        Assert.False(screen.IsLoading);

        screen.Show(onEndAnimation: () => m_Heard.Add("shown"));
        // Answered before the first callback: the screen already counts as shown here, while the
        // first caller waits for the animation.
        screen.Show(onEndAnimation: () => m_Heard.Add("shown already"));
        // Two have shown it and only one hides it, so it stays and this callback is never called.
        screen.Hide(onEndAnimation: () => m_Heard.Add("not yet"));
        m_Game.Seconds(0.5);
        Assert.True(screen.IsLoading);
        screen.Hide(onEndAnimation: () => m_Heard.Add("hidden"));
        m_Game.Frames(3);
        // Comes 3 frames into the hiding and has to bring the screen back. The earlier caller
        // still hears "hidden", once.
        screen.Show();
        m_Game.Seconds(0.5);
        Assert.True(screen.IsLoading);
        screen.Hide(forceClose: true);
        m_Game.Seconds(0.5);
        Assert.False(screen.IsLoading);
        Assert.Equal(["shown already", "shown", "hidden"], m_Heard);
    }

    [Fact]
    public void A_player_that_has_a_film_takes_the_next_one()
    {
        var player = new SceneObject("Player").Add<FilmPlayer>();
        player.ErrorReceived += m_Heard.Add;
        player.Url = "UI/Films/Parade";
        player.Prepare();
        m_Game.Until(() => player.IsPrepared);
        // The player still holds Parade, so a failed film must also clear IsPrepared, or the old
        // film would pass for the new one.
        player.Url = "UI/Films/Lost";
        player.Prepare();
        m_Game.Until(() => m_Heard.Count > 0);
        Assert.False(player.IsPrepared);
    }

    [Fact]
    public void Every_ultimate_has_a_film()
    {
        var panel = World.Assets.Load<SceneObject>("UI/PawBrawl/Menu/MainLobby/EquipmentInfo")!.Copy(m_Canvas).Find("BasePreviewVideo")!;
        var preview = new UltimateVideoPlayerRenderer();
        preview.SetRoot(panel);
        // Takes the ultimates from the content folder, with the file name as ID, so a newly added
        // one is checked without touching this test.
        foreach (var ultimate in Directory.EnumerateFiles(Path.Combine(World.Options.ContentFolder, "UI/PawBrawl/Ultimates")))
        {
            preview.UltimateID = FriendlyID.Get(Path.GetFileNameWithoutExtension(ultimate));
            // Waits until a player below the panel is running before the next ultimate is set.
            m_Game.Until(() => panel.GetBelow<FilmPlayer>() is { IsPlaying: true });
        }
    }

    /// <summary>
    /// Values near the ends snap to them, so 0.05 shows 0% and 0.96 shows 100%. In between the
    /// fraction is dropped: 62.5 becomes 62%.
    /// </summary>
    [Theory]
    [InlineData(0.05f, "0%")]
    [InlineData(0.625f, "62%")]
    [InlineData(0.96f, "100%")]
    public void Progress_is_shown_in_whole_percent(float value, string shown) => Assert.Equal(shown, ProgressBar.Percentage(value));
}
