using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.Engine;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Framework.Machines;
using PawBrawl.Harness;
using PawBrawl.LocalServices;
using PawBrawl.Online.Session;
using PawBrawl.Services.Screens;

namespace PawBrawl.EndToEnd;

/// <summary>The lobby's machine with all its screens, for a player who is signed in.</summary>
public sealed class LobbyScreenTests : IDisposable
{
    readonly string m_Folder = Directory.CreateTempSubdirectory("lobby").FullName;
    readonly LocalServer m_Services;
    readonly ServedGame m_Game;

    public LobbyScreenTests()
    {
        m_Services = LocalServer.Start(new LocalServerOptions { DataFolder = Path.Combine(m_Folder, "Services") });
        m_Game = new(m_Services, m_Folder);
    }

    public void Dispose()
    {
        try { m_Game.Dispose(); }
        finally
        {
            m_Services.Dispose();
            TestFolder.Delete(m_Folder);
        }
    }

    /// <summary>Finds the screens by itself: a new one is looked at without a line here.</summary>
    [Fact]
    public void Every_screen_can_be_entered_and_misses_no_part_of_its_template()
    {
        m_Game.EnterLobby();
        var faults = new List<string>();
        foreach (object screen in ServedGame.Lobby!.States.Keys.ToArray())
        {
            bool hasEntered = false;
            void Hear(FSMState state) => hasEntered |= screen.Equals(state.Reference);
            FSM.OnEnterState += Hear;
            if (screen.Equals(ServedGame.Lobby!.TopStateReference)) hasEntered = true;
            ServedGame.Lobby.ChangeState(screen);
            m_Game.Game.Until(() => hasEntered);
            m_Game.Game.Seconds(1.5);
            m_Game.Game.Until(() => !BlackFader.IsFading && !LoadingScreen.IsShowing);
            FSM.OnEnterState -= Hear;
            faults.AddRange(m_Game.Game.TakeErrors().Select(error => $"{screen}: {error}"));
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    [Fact]
    public void A_pad_alone_leads_in_and_back_to_where_one_stood()
    {
        const EKey south = EKey.JoystickButton0, east = EKey.JoystickButton0 + (int)EPadButton.East, up = EKey.JoystickButton0 + (int)EPadButton.Up, down = EKey.JoystickButton0 + (int)EPadButton.Down;
        m_Game.Until(EPBAppState.TermsOfService);
        // The first press only shows where one is.
        Push(south);
        PushUntil(down, "AgreeButton");
        Push(south);
        m_Game.Until(EPBAppState.TitleMenu);
        PushUntil(down, "TarvoLoginButton");
        Push(south);
        m_Game.Until(EPBAppState.RootLoginMenu);
        Push(east);
        m_Game.Until(EPBAppState.TitleMenu);
        Assert.Equal("TarvoLoginButton", Selected);

        PushUntil(up, "GuestLoginButton");
        Push(south);
        m_Game.Game.Until(() => Main.TopState is App.Screens.PopUp);
        m_Game.Until(EPBAppState.TitleMenu);
        Push(east);
        m_Game.Game.Until(() => Main.TopState is GameAppState);
        Assert.Equal((false, "GuestLoginButton"), (ClientPlayFabManager.IsLogged, Selected));
    }

    static string? Selected => World.Get<UserInterface>().Focus.Selected?.Name;

    void PushUntil(EKey button, string selected)
    {
        for (int i = 0; i < 8 && Selected != selected; i++) Push(button);
        Assert.Equal(selected, Selected);
    }

    void Push(EKey button)
    {
        World.Get<InputDevices>().Tell(button, true);
        m_Game.Game.Frames(3);
        World.Get<InputDevices>().Tell(button, false);
        m_Game.Game.Frames(3);
    }
}
