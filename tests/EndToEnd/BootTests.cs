/*
 * Boots the game from its first scene against local services that run in the same process, and
 * waits for the lobby. The constructor starts the services and a game without a window; each test
 * then sets ServiceAddress.Own before it loads Boot, because the start-up takes its address from
 * there. One test goes straight through, the other first gives an address that does not answer and
 * then retries.
 */
using PawBrawl.App.Flow;
using PawBrawl.Backend.Client;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Programs;
using PawBrawl.Harness;
using PawBrawl.LocalServices;

namespace PawBrawl.EndToEnd;

/// <summary>The start-up against real services, up to the lobby.</summary>
public sealed class BootTests : IDisposable
{
    readonly string m_Folder = Directory.CreateTempSubdirectory("boot").FullName;
    readonly LocalServer m_Services;
    readonly TestGame m_Game;

    public BootTests()
    {
        m_Services = LocalServer.Start(new LocalServerOptions { DataFolder = Path.Combine(m_Folder, "Services") });
        m_Game = new(new GameOptions { Headless = true, ContentFolder = ProgramOptions.FindContent(), DataFolder = m_Folder });
        m_Game.AddContent();
        m_Game.Loop.Add(new InputDevices());
        m_Game.Loop.Add(new UserInterface());
    }

    public void Dispose()
    {
        // The game ends before the services it talks to. The rest stands in a finally, since the
        // static address would otherwise reach into the next test if the game failed to close.
        try { m_Game.Dispose(); }
        finally
        {
            ServiceAddress.Own = null;
            m_Services.Dispose();
            TestFolder.Delete(m_Folder);
        }
    }

    [Fact]
    public void The_services_name_the_environment_and_the_lobby_opens()
    {
        ServiceAddress.Own = Task.FromResult(m_Services.Address);
        World.Scenes.Load("Boot");
        UntilInLobby();
        Assert.Equal(new Uri(m_Services.Address, "graphql").ToString(), TQSettings.Instance!.GraphQLEndpointURL);
    }

    [Fact]
    public void Services_that_do_not_answer_can_be_asked_again()
    {
        ServiceAddress.Own = Task.FromResult(new Uri("http://127.0.0.1:9"));
        World.Scenes.Load("Boot");
        SceneObject? failure = null;
        // Finding the screen is not enough: it must also be active.
        m_Game.Until(() => (failure = World.Scenes.Roots().Select(r => r.Find("FailureScreen")).FirstOrDefault(s => s != null)) is { ActiveInHierarchy: true }, 4);
        Assert.NotEmpty(m_Game.TakeErrors());
        m_Game.Seconds(1);
        // Must be exchanged before the click, so that the retry meets the running services.
        ServiceAddress.Own = Task.FromResult(m_Services.Address);
        Assert.True(failure!.Find("Retry")!.Get<Button>()!.Click());
        UntilInLobby();
    }

    /// <summary>
    /// Stays false while there is no inner state machine yet, so it can be asked from the first
    /// frame on.
    /// </summary>
    void UntilInLobby() => m_Game.Until(() => GameAppState.ActiveSubFsm?.TopState is PlayState top && top.Reference.Equals(EGameScene.PBMainLobby), 4);
}
