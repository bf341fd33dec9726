using System.Diagnostics;
using PawBrawl.Harness;
using PawBrawl.LocalServices;
using PawBrawl.LocalServices.Matches;

namespace PawBrawl.EndToEnd;

/// <summary>Friends who play together, each with his own game, on real services and match servers.</summary>
public abstract class FriendsTests : IDisposable
{
    /// <summary>Seconds of the friends' clock.</summary>
    const double c_Patience = 90;

    static readonly TimeSpan s_Frame = TimeSpan.FromSeconds(TestGame.c_Frame);

    readonly string m_Data = Directory.CreateTempSubdirectory("parties").FullName;
    readonly SharedClock m_Clock = new();
    readonly LocalServer m_Services;
    protected readonly List<SeparateProgram> m_Running = [];

    /// <param name="seconds">Of each fight.</param>
    protected FriendsTests(int seconds = ShortMatches.c_Seconds) => m_Services = LocalServer.Start(new LocalServerOptions { Clock = m_Clock, DataFolder = m_Data, ContentFolder = ShortMatches.MakeContent(m_Data, seconds), Launcher = LocalProcesses.Beside(address: null, m_Data) });

    public void Dispose()
    {
        GC.SuppressFinalize(this);
        foreach (var program in m_Running) program.Dispose();
        m_Services.Dispose();
        TestFolder.Delete(m_Data);
    }

    protected static int Members(SeparateProgram friend) => friend.Call<int>("Members");
    protected static string Room(SeparateProgram friend) => friend.Call<string>("Room");
    protected static bool IsSearching(SeparateProgram friend) => friend.Call<bool>("IsSearching");

    protected static bool HasBeenAt(string stage, SeparateProgram friend) => friend.Call<bool>("HasBeenAt", stage);
    protected void UntilAllHaveBeenAt(string stage) => Until(() => m_Running.All(friend => HasBeenAt(stage, friend)));

    /// <summary>He has come into another match than that one.</summary>
    protected static bool PlaysAgain(SeparateProgram friend, string lastRoom) => Room(friend) is { Length: > 0 } room && room != lastRoom && HasBeenAt("WaitingRoom", friend);

    protected SeparateProgram Start()
    {
        var program = new SeparateProgram(typeof(PartyProgram));
        m_Running.Add(program);
        program.Call("Start", m_Services.Address);
        return program;
    }

    /// <summary>He closes the game and starts it again.</summary>
    protected void Restart(SeparateProgram program) => program.Call("Return", m_Services.Address);

    protected void End(SeparateProgram program)
    {
        m_Running.Remove(program);
        program.Dispose();
    }

    /// <param name="logged">What stands in the log, if not those words.</param>
    protected void Refuse(SeparateProgram friend, string code, string words, string? logged = null)
    {
        friend.Call("Play", $"party {code}\nsee \"{words}\"\npress Close\nwait 30");
        Until(() => !friend.Call<bool>("IsPlaying"));
        friend.Call("ForgetRefusal", logged ?? words);
        Assert.Equal(0, Members(friend));
    }

    protected void Befriend(SeparateProgram asks, SeparateProgram accepts)
    {
        asks.Call("Befriend", accepts.Call<string>("Id"));
        Until(() =>
        {
            if (!accepts.Call<bool>("HasAccepted")) accepts.Call("Accept", asks.Call<string>("Id"));
            return accepts.Call<bool>("HasAccepted");
        });
    }

    /// <returns>The party's code.</returns>
    protected string Gather(bool isPrivate, SeparateProgram leader, params SeparateProgram[] others)
    {
        leader.Call("Begin", isPrivate);
        Until(() => Members(leader) == 1);
        string code = leader.Call<string>("Code");
        foreach (var other in others) other.Call("Join", code, isPrivate);
        Until(() => others.Append(leader).All(friend => Members(friend) == others.Length + 1));
        return code;
    }

    /// <param name="seconds">Of the friends' clock.</param>
    protected void Pass(double seconds)
    {
        var end = m_Clock.GetUtcNow().AddSeconds(seconds);
        Until(() => m_Clock.GetUtcNow() >= end);
    }

    /// <summary>A party's session runs in real time, so no game is faster.</summary>
    protected void Until(Func<bool> holds)
    {
        for (var end = m_Clock.GetUtcNow().AddSeconds(c_Patience); !holds();)
        {
            if (m_Clock.GetUtcNow() > end) throw new TimeoutException(string.Join("\n", m_Running.Select(program => program.Call<string>("Report"))));
            var frame = Stopwatch.StartNew();
            foreach (var program in m_Running) program.Call("Frame");
            m_Clock.Advance(s_Frame);
            if (s_Frame - frame.Elapsed is { Ticks: > 0 } rest) Thread.Sleep(rest);
        }
    }

    /// <summary>The services' time passes with the games': a busy machine slows both, and no search ends before a friend could act.</summary>
    sealed class SharedClock : TimeProvider
    {
        long m_Ticks = DateTimeOffset.UtcNow.Ticks;

        public override DateTimeOffset GetUtcNow() => new(Interlocked.Read(ref m_Ticks), TimeSpan.Zero);

        public void Advance(TimeSpan time) => Interlocked.Add(ref m_Ticks, time.Ticks);
    }
}
