using System.Collections.Concurrent;
using PawBrawl.Engine.Content;
using PawBrawl.Match.Seats;
using PawBrawl.Netplay;
using PawBrawl.Netplay.Sessions;

namespace PawBrawl.Game.Tests.Match.Skills;

/// <summary>Somebody who looks for a match among others, in a session without a host.</summary>
public sealed class SelectorProgram : IDisposable
{
    readonly TestGame m_Game = new(new GameOptions { Headless = true });
    Task<StartResult>? m_Start;
    string m_Room = "";

    public void Start(string content, ConcurrentDictionary<string, string> sessions, Func<string, Action<string, byte[]>, Action<string, byte[]>> open)
    {
        World.Scenes.Source = m_Game.Loop.Add(new Assets(content, new ContentTypes(typeof(MatchmakingNetworker).Assembly)));
        Networking.Current.Directory = new LocalDirectory(sessions);
        Networking.Current.NewTransport = () => new SimulatedTransport(open, $"program {Guid.NewGuid()}");
        m_Start = new SceneObject("Runner").Add<NetworkRunner>().StartGame(new StartArguments(EGameMode.Shared, "Looking"));
    }

    public bool HasStarted() => m_Start!.IsCompleted;

    public void Look()
    {
        var runner = World.Scenes.Active.Objects.First(static o => o.Name == "Runner").Get<NetworkRunner>()!;
        runner.Spawn(World.Get<Assets>().Load<SceneObject>("Selector")!, input: runner.LocalPlayer).Get<MatchmakingNetworker>()!.OnSelected += room => m_Room = room;
    }

    public void Frame() => m_Game.Frames();
    public int Players() => MatchmakingNetworker.PlayerCount;
    public string Select(int players) => MatchmakingNetworker.SelectForMatchMaking(players) ?? "";

    /// <summary>Where somebody has called this player; empty as long as nobody has.</summary>
    public string Room() => m_Room;

    public void Dispose() => m_Game.Dispose();
}
