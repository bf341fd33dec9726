using System.Collections.Concurrent;
using System.Diagnostics;
using PawBrawl.Netplay;

namespace PawBrawl.Game.Tests.Match.Shared;

/// <summary>A server and its players, on one clock, in a match of two against two.</summary>
public sealed class SharedRoad : IDisposable
{
    const int c_Team = 2;

    /// <summary>Seconds, real ones and those of the game: a busy machine gets through few of the latter.</summary>
    const double c_Patience = 40, c_GamePatience = 150;

    readonly SimulatedLine m_Line = new(5);
    readonly ConcurrentDictionary<string, string> m_Sessions = new();
    readonly Func<string, Action<string, byte[]>, Action<string, byte[]>> m_Open;
    readonly List<SeparateProgram> m_Started = [], m_Running = [];
    readonly int m_Players;

    readonly bool m_IsPrivate;

    /// <param name="isPrivate">A room for friends, who begin when they like.</param>
    public SharedRoad(int players, bool isPrivate = false)
    {
        m_IsPrivate = isPrivate;
        m_Players = players;
        m_Open = new SimulatedNetwork(m_Line).Open;
        Server = Start(EGameMode.Server);
        Until(() => !m_Sessions.IsEmpty);
        Clients = [.. Enumerable.Range(0, players).Select(_ => Start(EGameMode.Client))];
    }

    /// <summary>Seconds.</summary>
    public double Now { get; private set; }

    public SeparateProgram Server { get; }
    public SeparateProgram[] Clients { get; }
    public SeparateProgram[] All => [Server, .. Clients];

    public SeparateProgram Start(EGameMode mode)
    {
        var program = new SeparateProgram(typeof(RoadProgram));
        m_Started.Add(program);
        m_Running.Add(program);
        program.Call("Start", (int)mode, c_Team, m_Players, m_Sessions, m_Open);
        if (m_IsPrivate) program.Call("CloseToStrangers");
        return program;
    }

    /// <summary>It stands still, as if the machine had lost its power.</summary>
    public void Kill(SeparateProgram program) => m_Running.Remove(program);

    /// <summary>It was only busy for so many seconds.</summary>
    public void Hang(SeparateProgram program, double seconds)
    {
        Kill(program);
        double since = Now;
        Until(() => Now > since + seconds);
        m_Running.Add(program);
    }

    public string[] Ask(string question) => [.. All.Select(program => program.Call<string>(question))];
    public bool AllAreAt(string stage) => Ask("Stage").All(at => at == stage);

    public void Until(Func<bool> holds)
    {
        double since = Now;
        for (var patience = Stopwatch.StartNew(); !holds(); Now += TestGame.c_Frame)
        {
            if (patience.Elapsed.TotalSeconds > c_Patience && Now - since > c_GamePatience) throw new TimeoutException(string.Join("\n", m_Started.Select(program => program.Call<string>("Report"))));
            m_Line.Turn(Now);
            foreach (var program in m_Running.ToArray()) program.Call("Frame");
        }
    }

    public void Dispose()
    {
        foreach (var program in m_Started) program.Dispose();
    }
}
