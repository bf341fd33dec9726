/*
 * Runs the shell headless for tests, with a data folder of its own. The constructor starts the
 * game, adds content and, unless it is a server, input and interface, then loads a scene and
 * returns only once that scene is ready. Tests go on through UntilIn and Press, which wait for the
 * shell to accept what comes next.
 */
using PawBrawl.App.Flow;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Programs;
using PawBrawl.Services.Screens;

namespace PawBrawl.Game.Tests.App;

/// <summary>The whole game without a window, started from its core scene and waiting in the lobby.</summary>
public sealed class ShellGame : IDisposable
{
    readonly string m_Data = Directory.CreateTempSubdirectory("shell").FullName;

    public ShellGame(bool isServer = false, bool cheats = false, EGameScene alone = EGameScene.None)
    {
        Game = new TestGame(new GameOptions { Headless = true, IsServer = isServer, Cheats = cheats, ContentFolder = ProgramOptions.FindContent(), DataFolder = m_Data }) { Forgives = ["A state is running for more that 20 seconds"] };
        Game.AddContent();
        if (!isServer)
        {
            World.Loop.Add(new InputDevices());
            World.Loop.Add(new UserInterface());
        }
        World.Scenes.Load(alone != EGameScene.None ? alone.ToString() : "CoreSystemsPawBrawl");
        // A scene started alone goes before the server's, and that before the lobby.
        UntilIn(alone != EGameScene.None ? alone : isServer ? EGameScene.PBServer : EGameScene.PBMainLobby);
    }

    public TestGame Game { get; }
    public FSM Fsm => GameAppState.ActiveSubFsm!;

    /// <summary>
    /// Being the top state is not enough: the fader and the loading screen must be gone as well.
    /// </summary>
    public void UntilIn(EGameScene scene) =>
        Game.Until(() => GameAppState.ActiveSubFsm?.TopState is PlayState top && top.Reference.Equals(scene) && !BlackFader.IsFading && !LoadingScreen.IsShowing, 4);

    /// <summary>Clicks a button as the player does, and lets its screen answer.</summary>
    public void Press(string name)
    {
        // Waits out the lock on interface events, then takes the last interactable button of that
        // name. None at all fails the assertion.
        Game.Until(() => !PawBrawl.UI.Events.RegisterUI.IsLockedUIEvents);
        var buttons = World.Scenes.Roots().SelectMany(r => r.GetAll<Button>()).Where(b => b.Name == name && b.IsInteractable);
        Assert.True(buttons.LastOrDefault()?.Click(), $"'{name}' cannot be pressed.");
        Game.Seconds(0.5);
    }

    public void Dispose()
    {
        // The folder is deleted even when disposing the game throws.
        try { Game.Dispose(); }
        finally { TestFolder.Delete(m_Data); }
    }
}
