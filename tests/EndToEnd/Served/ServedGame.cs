using System.Reflection;
using PawBrawl.App.Flow;
using PawBrawl.Backend.Client;
using PawBrawl.Engine;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Programs;
using PawBrawl.Engine.Sound;
using PawBrawl.Framework.Machines;
using PawBrawl.Harness;
using PawBrawl.LocalServices;
using PawBrawl.Menus.Lobby;
using PawBrawl.Menus.Start;
using PawBrawl.Services.Screens;
using PawBrawl.UI.Events;

namespace PawBrawl.EndToEnd;

/// <summary>The whole game without a window, from its first scene on, with real services behind it.</summary>
public sealed class ServedGame : IDisposable
{
    /// <summary>Milliseconds.</summary>
    const int c_Nap = 5, c_Frame = 17;

    readonly OpenRequests m_Requests = new();

    /// <param name="folder">Saves and settings: a machine of its own for each.</param>
    /// <param name="link">The one by which the game was started.</param>
    public ServedGame(LocalServer services, string folder, string link = "") : this(services.Address, folder, link) { }

    /// <param name="ears">Who hears the game, if anybody. It then shows and plays everything, though nobody sees it.</param>
    public ServedGame(Uri services, string folder, string link = "", ISoundOutput? ears = null)
    {
        Game = new(new GameOptions { Headless = ears == null, Development = true, ContentFolder = ProgramOptions.FindContent(), DataFolder = folder, Link = link }) { Forgives = ["Request timeout", "A state is running for more that 20 seconds"] };
        Parts = [typeof(World).Assembly, Assembly.Load("PawBrawl.Game")];
        World.Scenes.Source = Game.Loop.Add(new Assets(World.Options.ContentFolder, new ContentTypes(Parts)));
        if (ears != null) Game.Loop.Add(new SoundEngine()).Open(ears);
        Game.Loop.Add(new InputDevices());
        Game.Loop.Add(new UserInterface());
        ServiceAddress.Own = Task.FromResult(services);
        World.Scenes.Load("Boot");
    }

    public TestGame Game { get; }
    public Assembly[] Parts { get; }

    public static DynamicFSM? Lobby => PBMainLobbyPlayAppState.Instance?.StateMachine;

    /// <summary>The screen is there, and its controls answer.</summary>
    public void Until(EPBAppState screen) => Game.Until(() => screen.Equals(Lobby?.TopStateReference) && !RegisterUI.IsLockedUIEvents && !BlackFader.IsFading && !LoadingScreen.IsShowing);

    /// <summary>Through the first start's screens and past the lessons, or past them all when the player is remembered.</summary>
    public void EnterLobby()
    {
        var newcomer = new NewcomerCommand();
        newcomer.Begin([]);
        Game.Until(() =>
        {
            Pace();
            return newcomer.IsDone();
        }, 120);
    }

    /// <summary>Clicks the uppermost button of that name as soon as it answers.</summary>
    public void Press(string name)
    {
        Button? button = null;
        Game.Until(() => !RegisterUI.IsLockedUIEvents && !BlackFader.IsFading && (button = World.Scenes.Roots().SelectMany(r => r.GetAll<Button>()).LastOrDefault(b => b.Name == name && b.IsInteractable)) != null);
        button!.Click();
        Game.Frames(2);
    }

    /// <summary>Before each frame of what counts game time: that must not outrun files and services, which take real time.</summary>
    public void Pace()
    {
        // Some scenes come without the loading screen.
        if (GameAppState.ActiveSubFsm?.TopState is LoadingState) Thread.Sleep(c_Frame);
        else if (Lobby == null || LoadingScreen.IsShowing) Thread.Sleep(c_Nap);
        m_Requests.Wait();
    }

    public void Dispose()
    {
        m_Requests.Dispose();
        Game.Dispose();
    }
}
